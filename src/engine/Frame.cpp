// The program's loop. It stands on top of all systems and calls each by name.
#include "engine/base/AbandonedFiles.h"
#include "engine/base/Log.h"
#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/display/Window.h"
#include "engine/scene/Life.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/ClockInternal.h"
#include "engine/system/Settings.h"
#include "engine/system/SystemInternal.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include <signal.h>
#include <stdlib.h>

namespace engine {
namespace {
bool s_isInFrame = false;
bool s_quits = false;
bool s_hasQuit = false;
bool s_isPaused = false;

// An error ends only the system that it came from.
void RunSystem(void (*system)())
{
    try {
        system();
    } catch (...) {
        LogException("the engine");
    }
}

void RunFrame(double seconds)
{
    s_isInFrame = true;
    internal::AdvanceClock(seconds);

    // What the player did.
    RunSystem(CountJavaFrame);
    RunSystem(ReadInput);
    RunSystem(AdvanceSounds);
    RunSystem(ToggleColliderOutlines);
    RunSystem(DeliverPointer);

    // What finished since the last frame. Answers of the Java side are posted, so they arrive in this frame.
    RunSystem(BeginAnimatorFrame);
    RunSystem(FinishAssetLoads);
    RunSystem(DeliverJavaAnswers);
    RunSystem(AdvanceMovies);
    RunSystem(FinishSceneLoads);
    RunSystem(CollectBrowsers);
    Life::RunPosted();

    while (internal::BeginFixedStep()) {
        Life::RunFixedSteps();
        RunSystem(AdvanceFixedStepAnimators);
    }

    Life::RunFrames();
    Life::RunRoutines();
    RunSystem(AdvanceAnimators);
    RunSystem(AdvanceParticles);
    RunSystem(RollScrollAreas);
    Life::RunLateFrames();

    // What the player sees and hears.
    RunSystem(LayOutInterface);
    RunSystem(HearSounds);
    RunSystem(ShowFrame);
    RunSystem(ForgetWheel);

    Life::RunEndOfFrameRoutines();
    Life::DestroyRequested();
    Life::LoadRequested();
    if (s_quits && !std::exchange(s_hasQuit, true)) {
        Application::quitting.Raise();
        Settings::Flush();
    }
    Life::FreeBuried();
    s_isInFrame = false;
}

// What no code has caught ends the program, but not without a word.
[[noreturn]] void TellAndAbort()
{
    std::string text = "the program was ended";
    try {
        if (std::current_exception())
            throw;
    } catch (const std::exception& error) {
        text = error.what();
    } catch (...) {
        text = "an unknown exception";
    }
    Log::Write(LogLevel::Exception, text);
    Log::unhandled.Raise(text);
    std::abort();
}

// Ctrl+C, `kill` and a closed terminal end the program like its own Quit; the same signal once more ends it at once.
volatile sig_atomic_t s_isToldToEnd = 0;

void HearSignals()
{
    s_isToldToEnd = 0;
    struct sigaction heard{}, before{};
    heard.sa_handler = [](int) { s_isToldToEnd = 1; };
    heard.sa_flags = int(SA_RESETHAND) | SA_RESTART;
    for (const int each : {SIGINT, SIGTERM, SIGHUP}) {
        const bool isIgnored = sigaction(each, nullptr, &before) == 0 && before.sa_handler == SIG_IGN;
        if (!isIgnored)
            sigaction(each, &heard, nullptr); // else whoever started the program wants it so
    }
}
} // namespace

Event<bool> Application::paused;
Event<> Application::focusLost;
Event<> Application::windowResized;
Event<> Application::quitting;
static const Subscription s_followsPause = Application::paused.Subscribe([](bool isPaused) { s_isPaused = isPaused; });

void Application::Start(Options options)
{
    std::set_terminate(TellAndAbort);
    internal::SetStartOptions(std::move(options));
    if (const std::string& data = internal::StartOptions().data; !data.empty())
        internal::DeleteAbandonedFiles(data);
    if (!internal::StartOptions().headless)
        internal::OpenWindow();
}

int Application::Run()
{
    using namespace std::chrono;
    using Seconds = duration<double>;

    // When the display is lost, its library ends the program here. The threads are at work then, and need the statics.
    static bool isRunning;
    isRunning = true;
    std::atexit([] {
        Settings::Flush();
        if (isRunning)
            std::_Exit(1);
    });
    HearSignals();
    internal::FollowRealTime(true);
    auto due = steady_clock::now();
    for (auto last = due; !s_hasQuit;) {
        const auto now = steady_clock::now();
        const double passed = Seconds(now - std::exchange(last, now)).count();
        if (s_isToldToEnd)
            Quit();
        if (s_isPaused && !Machine().runsInBackground && !s_quits) {
            // The window's events tell when the program is back.
            RunSystem(ReadInput);
            std::this_thread::sleep_for(50ms);
            continue;
        }
        RunFrame(std::min<double>(passed, Clock::MaximumDelta()));

        // Counted from when the frame was due, since each begins a little late. After a slow one, none hurries. A loop
        // that ran ahead of the display would fill the driver's queue, and the player would see each frame later.
        const int32_t frameRate = Machine().frameRate > 0 ? Machine().frameRate : 60;
        due = std::max(due + steady_clock::duration(1s) / frameRate, steady_clock::now());
        std::this_thread::sleep_until(due);
    }
    internal::FollowRealTime(false);
    internal::CloseWindow();
    isRunning = false;
    return 0;
}

void Application::Step(double seconds)
{
    if (s_isInFrame) {
        Log::Error("A frame can't run inside another");
        return;
    }
    RunFrame(seconds);
}

void Application::Quit()
{
    s_quits = true;
}

// --- Only tests call these, and benchmarks ---

void Application::Reset()
{
    Life::ForgetRoutines();
    Life::ForgetComponents();
    Life::ForgetWorld();

    // The locals of the routines that just ended may have started new ones.
    Life::ForgetRoutines();

    internal::SetStartOptions({});
    s_quits = false;
    s_hasQuit = false;
    s_isPaused = false;
    ResetStaticsForTests();
    Life::ForgetAssets();
    Life::FreeBuried();
}
} // namespace engine
