#pragma once
#include "core/ids.h"
#include "data/tables/Fwd.h"

#include <memory>
#include <string>

namespace DBData {
struct Goods;
}

namespace GameData {
class Item;

// One reward, with the texts and the picture that show it. Only functions of RewardGroupProto and RewardGroupTable that
// nothing calls yet make these.
struct RewardData {
    // The count is 0 when the row hides it.
    explicit RewardData(const RewardGroupProto& row);

    RewardData(const ItemProto& item, int32_t count);

    // Returns null unless the reward is an item that the table knows.
    std::shared_ptr<Item> ToItemData() const;

    // Null for a reward that was made from an item's row.
    std::shared_ptr<DBData::Goods> Goods;

    int32_t GoodsIndex = 0;
    ::GoodsType GoodsType{};
    int32_t Grade = 0;
    int32_t Count = 0;
    std::string Name;
    std::string Description;

    // Only items have one.
    std::string Thumbnail;

    int32_t RewardPreset = 0;
    int32_t GlobalDropIndex = 0;
    bool IsGlobalDropEvent = false;

private:
    void DescribeItem(const ItemProto& item);
};
} // namespace GameData
