#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A grade of fighter cards. Nothing reads its columns except `grade`.
struct CharacterGradeProto {
    int32_t characterGradeIndex = 0;
    int32_t unused = 0;
    std::string gradeName;
    std::string gradeIcon;
    int32_t miningCountTotalMin = 0;
    int32_t miningCountTotalMax = 0;
    int32_t miningCountDailyMin = 0;
    int32_t miningCountDailyMax = 0;
    int32_t winBonusCoinMin = 0;
    int32_t winBonusCoinMax = 0;
    int32_t loseBonusCoinMin = 0;
    int32_t loseBonusCoinMax = 0;
    int32_t grade = 0;

    int32_t index() const { return characterGradeIndex; }

    FIELDS(CharacterGradeProto, (2, characterGradeIndex), (3, unused), (4, gradeName), (5, gradeIcon),
           (6, miningCountTotalMin), (7, miningCountTotalMax), (8, miningCountDailyMin), (9, miningCountDailyMax),
           (10, winBonusCoinMin), (11, winBonusCoinMax), (12, loseBonusCoinMin), (13, loseBonusCoinMax), (14, grade))
};
} // namespace TAV::Table::Protocol
