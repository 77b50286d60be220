#pragma once
#include <cstdint>
#include <string>

// Returns the localised short name of a month from 1 to 12. Dates show it, because countries disagree on whether the
// month or the day comes first.
std::string MonthName(int32_t month);
