#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"

#include <memory>
#include <vector>

class FighterMasteryStatData;

namespace CharacterData {
class Character;
}

// One tier of a fighter's mastery board. A tier that the tables don't describe has no stats.
class FighterMasteryTierData {
public:
    FighterMasteryTierData(CharacterData::Character* characterData, AccountTierGrade grade);

    // Returns null when the tier has no such stat.
    std::shared_ptr<FighterMasteryStatData> GetStatData(FighterMasteryStatSlotType type) const;

    // Nothing calls this yet.
    Fixed64 GetTotalValue(FighterMasteryStatSlotType type) const;

    // The sum of the levels of all stats.
    int32_t TotalLevel() const;

    // Does nothing when the tier has no such stat.
    void UpdateData(FighterMasteryStatSlotType type, int32_t level);

    // Tells each stat which others cap its level.
    void SetLinkData();
    void UpdateLinkMaxLevel();

    AccountTierGrade Grade{};

    // Sorted by stat type.
    std::vector<std::shared_ptr<FighterMasteryStatData>> StatDataList;
};
