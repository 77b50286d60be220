#pragma once
#include "core/ids/account.h"
#include "economy/seasons/SeasonInfo.h"
#include "economy/seasons/SeasonManager.h"

// The highest tier of mastery that counts for the player: that of the running season, or Bronze without a record.
inline AccountTierGrade AppliedTierGrade()
{
    const SeasonInfo* season = SeasonManager::SeasonInfo();
    return season && season->TierGrade != AccountTierGrade::None ? season->TierGrade : AccountTierGrade::Bronze;
}
