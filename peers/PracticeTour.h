#pragma once

namespace peers {
class Player;

// Waits until the duel's round has been announced and the fighters obey.
void WaitForFight(Player& player);

// Walks up to the opponent and attacks with the default keys, until the opponent is hurt.
void LandAHit(Player& player);

// From the lobby, starts practice, fights for a moment, and leaves again. Throws Player::Stuck when a step fails.
void PlayPractice(Player& player);
} // namespace peers
