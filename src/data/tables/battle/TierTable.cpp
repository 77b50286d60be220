#include "data/tables/battle/TierTable.h"

namespace TableData {
std::string TierTable::GetGradeName(AccountTierGrade grade)
{
    const Row* row = Find([&](const Row& each) { return each.GradeTier() == grade; });
    return row ? row->TierName() : std::string(NameOf(grade));
}

// --- Nothing calls these yet ---

int32_t TierTable::GetTierIndex(int32_t rating)
{
    int32_t reached = 0;
    for (const Row& row : Iter()) {
        if (row.gradeConditionMinRating > rating)
            break;
        reached = row.tierIndex;
    }
    return reached;
}

std::string TierTable::GetFullName(int32_t tierIndex)
{
    const Row* row = Find(tierIndex);
    return row ? row->TierFullName() : std::string();
}
} // namespace TableData
