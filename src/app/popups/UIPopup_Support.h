#pragma once
#include "app/ui/PopupBase.h"

// Offers the entries of the customer support that fit the player's country.
class UIPopup_Support : public PopupBase {
public:
    void Initialize() override;

    void EnableCommonObject() { ShowAll(m_objCommon); }

    void EnableJapanObject() { ShowAll(m_objJapanOnly); }

    void EnableGlobalObject() { ShowAll(m_objGlobalOnly); }

    // Nothing calls this yet.
    void EnableKoreaObject() { ShowAll(m_objKoreaOnly); }

private:
    static void ShowAll(const std::vector<Ref<SceneObject>>& objects);

    // The template gives each entry the number of its ShortCutType.
    void OnClickShortCut(int32_t type);

    std::vector<Ref<SceneObject>> m_objCommon;
    std::vector<Ref<SceneObject>> m_objGlobalOnly;
    std::vector<Ref<SceneObject>> m_objKoreaOnly; // never shown: Koreans see the global entries
    std::vector<Ref<SceneObject>> m_objJapanOnly;
    Ref<SceneObject> m_objCoupon;
    FIELDS_OF(UIPopup_Support, PopupBase, m_objCommon, m_objGlobalOnly, m_objKoreaOnly, m_objJapanOnly, m_objCoupon)
    METHODS(UIPopup_Support, OnClickShortCut)
};
