#pragma once
// What banners, events and gachas ask of the OpsRepository. Times are Unix timestamps, and 0 where there is none.
#include "unused/data/CommonRecords.h"
#include "unused/lobby/OpsRepository.h"

// Tells when banners are shown.
struct BannerController {
    static EOpenBannerType GetBannerOpenType(int32_t bannerListIndex);
    static bool IsOpen(int32_t bannerListIndex);
    static int64_t StartTimeSeconds(int32_t bannerListIndex);
    static int64_t EndTimeSeconds(int32_t bannerListIndex);
    static int64_t StartTimeMillis(int32_t bannerListIndex);
    static int64_t EndTimeMillis(int32_t bannerListIndex);
    static const OpsRepository::Schedules& GetSchedules();
    static OpsRepository::Schedules GetSchedulesWithType(EBannerType bannerType);
    static const api::OperateSchedule* GetWebEventScheduleWithIndex(int32_t index);
};

// Tells when common events run, above all those that release a group of new fighters.
struct CommonEventController {
    // The first group of fighters is always open.
    static constexpr int32_t DEFAULT_GROUP_INDEX = 1;

    // Returns the groups whose event runs now.
    static std::vector<int32_t> GetNewCharacterEvents();

    // Returns the highest group that is open.
    static int32_t GetOpenNewCharacterGroupIndex();

    static bool IsOpenNewCharacter(int32_t group);
    static int64_t EndTimeSecondsNewCharacter(int32_t group);
    static int64_t EndTimeMillisNewCharacter(int32_t group);
    static const api::OperateSchedule* GetEventSchedule(ECommonEventType type, int32_t eventIndex);
};

// Tells when gachas are open.
struct GachaController {
    static std::vector<int32_t> GachaSceduleIndexList();
    static bool IsOpenGacha(int32_t index);
    static bool IsGacha_2_0(const api::OperateSchedule* schedule);
    static bool IsUsingSchedule(int32_t index);

    // Every schedule has a start, but only a timed one has an end.
    static int64_t GetGacheScheduleStartSeconds(int32_t index);
    static int64_t GetGacheScheduleEndSeconds(int32_t index);
    static int64_t GetGacheScheduleStartMillis(int32_t index);
    static int64_t GetGacheScheduleEndMillis(int32_t index);

    // A type of gacha has no end of its own.
    static std::string GetEndDateTimeString(int32_t /*gachaTypeIndex*/) { return {}; }

    static int64_t GetEndDateTime(int32_t /*gachaTypeIndex*/) { return 0; }
};
