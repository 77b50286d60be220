#pragma once
#include "app/ui/PopupBase.h"

// Tells the player that all places for mystery boxes are taken. Its check box keeps it from showing again.
class UIPopup_MysteryBoxNoti : public PopupBase {
public:
    static void Open() { OpenPopup(&UIPopup_MysteryBoxNoti::SetData); }

    void OnClickClose() override;

private:
    void SetData();
    void SetCheckBox();
    void OnClickCheck();

    // The notice may show again.
    bool m_isNoti = true;

    Child<SceneObject> m_objCheck;
    FIELDS_OF(UIPopup_MysteryBoxNoti, PopupBase, m_objCheck)
    METHODS(UIPopup_MysteryBoxNoti, OnClickCheck)
};
