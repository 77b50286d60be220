#pragma once
#include "data/model/goods/DBGoods.h"
#include "data/tables/items/ItemProto.h"

namespace GameData {
// One kind of inventory item, and how many of it the player holds.
class Item {
public:
    // Starts with a count of 0. `table` must not be null.
    explicit Item(const ItemProto* table) : m_itemDb{table->index()}, m_itemTable(table) {}

    const ItemProto* TableData() const { return m_itemTable; }

    ::ItemType ItemType() const { return m_itemTable->itemType; }

    ::ItemViewType ItemViewType() const { return m_itemTable->itemNoneView; }

    int32_t CharacterIndex() const { return m_itemTable->characterIndex; }

    int32_t OnUseGetValue() const { return m_itemTable->onUseGetValue; }

    int32_t UseGetValue() const { return OnUseGetValue(); }

    std::string ThumbnailPath() const;
    std::string ItemName() const;
    std::string ItemDesc() const;

    int32_t ItemIndex() const { return m_itemDb.m_itemIndex; }

    int32_t ItemCount() const { return m_itemDb.m_count; }

    void SetCount(int32_t count) { m_itemDb.m_count = count; }

    // Tickets and reward boxes can show what they may yield. ShowDetailView does nothing for other items.
    bool CanDetailView() const;
    void ShowDetailView() const;

    // Nothing calls these yet.
    void UseItem() const;

    ItemUseType UseImmediately() const { return m_itemTable->useImmediately; }

    ItemUseType ChargeImmediately() const { return m_itemTable->chargeImmediately; }

    int32_t ItemSubType() const { return m_itemTable->itemSubType; }

    int32_t ItemGrade() const { return m_itemTable->itemGrade; }

    const std::string& UseMoveTarget() const { return m_itemTable->moveTargetListUse; }

    void AddCount(int32_t count) { m_itemDb.m_count += count; }

private:
    DBData::Item m_itemDb;
    const ItemProto* m_itemTable;
};
} // namespace GameData
