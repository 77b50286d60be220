#pragma once

namespace bots {
class Player;

// Whether the title waits for the player's tap.
bool IsAtTitle();

// Plays from the intro until the title asks for the tap, and confirms the download if there is one. Throws
// Player::Stuck when a step fails.
void PlayToTitle(Player& player);

// Taps the title, and waits for the lobby. The event popup of the day's first visit is left out.
void EnterLobby(Player& player);
} // namespace bots
