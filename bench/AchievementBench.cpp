#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "data/messages/CommonRecords.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "data/tables/events/AchievementGroupTable.h"
#include "data/tables/events/AchievementTable.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/UIView_Achievement.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

// Fills the first category with this many groups of four achievements.
static AchievementManager* StartWithGroups(int32_t groupCount)
{
    StartWithInterface();
    std::vector<AchievementGroupProto> groups(groupCount, *TableData::AchievementGroupTable::TryGetAt(0));
    std::vector<AchievementProto> achievements(groupCount * 4, *TableData::AchievementTable::TryGetAt(0));
    for (int32_t i = 0; i < groupCount * 4; ++i) {
        groups[i / 4].achievementGroupIndex = i / 4 + 1;
        achievements[i].achievementGroupIndex = i / 4 + 1;
        achievements[i].achievementIndex = i + 1;
    }
    TableData::AchievementGroupTable::SetRows(std::move(groups));
    TableData::AchievementTable::SetRows(std::move(achievements));
    AchievementManager::Instance()->Initialize();
    return AchievementManager::Instance();
}

// A record of a reply is applied. The time must not grow with the number of groups.
static void AchievementRecord(benchmark::State& state)
{
    const auto groupCount = static_cast<int32_t>(state.range(0));
    AchievementManager* manager = StartWithGroups(groupCount);
    AchievementInfo record{.AchievementIndex = groupCount * 4};
    for (auto _ : state) {
        record.ProcessCount = (record.ProcessCount + 1) % 3;
        manager->UpdateData(record);
    }
    Application::Reset();
}

BENCHMARK(AchievementRecord)->Arg(10)->Arg(1000);

// The achievement screen lists 1,000 groups.
static void AchievementList(benchmark::State& state)
{
    const AchievementManager* manager = StartWithGroups(1000);
    RunToEnd(UIManager::Instance->LoadUI(eUIType::V_Achievement_canvas));
    auto* view = UIManager::Instance->OpenUI<UIView_Achievement>(eUIType::V_Achievement_canvas);
    view->SetData(manager->CategoryDataList);
    Application::Step();
    for (auto _ : state)
        view->Select(manager->CategoryDataList.front().get());
    Application::Reset();
}

BENCHMARK(AchievementList)->Unit(benchmark::kMillisecond);
