#pragma once
#include "core/collections/LimitContentsContainer.h"
#include "core/ids.h"
#include "core/ids/goods.h"
#include "core/patterns/CallbackListener.h"
#include "data/messages/CommonRecords.h"

#include <memory>
#include <ranges>
#include <unordered_set>

namespace GameData {
class Item;
}

namespace ItemLimitContents {
class LimitItemContainer;
}

namespace TAV::C2S::Protocol {
class Item;
}

// The account's stock of items: one entry for every row of the item table, with the count that the servers last
// reported. The first use builds the entries.
class ItemInventory : public ItemLimitContents::ILimitContentsContainer<std::shared_ptr<GameData::Item>> {
public:
    using Items = std::vector<std::shared_ptr<GameData::Item>>;
    using Listeners = CallbackListener<const Items&>;
    using WebItem = api::Item;
    using RealtimeItem = TAV::C2S::Protocol::Item;

    // Builds all entries anew with a count of 0, and tells the listeners.
    void Initialize();

    ItemLimitContents::LimitItemContainer& ItemList();

    // Returns null for an index that the item table doesn't have.
    std::shared_ptr<GameData::Item> Get(int32_t itemIndex);

    // ItemType::None lists all items.
    Items GetItemListByType(ItemType type);

    int32_t GetItemCount(int32_t itemIndex);

    // Is true until a server has reported the item, even with a count of 0.
    bool IsFirstAcquire(int32_t itemIndex) const { return !AcquireHistory.contains(itemIndex); }

    // The servers send counts, not changes. Unknown items are ignored. The listeners are told after each item, except
    // that a list from the web server tells them once, at its end.
    void FirstAddItem(const WebItem& item);
    void SetItem(const std::optional<WebItem>& item);
    void SetItem(std::span<const WebItem> items);
    void SetItem(const RealtimeItem& item);

    template <std::ranges::range List>
        requires std::same_as<std::ranges::range_value_t<List>, RealtimeItem>
    void SetItem(const List& items)
    {
        for (const RealtimeItem& item : items)
            SetItem(item);
    }

    // Registering doesn't call the listener.
    void RegistChangedItemListener(const Listeners::Callback& callback)
    {
        m_onChangedItemList.RegistListener(callback);
    }

    void RemoveChangedItemListener(const Listeners::Callback& callback)
    {
        m_onChangedItemList.RemoveListener(callback);
    }

    // Uses one summon ticket or reward box, or lets the player choose for a select ticket. Does nothing for other
    // items, or when none is held.
    void UseItem(int32_t itemIndex);
    void UseItem(const GameData::Item& item);

    // Trades a select ticket for a row of GachaNormalGoodsGroupTable.
    void SelectTicket(const GameData::Item& ticketItem, int32_t targetGoodsGroupIndex);

    Items GetTimeLimitDrawsNearItemAllObject() override;
    std::vector<int32_t> GetTimeLimitRemoveItemAll() override;
    std::shared_ptr<GameData::Item>* GetTimeLimitItemObject() override;

    // Nothing calls this yet.
    void AddItem(int32_t itemIndex, int32_t count);

    // The indexes of all items that the servers have reported.
    std::unordered_set<int32_t> AcquireHistory;

private:
    // Returns false for an unknown item. Tells no listener.
    bool InnerSet(int32_t itemIndex, int32_t count);

    void SetAndNotify(int32_t itemIndex, int32_t count);
    void Notify();

    std::shared_ptr<ItemLimitContents::LimitItemContainer> m_itemList;
    Listeners m_onChangedItemList;
};
