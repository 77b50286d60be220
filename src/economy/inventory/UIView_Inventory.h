#pragma once
#include "economy/inventory/InventoryPages.h"

class UIUnit_InventoryTab;
class UIUnit_InvisibleInventoryTabs;

// The inventory's tabs and their pages. The page of the tab that is on is shown, and its controller fills it.
class UIView_Inventory : public UIBase {
public:
    void Initialize() override;

    void OnTop(const std::any&) override { m_onTop(); }

    void SetCallback(Then<> onTop, Then<InventoryTabType> tabChosen);

    // Switches every tab off, and hides those that are not offered.
    void InitTabToggle();

    // Switches a tab on. `tab` is an InventoryTabType, or else a position among the visible tabs.
    void ChangeToggle(int32_t tab);

    // Returns None when no tab is on.
    InventoryTabType FindActiveTabType() const;

    UIPage_ControllerItemList& ControllerPage() const { return *m_pageContrillerItemList; }

    UIPage_ControllerBoxList& BoxPage() const { return *m_pageContrillerBoxList; }

    UIPage_ControllerJewelList& JewelPage() const { return *m_pageContrillerJewelList; }

    UIPage_InventoryItemList& ItemPage() const { return *m_pageInventoryItemList; }

private:
    // These two return null when no visible tab fits.
    UIUnit_InventoryTab* FindTabByOrder(int32_t position) const;
    UIUnit_InventoryTab* FindTabByType(InventoryTabType type) const;

    void ShowPage(InventoryTabType type);
    void OnTabSwitched(bool isOn);

    Then<> m_onTop;
    Then<InventoryTabType> m_onTabChosen;
    std::vector<Subscription> m_tabSwitches;

    Child<UIPage_ControllerItemList> m_pageContrillerItemList;
    Child<UIPage_ControllerBoxList> m_pageContrillerBoxList;
    Child<UIPage_ControllerJewelList> m_pageContrillerJewelList;
    Child<UIPage_InventoryItemList> m_pageInventoryItemList;
    std::vector<Child<UIUnit_InventoryTab>> m_tabList = Parts<UIUnit_InventoryTab>(4);
    Child<UIUnit_InvisibleInventoryTabs> m_unitInvisibleTabs;
    FIELDS_OF(UIView_Inventory, UIBase, m_pageContrillerItemList, m_pageContrillerBoxList, m_pageContrillerJewelList,
              m_pageInventoryItemList, m_tabList, m_unitInvisibleTabs)
};
