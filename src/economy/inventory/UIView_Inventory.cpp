#include "economy/inventory/UIView_Inventory.h"

#include "core/ids/goods.h"
#include "economy/inventory/InvisibleUnits.h"
#include "economy/inventory/UIUnit_InventoryTab.h"

REGISTER(UIView_Inventory, "V_Inventory_canvas");

void UIView_Inventory::Initialize()
{
    UIBase::Initialize();
    InitTabToggle();
    m_tabSwitches.clear();
    for (const auto& tab : m_tabList)
        m_tabSwitches.push_back(
            tab->object->Get<Toggle>()->changed.Subscribe([this](bool isOn) { OnTabSwitched(isOn); }));
}

void UIView_Inventory::SetCallback(Then<> onTop, Then<InventoryTabType> tabChosen)
{
    m_onTop = std::move(onTop);
    m_onTabChosen = std::move(tabChosen);
}

void UIView_Inventory::InitTabToggle()
{
    for (const auto& tab : m_tabList) {
        tab->Initialize();
        tab->SetToggle(false);
    }
    m_unitInvisibleTabs->CheckInvisibleTabs();
    ShowPage(InventoryTabType::None);
}

void UIView_Inventory::ChangeToggle(int32_t tab)
{
    UIUnit_InventoryTab* found = FindTabByType(static_cast<InventoryTabType>(tab));
    if (!found)
        found = FindTabByOrder(tab);
    if (found)
        found->SetToggle(true);
}

InventoryTabType UIView_Inventory::FindActiveTabType() const
{
    for (const auto& tab : m_tabList)
        if (tab->ToggleIsOn() && tab->IsOffered())
            return tab->TabType();
    return InventoryTabType::None;
}

UIUnit_InventoryTab* UIView_Inventory::FindTabByOrder(int32_t position) const
{
    int32_t order = 0;
    for (const auto& tab : m_tabList)
        if (tab->IsOffered() && order++ == position)
            return tab;
    return nullptr;
}

UIUnit_InventoryTab* UIView_Inventory::FindTabByType(InventoryTabType type) const
{
    for (const auto& tab : m_tabList)
        if (tab->TabType() == type && tab->IsOffered())
            return tab;
    return nullptr;
}

void UIView_Inventory::ShowPage(InventoryTabType type)
{
    m_pageContrillerItemList->SetActive(type == InventoryTabType::ControllerItem);
    m_pageContrillerBoxList->SetActive(type == InventoryTabType::ControllerBox);
    m_pageContrillerJewelList->SetActive(type == InventoryTabType::ControllerJewel);
    m_pageInventoryItemList->SetActive(type == InventoryTabType::ETCItem);
}

void UIView_Inventory::OnTabSwitched(bool isOn)
{
    if (!isOn)
        return;
    const InventoryTabType type = FindActiveTabType();
    ShowPage(type);
    m_onTabChosen(type);
}
