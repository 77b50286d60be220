#include "bench/LobbySession.h"
#include "bots/MatchTour.h"
#include "bots/PracticeTour.h"
#include "servers/delivery/DeliveryNetwork.h"
#include "tests/support/ScriptedRival.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <malloc.h>

namespace {
// What the program holds while it rests in the lobby.
struct Holdings {
    size_t objects = 0;
    double bytes = 0;
};

double HeapBytes()
{
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
}

Holdings HoldingsAtRest(LobbySession& session)
{
    // Notices and sounds take a few seconds to end.
    session.Rest();
    session.player.Wait(10);
    session.backend.rules.ForgetSeen();
    session.backend.Delivery().Remove("replay/");
    return {World::FindAll<Transform>(Which::All).size(), HeapBytes()};
}

// Plays the lap once in each iteration. In the end there must be no more objects than after the second lap, and less
// than 5 % more memory. The servers share the heap: their content, replays and record of requests are left out.
void Endure(benchmark::State& state, const std::function<void(LobbySession&)>& lap)
{
    constexpr double MostGrowth = 5; // percent
    TestApplicationFolder();
    const double bytesBefore = HeapBytes();
    LobbySession session;
    std::vector<Holdings> laps;
    for (auto _ : state) {
        lap(session);
        laps.push_back(HoldingsAtRest(session));
    }

    const Holdings& second = laps.at(1);
    const Holdings& last = laps.back();
    const double growth = 100 * (last.bytes - second.bytes) / (second.bytes - bytesBefore);
    state.counters["objects"] = double(last.objects);
    state.counters["heap_MB"] = (last.bytes - bytesBefore) / 1e6;
    state.counters["growth_percent"] = growth;
    if (last.objects > second.objects || growth >= MostGrowth)
        state.SkipWithError(
            fmt::format("objects {} to {}, memory {:+.1f} %", second.objects, last.objects, growth).c_str());
    for (const std::string& error : session.player.TakeErrors())
        state.SkipWithError(error.c_str());
}

void EndureRestarts(benchmark::State& state)
{
    Endure(state, &LobbySession::Restart);
}

void EndurePractices(benchmark::State& state)
{
    Endure(state, [](LobbySession& session) { bots::PlayPractice(session.player); });
}

// Whole single matches, from the search to the rewards.
void EndureMatches(benchmark::State& state)
{
    Endure(state, [](LobbySession& session) {
        bots::Player& player = session.player;
        ScriptedRival rival(session.backend);
        rival.Search();
        player.afterFrame = [&] { rival.Update(); };
        bots::FindMatch(player, bots::MatchMode::Single);
        bots::PickFighters(player, bots::MatchMode::Single, {1, 0, 2});
        for (int32_t round = 1; bots::WaitForRound(player); ++round)
            bots::FightRound(player, round);
        bots::LeaveResult(player);
        player.afterFrame = nullptr;
    });
}
} // namespace

BENCHMARK(EndureRestarts)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(EndurePractices)->Unit(benchmark::kMillisecond)->Iterations(20);
BENCHMARK(EndureMatches)->Unit(benchmark::kMillisecond)->Iterations(20);
