#pragma once
// The steps of an online match, as a player takes them. Each throws Player::Stuck when it fails.
#include "engine/math/Random.h"
#include "engine/system/Input.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace bots {
class Player;

enum class MatchMode { Single, Team };

// The seconds of the game's time for which a step waits for the servers or the opponent.
inline constexpr double MatchPatience = 300;

// From the lobby, searches in that mode and accepts the match that is offered.
void FindMatch(Player& player, MatchMode mode);

// Waits for the offer of a match, and accepts it.
void AcceptMatch(Player& player);

// Does the next thing that the match lobby asks for: a pick from these places of the player's list, the confirmation,
// or the order. Returns at once, whether or not there was one.
void AnswerMatchLobby(Player& player, const std::vector<int32_t>& places);

// Picks the fighters at these places of the player's list, keeps their order, and waits for the duel's scene. A single
// match takes three places and a team match one. `beforePick` runs before each tap.
void PickFighters(Player& player, MatchMode mode, const std::vector<int32_t>& places,
                  const std::function<void()>& beforePick = {});

// Whether a round is running, which the player can fight.
bool IsInRound();

// The hands of a player who walks up, attacks and tries the skills. The same seed makes the same choices.
class FightingHands {
public:
    explicit FightingHands(int32_t seed);

    // Presses and releases the keys for one frame. Outside of a round, releases them.
    void Move();

    // Also guards, in turn with an opponent who does the same. The guard ends only when a blow has met it, so the
    // opponent must attack.
    bool takesTurnsAtGuarding = false;

private:
    Random m_dice;
    Key m_button = Key('a');
    int32_t m_frame = 0;
};

// Fights the round that is running to its end.
void FightRound(Player& player, int32_t seed);

// Waits for the end of the round that is running.
void WaitForRoundEnd(Player& player, const std::function<void()>& eachFrame = {});

// Waits for the next round and returns true, or for the match's end and returns false.
bool WaitForRound(Player& player);

// Taps through the winner's interview, and waits for the result.
void WaitForResult(Player& player);

// Says who has won the single match whose result is open, such as "Player1 beats IronFox".
std::string DescribeResult();

// Taps through the result and the rewards, and waits for the lobby.
void LeaveResult(Player& player);
} // namespace bots
