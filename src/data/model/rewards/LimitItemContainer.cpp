#include "data/model/rewards/LimitItemContainer.h"

#include "data/model/goods/Item.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/items/ItemTimeLimitTable.h"
#include "data/tables/system/ConfigTable.h"

namespace ItemLimitContents {
std::vector<std::shared_ptr<GameData::Item>> LimitItemContainer::GetTimeLimitItems() const
{
    std::vector<std::shared_ptr<GameData::Item>> limited;
    for (const auto& item : *this)
        if (item->TableData()->timeLimitType >= 1 && item->ItemCount() > 0)
            limited.push_back(item);
    return limited;
}

std::vector<int32_t> LimitItemContainer::GetTimeLimitRemoveItemAll()
{
    std::vector<int32_t> expired;
    for (const auto& item : GetTimeLimitItems())
        if (TableData::ItemTimeLimitTable::IsExpired(item->ItemIndex()))
            expired.push_back(item->ItemIndex());
    return expired;
}

std::vector<std::shared_ptr<GameData::Item>> LimitItemContainer::GetTimeLimitDrawsNearItemAllObject()
{
    const int32_t minutes =
        TableData::ConfigTable::GetInt(TableData::ConfigType::TimeLimitItemShowNoticePopupNoticeStartTime, 0);
    std::vector<std::shared_ptr<GameData::Item>> items = GetTimeLimitItems();
    std::erase_if(items, [&](const auto& item) {
        return !TableData::ItemTimeLimitTable::IsDrawableNearItem(item->ItemIndex(), minutes);
    });
    return items;
}
} // namespace ItemLimitContents
