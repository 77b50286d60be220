#include "app/settings/LocalPrefsManager.h"
#include "bots/Player.h"
#include "bots/StartTour.h"
#include "phone/DesktopHost.h"
#include "servers/Backend.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

static void PlayStart(servers::Backend& backend, const std::string& data)
{
    Application::Start({.content = TestApplicationFolder(), .data = data, .headless = true});
    const auto host = phone::StartDesktopHost(backend);
    OpenFirstScene();
    bots::Player player;
    bots::PlayToTitle(player);
    bots::EnterLobby(player);
    LocalPrefsManager::Save();
    Application::Reset();
}

// From the engine's start to the lobby, with every download and a new account. The aim is under 2 s.
static void StartFreshInstall(benchmark::State& state)
{
    Application::Reset();
    servers::Backend backend({.built = &TestContent()});
    TestApplicationFolder();
    for (auto _ : state) {
        const TestFolder data;
        PlayStart(backend, data.path);
    }
}

// The same for a player who comes back. The aim is under 1 s.
static void StartAgain(benchmark::State& state)
{
    Application::Reset();
    servers::Backend backend({.built = &TestContent()});
    const TestFolder data;
    PlayStart(backend, data.path);
    for (auto _ : state)
        PlayStart(backend, data.path);
}

BENCHMARK(StartFreshInstall)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
BENCHMARK(StartAgain)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(5);
