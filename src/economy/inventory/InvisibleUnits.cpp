#include "economy/inventory/InvisibleUnits.h"

#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/InventoryTabTable.h"
#include "data/tables/system/InvisibleTable.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/inventory/UIUnit_InventoryTab.h"

REGISTER(UIUnit_InvisibleInventoryTabs);
REGISTER(UIUnit_InvisibleCurrecyItems);

template <class Table, class Unit, class Key>
static void HideInvisible(const std::vector<Ref<Unit>>& units, Key (Unit::*keyOf)() const, bool (*isInvisible)(int32_t))
{
    for (Unit* unit : units) {
        if (!unit)
            continue;
        const auto* row = Table::Find(static_cast<int32_t>((unit->*keyOf)()));
        if (!row)
            return;
        if (isInvisible(row->index()))
            unit->SetActive(false);
    }
}

void InvisibleItemsUnit::OnCreated()
{
    UIBase::OnCreated();
    PlayAt(AutoPlayType::OnCreated);
}

void InvisibleItemsUnit::PlayAt(AutoPlayType moment)
{
    if (m_autoPlayType == static_cast<int32_t>(moment))
        SetInvisibleItems();
}

void UIUnit_InvisibleInventoryTabs::SetInvisibleItems()
{
    HideInvisible<TableData::InventoryTabTable>(m_inventoryTabs, &UIUnit_InventoryTab::TabType,
                                                TableData::InvisibleTable::IsInvisibleInventoryTab);
}

void UIUnit_InvisibleCurrecyItems::SetInvisibleItems()
{
    HideInvisible<TableData::CurrencyTable>(m_currencyUnits, &UIUnit_CurrencyByType::Type,
                                            TableData::InvisibleTable::IsInvisibleCurrecy);
}
