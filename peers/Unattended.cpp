#include "peers/Unattended.h"

#include "data/model/account/MyInfo.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "peers/Player.h"
#include "peers/PracticeTour.h"
#include "peers/StartTour.h"

#include <chrono>
#include <thread>

namespace peers {
static bool PlayScript(const std::function<void(Player&)>& script)
{
    Player player;
    try {
        script(player);
    } catch (const Player::Stuck& stuck) {
        Log::Error("{}", stuck.what());
    }
    return player.TakeErrors().empty();
}

bool PlayUnattended()
{
    const auto start = std::chrono::steady_clock::now();
    const auto report = [start](std::string_view place, std::string_view detail = {}) {
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        fmt::print("{:4.1f} s    {:{}}{}\n", passed.count(), place, detail.empty() ? 1 : 14, detail);
    };
    return PlayScript([&](Player& player) {
        PlayToTitle(player);
        report("title");
        EnterLobby(player);
        report("lobby", MyInfo::Account()->Nickname);
        PlayPractice(player, [&] { report("practice", Spar(player, 20)); });
        report("lobby");
    });
}

bool PlayDuellist(bool isFirst, MatchMode mode, uint32_t seed)
{
    // A fight runs in real time, so that the line's delay counts in full. All else may be faster.
    constexpr int32_t SpeedOutsideFights = 4;
    using namespace std::chrono;
    int32_t speed = SpeedOutsideFights;
    auto frameEnd = steady_clock::now();
    const auto keepPace = [&] {
        frameEnd = std::max(frameEnd + nanoseconds(1s) / (60 * speed), steady_clock::now());
        std::this_thread::sleep_until(frameEnd);
    };

    return PlayScript([&](Player& player) {
        player.afterFrame = keepPace;
        PlayToTitle(player);
        EnterLobby(player);
        FindMatch(player, mode);
        std::vector<int32_t> places = isFirst ? std::vector{0, 1, 2} : std::vector{3, 4, 5};
        places.resize(mode == MatchMode::Team ? 1 : 3);
        PickFighters(player, mode, places);
        for (int32_t round = 1; WaitForRound(player); ++round) {
            speed = 1;
            FightRound(player, static_cast<int32_t>(seed * 100 + (isFirst ? round : -round)));
            speed = SpeedOutsideFights;
        }
        LeaveResult(player);
    });
}

bool SaveTitle(const std::string& file)
{
    return PlayScript([&](Player& player) {
        PlayToTitle(player);
        player.Wait(0.5);
        if (!Display::SaveFrame(file))
            Log::Error("{} can't be written", file);
    });
}
} // namespace peers
