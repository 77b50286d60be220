#pragma once
#include "core/text/StringFormatter.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A season of ranked matches. The servers say which one runs, and since when: nothing reads `unused`, startDateTime,
// mmrCheck and mmrResetType.
struct SeasonProto {
    int32_t seasonIndex = 0;
    int32_t unused = 0;
    int32_t order = 0;         // the season's number
    int64_t startDateTime = 0; // ms since 1970
    int64_t mmrCheck = 0;
    int32_t mmrResetType = 0;
    int32_t modeScheduleGroup = 0;
    std::string seasonNameString;

    int32_t index() const { return seasonIndex; }

    bool Used() const { return unused == 0; }

    std::string Name() const { return FormatTag(seasonNameString); }

    FIELDS(SeasonProto, (2, seasonIndex), (3, unused), (4, order), (5, startDateTime), (6, mmrCheck), (7, mmrResetType),
           (8, modeScheduleGroup), (9, seasonNameString))
};
} // namespace TAV::Table::Protocol
