#pragma once
#include "engine/base/Fields.h"
#include "servers/web/Calendar.h"

#include <utility>

namespace servers {
// A count that starts at 0 every day.
struct DailyCount {
    int64_t day = 0;
    int32_t count = 0;
    FIELDS(DailyCount, day, count)

    int32_t& At(int64_t now)
    {
        if (std::exchange(day, now / Day) != now / Day)
            count = 0;
        return count;
    }
};
} // namespace servers
