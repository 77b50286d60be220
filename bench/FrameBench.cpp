// What a frame costs in a window. Run it from the project's root. The CPU time is that of all threads, as the driver of
// a machine without a graphics card draws on several.
#include "app/ui/UIManager.h"
#include "bench/Allocations.h"
#include "bench/LobbySession.h"
#include "builder/content/Bundles.h"
#include "builder/content/Draft.h"
#include "builder/content/Steps.h"
#include "core/ids/views.h"
#include "engine/base/Files.h"
#include "engine/display/Display.h"
#include "engine/display/Window.h"
#include "engine/system/Application.h"
#include "engine/templates/Template.h"
#include "startup/FirstScene.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

namespace {
constexpr const char* FightScene = R"({ "children": [
    { "tag": "Main", "position": [0, 2.2, 6.95], "rotation": [8, 180, 0],
      "components": [{ "type": "Camera", "fieldOfView": 30 }] },
    { "like": "@Scenery/Yard" },
    { "like": "@Prefabs/Character/Ash/AshFigure", "position": [0.6, 0, 0], "rotation": [0, -90, 0],
      "components": [{ "type": "Animator", "clips": { "Run": "@Prefabs/Character/Clips/Run" } }] },
    { "like": "@Prefabs/Character/Bolt/BoltFigure", "position": [-0.9, 0, 0], "rotation": [0, 90, 0], "scale": [-1, 1, 1],
      "components": [{ "type": "Animator", "clips": { "Stun": "@Prefabs/Character/Clips/Stun" } }] },
    { "like": "@Prefabs/Effect/Shapes/Shot", "position": [2, 1, 0], "rotation": [0, -90, 0] },
    { "like": "@Prefabs/Effect/Shapes/Spark", "position": [-0.6, 1.25, 0],
      "components": [{ "type": "ParticleSystem", "duration": 0.35, "loop": true }] } ] })";

void OpenFight()
{
    Application::Reset();
    const std::string content = Application::DataFolder() + "/application";
    builder::WriteLooseAssets(builder::ReadContent("content"), content);
    Application::Start({.content = content, .headless = true});
    NameLayers();

    std::string hud;
    Files::Read("bench/FrameHud.json", hud);
    Instantiate(Template::Read(ParseJson(FightScene), "Fight"));
    Instantiate(Template::Read(ParseJson(hud), "Hud"));
}

// The window is SDL's for machines without a display, so no frame waits for one. It opens as large as that display,
// which is small.
void OpenWindow(int32_t height)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    internal::OpenWindow();
    Application::SetResolution(height * 16 / 9, height, false);
}

// The driver draws on other threads, so a frame is over only when it has finished.
void DrawWholeFrame()
{
    Application::Step();
    glFinish();
}

// With FRAME_PICTURE set to a file's name, the last frame is saved there.
void MeasureFrames(benchmark::State& state)
{
    OpenWindow(int32_t(state.range(0)));
    if (!WindowPainter())
        return state.SkipWithError("there is no OpenGL ES 3");
    for (int32_t frame = 0; frame < 60; ++frame)
        DrawWholeFrame();

    const int64_t before = AllocationCount();
    for (auto _ : state)
        DrawWholeFrame();
    const int64_t allocations = AllocationCount() - before;
    state.counters["allocations"] = double(allocations);
    if (const char* picture = std::getenv("FRAME_PICTURE"))
        Display::SaveFrame(picture);
    internal::CloseWindow();
}

// The stage, two moving figures, a projectile, a spark and a full interface.
void FightFrame(benchmark::State& state)
{
    OpenFight();
    MeasureFrames(state);
}

// The lobby while nobody touches it.
void LobbyFrame(benchmark::State& state)
{
    const LobbySession session;
    MeasureFrames(state);
}

// The lobby with a popup over it.
void LobbyPopupFrame(benchmark::State& state)
{
    LobbySession session;
    UIManager::Instance->ShowSystemMsg("Title", "A message", SystemMsgType::Type_OkCancel, {}, {});
    session.player.WaitFor(eUIType::P_SystemPopup);
    session.Rest();
    MeasureFrames(state);
}

void MeasureCpuTime(benchmark::internal::Benchmark* frame)
{
    frame->Iterations(300)->MeasureProcessCPUTime()->UseRealTime()->Unit(benchmark::kMillisecond);
}

BENCHMARK(FightFrame)->Arg(720)->Arg(1080)->Apply(MeasureCpuTime);
BENCHMARK(LobbyFrame)->Arg(1080)->Apply(MeasureCpuTime);
BENCHMARK(LobbyPopupFrame)->Arg(1080)->Apply(MeasureCpuTime);
} // namespace
