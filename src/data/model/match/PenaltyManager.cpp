#include "data/model/match/PenaltyManager.h"

#include "app/popups/Notice.h"
#include "core/ids/account.h"
#include "core/time/DateTimeExts.h"
#include "engine/base/Reset.h"

static DateTime s_penaltyTime = DateTimeExts::kZeroTime;

static const bool s_resetsPenalty = OnReset([] {
    s_penaltyTime = DateTimeExts::kZeroTime;
    PenaltyManager::Type = PenaltyType::None;
});

bool PenaltyManager::IsPenaltyTime()
{
    return !DateTimeExts::IsTimePassed(s_penaltyTime);
}

TimeSpan PenaltyManager::PenaltyRemainTime()
{
    return DateTimeExts::GetRemainTime(s_penaltyTime);
}

std::string PenaltyManager::PenaltyRemainTimeString()
{
    // A begun second counts. Otherwise the last one would read "Ended", as if the mode were over.
    constexpr int64_t Second = TimeSpan::OfSeconds(1).ticks;
    return DateTimeExts::GetCommonRemainTime({PenaltyRemainTime().ticks + Second - 1});
}

void PenaltyManager::SetPenaltyData(DateTime penaltyTime, PenaltyType type)
{
    if (type == PenaltyType::None && Type == PenaltyType::Refuse && IsPenaltyTime())
        return;
    s_penaltyTime = penaltyTime;
    Type = type;
}

void PenaltyManager::ShowMessage()
{
    constexpr float seconds = 3;
    if (Type == PenaltyType::Dodge)
        Notice("System.Corvane.DodgePenalty.MatchingButton.Desc.Name", seconds);
    else if (Type != PenaltyType::None)
        Notice("System.Corvane.MatchRefusalPenalty.CanNotMatching.Desc.Name", seconds);
}
