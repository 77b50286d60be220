#include "peers/Unattended.h"

#include "data/model/account/MyInfo.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "peers/Player.h"
#include "peers/PracticeTour.h"
#include "peers/StartTour.h"

#include <chrono>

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
