#include "economy/seasons/SeasonManager.h"

#include "core/diagnostics/NotBuilt.h"

const SeasonInfo* SeasonManager::SeasonInfo()
{
    return NotBuilt("SeasonManager::SeasonInfo", nullptr);
}

const SeasonInfo* SeasonManager::PrevSeasonInfo()
{
    return NotBuilt("SeasonManager::PrevSeasonInfo", nullptr);
}
