#include "bots/Unattended.h"

#include "app/settings/OptionManager.h"
#include "bots/Pace.h"
#include "bots/PracticeTour.h"
#include "bots/StartTour.h"
#include "core/ids/settings.h"
#include "data/model/account/MyInfo.h"
#include "engine/base/Log.h"
#include "engine/display/Display.h"

#include <chrono>

namespace bots {
bool PlayScript(const std::function<void(Player&)>& script)
{
    Player player;
    try {
        script(player);
    } catch (const Player::Stuck& stuck) {
        Log::Error("{}", stuck.what());
    }
    return player.TakeErrors().empty();
}

// Both clients of a match run at one speed, or one would always wait for the other.
static void PlayOnlineMatch(Player& player, const std::function<void()>& lookAtResult)
{
    const Pace pace(player, FastPace);
    FindMatch(player, MatchMode::Single);
    PickFighters(player, MatchMode::Single, {0, 1, 2});
    for (int32_t round = 1; WaitForRound(player); ++round)
        FightRound(player, round);
    WaitForResult(player);
    lookAtResult();
    LeaveResult(player);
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

        // Without a display, this may run in a player's own folder, where a new account resets the options and keys.
        // The next start puts his back.
        OptionManager::Instance()->KeepSettings();
        EnterLobby(player);
        report("lobby", MyInfo::Account()->Nickname);
        PlayPractice(player, [&] { report("practice", Spar(player, 20)); });
        report("lobby");
        PlayOnlineMatch(player, [&] { report("match", DescribeResult()); });
        report("lobby");
    });
}

bool PlayDuellist(std::string_view name, MatchMode mode, std::optional<uint32_t> lagSeed)
{
    // On a slow line a fight runs in real time, so that the delay counts in full.
    const int32_t fightSpeed = lagSeed ? 1 : FastPace;
    const auto number = static_cast<int32_t>(std::ranges::find(Duellists, name) - Duellists.begin());
    const auto firstSeed = static_cast<int32_t>(lagSeed.value_or(0) * 1000) + 100 * number;

    return PlayScript([&](Player& player) {
        Pace pace(player, FastPace);
        PlayToTitle(player);
        EnterLobby(player);

        // Half of the players guard with the key, and the others by stepping back.
        OptionManager::Instance()->SetValue(SettingType::AutoGuard, number % 2);
        FindMatch(player, mode);
        const int32_t first = 3 * number;
        PickFighters(player, mode,
                     mode == MatchMode::Team ? std::vector{number} : std::vector{first, first + 1, first + 2});
        for (int32_t round = 1; WaitForRound(player); ++round) {
            pace.speed = fightSpeed;
            FightingHands hands(firstSeed + round);
            hands.takesTurnsAtGuarding = true;
            WaitForRoundEnd(player, [&] { hands.Move(); });
            pace.speed = FastPace;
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
} // namespace bots
