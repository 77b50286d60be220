#pragma once
#include "core/ids.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A tier of ranked matches and the rating from which it begins. Nothing reads its quota, the paths of its pictures and
// exchangableDailyMaxFM.
struct TierProto {
    int32_t tierIndex = 0;
    int32_t unused = 0;
    int32_t tierQuotaType = 0;
    int32_t tierQuotaValue = 0;
    int32_t gradeConditionMinRating = 0; // rows rise by it
    int32_t gradeTier = 0;
    int32_t gradeDivision = 0;
    std::string gradeTierName;
    std::string gradeDivisionName;
    int32_t winBonusCoin = 0;
    int32_t loseBonusCoin = 0;
    int32_t exchangableDailyMaxFM = 0;
    std::string gradeTierIconPath;
    std::string gradeTierupImageResourcePath;
    int32_t minableDailyFMCount = 0;

    int32_t index() const { return tierIndex; }

    bool Used() const { return unused == 0; }

    std::string TierName() const { return FormatTag(gradeTierName); }

    std::string DivisionName() const { return FormatTag(gradeDivisionName); }

    std::string TierFullName() const { return TierName() + " " + DivisionName(); }

    AccountTierGrade GradeTier() const { return static_cast<AccountTierGrade>(gradeTier); }

    // Nothing calls this yet.
    int32_t DailyFmCount() const { return minableDailyFMCount; }

    FIELDS(TierProto, (2, tierIndex), (3, unused), (4, tierQuotaType), (5, tierQuotaValue),
           (6, gradeConditionMinRating), (7, gradeTier), (8, gradeDivision), (9, gradeTierName),
           (10, gradeDivisionName), (11, winBonusCoin), (12, loseBonusCoin), (13, exchangableDailyMaxFM),
           (14, gradeTierIconPath), (15, gradeTierupImageResourcePath), (16, minableDailyFMCount))
};
} // namespace TAV::Table::Protocol
