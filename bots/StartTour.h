#pragma once

namespace bots {
class Player;

// Whether the title waits for the player's tap.
bool IsAtTitle();

// Plays from the intro until the title asks for the tap, and confirms the download if there is one. Throws
// Player::Stuck when a step fails.
void PlayToTitle(Player& player);

// Taps the title, and waits for the lobby. From then on, neither the day's events nor the notice that no place is left
// for a mystery box opens there by itself.
void EnterLobby(Player& player);
} // namespace bots
