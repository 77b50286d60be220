#include "core/text/MonthName.h"

#include "core/text/StringFormatter.h"

std::string MonthName(int32_t month)
{
    return FormatTag(fmt::format("Game.Month.{}", month));
}
