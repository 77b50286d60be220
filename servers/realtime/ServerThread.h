#pragma once
#include <functional>
#include <memory>

namespace asio {
class io_context;
}

namespace servers {
// The one thread on which the lobby server and the game server run, so that neither needs a lock.
class ServerThread {
public:
    ServerThread();
    ~ServerThread();

    // Runs `action` on the thread, later. After Stop it never runs.
    void Post(std::function<void()> action);

    // Runs `action` on the thread and waits for it. Call it from another thread, and before Stop.
    void Run(const std::function<void()>& action);

    // Waits until the thread has gone through all sockets once.
    void AwaitTurn();

    // Runs `action` on the thread every few milliseconds from now on.
    void Repeat(std::function<void()> action);

    // Waits for the thread's end. Whoever has given it actions calls this before being destroyed.
    void Stop();

    asio::io_context& Context();

private:
    struct State;

    std::unique_ptr<State> m_state;
};
} // namespace servers
