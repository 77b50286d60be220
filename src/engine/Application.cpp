#include "engine/Application.h"

#include "engine/Clock.h"
#include "engine/Life.h"
#include "engine/Log.h"
#include "engine/Settings.h"
#include "engine/Window.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include <signal.h>
#include <stdlib.h>

namespace engine {
using internal::Phase;

namespace {
struct System {
    void (*run)();
    int32_t order;
};

std::vector<System>& SystemsOf(Phase phase)
{
    static auto& systems = *new std::array<std::vector<System>, 7>;
    return systems[static_cast<size_t>(phase)];
}

void RunSystems(Phase phase)
{
    for (const System& system : SystemsOf(phase)) {
        try {
            system.run();
        } catch (...) {
            LogException("the engine");
        }
    }
}

struct Clearing {
    std::function<void()> clear;
    bool forTestsOnly;
};

std::vector<Clearing>& Clearings()
{
    static auto& clearings = *new std::vector<Clearing>;
    return clearings;
}

Application::Options s_options;
bool s_isInFrame = false, s_quits = false, s_hasQuit = false, s_isPaused = false;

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

// The frames a second that the loop keeps to by itself. A window that is seen waits for its display: where that is the
// slower clock, the limit lies well above, as two clocks of nearly one pace would drop a frame now and then.
int32_t FrameLimit()
{
    const int32_t asked = Application::Machine().frameRate, shown = WindowRate();
    if (shown > 0 && (asked <= 0 || asked >= shown))
        return shown * 5 / 4;
    return asked > 0 ? asked : 60;
}

void RunFrame(double seconds)
{
    s_isInFrame = true;
    Life::AdvanceClock(seconds);
    RunSystems(Phase::Input);
    RunSystems(Phase::Pointer);
    RunSystems(Phase::Posted);
    Life::RunPosted();
    while (Life::BeginFixedStep()) {
        Life::RunFixedSteps();
        RunSystems(Phase::FixedStep);
    }
    Life::RunFrames();
    Life::RunRoutines();
    RunSystems(Phase::Frame);
    Life::RunLateFrames();
    RunSystems(Phase::Layout);
    RunSystems(Phase::Draw);
    Life::RunRoutines(true);
    Life::DestroyRequested();
    Life::LoadRequested();
    if (s_quits && !std::exchange(s_hasQuit, true)) {
        Application::quitting.Raise();
        Settings::Flush();
    }
    Life::FreeBuried();
    s_isInFrame = false;
}
} // namespace

bool internal::OnPhase(Phase phase, void (*run)(), int32_t order)
{
    std::vector<System>& systems = SystemsOf(phase);
    systems.insert(std::ranges::upper_bound(systems, order, {}, &System::order), {run, order});
    return true;
}

Event<bool> Application::paused;
Event<> Application::focusLost, Application::quitting;
static const Subscription follows = Application::paused.Subscribe([](bool isPaused) { s_isPaused = isPaused; });

void Application::Start(Options options)
{
    std::set_terminate(TellAndAbort);
    s_options = std::move(options);
    if (!s_options.headless)
        internal::OpenWindow();
}

const Application::Options& internal::StartOptions()
{
    return s_options;
}

int Application::Run()
{
    using namespace std::chrono;
    using Seconds = duration<double>;
    std::atexit(Settings::Flush); // when the display is lost, its library ends the program
    HearSignals();
    Life::FollowRealTime(true);
    for (auto last = steady_clock::now(); !s_hasQuit;) {
        const auto now = steady_clock::now();
        const double passed = Seconds(now - std::exchange(last, now)).count();
        if (s_isToldToEnd)
            Quit();
        if (s_isPaused && !Machine().runsInBackground && !s_quits) {
            RunSystems(Phase::Input); // which tells when the program is back
            std::this_thread::sleep_for(50ms);
            continue;
        }
        RunFrame(std::min<double>(passed, Clock::MaximumDelta()));
        std::this_thread::sleep_until(now + duration_cast<steady_clock::duration>(Seconds(1.0 / FrameLimit())));
    }
    Life::FollowRealTime(false);
    internal::CloseWindow();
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

bool Application::OnReset(std::function<void()> clear, bool forTestsOnly)
{
    Clearings().push_back({std::move(clear), forTestsOnly});
    return true;
}

void Application::ResetStatics()
{
    for (const Clearing& each : Clearings())
        if (!each.forTestsOnly)
            each.clear();
}

void Application::Reset()
{
    Life::ForgetRoutines();
    Life::ForgetComponents();
    Life::ForgetWorld();
    Life::ForgetRoutines(); // those that destroyed locals have started
    s_options = {};
    s_quits = s_hasQuit = s_isPaused = false;
    for (const Clearing& each : Clearings())
        each.clear();
    Life::ForgetAssets();
    Life::FreeBuried();
}

bool Application::IsPlaying()
{
    return true;
}

// --- Folders ---

// Without a folder of its own the program writes into one that goes with it.
std::string Application::DataFolder()
{
    if (!s_options.data.empty())
        return s_options.data;

    struct Passing {
        std::string path = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();

        Passing()
        {
            if (!mkdtemp(path.data()))
                path.clear();
        }

        ~Passing()
        {
            std::error_code ignored;
            if (!path.empty())
                std::filesystem::remove_all(path, ignored);
        }
    };

    static const Passing passing;
    return passing.path;
}

std::string Application::CacheFolder()
{
    return DataFolder() + "/cache";
}
} // namespace engine
