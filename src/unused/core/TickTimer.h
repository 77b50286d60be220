#pragma once
#include <cstdint>
#include <functional>

// Counts intervals on the game's clock. Its owner calls Update once in each frame.
// The count is rounded to the nearest: the first tick comes after just over half an interval.
//
// Use it where the number of ticks matters. For one call after a time, or for a call in each period, Component::After
// is simpler; the fight has its own Timer.
class TickTimer {
public:
    virtual ~TickTimer() = default;

    // Starts counting from zero, with a tick every `tick` seconds.
    void Start(float tick);

    // Starts counting from zero again, also when the timer was stopped.
    void Reset();

    void Stop() { elapsedTime = Stopped; }

    // An interval that isn't above 0 gives no ticks.
    void SetTickInternval(float tick);

    virtual void Update();

    // The ticks that the last Update gained.
    int32_t DeltaTicks() const { return deltaTicks; }

    int32_t TotalTicks() const { return totalTicks; }

private:
    static constexpr float Stopped = -1;

    float elapsedTime = Stopped; // seconds
    float invTick = 0;           // ticks per second
    int32_t totalTicks = 0;
    int32_t deltaTicks = 0;
};

// A tick timer that calls back once in each Update that gains ticks, and stops at a limit.
class CallbackTickTimer : public TickTimer {
public:
    using TimerTick = std::function<void(CallbackTickTimer&)>;

    static constexpr int32_t Endless = -1;

    explicit CallbackTickTimer(TimerTick callback = {}) : onTick(std::move(callback)) {}

    // Stops after one tick.
    void StartTimeout(float tick) { StartInterval(tick, 1); }

    // Stops after `count` ticks, but gives one at least.
    void StartInterval(float tick, int32_t count);

    // Goes on until it is stopped.
    void StartInterval(float tick);

    // Whether there has been a tick since the start.
    bool IsWorking() const { return TotalTicks() > 0; }

    void Update() override;

    TimerTick onTick;

private:
    int32_t tickLimit = Endless;
};
