#pragma once
#include "core/ids.h"
#include "core/ids/core.h"
#include "engine/base/Fields.h"

#include <functional>

// Counts down game time and then calls back, once per start. The TimerManager steps it in every simulated frame.
//
// This is the timer of the fight: a snapshot can hold it, and it can be stopped and asked for its time. An action that
// is only to follow later goes to the SimulationCallBackManager. What isn't part of the fight waits with
// Component::After or in a routine.
class Timer {
public:
    using TimeType = ids::Timer_TimeType;
    using EndOfTimer = std::function<void()>;

    // All that a snapshot keeps of a timer. The callback is no part of it.
    struct Fields {
        TimeType m_type = TimeType::DeltaTime;
        float m_elapsedTime = 0; // seconds
        float m_targetTime = 0;  // seconds; -1 when stopped
        bool m_isPause = false;

        // Is true from Start until the timer ends or stops. It doesn't decide whether the timer advances.
        bool m_enable = false;

        // Makes the manager drop the timer. Nothing sets it.
        bool m_isDone = false;

        // The frame of the last SetTimer.
        int32_t m_registFrame = 0;

        void Init() { *this = {.m_targetTime = -1}; }

        FIELDS(Fields, m_type, m_elapsedTime, m_targetTime, m_isPause, m_enable, m_isDone, m_registFrame)
    };

    // Makes a timer that the manager doesn't know; its owner calls Update.
    Timer() = default;

    // Makes a timer that the manager steps until Release or its destruction. Rollbacks leave it alone with `useAlways`.
    explicit Timer(bool useAlways);

    virtual ~Timer();
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    // Starts over with a new length, on the scaled game clock. A timer that the manager has released joins it again.
    void SetTimer(float time, EndOfTimer callback = nullptr);

    void Start();

    void Reset() { Start(); }

    void Pause() { m_fields.m_isPause = true; }

    void Resume() { m_fields.m_isPause = false; }

    void Stop();

    // Leaves the manager and drops the callback.
    void Release();

    virtual void Update();

    // Is false only after Stop. A timer that has run out, or was never set, counts as started.
    bool IsStarted() const;

    // Is also true for a stopped timer.
    bool IsEndOfTime() const;

    float GetRemainTime() const;

    bool enabled() const { return m_fields.m_enable; }

    bool isDone() const { return m_fields.m_isDone; }

    void SetType(TimeType type) { m_fields.m_type = type; }

    const Fields& GetFields() const { return m_fields; }

    void SetField(const Fields& fields) { m_fields = fields; }

    // Nothing calls these yet.
    void StopAndCallback();
    float elapsedNormalized() const;

    bool IsPause() const { return m_fields.m_isPause; }

private:
    float Delta() const;
    void CallBack();

    Fields m_fields;
    EndOfTimer m_callback;

    // Tells which of the manager's lists the timer belongs in. Is empty for a timer that its owner steps.
    std::optional<bool> m_useAlways;
};
