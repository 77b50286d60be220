#pragma once
#include "app/ui/UIBase.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/Equipment.h"
#include "engine/scene/Child.h"

class UIUnit_ControllerItem;
class UIUnit_ControllerItemInfo;
class UIUnit_MysteryBox;
struct MiningInfo;

// Shows how much of the day's Fight Money has been earned.
class UIUnit_FmInfo : public UIBase {
public:
    // An unknown tier changes nothing.
    void SetData(const MiningInfo& mining);

private:
    Child<Text> m_txtFmCount;
    Child<Image> m_sdFm;
    FIELDS_OF(UIUnit_FmInfo, UIBase, m_txtFmCount, m_sdFm)
};

// Shows the equipped controller, its earnings and the mystery boxes.
class UIView_ControllerItem : public UIBase {
public:
    void Initialize() override;

    // `mysteryBoxPopup` gets the number of the box that was tapped.
    void SetCallback(Then<> openInventory, const Then<int32_t>& mysteryBoxPopup);

    void SetDetailsCallback(Then<> openDetails) { onOpenDetails = std::move(openDetails); }

    void SetSocketCallback(const Then<int32_t>& selectSocket);

    // The item is null when nothing is equipped.
    void SetData(const Equipment::Item& item, const ControllerItemManager::MysteryBoxList& boxes);

    void SetFmInfo(const MiningInfo& mining) { m_unitFmInfo->SetData(mining); }

private:
    void OnClickInventory() { onOpenInventory(); }

    void OnClickControllerItem() { onOpenDetails(); }

    void OnClickMysteryBoxInfo();
    void OnClickFmCountInfo();

    Then<> onOpenInventory;
    Then<> onOpenDetails;

    Child<Text> m_txtControllerTitle;
    Child<UIUnit_ControllerItemInfo> m_unitItemInfo;
    Child<UIUnit_ControllerItem> m_unitControllerItem;
    Child<UIUnit_FmInfo> m_unitFmInfo;
    std::vector<Child<UIUnit_MysteryBox>> m_unitMysteryBoxs = Parts<UIUnit_MysteryBox>(4);
    Child<SceneObject> m_objMysteryBoxToolTip;
    Child<SceneObject> m_objFmCountToolTip;
    FIELDS_OF(UIView_ControllerItem, UIBase, m_txtControllerTitle, m_unitItemInfo, m_unitControllerItem, m_unitFmInfo,
              m_unitMysteryBoxs, m_objMysteryBoxToolTip, m_objFmCountToolTip)
    METHODS(UIView_ControllerItem, OnClickInventory, (OnClickControllerItem, m_unitControllerItem),
            OnClickMysteryBoxInfo, OnClickFmCountInfo)
};
