#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

class UIUnit_ControllerJewelSlot;

// Shows what three jewels of one type and level become, at which price, and how likely that is.
class UIUnit_ControllerJewelUpgrade : public UIBase {
public:
    // A tap on the materials calls `release`.
    void SetCallback(Then<> release) { onReleaseMaterial = std::move(release); }

    // Takes the materials' type and level. The level 0 means that none is chosen.
    void SetData(JewelType type, int32_t level);
    void SetEmpty();

private:
    void SetMaterialIcon(std::string_view path);
    void SetCost(int32_t currency, int32_t amount);
    void SetRate(int32_t tenThousandths);

    void OnClickRelease() { onReleaseMaterial(); }

    Then<> onReleaseMaterial;

    std::vector<Child<RawImage>> m_rawMaterialIcon = Parts<RawImage>(3);
    Child<RawImage> m_rawResultIcon;
    Child<Text> m_txtUpgradeRate;
    Child<SceneObject> m_objBtnCover;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    FIELDS_OF(UIUnit_ControllerJewelUpgrade, UIBase, m_rawMaterialIcon, m_rawResultIcon, m_txtUpgradeRate,
              m_objBtnCover, m_unitCurrency)
    METHODS(UIUnit_ControllerJewelUpgrade, OnClickRelease)
};

// Shows the materials of an upgrade, and a second later what has become of them.
class UIPopup_ControllerJewelUpgradeResult : public PopupBase {
public:
    static void Open(Equipment::Jewel result, bool isSuccess, std::string materialPath);

    void Initialize() override;

private:
    void SetData(Equipment::Jewel result, bool isSuccess, std::string materialPath);
    Routine SetResult(bool isSuccess);

    void OnClickOk() { Close(); }

    Child<UIUnit_ControllerJewelSlot> m_unitJewel;
    std::vector<Child<RawImage>> m_rawMaterialIcons = Parts<RawImage>(3);
    Child<SceneObject> m_objJewel;
    Child<SceneObject> m_objBottom;
    Child<Text> m_txtResultMsg;
    Child<SceneObject> m_objSuccessEffect;
    Child<SceneObject> m_objFailEffect;
    FIELDS_OF(UIPopup_ControllerJewelUpgradeResult, PopupBase, m_unitJewel, m_rawMaterialIcons, m_objJewel, m_objBottom,
              m_txtResultMsg, m_objSuccessEffect, m_objFailEffect)
    METHODS(UIPopup_ControllerJewelUpgradeResult, OnClickOk)
};
