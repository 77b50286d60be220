#pragma once
#include <functional>
#include <string>

namespace bots {
class Player;

// Waits until the duel's round has been announced and the fighters obey.
void WaitForFight(Player& player);

// Walks up to the opponent and attacks once, with the default keys. Throws Player::Stuck unless that hurts the
// opponent.
void LandAHit(Player& player);

// From the lobby, starts practice, fights for a moment, and leaves again. Throws Player::Stuck when a step fails.
// `fight` takes the place of that moment.
void PlayPractice(Player& player, const std::function<void()>& fight = {});

// Has the practice partner fight back, and spars for that long. Returns the hits and the damage of both as a line.
std::string Spar(Player& player, int32_t seconds);

// Goes from the lobby through the mode selection to the set-up of a practice.
void OpenPractice(Player& player);
} // namespace bots
