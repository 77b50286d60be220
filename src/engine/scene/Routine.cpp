#include "engine/scene/Routine.h"

#include "engine/base/Event.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"
#include "engine/system/Clock.h"

#include <algorithm>
#include <deque>

namespace engine {
namespace {
// A wait in seconds is over when less than this is missing: the clock adds up frame times, and rounds.
constexpr double Microsecond = 1e-6;

uint64_t s_lastId = 0;

// Is true for a member function of a component that is being destroyed or gone. Such a routine must end, since its
// `this` is about to dangle.
bool IsMemberOfEnding(const Routine::promise_type& routine)
{
    return routine.member.WasSet() && Life::IsEnding(static_cast<const Component*>(routine.member.Get()));
}
} // namespace

// A routine that StartRoutine has started, with all routines that it awaits, or a delayed call of After.
//
// A task may be ended from anywhere, even by its own code. While that code is on the stack, its locals can't be
// destroyed: the end is only noted, and carried out when the code has come to its next wait.
struct Task {
    using Coroutine = std::coroutine_handle<Routine::promise_type>;

    uint64_t id = 0;

    // The component that the task was started on. The pointer stays when the component is buried, and `livingComponent`
    // reads null from that time on.
    const Component* component = nullptr;
    Ref<const Component> livingComponent;

    // The routine that was started. Is empty for a delayed call.
    Routine routine;

    // The routine that is waiting, and resumes when the wait is over. It is `routine` or one that `routine` awaits,
    // directly or through others.
    Coroutine innermost;

    Wait::For waitsFor = Wait::For::Time;

    // The time at which the wait or the delay ends. For Wait::For::Frame it is the number of the frame.
    double until = 0;

    // The awaited object, which lies among the locals of `innermost`.
    Wait* wait = nullptr;

    std::function<void()> delayedCall;

    // The seconds between two delayed calls, or 0 for a single call.
    double period = 0;

    // How many calls into the task's code are on the stack.
    int32_t callsOnStack = 0;

    bool hasEnded = false;

    // EndOrphans was called while the task's code was on the stack, and must be repeated.
    bool mustEndOrphans = false;

    // All tasks in the order in which they were started, and so by id. In a deque a task keeps its address while its
    // code starts others.
    static inline auto& s_all = *new std::deque<Task>;

    // The task whose code is running, or null.
    static inline Task* s_current = nullptr;

    static Task& Add(const Component& component)
    {
        Task& task = s_all.emplace_back();
        task.id = ++s_lastId;
        task.component = &component;
        task.livingComponent = &component;
        return task;
    }

    // Returns null when the task has ended.
    static Task* Find(uint64_t id)
    {
        const auto found = std::ranges::lower_bound(s_all, id, {}, &Task::id);
        return found != s_all.end() && found->id == id && !found->hasEnded ? &*found : nullptr;
    }

    bool IsDelayedCall() const { return !routine.m_handle; }

    bool IsDue(bool endOfFrame)
    {
        const bool waitsForEndOfFrame = waitsFor == Wait::For::EndOfFrame;
        if (hasEnded || waitsForEndOfFrame != endOfFrame)
            return false;
        switch (waitsFor) {
        case Wait::For::Time: return Clock::Time() > until - Microsecond;
        case Wait::For::RealTime: return Clock::RealTime() > until - Microsecond;
        case Wait::For::Frame: return Clock::FrameCount() >= until;
        case Wait::For::Condition: return !wait || IsConditionFulfilled();
        default: return true;
        }
    }

    // The condition lies among the routine's locals, and may end the routine. So it counts as the task's own code.
    bool IsConditionFulfilled()
    {
        ++callsOnStack;
        const bool isFulfilled = wait->IsFulfilled();
        --callsOnStack;
        CarryOutNotedEnd();
        return isFulfilled && !hasEnded;
    }

    void WaitFor(Wait& what, Coroutine waiting)
    {
        innermost = waiting;
        waitsFor = what.m_for;
        until = what.m_until;
        wait = &what;
    }

    // Runs the routine to its first wait.
    void Start(Routine started)
    {
        routine = std::move(started);
        innermost = routine.m_handle;
        if (IsMemberOfEnding(innermost.promise()))
            End();
        else
            Resume();
    }

    // Runs the routine to its next wait, or the delayed call once.
    void Resume()
    {
        Task* outer = std::exchange(s_current, this);
        ++callsOnStack;
        if (IsDelayedCall()) {
            until += period;
            hasEnded = period <= 0;
            Life::Try(*component, "After", delayedCall);
        } else {
            innermost.resume();

            // A routine that has ended hands over to the one that awaits it.
            while (innermost.done() && innermost.promise().awaiting) {
                innermost = innermost.promise().awaiting;
                innermost.resume();
            }
            if (innermost.done())
                Complete();
        }
        --callsOnStack;
        s_current = outer;
        CarryOutNotedEnd();
    }

    // Does what was asked for while the task's code was on the stack.
    void CarryOutNotedEnd()
    {
        if (mustEndOrphans)
            EndOrphans();
        if (hasEnded)
            End();
    }

    // The outermost routine has run to its end. Logs the exception that left it, if any.
    void Complete()
    {
        hasEnded = true;
        const std::exception_ptr error = innermost.promise().error;
        if (error)
            Life::Try(*component, "StartRoutine", [&] { std::rethrow_exception(error); });
    }

    // Destroys the routine's locals, or leaves that to CarryOutNotedEnd while its code is on the stack.
    void End()
    {
        hasEnded = true;
        if (callsOnStack)
            return;
        routine.End();
        delayedCall = nullptr;
    }

    // Ends whatever belongs to a component that is being destroyed: the whole task if it was started on that component,
    // or else the awaited routines that are its member functions. The routine that awaits those goes on.
    void EndOrphans()
    {
        mustEndOrphans = callsOnStack;
        if (callsOnStack || hasEnded)
            return;
        if (Life::IsEnding(livingComponent))
            return End();
        if (IsDelayedCall())
            return;
        Coroutine outermostOrphan;
        for (Coroutine each = innermost; each; each = each.promise().awaiting)
            if (IsMemberOfEnding(each.promise()))
                outermostOrphan = each;
        if (!outermostOrphan)
            return;
        if (!outermostOrphan.promise().awaiting)
            return End();

        // A condition without a Wait is fulfilled at the next check.
        innermost = outermostOrphan.promise().awaiting;
        waitsFor = Wait::For::Condition;
        wait = nullptr;
        outermostOrphan.promise().awaited->End();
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
    Task::s_current->WaitFor(*this, Task::Coroutine::from_address(waiting.address()));
}

bool Routine::await_ready()
{
    if (!m_handle || m_handle.done() || IsMemberOfEnding(m_handle.promise()))
        return true;
    if (m_handle.promise().awaiting)
        throw std::logic_error("a routine is awaited by two at once");
    m_handle.resume();
    return m_handle.done();
}

void Routine::await_suspend(std::coroutine_handle<> waiting)
{
    m_handle.promise().awaiting = Task::Coroutine::from_address(waiting.address());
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
    Task& task = Task::Add(*this);
    task.Start(std::move(routine));
    return {task.id};
}

RoutineHandle Component::After(double seconds, std::function<void()> call, double period)
{
    if (m_isEnding || !call)
        return {};
    Task& task = Task::Add(*this);
    task.until = Clock::Time() + seconds;
    task.delayedCall = std::move(call);
    task.period = period;
    return {task.id};
}

void Component::StopRoutines()
{
    for (size_t i = 0; i < Task::s_all.size(); ++i) {
        Task& task = Task::s_all[i];
        if (task.component == this && !task.IsDelayedCall())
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
    // What starts during this pass is first checked in the next.
    for (size_t i = 0, count = Task::s_all.size(); i < count; ++i)
        if (Task::s_all[i].IsDue(endOfFrame))
            Task::s_all[i].Resume();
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
        if (!task.IsDelayedCall() && task.livingComponent && !task.component->object->IsActiveInHierarchy())
            task.End();
    }
}

void Life::EndOrphanedRoutines()
{
    for (size_t i = 0; i < Task::s_all.size(); ++i)
        Task::s_all[i].EndOrphans();
}

// --- Only tests call these, and benchmarks, through Application::Reset ---

void Life::ForgetRoutines()
{
    // The list is emptied first, because destroyed locals may start new routines.
    std::deque<Task> all;
    all.swap(Task::s_all);
}
} // namespace engine
