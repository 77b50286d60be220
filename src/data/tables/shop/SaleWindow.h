#pragma once
#include <cstdint>

namespace TAV::Table::Protocol {
// Tells whether the server's time lies from `openTime` up to, but not including, `closeTime`. Both are milliseconds
// since 1970, and 0 leaves that end of the window open.
bool IsInSaleWindow(int64_t openTime, int64_t closeTime);
} // namespace TAV::Table::Protocol
