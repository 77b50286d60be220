#pragma once
#include "core/time/DateTimeExts.h"

// Stops the server's clock at `now` for as long as it lives. Times are milliseconds since 1970.
struct ServerClock {
    static constexpr int64_t Minute = 60'000;
    static constexpr int64_t Start = 1'700'000'000'000;

    ServerClock()
    {
        DateTimeExts::ServerTimeNow = [this] { return DateTimeExts::ToDateTime(now); };
    }

    ~ServerClock() { DateTimeExts::ServerTimeNow = before; }

    int64_t now = Start;
    std::function<DateTime()> before = DateTimeExts::ServerTimeNow;
};
