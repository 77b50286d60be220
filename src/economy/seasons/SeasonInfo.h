#pragma once
#include "core/ids.h"
#include "core/ids/account.h"

// The account's ranked record of one season. Nothing calls its functions yet.
struct SeasonInfo {
    // The number of games that RecentWinCount is counted over.
    int32_t RecentsGameCount() const;

    // Both are percentages.
    float TotalWinRatio() const;
    float RecentsWinRatio() const;

    int32_t Season = 0;

    // The index in the tier table.
    int32_t Tier = 0;

    int32_t Mmr = 0;
    int32_t WinCount = 0;
    int32_t LoseCount = 0;
    int32_t PlayCount = 0;
    int32_t RecentWinCount = 0;

    // The current winning streak.
    int32_t ConsecutivelyWinValue = 0;

    AccountTierGrade TierGrade = AccountTierGrade::Bronze;
    int32_t GradeDivision = 5;
};
