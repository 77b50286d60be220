#include "economy/inventory/ItemInventory.h"

#include "app/popups/RewardPopupController.h"
#include "app/scenes/SceneManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "data/model/goods/Goods.h"
#include "data/model/goods/Item.h"
#include "data/model/rewards/LimitItemContainer.h"
#include "data/model/shop/GachaData.h"
#include "data/tables/items/ItemTable.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/gacha/UIPopup_GachaIntro.h"
#include "economy/inventory/SceneLobby_Inventory.h"
#include "net/NetworkManager.h"
#include "net/realtime/records.pb.h"
#include "net/web/calls/ItemCalls.h"

namespace {
void PresentSummon(std::vector<GameData::Goods> rewards)
{
    if (rewards.empty())
        return;

    // Leaving the presentation leads back to the tab of the items.
    auto param = std::make_shared<SceneLobby_Inventory::InventoryParam>();
    param->Tab = static_cast<int32_t>(InventoryTabType::ETCItem);
    SceneManager::ChangeCurrentSceneStack(SceneType::Lobby_Inventory, std::move(param));

    auto gacha = std::make_shared<GachaData>();
    gacha->SetRewardList(std::move(rewards));
    UIPopup_GachaIntro::Open(std::move(gacha));
}

void PresentBoxContents(std::vector<GameData::Goods> rewards)
{
    if (!rewards.empty())
        RewardPopupController::Instance()->OpenRewardPopup(std::move(rewards));
}

void PresentChoice(std::optional<GameData::Goods> reward)
{
    if (reward)
        RewardPopupController::Instance()->OpenRewardPopup({std::move(*reward)});
}
} // namespace

void ItemInventory::Initialize()
{
    if (!m_itemList)
        m_itemList = std::make_shared<ItemLimitContents::LimitItemContainer>();
    m_itemList->clear();
    for (const ItemProto& row : TableData::ItemTable::Iter())
        m_itemList->push_back(std::make_shared<GameData::Item>(&row));
    Notify();
}

ItemLimitContents::LimitItemContainer& ItemInventory::ItemList()
{
    if (!m_itemList)
        Initialize();
    return *m_itemList;
}

std::shared_ptr<GameData::Item> ItemInventory::Get(int32_t itemIndex)
{
    // The entries are in the table's order, which is that of their indexes.
    const Items& items = ItemList();
    const auto found = std::ranges::lower_bound(items, itemIndex, {}, &GameData::Item::ItemIndex);
    return found != items.end() && (*found)->ItemIndex() == itemIndex ? *found : nullptr;
}

ItemInventory::Items ItemInventory::GetItemListByType(ItemType type)
{
    Items items = ItemList();
    if (type != ItemType::None)
        std::erase_if(items, [&](const auto& item) { return item->ItemType() != type; });
    return items;
}

int32_t ItemInventory::GetItemCount(int32_t itemIndex)
{
    const auto item = Get(itemIndex);
    return item ? item->ItemCount() : 0;
}

void ItemInventory::FirstAddItem(const WebItem& item)
{
    SetAndNotify(item.ItemIndex, item.Qty);
}

void ItemInventory::SetItem(const std::optional<WebItem>& item)
{
    if (item)
        SetAndNotify(item->ItemIndex, item->Qty);
}

void ItemInventory::SetItem(std::span<const WebItem> items)
{
    for (const WebItem& item : items)
        InnerSet(item.ItemIndex, item.Qty);
    Notify();
}

void ItemInventory::SetItem(const RealtimeItem& item)
{
    SetAndNotify(item.item_index(), item.qty());
}

bool ItemInventory::InnerSet(int32_t itemIndex, int32_t count)
{
    const auto item = Get(itemIndex);
    if (!item)
        return false;
    AcquireHistory.insert(itemIndex);
    item->SetCount(count);
    FighterMasteryManager::CheckOpenReddot(*item);
    return true;
}

void ItemInventory::SetAndNotify(int32_t itemIndex, int32_t count)
{
    if (InnerSet(itemIndex, count))
        Notify();
}

void ItemInventory::Notify()
{
    m_onChangedItemList.Invoke(ItemList());
}

void ItemInventory::UseItem(int32_t itemIndex)
{
    if (const auto item = Get(itemIndex))
        UseItem(*item);
}

void ItemInventory::UseItem(const GameData::Item& item)
{
    if (item.ItemCount() <= 0)
        return;
    ItemCalls* web = NetworkManager::WEB<ItemCalls>();
    if (item.ItemType() == ItemType::SummonTicket)
        web->SendSummonTicket(item.ItemIndex(), 1, ThenIfHere{NetworkManager::WEB<Component>(), PresentSummon});
    else if (item.ItemType() == ItemType::SelectTicket)
        RewardPopupController::Instance()->OpenChoiceRewardPopup(item, true);
    else if (item.ItemType() == ItemType::RewardBox)
        web->SendRewardBox(item.ItemIndex(), ThenIfHere{NetworkManager::WEB<Component>(), PresentBoxContents});
}

void ItemInventory::SelectTicket(const GameData::Item& ticketItem, int32_t targetGoodsGroupIndex)
{
    NetworkManager::WEB<ItemCalls>()->SendSelectTicket(ticketItem.ItemIndex(), targetGoodsGroupIndex,
                                                       ThenIfHere{NetworkManager::WEB<Component>(), PresentChoice});
}

ItemInventory::Items ItemInventory::GetTimeLimitDrawsNearItemAllObject()
{
    return ItemList().GetTimeLimitDrawsNearItemAllObject();
}

std::vector<int32_t> ItemInventory::GetTimeLimitRemoveItemAll()
{
    return ItemList().GetTimeLimitRemoveItemAll();
}

std::shared_ptr<GameData::Item>* ItemInventory::GetTimeLimitItemObject()
{
    return ItemList().GetTimeLimitItemObject();
}

// --- Nothing calls these yet ---

void ItemInventory::AddItem(int32_t itemIndex, int32_t count)
{
    SetAndNotify(itemIndex, GetItemCount(itemIndex) + count);
}
