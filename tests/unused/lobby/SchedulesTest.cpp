/*
 * Checks schedules against a stopped clock. Rules are built in seconds around noon, put into the
 * single OpsRepository, and read back through the controllers or the repository itself; rotation
 * and the JSON form are also tried directly. The repository keeps its earlier schedules when it is
 * given an empty list, so a test loads its own before it asks.
 */
#include "core/ids/lobby.h"
#include "core/time/DateTimeExts.h"
#include "unused/data/CommonRecords.h"
#include "unused/lobby/OperateScheduleJson.h"
#include "unused/lobby/ScheduleChecker.h"
#include "unused/lobby/ScheduleControllers.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {
// The server's clock stands still at noon of a Friday.
struct Schedules : testing::Test {
    static constexpr int64_t Noon = 1'704'456'000;
    static constexpr int64_t Day = OpsDefines::DAY_DATE_SEC;

    void SetUp() override
    {
        DateTimeExts::SetServerTimeOffset(0);
        // The constant counts seconds and ToDateTime takes milliseconds.
        DateTimeExts::ServerTimeNow = [] { return DateTimeExts::ToDateTime(Noon * 1000); };
    }

    void TearDown() override
    {
        Application::Reset();
        // The clock is a global function, so the fixture's change has to be undone for the tests
        // that follow.
        DateTimeExts::ServerTimeNow = clock;
    }

    // Start and end are seconds from noon, negative for the past. OffOnSched 2 lets these times
    // decide, where 0 closes and 1 opens whatever they say.
    static api::OperateScheduleData Timed(int64_t fromNoon, int64_t toNoon, int32_t grace = 0, int64_t notice = 0)
    {
        return {.OffOnSched = 2,
                .StartTs = Noon + fromNoon,
                .EndTs = Noon + toNoon,
                .Offset = grace,
                .estimatedTime = notice};
    }

    // The end lies one second ahead, so that the masks alone decide. Weekly has one entry per day
    // with Friday at index 5, and Hourly holds groups of four: hour and minute of the start, then
    // of the end.
    static api::OperateScheduleData Masked(std::vector<int32_t> weekly, std::vector<int32_t> hourly)
    {
        return {.OffOnSched = 2, .Weekly = std::move(weekly), .Hourly = std::move(hourly), .EndTs = Noon + 1};
    }

    // Copied when the fixture is constructed, which is before SetUp replaces the function.
    const std::function<DateTime()> clock = DateTimeExts::ServerTimeNow;
};
} // namespace

TEST_F(Schedules, ABannerFollowsItsTimeRule)
{
    using enum EOpenBannerType;

    struct Case {
        const char* what;
        std::optional<api::OperateScheduleData> rule;
        EOpenBannerType state;
    };

    // The start belongs to the open time and the end does not. With a grace of 3600, an end 3599
    // seconds ago still gives CloseWait. A start in 100 seconds is within the notice of 300, one
    // in 400 is not. For the daily windows it is the other way round: 12:00 is outside a window
    // that starts then and inside one that ends then. Adding the grace to the largest end must not
    // overflow.
    const Case cases[] = {
        {"no rule", std::nullopt, Done},
        {"switched off within its dates", {{.OffOnSched = 0, .EndTs = Noon + 1}}, Done},
        {"always open, whatever the mask", {{.OffOnSched = 1, .Weekly = {0}}}, Open},
        {"the first second", Timed(0, 1), Open},
        {"the end", Timed(-1, 0), Done},
        {"the last second of grace", Timed(-Day, -3599, 3600), CloseWait},
        {"announced", Timed(100, Day, 0, 300), Standby},
        {"not yet announced", Timed(400, Day, 0, 300), Done},
        {"the largest end", {{.OffOnSched = 2, .EndTs = INT64_MAX, .Offset = 9}}, Open},
        {"Friday is open", Masked({0, 0, 0, 0, 0, 1}, {}), Open},
        {"the mask ends before Friday", Masked({1, 1, 1, 1, 1}, {}), Done},
        {"a window's first minute", Masked({}, {12, 0, 13, 0}), Done},
        {"a second window's last minute", Masked({}, {1, 0, 2, 0, 11, 0, 12, 0}), Open},
        {"an incomplete window", Masked({}, {11, 0, 13}), Done},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        OpsRepository::Instance()->ResetDownloadScheduleList({{.Category = 3, .Index = 7, .Detail = c.rule}}, {});
        EXPECT_EQ(BannerController::GetBannerOpenType(7), c.state);
    }
}

TEST_F(Schedules, AResetWithoutSchedulesKeepsThem)
{
    OpsRepository& repository = *OpsRepository::Instance();
    api::OperateSchedule closedQuest{.Category = 2, .SubCategory = 4, .Index = 1, .Detail = Timed(-9, -1)};
    closedQuest.Detail->SubGroup = {5};
    const api::OperateSchedule newFighters{.Category = 4, .SubCategory = 1, .Index = 3, .Detail = Timed(0, 9)};
    // The banner has no detail, so it can be looked up but is not among the schedules that
    // GetSchedules returns.
    repository.ResetDownloadScheduleList({closedQuest, newFighters, {.Category = 3, .Index = 0}}, {});

    const GachaRateUpSchedule disabled{GachaRateUpEvent{1, 8, 0, Noon + 1, 0}};
    const GachaRateUpSchedule running{GachaRateUpEvent{2, 8, 0, Noon + 1, 1}};
    // The first entry holds no event and the second is switched off by its last value, so only
    // number 2 can answer for 8.
    repository.ResetDownloadScheduleList({}, {GachaRateUpSchedule{}, disabled, running});

    ASSERT_TRUE(repository.GetInTimeGachaRateUpEventSchedule(8));
    EXPECT_EQ(repository.GetInTimeGachaRateUpEventSchedule(8)->gachaRateUpEvent->gachaRateUpEventNo, 2);
    EXPECT_EQ(CommonEventController::GetOpenNewCharacterGroupIndex(), 3);
    EXPECT_TRUE(BannerController::GetSchedules().empty());
    EXPECT_TRUE(repository.LookupSchedule(EOperateCategory::Banner, 0, 0));
    // Fighter 5 belongs to a quest that ended a second ago: it is still contained, but no longer
    // open.
    EXPECT_TRUE(repository.ContainsPickupFighter(5));
    EXPECT_TRUE(repository.OpenPickupFighters().empty());
}

TEST_F(Schedules, ARotationTurnsOncePerPeriod)
{
    api::OperateScheduleData rule = Timed(-9 * Day, 0);
    EXPECT_EQ(ScheduleChecker::RotateSubGroupIndex(0, rule), -1);
    rule.SubGroup = {10, 20, 30};
    rule.Hourly = {2};
    // The call also changes the rule it is given: EndTs moves from noon to four days after the
    // start.
    EXPECT_EQ(ScheduleChecker::RotateSubGroupIndex(10, rule), 20);
    EXPECT_EQ(rule.EndTs, rule.StartTs + 4 * Day);

    OpsRepository& repository = *OpsRepository::Instance();
    repository.ResetDownloadScheduleList({{.Category = 3, .Index = 7, .Detail = rule}}, {});
    EXPECT_EQ(repository.RotateSubGroupIndex(EOperateCategory::Banner, 7, 0), 20);
    EXPECT_EQ(repository.EndTimeSeconds(EOperateCategory::Banner, 7), rule.StartTs + 4 * Day);
    EXPECT_EQ(repository.RotateSubGroupIndex(EOperateCategory::Banner, 8, 0), -1);

    // A period of zero turns nothing, and the index stays at 10.
    rule.Hourly = {0};
    EXPECT_EQ(ScheduleChecker::RotateSubGroupIndex(10, rule), 10);
}

TEST_F(Schedules, TheJsonFormHasShortKeys)
{
    OperateScheduleJsonResponse list;
    // Here hourly is a list of lists, unlike the flat Hourly of OperateScheduleData.
    ASSERT_TRUE(ReadJson(list, ParseJson(R"({"schedules": [{"c": 3, "i": 7, "data": {"hourly": [[1, 2]]}}]})")));
    EXPECT_EQ(list.schedules.at(0).category(), EOperateCategory::Banner);
    EXPECT_EQ(list.schedules.at(0).data.hourly.at(0).at(1), 2);
}
