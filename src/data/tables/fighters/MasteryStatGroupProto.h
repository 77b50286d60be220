#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A stat that a mastery tier can raise. Nothing reads thumbnail and statSortOrder.
struct MasteryStatGroupProto {
    int32_t masteryStatIndex = 0;
    int32_t unused = 0;
    int32_t masteryStatGroupIndex = 0;
    std::string statNameString;
    std::string thumbnail;
    FighterMasteryStatSlotType statMainType{};
    int32_t statLevelType = 0;  // 2 = a control stat, which shows its cap beside the level
    std::string statLevelType2; // FighterMasteryStatSlotType numbers with commas between: see ContolTypeList
    int32_t statLevelMin = 0;
    int32_t statLevelMax = 0;
    int32_t statType = 0;
    int32_t statInfoGroup = 0;
    int32_t masteryCostGroup = 0;
    int32_t masteryRateGroup = 0;
    int32_t statSortOrder = 0;

    int32_t index() const { return masteryStatIndex; }

    bool IsControlStatType() const { return statLevelType == 2; }

    // Returns the stats that cap this one: its level can't pass the lowest of theirs.
    std::vector<FighterMasteryStatSlotType> ContolTypeList() const;

    FIELDS(MasteryStatGroupProto, (2, masteryStatIndex), (3, unused), (4, masteryStatGroupIndex), (5, statNameString),
           (6, thumbnail), (7, statMainType), (8, statLevelType), (9, statLevelType2), (10, statLevelMin),
           (11, statLevelMax), (12, statType), (13, statInfoGroup), (14, masteryCostGroup), (15, masteryRateGroup),
           (16, statSortOrder))
};
} // namespace TAV::Table::Protocol
