#pragma once
#include "engine/base/Object.h"

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {
// What a routine waits for with co_await. Make one with NextFrame, EndOfFrame, Seconds, RealSeconds or Until.
//
// Waiting routines are checked once a frame, between OnFrame and OnLateFrame, and resume in the order in which they
// were started. So a wait that begins earlier in a frame may end in that same frame.
struct Wait {
    enum class For { Frame, EndOfFrame, Time, RealTime, Condition };

    Wait(For what, double until) : m_for(what), m_until(until) {}

    explicit Wait(std::function<bool()> condition) : m_for(For::Condition), m_condition(std::move(condition)) {}

    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> waiting);

    void await_resume()
    {
        if (m_error)
            std::rethrow_exception(m_error);
    }

private:
    friend struct Task;

    // Is also true when the condition throws. The exception is then rethrown in the waiting routine.
    bool IsFulfilled();

    For m_for;

    // The time at which the wait ends, in seconds on its clock. For For::Frame it is the number of the frame.
    double m_until = 0;

    std::function<bool()> m_condition;
    std::exception_ptr m_error;
};

// Waits for the next frame. This wait never ends in the frame in which it began.
Wait NextFrame();

// Waits until the frame has been drawn. Objects that Destroy was called for are still there.
Wait EndOfFrame();

// Waits in scaled time, which stands still at time scale 0. A time of 0 or less does not wait at all.
Wait Seconds(double seconds);

// Waits in real time, whatever the time scale. A time of 0 or less does not wait at all.
Wait RealSeconds(double seconds);

// Waits until the condition is true. It is checked once a frame, and the routine pauses even if it is true already.
// Capture by reference, `Until([&] { return isReady; })`: the routine's locals outlive the wait.
// An exception from the condition is thrown in the routine.
template <std::predicate F>
    requires std::is_trivially_copyable_v<F>
Wait Until(F condition)
{
    return Wait(std::function<bool()>(condition));
}

// Waits until `running->IsDone()`, as for an Operation. A null pointer counts as done.
template <class T>
    requires requires(const T& running) { running->IsDone(); }
Wait Until(T running)
{
    return Wait(std::function<bool()>([running = std::move(running)] { return !running || running->IsDone(); }));
}

// A coroutine that runs over several frames: the return type of a function that uses co_await. Calling the function
// runs nothing yet. Pass the result to Component::StartRoutine, or co_await it in another routine.
//
// An awaited routine runs at once up to its first wait; if it ends without waiting, the awaiting routine goes on in the
// same call. Its exceptions reach the awaiting routine. An exception that leaves the outermost routine is logged.
//
// Component::StartRoutine says what ends a routine early, and what does not.
//
// Parameters are values or Refs, never C++ references, and a routine is never a lambda with captures: both would
// dangle. g++ 12 destroys twice whatever a co_await expression builds from braces or from a lambda with copied
// captures. Give such an argument a name in the line before.
struct [[nodiscard]] Routine {
    struct promise_type {
        promise_type() = default;

        // Receives the coroutine's arguments. For a member function, the first is the object that it was called on.
        promise_type(auto&& first, auto&&...)
        {
            if constexpr (std::is_base_of_v<Component, std::remove_cvref_t<decltype(first)>>)
                member = &first;
        }

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }

        std::suspend_always initial_suspend() { return {}; }

        std::suspend_always final_suspend() noexcept { return {}; }

        void return_void() {}

        void unhandled_exception() { error = std::current_exception(); }

        // The component whose member function this routine is, if any.
        Ref<const Object> member;

        std::exception_ptr error;

        // The routine that awaits this routine and resumes when it ends.
        std::coroutine_handle<promise_type> awaiting;

        // The Routine object through which the awaiting routine owns this routine.
        Routine* awaited = nullptr;
    };

    Routine() = default;

    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, {})) {}

    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_handle, other.m_handle);
        return *this;
    }

    ~Routine() { End(); }

    // Is false for a routine that was default-constructed or has been handed on.
    explicit operator bool() const { return static_cast<bool>(m_handle); }

    // Runs the routine up to its first wait, and returns true when it ended without waiting.
    bool await_ready();

    void await_suspend(std::coroutine_handle<> waiting);

    // Rethrows the exception that ended the awaited routine, if any.
    void await_resume();

private:
    friend struct Task;

    explicit Routine(std::coroutine_handle<promise_type> handle) : m_handle(handle) {}

    // Destroys the routine's locals, beginning with those of the routines that it awaits.
    void End()
    {
        if (auto handle = std::exchange(m_handle, {}))
            handle.destroy();
    }

    std::coroutine_handle<promise_type> m_handle;
};

// Identifies a started routine or a delayed call. It owns nothing: dropping or overwriting the handle stops nothing.
// A handle that is empty, or whose routine has ended, is safe to use: IsRunning is false and Stop does nothing.
struct RoutineHandle {
    bool IsRunning() const;
    void Stop();
    uint64_t id = 0;
};

namespace internal {
// A routine outlives the call that made it, so references and a lambda's captures would dangle.
template <class T>
constexpr bool OutlivesCall = !std::is_reference_v<T>;

// The first parameter of a member function is a reference to its object, which is allowed. This tells such an object
// from a container and from a lambda with captures.
template <class T>
constexpr bool CanOwnRoutine = std::is_class_v<std::remove_cvref_t<T>> && !requires {
    typename std::remove_cvref_t<T>::value_type;
} && (std::is_empty_v<std::remove_cvref_t<T>> || !requires { &std::remove_cvref_t<T>::operator(); });
} // namespace internal
} // namespace engine

template <class... Parameters>
struct std::coroutine_traits<engine::Routine, Parameters...> {
    using promise_type = engine::Routine::promise_type;
};

// Rejects at compile time the routines whose parameters would dangle.
template <class First, class... Others>
struct std::coroutine_traits<engine::Routine, First, Others...> {
    static_assert((engine::internal::OutlivesCall<Others> && ...), "a routine takes values and handles, no references");
    static_assert(engine::internal::OutlivesCall<First> || engine::internal::CanOwnRoutine<First>,
                  "a routine takes values and handles, no references, and is no lambda with captures");
    using promise_type = engine::Routine::promise_type;
};
