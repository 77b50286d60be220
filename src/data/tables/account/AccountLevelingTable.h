#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/AccountLevelingProto.h"

namespace TableData {
// Lists the account levels. Every `exp` here is the account's total experience. An account with more experience than
// the table covers stays at the end of the last level.
struct AccountLevelingTable : BaseTableList<AccountLevelingTable, AccountLevelingProto> {
    // Returns 1 while the table is empty.
    static int32_t GetAccountLevel(float exp);

    // Returns null only while the table is empty.
    static const Row* FindByExp(float exp);

    // Nothing calls these yet.

    // Returns the total experience at which the current level ends, or 1 while the table is empty.
    static int32_t GetAccountNextExp(float exp);

    // Returns the progress through the current level, from 0 to 1.
    static float GetAccountExpPer(float exp);

    static int32_t GetRemainExpNextLevel(int32_t currExp);

    static int32_t GetAccountMaxLevel() { return Iter().empty() ? 0 : Iter().back().accountLevel; }

    // Returns the total experience at which `level` ends, or 0 for an unknown level.
    static float GetAccumulateExpTargetLevel(int32_t level);

    static int32_t GetLimitFriendCount(int32_t level);
    static std::string GetLevelUpMessage(int32_t level);

    // Returns the action points that all levels up to `level` add together.
    static int32_t GetAddActivePointByLevel(int32_t level);
};
} // namespace TableData
