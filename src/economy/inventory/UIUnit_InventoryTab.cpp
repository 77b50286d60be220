#include "economy/inventory/UIUnit_InventoryTab.h"

#include "data/tables/items/InventoryTabTable.h"
#include "data/tables/system/InvisibleTable.h"

REGISTER(UIUnit_InventoryTab);

void UIUnit_InventoryTab::Initialize()
{
    SetActive(IsUsed());
}

bool UIUnit_InventoryTab::IsOffered() const
{
    return IsUsed() && !TableData::InvisibleTable::IsInvisibleInventoryTab(static_cast<int32_t>(m_tabType));
}

bool UIUnit_InventoryTab::IsUsed() const
{
    const auto* row = TableData::InventoryTabTable::Find(static_cast<int32_t>(m_tabType));
    return row && row->Used();
}
