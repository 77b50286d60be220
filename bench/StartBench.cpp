#include "app/settings/LocalPrefsManager.h"
#include "peers/Player.h"
#include "peers/StartTour.h"
#include "peers/World.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

static void PlayStart(peers::World& world, const std::string& data)
{
    Application::Start({.content = TestApplicationFolder(), .data = data, .headless = true});
    world.StartHost();
    OpenFirstScene();
    peers::Player player;
    peers::PlayToTitle(player);
    peers::EnterLobby(player);
    LocalPrefsManager::Save();
    Application::Reset();
}

// From the engine's start to the lobby, with every download and a new account. The aim is under 2 s.
static void StartFreshInstall(benchmark::State& state)
{
    Application::Reset();
    peers::World world({.built = &TestContent()});
    TestApplicationFolder();
    for (auto _ : state) {
        const TestFolder data;
        PlayStart(world, data.path);
    }
}

// The same for a player who comes back. The aim is under 1 s.
static void StartAgain(benchmark::State& state)
{
    Application::Reset();
    peers::World world({.built = &TestContent()});
    const TestFolder data;
    PlayStart(world, data.path);
    for (auto _ : state)
        PlayStart(world, data.path);
}

BENCHMARK(StartFreshInstall)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK(StartAgain)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
