#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

// Opens an exchange screen and runs its first frame, without drawing. The first opening includes its load.
static void OpenExchangeScreen(benchmark::State& state, eUIType view)
{
    StartWithInterface();
    const auto open = [view] {
        RunToEnd(UIManager::Instance->LoadUI(view));
        UIManager::Instance->OpenUI(view);
        Application::Step();
        UIManager::Instance->CloseUI(view);
    };
    const auto start = std::chrono::steady_clock::now();
    open();
    state.counters["first_ms"] =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    for (auto _ : state)
        open();
    Application::Reset();
}

BENCHMARK_CAPTURE(OpenExchangeScreen, Tokens, eUIType::V_TokenExchange_canvas)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);
BENCHMARK_CAPTURE(OpenExchangeScreen, BlackDia, eUIType::V_BlackDiaExchange_canvas)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);
