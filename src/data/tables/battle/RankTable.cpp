#include "data/tables/battle/RankTable.h"

#include "data/tables/system/ConfigTable.h"

namespace TableData {
int32_t RankTable::GetMaxAP(int32_t rank)
{
    const Row* row = Find(rank);
    return row ? row->maxAP : 0;
}

void RankTable::GetRank(int64_t experience, int32_t& rank)
{
    int32_t previousAccumulated = 0;
    int32_t rankExperience = 0;
    GetRank(experience, rank, previousAccumulated, rankExperience);
}

void RankTable::GetRank(int64_t experience, int32_t& rank, int32_t& previousAccumulated, int32_t& rankExperience)
{
    const Row* current = Find([&](const Row& row) { return row.rankExpAccumulate > experience; });
    const Row* previous = nullptr;
    if (current) {
        rank = current->rank;
        previous = current == Iter().data() ? nullptr : current - 1;
    } else {
        rank = ConfigTable::AccountMaxLevel();
        current = Find(rank);
        previous = rank > 1 ? Find(rank - 1) : nullptr;
    }
    previousAccumulated = previous && rank != 1 ? previous->rankExpAccumulate : 0;
    rankExperience = current ? current->rankExp : 0;
}
} // namespace TableData
