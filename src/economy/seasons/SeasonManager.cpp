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

void SeasonManager::SetSeason(const TAV::Vyr::Api::Protocol::CorvaneSeason&)
{
    return NotBuilt("SeasonManager::SetSeason");
}

void SeasonManager::SetSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo&, int32_t)
{
    return NotBuilt("SeasonManager::SetSeasonInfo");
}

void SeasonManager::SetPrevSeasonInfo(const TAV::Vyr::Api::Protocol::CorvaneSeasonInfo&)
{
    return NotBuilt("SeasonManager::SetPrevSeasonInfo");
}

void SeasonManager::SetChangeSeasonFlag(bool)
{
    return NotBuilt("SeasonManager::SetChangeSeasonFlag");
}
