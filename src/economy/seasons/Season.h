#pragma once
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <optional>

// A season of ranked play.
struct Season {
    // The dates are in milliseconds since 1970. An end of 0 stands for none.
    Season(int32_t season, int64_t startDate, int64_t endDate, int32_t block, int32_t seasonIndex);

    int32_t SeasonNo;
    DateTime StartDate;
    std::optional<DateTime> EndDate;

    // Ranked play is suspended.
    bool IsBlock;

    int32_t SeasonIndex;

    // Null for an index that the table lacks.
    const SeasonProto* SeasonTable;
};
