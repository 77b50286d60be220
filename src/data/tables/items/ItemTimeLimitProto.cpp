#include "data/tables/items/ItemTimeLimitProto.h"

#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
DateTime ItemTimeLimitProto::TimeLimitEndTime() const
{
    return DateTimeExts::ToDateTime(timeLimitEndTime);
}

bool ItemTimeLimitProto::Expired() const
{
    return ExistEndTime() && DateTimeExts::IsTimePassed(TimeLimitEndTime());
}

bool ItemTimeLimitProto::IsNearEnd(int32_t minutes) const
{
    if (!ShowNoticePopup() || !ExistEndTime() || Expired())
        return false;
    return DateTimeExts::IsTimePassed(TimeLimitEndTime() - TimeSpan::OfMinutes(minutes));
}

// --- Nothing calls these yet ---

DateTime ItemTimeLimitProto::TimeLimitStartTime() const
{
    return DateTimeExts::ToDateTime(timeLimitStartTime);
}

std::string ItemTimeLimitProto::EndTimeLimitString() const
{
    return DateTimeExts::ToReadableStringTimeLimit(DateTimeExts::GetRemainTime(TimeLimitEndTime()));
}

std::string ItemTimeLimitProto::ItemUseOpenTimeString() const
{
    return DateTimeExts::ToReadableStringTimeLimit(DateTimeExts::GetRemainTime(TimeLimitStartTime()));
}

bool ItemTimeLimitProto::IsInServerTime() const
{
    return DateTimeExts::IsInServerTime(TimeLimitStartTime(), TimeLimitEndTime());
}
} // namespace TAV::Table::Protocol
