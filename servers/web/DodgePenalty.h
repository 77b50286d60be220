#pragma once
#include "servers/web/Account.h"

namespace servers {
// Bars whoever has left a match before it was loading, or has picked no team for it, from searching for a while.
struct DodgePenalty {
    static constexpr const char* Feature = "dodgePenalty";
    static constexpr int64_t Length = 60'000; // milliseconds

    int64_t end = 0; // server milliseconds
    FIELDS(DodgePenalty, end)

    // Returns 0 when the account may search. A penalty that seems to last longer comes from a clock that was ahead.
    static int64_t EndFor(const Account& account, int64_t now)
    {
        const int64_t end = account.Load<DodgePenalty>(Feature).end;
        return now < end && end <= now + Length ? end : 0;
    }
};
} // namespace servers
