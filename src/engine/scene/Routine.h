#pragma once
#include "engine/base/Object.h"

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {
// What a routine waits for.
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
    bool IsFulfilled(); // also when the condition fails: that reaches the routine
    For m_for;
    double m_until = 0; // on its clock; of a frame: its number
    std::function<bool()> m_condition;
    std::exception_ptr m_error;
};

Wait NextFrame();
Wait EndOfFrame();            // after the frame was drawn
Wait Seconds(double seconds); // on the scaled clock: time scale 0 holds it
Wait RealSeconds(double seconds);

template <std::predicate F>
    requires std::is_trivially_copyable_v<F>
Wait Until(F condition) // asked once a frame: [&] { … }
{
    return Wait(std::function<bool()>(condition));
}

template <class T>
    requires requires(const T& running) { running->IsDone(); }
Wait Until(T running) // null is done
{
    return Wait(std::function<bool()>([running = std::move(running)] { return !running || running->IsDone(); }));
}

// Returned by a function that uses co_await. It runs when a component starts it or another routine awaits it.
struct [[nodiscard]] Routine {
    struct promise_type {
        promise_type() = default;

        promise_type(auto&& first, auto&&...) // the first is the component whose member function it is
        {
            if constexpr (std::is_base_of_v<Component, std::remove_cvref_t<decltype(first)>>)
                member = &first;
        }

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }

        std::suspend_always initial_suspend() { return {}; }

        std::suspend_always final_suspend() noexcept { return {}; }

        void return_void() {}

        void unhandled_exception() { error = std::current_exception(); }

        Ref<const Object> member;
        std::exception_ptr error;
        std::coroutine_handle<promise_type> awaiting; // the routine that goes on after this one
        Routine* awaited = nullptr;                   // where that one holds it
    };

    Routine() = default;

    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, {})) {}

    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_handle, other.m_handle);
        return *this;
    }

    ~Routine() { End(); }

    explicit operator bool() const { return static_cast<bool>(m_handle); }

    bool await_ready(); // runs it to its first wait; true when it ended there
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume(); // throws what ended the awaited routine

private:
    friend struct Task;

    explicit Routine(std::coroutine_handle<promise_type> handle) : m_handle(handle) {}

    void End() // destroys its locals, those of routines that it awaits first
    {
        if (auto handle = std::exchange(m_handle, {}))
            handle.destroy();
    }

    std::coroutine_handle<promise_type> m_handle;
};

// Names a started routine or delayed call; harmless once that has ended.
struct RoutineHandle {
    bool IsRunning() const;
    void Stop();
    uint64_t id = 0;
};

namespace internal {
// A routine outlives the call that made it, so references and a lambda's captures would dangle.
template <class T>
constexpr bool OutlivesCall = !std::is_reference_v<T>;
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

template <class First, class... Others>
struct std::coroutine_traits<engine::Routine, First, Others...> {
    static_assert((engine::internal::OutlivesCall<Others> && ...), "a routine takes values and handles, no references");
    static_assert(engine::internal::OutlivesCall<First> || engine::internal::CanOwnRoutine<First>,
                  "a routine takes values and handles, no references, and is no lambda with captures");
    using promise_type = engine::Routine::promise_type;
};
