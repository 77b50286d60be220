/*
 * Answers questions about banners, new-character events and gachas by asking OpsRepository under
 * the matching category. The methods here read the repository anew on each call, so a replaced
 * schedule list takes effect at once. Times are fetched in seconds, and the variants in
 * milliseconds convert that result. Banners and new-character events are tested with grace in
 * their IsOpen methods, while gachas and the list of new-character events are tested without it.
 */
#include "unused/lobby/ScheduleControllers.h"

#include "core/ids/lobby.h"
#include "unused/data/CommonRecords.h"
#include "unused/lobby/ScheduleChecker.h"

#include <algorithm>

EOpenBannerType BannerController::GetBannerOpenType(int32_t bannerListIndex)
{
    return OpsRepository::Instance()->GetOpenBannerType(EOperateCategory::Banner, bannerListIndex);
}

// Stays true during the grace period, when GetBannerOpenType already says CloseWait.
bool BannerController::IsOpen(int32_t bannerListIndex)
{
    return OpsRepository::Instance()->IsOpenWithOffset(EOperateCategory::Banner, bannerListIndex);
}

int64_t BannerController::StartTimeSeconds(int32_t bannerListIndex)
{
    return OpsRepository::Instance()->StartTimeSeconds(EOperateCategory::Banner, bannerListIndex);
}

int64_t BannerController::EndTimeSeconds(int32_t bannerListIndex)
{
    return OpsRepository::Instance()->EndTimeSeconds(EOperateCategory::Banner, bannerListIndex);
}

// The 0 for a banner that is missing or not timed stays 0 after the conversion.
int64_t BannerController::StartTimeMillis(int32_t bannerListIndex)
{
    return ServerExtensions::ToMilliseconds(StartTimeSeconds(bannerListIndex));
}

int64_t BannerController::EndTimeMillis(int32_t bannerListIndex)
{
    return ServerExtensions::ToMilliseconds(EndTimeSeconds(bannerListIndex));
}

const OpsRepository::Schedules& BannerController::GetSchedules()
{
    return OpsRepository::Instance()->GetList(EOperateCategory::Banner);
}

// A banner can carry several tags and then appears in the list of each type. Open and closed
// banners are both included, in the repository's order.
OpsRepository::Schedules BannerController::GetSchedulesWithType(EBannerType bannerType)
{
    OpsRepository::Schedules banners;
    for (const api::OperateSchedule* banner : GetSchedules())
        if (std::ranges::count(banner->TagList, static_cast<int32_t>(bannerType)) > 0)
            banners.push_back(banner);
    return banners;
}

const api::OperateSchedule* BannerController::GetWebEventScheduleWithIndex(int32_t index)
{
    // The list is a temporary, but its pointers lead to schedules that the repository owns, so the
    // returned one outlives the loop.
    for (const api::OperateSchedule* banner : GetSchedulesWithType(EBannerType::WebEvent))
        if (std::ranges::count(ServerExtensions::RuleOf(*banner).SubGroup, index) > 0)
            return banner;
    return nullptr;
}

// The Index of an event serves as its group number. Events in their grace period are left out.
std::vector<int32_t> CommonEventController::GetNewCharacterEvents()
{
    constexpr auto NewCharacter = static_cast<int32_t>(ECommonEventType::NewCharacter);
    std::vector<int32_t> groups;
    for (const api::OperateSchedule* event : OpsRepository::Instance()->Find(EOperateCategory::Event, NewCharacter))
        if (ScheduleChecker::IsOpen(ServerExtensions::RuleOf(*event)))
            groups.push_back(event->Index);
    return groups;
}

// Starts from DEFAULT_GROUP_INDEX, which is therefore the result when no event is open. Open
// groups 3, 7 and 5 give 7, as long as the default is no higher.
int32_t CommonEventController::GetOpenNewCharacterGroupIndex()
{
    int32_t highest = DEFAULT_GROUP_INDEX;
    for (const int32_t group : GetNewCharacterEvents())
        highest = std::max(highest, group);
    return highest;
}

bool CommonEventController::IsOpenNewCharacter(int32_t group)
{
    // The default group needs no schedule and counts as open without a look-up. Other groups are
    // found by index alone, whatever their event type, so this relies on an index being used once
    // within the Event category.
    return group == DEFAULT_GROUP_INDEX || OpsRepository::Instance()->IsOpenWithOffset(EOperateCategory::Event, group);
}

int64_t CommonEventController::EndTimeSecondsNewCharacter(int32_t group)
{
    return OpsRepository::Instance()->EndTimeSeconds(EOperateCategory::Event, group);
}

int64_t CommonEventController::EndTimeMillisNewCharacter(int32_t group)
{
    return ServerExtensions::ToMilliseconds(EndTimeSecondsNewCharacter(group));
}

// Includes the event type in the search, so it tells apart events of different types that share an
// index.
const api::OperateSchedule* CommonEventController::GetEventSchedule(ECommonEventType type, int32_t eventIndex)
{
    return OpsRepository::Instance()->Get(EOperateCategory::Event, static_cast<int32_t>(type), eventIndex);
}

std::vector<int32_t> GachaController::GachaSceduleIndexList()
{
    return OpsRepository::Instance()->GetGachaScheduleIndexList();
}

// Gives no grace, so a gacha closes at its exact end. An unknown index counts as closed.
bool GachaController::IsOpenGacha(int32_t index)
{
    const api::OperateSchedule* schedule = OpsRepository::Instance()->GetGachaSchedule(index);
    return schedule && ScheduleChecker::IsOpen(ServerExtensions::RuleOf(*schedule));
}

bool GachaController::IsGacha_2_0(const api::OperateSchedule* schedule)
{
    constexpr int32_t SecondGachaCategory = 20;
    return schedule && schedule->Category == SecondGachaCategory;
}

bool GachaController::IsUsingSchedule(int32_t index)
{
    return ServerExtensions::HasEndTIme(OpsRepository::Instance()->GetGachaSchedule(index));
}

// Gives the stored start even if the gacha isn't timed, whereas the end is 0 in that case. An
// always-on gacha with StartTs 1000 and EndTs 2000 yields 1000 here and 0 from
// GetGacheScheduleEndSeconds, so IsUsingSchedule is the way to learn whether the two form a
// period.
int64_t GachaController::GetGacheScheduleStartSeconds(int32_t index)
{
    const api::OperateSchedule* schedule = OpsRepository::Instance()->GetGachaSchedule(index);
    return schedule ? ServerExtensions::RuleOf(*schedule).StartTs : 0;
}

int64_t GachaController::GetGacheScheduleEndSeconds(int32_t index)
{
    return OpsRepository::Instance()->GetGachaScheduleEndTs(index);
}

int64_t GachaController::GetGacheScheduleStartMillis(int32_t index)
{
    return ServerExtensions::ToMilliseconds(GetGacheScheduleStartSeconds(index));
}

// A result of 0 means that there is no timed end, not that the gacha ended long ago.
int64_t GachaController::GetGacheScheduleEndMillis(int32_t index)
{
    return ServerExtensions::ToMilliseconds(GetGacheScheduleEndSeconds(index));
}
