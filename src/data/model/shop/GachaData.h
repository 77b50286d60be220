#pragma once
#include "core/ids.h"
#include "data/model/goods/Goods.h"
#include "data/tables/Fwd.h"

#include <array>
#include <string>
#include <vector>

// One gacha on offer: its prices, its line-up, and the goods that the last summon brought.
class GachaData {
public:
    static constexpr int32_t GachaButtonCount = 2;

    using RewardList = std::vector<GameData::Goods>;

    // Makes a summon from an inventory ticket. It has no row, so its texts are empty and its numbers are 0.
    GachaData();

    explicit GachaData(const GachaMainProto* mainTable);

    int32_t Index() const;
    GachaType Type() const;
    std::string Name() const;
    std::string Desc() const;
    std::string ButtonName() const;
    const std::string& GachaBgPath() const;
    int32_t PickupMaxCount() const;

    // The chance of each pick-up goods, in per cent.
    float PickupRate() const;

    // The numbers of the line-up groups.
    std::vector<int32_t> LineUpGroupList() const;

    // The goods of all line-up groups.
    std::vector<const GachaNormalGoodsGroupProto*> GetLineupGroupList() const;

    // The indexes of the goods that are picked up right now, at most PickupMaxCount of them.
    std::vector<int32_t> GetPickupList() const;

    void SetRewardList(RewardList list) { m_gachaRewardList = std::move(list); }

    const RewardList& GetRewardList() const { return m_gachaRewardList; }

    int32_t GetRewardCount() const { return static_cast<int32_t>(m_gachaRewardList.size()); }

    // The button that the player pressed.
    int32_t ButtonIndex = 0;

    bool IsItemSummon = false;

    // One entry for each button. A button without a price row has zeros.
    std::array<int32_t, GachaButtonCount> Category{};
    std::array<int32_t, GachaButtonCount> PriceType{};
    std::array<int32_t, GachaButtonCount> PriceIndex{};
    std::array<int32_t, GachaButtonCount> PriceValue{};

private:
    const GachaMainProto& Row() const;

    const GachaMainProto* m_mainTable = nullptr;
    RewardList m_gachaRewardList;
};
