#include "engine/system/Clock.h"

#include "engine/math/Math.h"
#include "engine/system/Application.h"
#include "engine/system/ClockInternal.h"

#include <atomic>
#include <chrono>
#include <ctime>

namespace engine {
namespace {
using namespace std::chrono;

struct State {
    double time = 0, unscaledTime = 0, sceneStart = 0;
    float delta = 0, unscaledDelta = 0, smoothDelta = 0;
    float scale = 1;
    double fixedDelta = 1.0 / 60;
    float maximumDelta = 1.0f / 3;
    double unstepped = 0; // time that no fixed step has taken up yet; below 0 after an early step
    double tolerance = 0; // how much a step may lack to run in this frame
    bool isInStep = false;
    int32_t frames = 0;
} s_now;

constexpr int64_t TicksPerSecond = 10'000'000, TicksUntil1970 = 621'355'968'000'000'000;

double SteadySeconds()
{
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}

// Goes on while the computer sleeps, which the steady clock doesn't.
double BootSeconds()
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return duration<double>(seconds(time.tv_sec) + nanoseconds(time.tv_nsec)).count();
}

int64_t SystemTicks()
{
    return duration_cast<duration<int64_t, std::ratio<1, TicksPerSecond>>>(system_clock::now().time_since_epoch())
               .count() +
           TicksUntil1970;
}

// Read from any thread. Real time runs on by itself, or goes by frames.
std::atomic<bool> s_followsRealTime = false;
std::atomic<double> s_realTime = 0, s_steadyStart = 0, s_bootStart = 0;
std::atomic<int64_t> s_ticksAtStart = SystemTicks();
} // namespace

float Clock::Delta()
{
    return s_now.isInStep ? static_cast<float>(s_now.fixedDelta) * s_now.scale : s_now.delta;
}

float Clock::UnscaledDelta()
{
    return s_now.isInStep ? static_cast<float>(s_now.fixedDelta) : s_now.unscaledDelta;
}

double Clock::Time()
{
    return s_now.time;
}

double Clock::UnscaledTime()
{
    return s_now.unscaledTime;
}

int32_t Clock::FrameCount()
{
    return s_now.frames;
}

float Clock::TimeScale()
{
    return s_now.scale;
}

void Clock::SetTimeScale(float scale)
{
    s_now.scale = std::max(scale, 0.0f);
}

bool Clock::IsInFixedStep()
{
    return s_now.isInStep;
}

float Clock::FixedDelta()
{
    return static_cast<float>(s_now.fixedDelta);
}

void Clock::SetFixedDelta(float seconds)
{
    if (!(seconds > 0))
        return;
    const double rate = std::round(1 / static_cast<double>(seconds));
    s_now.fixedDelta =
        rate > 0 && static_cast<float>(1 / rate) == seconds ? 1 / rate : seconds; // 1/60 is meant exactly
}

float Clock::MaximumDelta()
{
    return s_now.maximumDelta;
}

double Clock::RealTime()
{
    return s_realTime + (s_followsRealTime ? SteadySeconds() - s_steadyStart : 0);
}

double Clock::RealTimeWithSleep()
{
    return s_realTime + (s_followsRealTime ? BootSeconds() - s_bootStart : 0);
}

int64_t Clock::UtcTicks()
{
    return s_followsRealTime ? SystemTicks() : s_ticksAtStart + std::llround(s_realTime * TicksPerSecond);
}

int64_t Clock::LocalTicks()
{
    const int64_t utc = UtcTicks();
    const time_t seconds = (utc - TicksUntil1970) / TicksPerSecond;
    tm local{};
    localtime_r(&seconds, &local);
    return utc + local.tm_gmtoff * TicksPerSecond;
}

void internal::AdvanceClock(double seconds)
{
    if (!s_followsRealTime)
        s_realTime = s_realTime + seconds;
    ++s_now.frames;
    s_now.unscaledDelta = static_cast<float>(seconds);
    s_now.delta = static_cast<float>(seconds * s_now.scale);
    s_now.smoothDelta = s_now.frames == 1 ? s_now.delta : Lerp(s_now.smoothDelta, s_now.delta, 0.2f);
    s_now.unscaledTime += seconds;
    s_now.time += seconds * s_now.scale;

    // A display's frames come a little early or late. While steps fall due just as the frames begin, frames without a
    // step and frames with two would take turns. So a step may run early, until a frame has gone without: then most of
    // a step is left over.
    constexpr double microsecond = 1e-6; // lost in rounding
    const bool isMuchLeft = s_now.unstepped > s_now.fixedDelta / 2;
    s_now.tolerance = isMuchLeft ? microsecond : s_now.fixedDelta / 4;
    s_now.unstepped += seconds;
}

bool internal::BeginFixedStep()
{
    s_now.isInStep = s_now.unstepped > s_now.fixedDelta - s_now.tolerance;
    if (s_now.isInStep)
        s_now.unstepped -= s_now.fixedDelta;
    return s_now.isInStep;
}

void internal::BeginScene()
{
    s_now.sceneStart = s_now.time;
}

void internal::FollowRealTime(bool follow)
{
    if (follow == s_followsRealTime)
        return;
    const double steady = SteadySeconds();
    if (follow)
        s_steadyStart = steady;
    else
        s_realTime = s_realTime + steady - s_steadyStart;
    s_bootStart = BootSeconds();
    s_ticksAtStart = SystemTicks() - std::llround(s_realTime * TicksPerSecond);
    s_followsRealTime = follow;
}

static const bool s_resetsClock = OnReset(
    [] {
        s_now = {};
        s_realTime = 0;
        s_ticksAtStart = SystemTicks();
    },
    true);

// --- Nothing calls these yet ---

float Clock::SmoothDelta()
{
    return s_now.smoothDelta;
}

double Clock::TimeInScene()
{
    return s_now.time - s_now.sceneStart;
}

void Clock::SetMaximumDelta(float seconds)
{
    s_now.maximumDelta = seconds;
}
} // namespace engine
