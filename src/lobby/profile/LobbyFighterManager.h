#pragma once
#include <string>

// Keeps the lobby fighters, backgrounds, voices and music that the account owns, and those that are applied.
class LobbyFighterManager {
public:
    // Returns the path of the applied music, or an empty string when none is applied.
    static std::string LobbyBGM();
};
