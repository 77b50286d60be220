#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "economy/gacha/GachaModel.h"
#include "economy/gacha/UIView_Gacha.h"
#include "tests/support/InstalledContent.h"

#include <benchmark/benchmark.h>

// Loads the gacha screen if needed, fills it, and runs its first frame.
static void ShowGachaScreen()
{
    RunToEnd(UIManager::Instance->LoadUI(eUIType::V_Gacha_canvas));
    GachaModel model;
    auto* view = UIManager::Instance->OpenUI<UIView_Gacha>(eUIType::V_Gacha_canvas);
    view->SetGachaNaviBar(model.GachaCount());
    view->SetData(model.GetSelectGachaData());
    view->ActiveGachaNavi(model.GachaOrder());
    view->SetPickupList(model.GetGachaPickUpList());
    Application::Step();
    UIManager::Instance->CloseCurrentUI();
}

static void GachaScreenFirstTime(benchmark::State& state)
{
    StartWithInterface();
    for (auto _ : state)
        ShowGachaScreen();
    Application::Reset();
}

BENCHMARK(GachaScreenFirstTime)->Iterations(1)->Unit(benchmark::kMillisecond);

static void GachaScreenAgain(benchmark::State& state)
{
    StartWithInterface();
    ShowGachaScreen();
    for (auto _ : state)
        ShowGachaScreen();
    Application::Reset();
}

BENCHMARK(GachaScreenAgain)->Unit(benchmark::kMillisecond);
