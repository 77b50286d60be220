/*
 * Stores the downloaded schedules in one vector and answers look-ups through maps of pointers into
 * it, grouped by category and by dungeon type. Gacha schedules and rate-up events are kept apart
 * from these, the first in a vector of their own and the second in a map by gacha index. New data
 * replaces a whole list at a time and is never merged. Most questions find a schedule first and
 * then hand its time rule to ScheduleChecker, so the answer holds for the moment of the call. The
 * pick-up fighters are the exception, since their list is kept between calls.
 */
#include "unused/lobby/OpsRepository.h"

#include "app/messages/MessageDispatcher.h"
#include "core/ids/lobby.h"
#include "unused/data/CommonRecords.h"
#include "unused/lobby/ScheduleChecker.h"

#include <algorithm>

namespace ops_repository {
using Schedule = OpsRepository::Schedule;

// Gives the earliest match in list order, so the first of several duplicates wins. The pointers
// are dereferenced untested. The lists that IndexSchedules builds hold addresses of vector
// elements, so they contain no null.
template <class Predicate>
const Schedule* First(const OpsRepository::Schedules& schedules, Predicate matches)
{
    const auto found = std::ranges::find_if(schedules, [&](const Schedule* each) { return matches(*each); });
    return found == schedules.end() ? nullptr : *found;
}

bool HasInSubGroup(const Schedule& schedule, int32_t entry)
{
    return std::ranges::count(ServerExtensions::RuleOf(schedule).SubGroup, entry) > 0;
}

void AppendSubGroup(std::vector<int32_t>& list, const Schedule& schedule)
{
    std::ranges::copy(ServerExtensions::RuleOf(schedule).SubGroup, std::back_inserter(list));
}

// A missing schedule and one that isn't timed both give 0, so a caller can't tell them apart by
// the result.
int64_t EndOf(const Schedule* schedule)
{
    return ServerExtensions::HasEndTIme(schedule) ? schedule->Detail->EndTs : 0;
}
} // namespace ops_repository

void OpsRepository::ResetDownloadScheduleList(std::vector<Schedule> schedules, const RateUps& gachaRateUpSchedules)
{
    // With nothing to replace, no message goes out either.
    if (schedules.empty() && gachaRateUpSchedules.empty())
        return;
    if (!schedules.empty()) {
        downloadScheduleList = std::move(schedules);
        // Must follow the move at once, because the maps still point at the elements of the old
        // vector until they are rebuilt.
        IndexSchedules();
    }
    if (!gachaRateUpSchedules.empty())
        SetGachaRateUpEventSchedules(&gachaRateUpSchedules);
    // Comes last, so that a receiver that reads the repository finds both the schedules and the
    // rate-up events in place.
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::ScheduleChanged);
}

// Rebuilds everything that is derived from downloadScheduleList. The maps hold the addresses of
// its elements, so whatever adds, removes or reorders elements there has to call this again.
// Pointers are added in list order, which decides what the look-ups return for duplicates.
void OpsRepository::IndexSchedules()
{
    downloadScheduleMap.clear();
    dungeonScheduleMap.clear();
    for (const Schedule& schedule : downloadScheduleList) {
        if (schedule.Index < 1)
            continue;
        const auto category = static_cast<EOperateCategory>(schedule.Category);
        downloadScheduleMap[category].push_back(&schedule);
        if (category == EOperateCategory::Dungeon)
            dungeonScheduleMap[static_cast<EDungeonType>(schedule.SubCategory)].push_back(&schedule);
    }

    // Needs the dungeon map from the loop above. It takes in every SoulQuest schedule without
    // asking whether it is open, so ContainsPickupFighter has an answer before OpenPickupFighters
    // first runs.
    openedPickupFighters.clear();
    for (const Schedule* schedule : GetDungeonTypeSchedules(EDungeonType::SoulQuest))
        ops_repository::AppendSubGroup(openedPickupFighters, *schedule);
}

// Unlike ResetDownloadScheduleList, this accepts an empty list of schedules, which clears the
// gachas, and it announces nothing.
void OpsRepository::SetProtoGachaSchedules(std::vector<Schedule> schedules, const RateUps* rateUps)
{
    SetGachaSchedules(std::move(schedules));
    SetGachaRateUpEventSchedules(rateUps);
}

// Groups the events by gachaMainIndex, keeping their order: events for 7, 9 and 7 give two under 7
// and one under 9. A list that is present but empty clears the map.
void OpsRepository::SetGachaRateUpEventSchedules(const RateUps* rateUps)
{
    if (!rateUps)
        return;
    std::map<int32_t, RateUps> byGacha;
    // Entries without an event are dropped here. GetInTimeGachaRateUpEventSchedule relies on that
    // when it dereferences the event without a test.
    for (const GachaRateUpSchedule& rateUp : *rateUps)
        if (rateUp.gachaRateUpEvent)
            byGacha[rateUp.gachaRateUpEvent->gachaMainIndex].push_back(rateUp);
    gachaRateUpEventScheduleMap = std::move(byGacha);
}

// --- By category ---

const OpsRepository::Schedules& OpsRepository::GetList(EOperateCategory category) const
{
    // Uses find, since operator[] would add an empty entry for each unknown category and can't be
    // called on a const map. The shared empty list lets the method return a reference in either
    // case.
    const auto found = downloadScheduleMap.find(category);
    return found == downloadScheduleMap.end() ? EMPTY_SCHEDULE : found->second;
}

// Filters a copy of the pointer list, so the index stays whole. The pointers still lead to the
// stored schedules and are outdated by the next replacement, even though the caller owns the
// vector.
OpsRepository::Schedules OpsRepository::Find(EOperateCategory category, int32_t subCategory) const
{
    Schedules found = GetList(category);
    std::erase_if(found, [&](const Schedule* each) { return each->SubCategory != subCategory; });
    return found;
}

const OpsRepository::Schedule* OpsRepository::Get(EOperateCategory category, int32_t subCategory, int32_t index) const
{
    return ops_repository::First(GetList(category), [&](const Schedule& each) {
        return each.Index == index && each.SubCategory == subCategory;
    });
}

// Ignores the sub-category. If a category holds index 5 under sub-categories 1 and 2, in that
// order, this gives the first of them, and only the overload with three arguments can reach the
// second.
const OpsRepository::Schedule* OpsRepository::Get(EOperateCategory category, int32_t index) const
{
    return ops_repository::First(GetList(category), [&](const Schedule& each) { return each.Index == index; });
}

const OpsRepository::Schedule* OpsRepository::GetScheduleByCategorySubGroup(EOperateCategory category,
                                                                            int32_t subGroup) const
{
    return ops_repository::First(GetList(category),
                                 [&](const Schedule& each) { return ops_repository::HasInSubGroup(each, subGroup); });
}

// Walks the full list instead of the map, because IndexSchedules leaves out the indexes below 1.
const OpsRepository::Schedule* OpsRepository::LookupSchedule(EOperateCategory category, int32_t subCategory,
                                                             int32_t index) const
{
    for (const Schedule& each : downloadScheduleList)
        if (each.Category == static_cast<int32_t>(category) && each.SubCategory == subCategory && each.Index == index)
            return &each;
    return nullptr;
}

const OpsRepository::Schedule* OpsRepository::FindScheduleWithSubGroup(const Schedules& schedules, int32_t index)
{
    return ops_repository::First(schedules, [&](const Schedule& each) {
        return !ServerExtensions::IsLooping(each) && ops_repository::HasInSubGroup(each, index);
    });
}

// A rotation may write a new end into the stored rule, and later calls such as IsOpen and
// EndTimeSeconds then read that end. Gives -1 if the schedule or its rule is missing.
int32_t OpsRepository::RotateSubGroupIndex(EOperateCategory category, int32_t index, int32_t currentIndex)
{
    const Schedule* found = Get(category, index);
    // Get returns a pointer to const. Comparing addresses finds the same element again in a form
    // that can be changed.
    for (Schedule& schedule : downloadScheduleList)
        if (&schedule == found && schedule.Detail)
            return ScheduleChecker::RotateSubGroupIndex(currentIndex, *schedule.Detail);
    return -1;
}

bool OpsRepository::IsOpen(const Schedule* schedule)
{
    return schedule && ScheduleChecker::IsOpenWithOffset(ServerExtensions::RuleOf(*schedule));
}

bool OpsRepository::IsOpen(EOperateCategory category, int32_t subCategory, int32_t index) const
{
    return IsOpen(Get(category, subCategory, index));
}

bool OpsRepository::IsOpenWithOffset(EOperateCategory category, int32_t index) const
{
    return IsOpen(Get(category, index));
}

bool OpsRepository::IsOpenWithoutSubCateg(EOperateCategory category, int32_t index) const
{
    const Schedule* schedule = Get(category, index);
    return schedule && ScheduleChecker::IsOpen(ServerExtensions::RuleOf(*schedule));
}

// For a timed rule with start 1000, end 2000, Offset 100 and estimatedTime 50, the result is
// Standby from 950 to 999, Open from 1000 to 1999, CloseWait from 2000 to 2099 and Done after
// that. Done also covers the time before 950, and the days and hours that the rule closes.
EOpenBannerType OpsRepository::GetOpenBannerType(EOperateCategory category, int32_t index) const
{
    const Schedule* schedule = Get(category, index);
    if (!schedule)
        return EOpenBannerType::None;
    const api::OperateScheduleData& rule = ServerExtensions::RuleOf(*schedule);
    if (ScheduleChecker::IsEstimatedTime(rule))
        return EOpenBannerType::Standby;
    if (ScheduleChecker::IsOpen(rule))
        return EOpenBannerType::Open;
    // The test with grace also holds while the schedule is open, so it means CloseWait only after
    // the test without grace has failed.
    return ScheduleChecker::IsOpenWithOffset(rule) ? EOpenBannerType::CloseWait : EOpenBannerType::Done;
}

bool OpsRepository::IsUsingTimeSchedule(EOperateCategory category, int32_t index) const
{
    return ServerExtensions::HasEndTIme(Get(category, index));
}

// Counts each looping schedule that isn't open now, which includes one that hasn't started or is
// switched off. Grace doesn't help, and indexes below 1 take part.
bool OpsRepository::HasExpiredLoopSchedule() const
{
    return std::ranges::any_of(downloadScheduleList, [](const Schedule& each) {
        return ServerExtensions::IsLooping(each) && !ScheduleChecker::IsOpen(ServerExtensions::RuleOf(each));
    });
}

int64_t OpsRepository::StartTimeSeconds(EOperateCategory category, int32_t index) const
{
    const Schedule* schedule = Get(category, index);
    // HasEndTIme is false for a null schedule and for one without Detail, so it has to be asked
    // before Detail is dereferenced.
    return ServerExtensions::HasEndTIme(schedule) ? schedule->Detail->StartTs : 0;
}

int64_t OpsRepository::EndTimeSeconds(EOperateCategory category, int32_t index) const
{
    return ops_repository::EndOf(Get(category, index));
}

// --- Dungeons and their pick-up fighters ---

const OpsRepository::Schedules& OpsRepository::GetDungeonTypeSchedules(EDungeonType type) const
{
    const auto found = dungeonScheduleMap.find(type);
    return found == dungeonScheduleMap.end() ? EMPTY_SCHEDULE : found->second;
}

const OpsRepository::Schedule* OpsRepository::GetDungeonSchedule(EDungeonType type, int32_t index) const
{
    return Get(EOperateCategory::Dungeon, static_cast<int32_t>(type), index);
}

std::vector<int32_t> OpsRepository::GetDungeonTypeScheduleIndexList(EDungeonType type) const
{
    std::vector<int32_t> indexes;
    for (const Schedule* schedule : GetDungeonTypeSchedules(type))
        indexes.push_back(schedule->Index);
    return indexes;
}

// Finds the fighter's schedule whether or not it is open.
const OpsRepository::Schedule* OpsRepository::GetFighterSchedule(int32_t fighterIndex) const
{
    return ops_repository::First(GetDungeonTypeSchedules(EDungeonType::SoulQuest), [&](const Schedule& each) {
        return ops_repository::HasInSubGroup(each, fighterIndex);
    });
}

// Refills the shared member list, so the returned reference changes with the next call. Schedules
// in their grace period count as open. A fighter that two open schedules name appears twice.
const std::vector<int32_t>& OpsRepository::OpenPickupFighters()
{
    openedPickupFighters.clear();
    for (const Schedule* schedule : GetDungeonTypeSchedules(EDungeonType::SoulQuest))
        if (IsOpen(schedule))
            ops_repository::AppendSubGroup(openedPickupFighters, *schedule);
    return openedPickupFighters;
}

bool OpsRepository::ContainsPickupFighter(int32_t fighterIndex) const
{
    return std::ranges::count(openedPickupFighters, fighterIndex) > 0;
}

// --- Gachas ---

std::vector<int32_t> OpsRepository::GetGachaScheduleIndexList() const
{
    std::vector<int32_t> indexes;
    for (const Schedule& schedule : gachaSceduleList)
        indexes.push_back(schedule.Index);
    return indexes;
}

// Searches the gacha vector itself, so no index is left out here, not even one below 1. The
// pointer leads into that vector and is outdated once SetGachaSchedules replaces it.
const OpsRepository::Schedule* OpsRepository::GetGachaSchedule(int32_t gachaIndex) const
{
    const auto found = std::ranges::find(gachaSceduleList, gachaIndex, &Schedule::Index);
    return found == gachaSceduleList.end() ? nullptr : &*found;
}

int64_t OpsRepository::GetGachaScheduleEndTs(int32_t gachaIndex) const
{
    return ops_repository::EndOf(GetGachaSchedule(gachaIndex));
}

const OpsRepository::RateUps* OpsRepository::GetGachaRateUpEventSchedules(int32_t gachaMainIndex) const
{
    const auto found = gachaRateUpEventScheduleMap.find(gachaMainIndex);
    return found == gachaRateUpEventScheduleMap.end() ? nullptr : &found->second;
}

// Picks the first event in stored order that is open now, so where two overlap the earlier entry
// wins. No grace is given, and an openFlag other than 1 closes an event whatever its times.
const GachaRateUpSchedule* OpsRepository::GetInTimeGachaRateUpEventSchedule(int32_t gachaMainIndex) const
{
    const RateUps* rateUps = GetGachaRateUpEventSchedules(gachaMainIndex);
    if (!rateUps)
        return nullptr;
    for (const GachaRateUpSchedule& rateUp : *rateUps) {
        const GachaRateUpEvent& event = *rateUp.gachaRateUpEvent;
        if (ScheduleChecker::IsOpen(event.startDateTime, event.endDateTime, 0, event.openFlag == 1))
            return &rateUp;
    }
    return nullptr;
}
