#pragma once
#include "bots/Player.h"

#include <chrono>
#include <thread>

namespace bots {
// How many times faster than in real time a match is played that nobody watches.
inline constexpr int32_t FastPace = 8;

// Keeps a player who would run ahead to a multiple of real time, for as long as this object lives. It takes up the
// player's `afterFrame`.
class Pace {
public:
    Pace(Player& player, int32_t speed) : speed(speed), m_player(player)
    {
        player.afterFrame = [this] { WaitForFrameEnd(); };
    }

    Pace(const Pace&) = delete;

    ~Pace() { m_player.afterFrame = {}; }

    // How many times faster than in real time the frames run.
    int32_t speed;

private:
    void WaitForFrameEnd()
    {
        using namespace std::chrono;
        m_frameEnd = std::max(m_frameEnd + nanoseconds(1s) / (60 * speed), steady_clock::now());
        std::this_thread::sleep_until(m_frameEnd);
    }

    Player& m_player;
    std::chrono::steady_clock::time_point m_frameEnd = std::chrono::steady_clock::now();
};
} // namespace bots
