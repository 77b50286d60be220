#include "data/model/match/BattleModeData.h"

#include "core/ids/tables.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/battle/ModeScheduleProto.h"
#include "data/tables/events/ContentsUnlockTable.h"

// 24:00 gives the coming midnight.
static DateTime TimeOnDayOf(DateTime day, int32_t hour, int32_t minute)
{
    const TimeSpan sinceMidnight{day.ticks % TimeSpan::OfDays(1).ticks};
    return day - sinceMidnight + TimeSpan::OfHours(hour) + TimeSpan::OfMinutes(minute);
}

BattleModeData::BattleModeData(const ModeProto* modeTable, const ModeScheduleProto* scheduleTable)
    : ModeTable(modeTable), ScheduleTable(scheduleTable), IsPracticeMode(!modeTable || !scheduleTable)
{
    if (IsPracticeMode) {
        Thumbnail = "Prefabs/UI_Data/UI_Texture/LobbyBanner/Texture_LobbyBanner_Training";
        Name = FormatTag("System.Corvane.Practice.Mode.Title.Name");
        Desc = FormatTag("System.Corvane.Practice.Mode.Desc.Name");
        return;
    }

    Thumbnail = modeTable->modeThumbnail;
    Name = modeTable->Name();
    Desc = modeTable->Desc();
    ContentsUnlockTable = TableData::ContentsUnlockTable::Find(modeTable->contentsUnlockIndex);

    const ModeScheduleProto& window = *scheduleTable;
    const DateTime now = DateTimeExts::ServerTimeNow();
    StartTime = TimeOnDayOf(now, window.startHour, window.startMinute);
    EndTime = TimeOnDayOf(now, window.endHour, window.endMinute);
    IsOpenAlways = window.startHour == window.endHour && window.startMinute == window.endMinute;
}

int32_t BattleModeData::ModeIndex() const
{
    return ModeTable ? ModeTable->index() : 0;
}

::ModeType BattleModeData::ModeType() const
{
    return ModeTable ? ModeTable->modeType : ::ModeType::None;
}

TimeSpan BattleModeData::RemainOpenTime() const
{
    return DateTimeExts::GetRemainTime(StartTime);
}

TimeSpan BattleModeData::RemainPlayTime() const
{
    return DateTimeExts::GetRemainTime(EndTime);
}

std::string BattleModeData::RemainOpenTimeString() const
{
    return DateTimeExts::GetCommonRemainTime(RemainOpenTime());
}

std::string BattleModeData::RemainPlayTimeString() const
{
    return DateTimeExts::GetCommonRemainTime(RemainPlayTime());
}

bool BattleModeData::IsOpen() const
{
    return !IsLock() && (IsOpenAlways || DateTimeExts::IsInServerTime(StartTime, EndTime));
}

bool BattleModeData::IsLock() const
{
    return ContentsUnlockTable && !ContentsUnlockTable->IsOpen();
}

std::string BattleModeData::UnlockDesc() const
{
    return ContentsUnlockTable ? ContentsUnlockTable->UnlockShortMsg() : "";
}

std::string BattleModeData::UnlockSystemMessage() const
{
    return ContentsUnlockTable ? ContentsUnlockTable->UnlockSystemMsg() : "";
}

void BattleModeData::SetNextDay()
{
    StartTime = StartTime + TimeSpan::OfDays(1);
    EndTime = EndTime + TimeSpan::OfDays(1);
}

// --- Nothing calls these yet ---

int32_t BattleModeData::ModeScheduleIndex() const
{
    return ScheduleTable ? ScheduleTable->index() : 0;
}
