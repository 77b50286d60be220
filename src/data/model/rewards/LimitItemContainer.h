#pragma once
#include "core/collections/LimitContentsContainer.h"

#include <memory>

namespace GameData {
class Item;
}

namespace ItemLimitContents {
// The inventory's list of items, which also knows which of them expire. Items that the player doesn't hold are in none
// of its answers.
class LimitItemContainer : public LimitContentsContainer<std::shared_ptr<GameData::Item>> {
public:
    std::vector<std::shared_ptr<GameData::Item>> GetTimeLimitItems() const;

    // Returns the item indexes of the items whose end has passed.
    std::vector<int32_t> GetTimeLimitRemoveItemAll() override;

    // Returns the items whose end is so near that the player should be warned.
    std::vector<std::shared_ptr<GameData::Item>> GetTimeLimitDrawsNearItemAllObject() override;
};
} // namespace ItemLimitContents
