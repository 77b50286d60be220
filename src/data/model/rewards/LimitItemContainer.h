#pragma once
#include "core/collections/LimitContentsContainer.h"

#include <memory>

namespace GameData {
class Item;
}

namespace ItemLimitContents {
// The inventory's list: an item for each row of the item table, held or not. The functions below answer only with items
// that the player holds. The inherited GetTimeLimitItemObject takes the first item out for good.
class LimitItemContainer : public LimitContentsContainer<std::shared_ptr<GameData::Item>> {
public:
    std::vector<std::shared_ptr<GameData::Item>> GetTimeLimitItems() const;

    // Returns the item indexes of the items whose end has passed.
    std::vector<int32_t> GetTimeLimitRemoveItemAll() override;

    // Returns the items whose end is so near that the player should be warned.
    std::vector<std::shared_ptr<GameData::Item>> GetTimeLimitDrawsNearItemAllObject() override;
};
} // namespace ItemLimitContents
