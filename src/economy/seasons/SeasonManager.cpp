#include "economy/seasons/SeasonManager.h"

#include "core/patterns/Singleton.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/LobbyMessages.h"
#include "data/tables/battle/SeasonTable.h"
#include "data/tables/battle/TierTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "economy/seasons/UIPopup_SeasonOver.h"

namespace {
struct SeasonState : Singleton<SeasonState> {
    std::optional<Season> season;
    std::optional<SeasonInfo> record;
    std::optional<SeasonInfo> previousRecord;
    bool hasChanged = false;
};

template <class T>
const T* OrNull(const std::optional<T>& value)
{
    return value ? &*value : nullptr;
}
} // namespace

Season::Season(int32_t season, int64_t startDate, int64_t endDate, int32_t block, int32_t seasonIndex)
    : SeasonNo(season), StartDate(DateTimeExts::ToDateTime(startDate)),
      EndDate(endDate != 0 ? std::optional(DateTimeExts::ToDateTime(endDate)) : std::nullopt), IsBlock(block == 1),
      SeasonIndex(seasonIndex), SeasonTable(TableData::SeasonTable::Find(seasonIndex))
{}

const Season* SeasonManager::Season()
{
    return OrNull(SeasonState::Instance()->season);
}

const SeasonInfo* SeasonManager::SeasonInfo()
{
    return OrNull(SeasonState::Instance()->record);
}

const SeasonInfo* SeasonManager::PrevSeasonInfo()
{
    return OrNull(SeasonState::Instance()->previousRecord);
}

bool SeasonManager::IsChangeSeason()
{
    return SeasonState::Instance()->hasChanged;
}

void SeasonManager::SetSeason(const api::CorvaneSeason& season)
{
    BattleModeScheduleController::SetSeasonData(SeasonState::Instance()->season.emplace(
        season.season, season.startDate, season.endDate, season.block, season.seasonIndex));
}

SeasonInfo SeasonManager::MakeSeasonInfo(const api::CorvaneSeasonInfo& info, int32_t consecutivelyWinValue)
{
    ::SeasonInfo record{.Season = info.season,
                        .Tier = info.tier,
                        .Mmr = info.mmr,
                        .WinCount = info.winCount,
                        .LoseCount = info.loseCount,
                        .PlayCount = info.playCount,
                        .RecentWinCount = info.recentWinCount,
                        .ConsecutivelyWinValue = consecutivelyWinValue};
    if (const TierProto* tier = TableData::TierTable::Find(info.tier)) {
        record.TierGrade = tier->GradeTier();
        record.GradeDivision = tier->gradeDivision;
    }
    return record;
}

void SeasonManager::SetSeasonInfo(const api::CorvaneSeasonInfo& info, int32_t consecutivelyWinValue)
{
    SeasonState::Instance()->record = MakeSeasonInfo(info, consecutivelyWinValue);
}

void SeasonManager::SetPrevSeasonInfo(const api::CorvaneSeasonInfo& info)
{
    SeasonState::Instance()->previousRecord = MakeSeasonInfo(info);
}

void SeasonManager::SetChangeSeasonFlag(bool hasChanged)
{
    SeasonState::Instance()->hasChanged = hasChanged;
}

void SeasonManager::OpenSeasonOver()
{
    if (const ::SeasonInfo* previous = PrevSeasonInfo(); previous && IsChangeSeason())
        UIPopup_SeasonOver::Open(previous->Season, previous->Tier);
}

// --- Nothing calls these yet ---

int32_t SeasonInfo::RecentsGameCount() const
{
    return std::min(PlayCount, TableData::ConfigTable::RecentsRecordCount());
}

float SeasonInfo::TotalWinRatio() const
{
    return PlayCount < 1 ? 0 : float(WinCount) / float(PlayCount) * 100;
}

float SeasonInfo::RecentsWinRatio() const
{
    const int32_t games = RecentsGameCount();
    return games < 1 ? 0 : float(std::min(RecentWinCount, games)) / float(games) * 100;
}
