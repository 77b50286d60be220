#include "app/scenes/SceneManager.h"
#include "app/ui/ShortCutManager.h"
#include "bench/Allocations.h"
#include "bench/LobbySession.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "data/model/rewards/ShortCutData.h"
#include "servers/web/WebApi.h"
#include "servers/web/WebRule.h"

#include <ctime>

#include <benchmark/benchmark.h>
#include <fmt/format.h>

// One frame of the lobby while nobody touches it, without drawing. The aim is under 0.3 ms.
static void RestingLobbyFrame(benchmark::State& state)
{
    const LobbySession session;
    const int64_t allocations = AllocationCount();
    for (auto _ : state)
        Application::Step();
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - allocations), benchmark::Counter::kAvgIterations);
}

BENCHMARK(RestingLobbyFrame)->Unit(benchmark::kMicrosecond)->Iterations(2000);

namespace {
struct ScreenToOpen {
    SceneType scene;

    // A screen that needs an argument is opened by its shortcut.
    ShortCutType shortcut = ShortCutType::None;
    int32_t subIndex = 0;
};

const ScreenToOpen ScreensToOpen[] = {
    // Fighters
    {SceneType::Lobby_FighterList},
    {SceneType::Lobby_CharacterInfo, ShortCutType::FighterStatus, 1},
    {SceneType::Lobby_FighterMastery, ShortCutType::FighterMastery, 1},
    {SceneType::Lobby_FighterMasteryBoard, ShortCutType::FighterMasteryBoard, 1},
    {SceneType::Lobby_AccountJewel},

    // The player's own
    {SceneType::Lobby_Profile},
    {SceneType::Lobby_Ranking},
    {SceneType::PostBox, ShortCutType::PostBox},
    {SceneType::ControlSetting},
    {SceneType::Achievement, ShortCutType::AchievementCategory},

    // Goods
    {SceneType::Shop, ShortCutType::Shop},
    {SceneType::TokenExchange},
    {SceneType::Lobby_BlackDiaExchange},
    {SceneType::Lobby_Gacha},
    {SceneType::Lobby_Inventory, ShortCutType::Inventory},
    {SceneType::Lobby_ControllerItem},
};

double ThreadMilliseconds()
{
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// Opens the screen, and returns the main thread's milliseconds until the screen is at rest. The frames of the
// transition and of the wait for replies would pass anyway, so each frame counts with what it costs above the median.
double TimeOpening(LobbySession& session, const ScreenToOpen& screen)
{
    double last = ThreadMilliseconds();
    std::vector<double> frames;
    session.player.afterFrame = [&] {
        const double now = ThreadMilliseconds();
        frames.push_back(now - std::exchange(last, now));
    };
    if (screen.shortcut == ShortCutType::None)
        SceneManager::ChangeCurrentScene(screen.scene);
    else
        ShortCutManager::ShortCut({screen.shortcut, screen.subIndex});
    session.player.WaitFor(screen.scene);
    session.Rest();
    session.player.afterFrame = nullptr;

    std::ranges::sort(frames);
    const double median = frames[frames.size() / 2];
    double total = 0;
    for (const double frame : frames)
        total += std::max(frame - median, 0.0);
    return total;
}

void UnlockMastery(LobbySession& session)
{
    session.backend.Web().Change("P00001", [](servers::Call& call) {
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 6, .maxLevel = 6},
                                 .masteryInfoDetail = {{.grade = 1, .skillLevel1 = 3, .skillLevel3 = 3}}}};
    });
    session.Restart();
}

// The aims are under 50 ms for the first opening, and under 16 ms for a later one and for the way back to the lobby.
void OpenLobbyScreen(benchmark::State& state, const ScreenToOpen& screen)
try {
    const ScreenToOpen lobby{SceneType::Lobby};
    LobbySession session;
    UnlockMastery(session);
    state.counters["first_ms"] = TimeOpening(session, screen);
    double waysBack = 0;
    for (auto _ : state) {
        waysBack += TimeOpening(session, lobby);
        state.SetIterationTime(TimeOpening(session, screen) / 1000);
    }
    state.counters["back_ms"] = benchmark::Counter(waysBack, benchmark::Counter::kAvgIterations);
    for (const std::string& error : session.player.TakeErrors())
        state.SkipWithError(error.c_str());
} catch (const bots::Player::Stuck& stuck) {
    state.SkipWithError(stuck.what());
}

const bool s_registersScreens = [] {
    for (const ScreenToOpen& screen : ScreensToOpen)
        benchmark::RegisterBenchmark(fmt::format("OpenLobbyScreen/{}", NameOf(screen.scene)).c_str(), OpenLobbyScreen,
                                     screen)
            ->Unit(benchmark::kMillisecond)
            ->UseManualTime()
            ->Iterations(5);
    return true;
}();
} // namespace
