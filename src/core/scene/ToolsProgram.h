#pragma once
#include "engine/base/Fwd.h"

#include <exception>

// What concerns the running program as a whole.
namespace Ombrine::Tools {
// Set by the login scene when it goes on to the lobby.
inline bool IsEnterLobbyScene = false;

// Called by the intro at each start of the game.
void Init();

// Ends the program without asking the player.
void GameQuit();

// Whether a failure means that the storage, or the program's share of it, is used up.
bool IsDiskFull(FileError error);
bool IsDiskFull(const std::exception& failure);
} // namespace Ombrine::Tools
