#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"

#include <memory>
#include <vector>

namespace GameData {
struct AccountJewelStatData;
}

// An account jewel that amplifies one mastery stat in battle.
struct JewelStatData {
    JewelStatData(FighterMasteryStatSlotType statType, AccountJewelStatType jewelStatType, int32_t level);

    // The share of the mastery bonus that the jewel adds.
    Fixed64 Value() const;
    AccountJewelStatType JewelStatType() const;

    FighterMasteryStatSlotType StatType{};
    std::shared_ptr<const GameData::AccountJewelStatData> JewelData;
};

// The account jewels that a fighter's owner brings into a battle.
class JewelIngameData {
public:
    void AddData(JewelStatData data) { m_dataList.push_back(std::move(data)); }

    // Returns null when there is no such jewel. The pointer is valid until the next AddData.
    const JewelStatData* Get(AccountJewelStatType jewelStatType) const;

private:
    std::vector<JewelStatData> m_dataList;
};
