#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

class ControllerItemAddStatModel;
class UIPage_ControllerItemStat;
class UIUnit_ControllerItem;
class UIUnit_ControllerItemInfo;
class UIUnit_Sealing;

// Shows one controller with its stats and actions. A cover marks an action that can't be done, and lets taps through,
// so that the player learns why.
class UIView_ControllerItemInfo : public UIBase {
public:
    struct Actions {
        Then<> onItemLevelUp;
        Then<> onItemRepair;
        Then<> onItemMint;

        // Equips the controller, or takes it off if it is equipped.
        Then<> onItemEquip;

        Then<> onItemSealing;
        Then<int32_t> onSelectSocket;
        Then<int32_t> onStatPlus;
        Then<int32_t> onStatMinus;

        // Gets true for confirm and false for cancel.
        Then<bool> onConfirmAddStat;
    };

    void Initialize() override;
    void OnTop(const std::any& context) override;
    void SetCallback(Actions actions);
    void SetData(Equipment::Item item);

    // Shows the points that are left and placed, and the buttons of the model's mode. Call SetData first.
    void UpdateStatPoint(const ControllerItemAddStatModel& points);

private:
    void SetButtnCover();
    void OnClickStatInfo();

    void OnClickLevelUp() { m_actions.onItemLevelUp(); }

    void OnClickRepair() { m_actions.onItemRepair(); }

    void OnClickMint() { m_actions.onItemMint(); }

    void OnClickEquip() { m_actions.onItemEquip(); }

    void OnClickUnEquip() { m_actions.onItemEquip(); }

    void OnClickConfirm() { m_actions.onConfirmAddStat(true); }

    void OnClickCancel() { m_actions.onConfirmAddStat(false); }

    Actions m_actions;
    Equipment::Item m_itemData;

    Child<UIUnit_ControllerItemInfo> m_unitItemInfo;
    Child<UIUnit_ControllerItem> m_unitControllerItem;
    Child<UIPage_ControllerItemStat> m_pageStat;
    Child<UIUnit_Sealing> m_objSealingGroup;
    Child<SceneObject> m_objBtnGroup;
    Child<SceneObject> m_objBtnStatGroup;
    Child<SceneObject> m_objLevelUpBtnCover;
    Child<SceneObject> m_objRepairBtnCover;
    Child<SceneObject> m_objMintBtnCover;
    Child<SceneObject> m_objEquipBtnCover;
    Child<SceneObject> m_objUnEquipBtnCover;
    Child<Button> m_btnEquip;
    Child<Button> m_btnUnEquip;
    Child<Text> m_txtLevelUpButton;
    Child<Text> m_txtRemainStatPoint;
    Child<SceneObject> m_objStatToolTip;
    FIELDS_OF(UIView_ControllerItemInfo, UIBase, m_unitItemInfo, m_unitControllerItem, m_pageStat, m_objSealingGroup,
              m_objBtnGroup, m_objBtnStatGroup, m_objLevelUpBtnCover, m_objRepairBtnCover, m_objMintBtnCover,
              m_objEquipBtnCover, m_objUnEquipBtnCover, m_btnEquip, m_btnUnEquip, m_txtLevelUpButton,
              m_txtRemainStatPoint, m_objStatToolTip)
    METHODS(UIView_ControllerItemInfo, OnClickLevelUp, OnClickRepair, OnClickMint, OnClickEquip, OnClickUnEquip,
            OnClickConfirm, OnClickCancel, OnClickStatInfo)
};
