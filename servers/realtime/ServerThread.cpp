#include "servers/realtime/ServerThread.h"

#include <future>
#include <thread>

#include <asio.hpp>

namespace servers {
struct ServerThread::State {
    void Tick()
    {
        for (const auto& action : repeated)
            action();
        timer.expires_after(std::chrono::milliseconds(5));
        timer.async_wait([this](asio::error_code) { Tick(); });
    }

    asio::io_context io;
    asio::steady_timer timer{io};
    std::vector<std::function<void()>> repeated;
    std::thread thread;
};

ServerThread::ServerThread() : m_state(std::make_unique<State>())
{
    m_state->Tick();
    m_state->thread = std::thread([this] { m_state->io.run(); });
}

ServerThread::~ServerThread()
{
    Stop();
}

void ServerThread::Post(std::function<void()> action)
{
    asio::post(m_state->io, std::move(action));
}

void ServerThread::Run(const std::function<void()>& action)
{
    const auto task = std::make_shared<std::packaged_task<void()>>(action);
    std::future<void> done = task->get_future();
    Post([task] { (*task)(); });
    done.get();
}

void ServerThread::AwaitTurn()
{
    // The sockets are looked at between the first task and the second.
    Run([] {});
    Run([] {});
}

void ServerThread::Repeat(std::function<void()> action)
{
    Post([this, action] { m_state->repeated.push_back(action); });
}

void ServerThread::Stop()
{
    m_state->io.stop();
    if (m_state->thread.joinable())
        m_state->thread.join();
}

asio::io_context& ServerThread::Context()
{
    return m_state->io;
}
} // namespace servers
