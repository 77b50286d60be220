#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/SeasonProto.h"

namespace TableData {
// Lists the seasons of ranked play.
struct SeasonTable : BaseTableList<SeasonTable, SeasonProto> {
    // Looks a season up by its number, not by its index. Returns the empty text for an unknown season.
    static std::string GetSeasonName(int32_t season);
};
} // namespace TableData
