#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A level of a fighter card: what it earns and what the next one costs. Nothing reads these rows yet.
struct CharacterLevelProto {
    int32_t characterLevelIndex = 0;
    int32_t unused = 0;
    int32_t characterGradeIndex = 0;
    int32_t characterType = 0;
    int32_t level = 0;
    int32_t miningCountTotalBonus = 0;
    int32_t winBonusCoin = 0;
    int32_t loseBonusCoin = 0;
    int32_t levelUpCoinPrice = 0;
    int32_t levelUpItemCount = 0;

    int32_t index() const { return characterLevelIndex; }

    FIELDS(CharacterLevelProto, (2, characterLevelIndex), (3, unused), (4, characterGradeIndex), (5, characterType),
           (6, level), (7, miningCountTotalBonus), (8, winBonusCoin), (9, loseBonusCoin), (10, levelUpCoinPrice),
           (11, levelUpItemCount))
};
} // namespace TAV::Table::Protocol
