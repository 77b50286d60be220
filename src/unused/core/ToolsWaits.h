#pragma once

namespace Ombrine::Tools {
// A wait that can be interrupted and used again: `co_await Until(&wait)`. It must outlive the routine that awaits it.
// A wait that only has to pass is simpler: `co_await Seconds(2)`.
class InternalWaitForSeconds {
public:
    explicit InternalWaitForSeconds(float seconds) : m_seconds(seconds) {}

    virtual ~InternalWaitForSeconds() = default;

    // The first call starts the time. After answering true the wait is idle again.
    bool IsDone();

    // Makes the next IsDone answer true.
    void Interrupt() { m_state = State::Interrupted; }

    void Reset() { m_state = State::Idle; }

private:
    enum class State { Idle, Waiting, Interrupted };

    virtual double GetTime() const = 0;

    State m_state = State::Idle;
    float m_seconds;

    // The reading of the clock at which the wait ends.
    double m_target = 0;
};

// Waits on the engine's scaled clock, which slow motion affects.
class WaitForSeconds : public InternalWaitForSeconds {
public:
    using InternalWaitForSeconds::InternalWaitForSeconds;

private:
    double GetTime() const override;
};

// Waits on the engine's unscaled clock.
class WaitForUnscaledSeconds : public InternalWaitForSeconds {
public:
    using InternalWaitForSeconds::InternalWaitForSeconds;

private:
    double GetTime() const override;
};
} // namespace Ombrine::Tools
