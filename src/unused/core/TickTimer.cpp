/*
 * Turns frame time into whole ticks. Each Update adds the frame's time, derives the total from the
 * whole elapsed time, so that rounding errors don't pile up, and takes the growth of that total as
 * the gain. The callback timer runs this first and then acts on the gain.
 */
#include "unused/core/TickTimer.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

#include <algorithm>

void TickTimer::Start(float tick)
{
    Reset();
    SetTickInternval(tick);
}

void TickTimer::Reset()
{
    elapsedTime = 0;
    totalTicks = 0;
    deltaTicks = 0;
}

void TickTimer::SetTickInternval(float tick)
{
    invTick = FloatCompare::LessThan(0, tick) ? 1 / tick : 0;
}

void TickTimer::Update()
{
    // A stopped timer gains nothing; keeping its last gain would repeat that tick in every frame.
    deltaTicks = 0;
    if (FloatCompare::LessThan(elapsedTime, 0))
        return;
    elapsedTime += Time::deltaTime();
    // With a tick of 0.5 s, 1.3 s give 2.6, rounded to 3; after a total of 2 the gain is 1.
    const int32_t total = ToInt32(std::nearbyint(elapsedTime * invTick));
    deltaTicks = total - totalTicks;
    totalTicks = total;
}

void CallbackTickTimer::StartInterval(float tick, int32_t count)
{
    tickLimit = std::max(count, 1);
    Start(tick);
}

void CallbackTickTimer::StartInterval(float tick)
{
    tickLimit = Endless;
    Start(tick);
}

void CallbackTickTimer::Update()
{
    TickTimer::Update();
    if (DeltaTicks() < 1)
        return;
    if (onTick)
        onTick(*this);
    // Checked after the callback, so one that restarts the timer has set the total back to 0 and
    // the new run goes on.
    if (tickLimit != Endless && TotalTicks() >= tickLimit)
        Stop();
}
