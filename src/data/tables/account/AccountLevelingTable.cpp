#include "data/tables/account/AccountLevelingTable.h"

namespace TableData {
int32_t AccountLevelingTable::GetAccountLevel(float exp)
{
    const Row* row = FindByExp(exp);
    return row ? row->accountLevel : 1;
}

const AccountLevelingProto* AccountLevelingTable::FindByExp(float exp)
{
    if (const Row* row = Find([&](const Row& each) { return static_cast<float>(each.expAccumulate) > exp; }))
        return row;
    return Iter().empty() ? nullptr : &Iter().back();
}

// --- Nothing calls these yet ---

int32_t AccountLevelingTable::GetAccountNextExp(float exp)
{
    const Row* row = FindByExp(exp);
    return row ? row->expAccumulate : 1;
}

float AccountLevelingTable::GetAccountExpPer(float exp)
{
    const Row* row = FindByExp(exp);
    if (!row)
        return 0;
    if (exp >= static_cast<float>(row->expAccumulate))
        return 1;
    if (row->exp == 0)
        return 0;
    return (exp - GetAccumulateExpTargetLevel(row->accountLevel - 1)) / static_cast<float>(row->exp);
}

int32_t AccountLevelingTable::GetRemainExpNextLevel(int32_t currExp)
{
    const Row* row = FindByExp(static_cast<float>(currExp));
    return row ? std::max(row->expAccumulate - currExp, 0) : 0;
}

float AccountLevelingTable::GetAccumulateExpTargetLevel(int32_t level)
{
    const Row* row = Find(level);
    return row ? static_cast<float>(row->expAccumulate) : 0;
}

int32_t AccountLevelingTable::GetLimitFriendCount(int32_t level)
{
    const Row* row = Find(level);
    return row ? row->accountFriendsList : 0;
}

std::string AccountLevelingTable::GetLevelUpMessage(int32_t level)
{
    const Row* row = Find(level);
    return row ? row->LevelupMessage() : "";
}

int32_t AccountLevelingTable::GetAddActivePointByLevel(int32_t level)
{
    int32_t points = 0;
    for (const Row& row : Iter())
        if (row.accountLevel <= level)
            points += row.isIncActivePointOnLevelup;
    return points;
}
} // namespace TableData
