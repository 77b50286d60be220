#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"
#include "data/messages/CommonRecords.h"
#include "unused/data/CommonRecords.h"

#include <map>

// Keeps the schedules by which the server switches banners, events, dungeons and gachas on and off. Look-ups give null,
// false, 0 or an empty list for what it doesn't hold. What they return is valid until the schedules are replaced.
class OpsRepository : public Singleton<OpsRepository> {
public:
    using Schedule = api::OperateSchedule;
    using Schedules = std::vector<const Schedule*>;
    using RateUps = std::vector<GachaRateUpSchedule>;

    // Replaces the schedules and the rate-up events, and announces ScheduleChanged. An empty list keeps what there was.
    // Schedules with an index below 1 are found only by LookupSchedule.
    void ResetDownloadScheduleList(std::vector<Schedule> schedules, const RateUps& gachaRateUpSchedules);

    // A null list of rate-up events keeps those that there were.
    void SetProtoGachaSchedules(std::vector<Schedule> schedules, const RateUps* rateUps);
    void SetGachaRateUpEventSchedules(const RateUps* rateUps);

    void SetGachaSchedules(std::vector<Schedule> schedules) { gachaSceduleList = std::move(schedules); }

    // --- By category ---

    bool Contains(EOperateCategory category, int32_t index) const { return Get(category, index); }

    const Schedules& GetList(EOperateCategory category) const;

    const Schedules& GetDownloadScheduleList(EOperateCategory category) const { return GetList(category); }

    Schedules Find(EOperateCategory category, int32_t subCategory) const;
    const Schedule* Get(EOperateCategory category, int32_t subCategory, int32_t index) const;
    const Schedule* Get(EOperateCategory category, int32_t index) const;
    const Schedule* GetScheduleByCategorySubGroup(EOperateCategory category, int32_t subGroup) const;
    const Schedule* LookupSchedule(EOperateCategory category, int32_t subCategory, int32_t index) const;

    // Passes over the schedules that loop.
    static const Schedule* FindScheduleWithSubGroup(const Schedules& schedules, int32_t index);

    // Does for a stored schedule what ScheduleChecker::RotateSubGroupIndex does for a rule.
    int32_t RotateSubGroupIndex(EOperateCategory category, int32_t index, int32_t currentIndex);

    // These three grant a schedule's seconds of grace after its end.
    static bool IsOpen(const Schedule* schedule);
    bool IsOpen(EOperateCategory category, int32_t subCategory, int32_t index) const;
    bool IsOpenWithOffset(EOperateCategory category, int32_t index) const;

    // Grants no grace.
    bool IsOpenWithoutSubCateg(EOperateCategory category, int32_t index) const;

    EOpenBannerType GetOpenBannerType(EOperateCategory category, int32_t index) const;
    bool IsUsingTimeSchedule(EOperateCategory category, int32_t index) const;
    bool HasExpiredLoopSchedule() const;

    // These give 0 unless the schedule is timed.
    int64_t StartTimeSeconds(EOperateCategory category, int32_t index) const;
    int64_t EndTimeSeconds(EOperateCategory category, int32_t index) const;

    // --- Dungeons and their pick-up fighters ---

    const std::map<EDungeonType, Schedules>& GetDungeonSchedules() const { return dungeonScheduleMap; }

    const Schedules& GetDungeonTypeSchedules(EDungeonType type) const;
    const Schedule* GetDungeonSchedule(EDungeonType type, int32_t index) const;
    std::vector<int32_t> GetDungeonTypeScheduleIndexList(EDungeonType type) const;
    const Schedule* GetFighterSchedule(int32_t fighterIndex) const;

    // Works out which fighters are on offer now.
    const std::vector<int32_t>& OpenPickupFighters();

    // Goes by the last OpenPickupFighters. Before that, the fighters of closed schedules count too.
    bool ContainsPickupFighter(int32_t fighterIndex) const;

    // --- Gachas ---

    std::vector<int32_t> GetGachaScheduleIndexList() const;

    bool HasGachaSchedule(int32_t gachaIndex) const { return GetGachaSchedule(gachaIndex); }

    const Schedule* GetGachaSchedule(int32_t gachaIndex) const;

    // Gives 0 unless the schedule is timed.
    int64_t GetGachaScheduleEndTs(int32_t gachaIndex) const;

    const std::map<int32_t, RateUps>& GetGachaRateUpEventScheduleMap() const { return gachaRateUpEventScheduleMap; }

    const RateUps* GetGachaRateUpEventSchedules(int32_t gachaMainIndex) const;
    const GachaRateUpSchedule* GetInTimeGachaRateUpEventSchedule(int32_t gachaMainIndex) const;

private:
    void IndexSchedules();

    static inline const Schedules EMPTY_SCHEDULE;

    std::vector<Schedule> downloadScheduleList;
    std::map<EOperateCategory, Schedules> downloadScheduleMap;
    std::map<EDungeonType, Schedules> dungeonScheduleMap;
    std::vector<int32_t> openedPickupFighters;
    std::vector<Schedule> gachaSceduleList;
    std::map<int32_t, RateUps> gachaRateUpEventScheduleMap;
};
