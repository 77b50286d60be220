#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/RankProto.h"

namespace TableData {
// Lists the ranks of an account with the experience that each takes.
struct RankTable : BaseTableList<RankTable, RankProto> {
    // Returns 0 for an unknown rank.
    static int32_t GetMaxAP(int32_t rank);

    // Experience beyond the last row gives the highest rank that the configuration names.
    static void GetRank(int64_t experience, int32_t& rank);

    // Also gives the total experience at which the rank begins, and the experience that the rank spans. Either is 0
    // when its row is missing.
    static void GetRank(int64_t experience, int32_t& rank, int32_t& previousAccumulated, int32_t& rankExperience);
};
} // namespace TableData
