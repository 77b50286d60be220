#include "engine/scene/Routine.h"

#include "engine/base/Event.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Clock.h"

#include <algorithm>
#include <deque>

namespace engine {
namespace {
constexpr double Microsecond = 1e-6; // a wait that lacks less is over
uint64_t s_lastId = 0;

// The component whose member function it is goes or has gone.
bool IsOrphan(const Routine::promise_type& routine)
{
    return routine.member.WasSet() && Life::IsEnding(static_cast<const Component*>(routine.member.Get()));
}
} // namespace

// A started routine or a delayed call.
struct Task {
    using Frame = std::coroutine_handle<Routine::promise_type>;

    uint64_t id = 0;
    const Component* component = nullptr; // whose routine it is; `living` reads null when it is gone
    Ref<const Component> living;
    Routine routine; // the outermost one
    Frame innermost; // goes on when the wait is over
    Wait::For waitsFor = Wait::For::Time;
    double until = 0;
    Wait* wait = nullptr;       // lies in the waiting routine
    std::function<void()> call; // of a delayed call
    double period = 0;
    int32_t running = 0; // its code is on the stack
    bool hasEnded = false, hasOrphans = false;

    static inline auto& s_all = *new std::deque<Task>; // in the order in which they were started
    static inline Task* s_current = nullptr;

    static Task& Start(const Component& component)
    {
        Task& task = s_all.emplace_back();
        task.id = ++s_lastId;
        task.component = &component;
        task.living = &component;
        return task;
    }

    static Task* Find(uint64_t id)
    {
        const auto found = std::ranges::lower_bound(s_all, id, {}, &Task::id);
        return found != s_all.end() && found->id == id && !found->hasEnded ? &*found : nullptr;
    }

    bool IsCall() const { return !routine.m_handle; }

    bool IsDue(bool endOfFrame)
    {
        if (hasEnded || endOfFrame != (waitsFor == Wait::For::EndOfFrame))
            return false;
        switch (waitsFor) {
        case Wait::For::Time: return Clock::Time() > until - Microsecond;
        case Wait::For::RealTime: return Clock::RealTime() > until - Microsecond;
        case Wait::For::Frame: return Clock::FrameCount() >= until;
        case Wait::For::Condition: return !wait || IsFulfilled();
        default: return true;
        }
    }

    // The condition may end the very routine in which it lies.
    bool IsFulfilled()
    {
        ++running;
        const bool isFulfilled = wait->IsFulfilled();
        --running;
        Settle();
        return isFulfilled && !hasEnded;
    }

    void WaitFor(Wait& what, Frame frame)
    {
        innermost = frame;
        waitsFor = what.m_for;
        until = what.m_until;
        wait = &what;
    }

    void Begin(Routine started)
    {
        routine = std::move(started);
        innermost = routine.m_handle;
        if (IsOrphan(innermost.promise()))
            End();
        else
            GoOn();
    }

    // Runs to the next wait.
    void GoOn()
    {
        Task* outer = std::exchange(s_current, this);
        ++running;
        if (IsCall()) {
            until += period;
            hasEnded = period <= 0;
            Life::Try(*component, "After", call);
        } else {
            innermost.resume();
            while (innermost.done() && innermost.promise().awaiting) {
                innermost = innermost.promise().awaiting;
                innermost.resume();
            }
            if (innermost.done())
                Finish();
        }
        --running;
        s_current = outer;
        Settle();
    }

    // Does what had to wait until its code was off the stack.
    void Settle()
    {
        if (hasOrphans)
            EndOrphans();
        if (hasEnded)
            End();
    }

    void Finish()
    {
        hasEnded = true;
        const std::exception_ptr error = innermost.promise().error;
        if (error)
            Life::Try(*component, "StartRoutine", [&] { std::rethrow_exception(error); });
    }

    // Its locals go now, or as soon as its code has come to the next wait.
    void End()
    {
        hasEnded = true;
        if (running)
            return;
        routine.End();
        call = nullptr;
    }

    // Ends the routines of components that are being destroyed. Who awaits such a one goes on.
    void EndOrphans()
    {
        hasOrphans = running;
        if (running || hasEnded)
            return;
        if (Life::IsEnding(living))
            return End();
        if (IsCall())
            return;
        Frame orphan;
        for (Frame frame = innermost; frame; frame = frame.promise().awaiting)
            if (IsOrphan(frame.promise()))
                orphan = frame;
        if (!orphan)
            return;
        if (!orphan.promise().awaiting)
            return End();
        innermost = orphan.promise().awaiting;
        waitsFor = Wait::For::Condition;
        wait = nullptr;
        orphan.promise().awaited->End();
    }
};

Wait NextFrame()
{
    return {Wait::For::Frame, Clock::FrameCount() + 1.0};
}

Wait EndOfFrame()
{
    return {Wait::For::EndOfFrame, 0};
}

Wait Seconds(double seconds)
{
    return {Wait::For::Time, Clock::Time() + seconds};
}

Wait RealSeconds(double seconds)
{
    return {Wait::For::RealTime, Clock::RealTime() + seconds};
}

bool Wait::await_ready() const
{
    return (m_for == For::Time && m_until <= Clock::Time()) || (m_for == For::RealTime && m_until <= Clock::RealTime());
}

bool Wait::IsFulfilled()
{
    try {
        return m_condition();
    } catch (...) {
        m_error = std::current_exception();
        return true;
    }
}

void Wait::await_suspend(std::coroutine_handle<> waiting)
{
    Task::s_current->WaitFor(*this, Task::Frame::from_address(waiting.address()));
}

bool Routine::await_ready()
{
    if (!m_handle || m_handle.done() || IsOrphan(m_handle.promise()))
        return true;
    if (m_handle.promise().awaiting)
        throw std::logic_error("a routine is awaited by two at once");
    m_handle.resume();
    return m_handle.done();
}

void Routine::await_suspend(std::coroutine_handle<> waiting)
{
    m_handle.promise().awaiting = Task::Frame::from_address(waiting.address());
    m_handle.promise().awaited = this;
}

void Routine::await_resume()
{
    if (m_handle && m_handle.promise().error)
        std::rethrow_exception(m_handle.promise().error);
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (!routine || m_isEnding || !object->IsActiveInHierarchy() || internal::IsTemplate(*object))
        return {};
    Task& task = Task::Start(*this);
    task.Begin(std::move(routine));
    return {task.id};
}

RoutineHandle Component::After(double seconds, std::function<void()> call, double period)
{
    if (m_isEnding || !call)
        return {};
    Task& task = Task::Start(*this);
    task.until = Clock::Time() + seconds;
    task.call = std::move(call);
    task.period = period;
    return {task.id};
}

void Component::StopRoutines()
{
    for (size_t i = 0; i < Task::s_all.size(); ++i) {
        Task& task = Task::s_all[i];
        if (task.component == this && !task.IsCall())
            task.End();
    }
}

bool RoutineHandle::IsRunning() const
{
    return Task::Find(id);
}

void RoutineHandle::Stop()
{
    if (Task* task = Task::Find(id))
        task->End();
}

void Life::RunDueRoutines(bool endOfFrame)
{
    for (size_t i = 0, count = Task::s_all.size(); i < count; ++i)
        if (Task::s_all[i].IsDue(endOfFrame))
            Task::s_all[i].GoOn();
    std::erase_if(Task::s_all, [](const Task& task) { return task.hasEnded; });
}

void Life::RunRoutines()
{
    RunDueRoutines(false);
}

void Life::RunEndOfFrameRoutines()
{
    RunDueRoutines(true);
}

void Life::EndInactiveRoutines()
{
    for (size_t i = 0; i < Task::s_all.size(); ++i) {
        Task& task = Task::s_all[i];
        if (!task.IsCall() && task.living && !task.component->object->IsActiveInHierarchy())
            task.End();
    }
}

void Life::EndOrphanedRoutines()
{
    for (size_t i = 0; i < Task::s_all.size(); ++i)
        Task::s_all[i].EndOrphans();
}

void Life::ForgetRoutines()
{
    std::deque<Task> all;
    all.swap(Task::s_all); // destroyed locals may start others
}
} // namespace engine
