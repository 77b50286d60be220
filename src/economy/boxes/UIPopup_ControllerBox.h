#pragma once
#include "app/ui/PopupBase.h"
#include "economy/controllers/Equipment.h"

class UIUnit_ControllerBoxSlot;
class UIUnit_ControllerItemSlot;
class UIUnit_RemainTime;

// Shows a controller box with the two controllers that it was minted from, and opens, seals or unseals it.
class UIPopup_ControllerBox : public PopupBase {
public:
    // `changed` runs after every change to the account's boxes.
    static void Open(Then<> changed, Equipment::Box box);

private:
    // Shows nothing of the box until the server has described it.
    void Begin(Then<> changed, Equipment::Box box);
    void SendControllerBoxDetail();

    void SetData();
    void SetParents(const Equipment::Item& first, const Equipment::Item& second);
    void SetSealed();
    void SetSealingRemainTime();
    void SetSealingCover();

    void OnConfirmControllerBox();
    void SendControllerBoxOpen();
    void OnConfirmSealing();

    void OnClickSealing() { OnConfirmSealing(); }

    void OnClickUnSealing() { OnConfirmSealing(); }

    Then<> onConfirm;
    Equipment::Box m_boxData;

    Child<UIUnit_ControllerBoxSlot> m_unitBoxSlot;
    Child<SceneObject> m_objBoxEmptyParents;
    Child<SceneObject> m_objBoxParents;
    Child<UIUnit_ControllerItemSlot> m_unitParents1;
    Child<UIUnit_ControllerItemSlot> m_unitParents2;
    Child<UIUnit_RemainTime> m_unitSealingRemainTime;
    Child<SceneObject> m_objNormalButtonGroup;
    Child<SceneObject> m_objSealedButtonGroup;
    Child<Button> m_btnOk;
    Child<Button> m_btnSealing;
    Child<Button> m_btnUnSealing;
    Child<SceneObject> m_btnSealingCover;
    Child<SceneObject> m_objOkCover;
    FIELDS_OF(UIPopup_ControllerBox, PopupBase, m_unitBoxSlot, m_objBoxEmptyParents, m_objBoxParents, m_unitParents1,
              m_unitParents2, m_unitSealingRemainTime, m_objNormalButtonGroup, m_objSealedButtonGroup, m_btnOk,
              m_btnSealing, m_btnUnSealing, m_btnSealingCover, m_objOkCover)
    METHODS(UIPopup_ControllerBox, (OnConfirmControllerBox, m_btnOk), OnClickSealing, OnClickUnSealing)
};
