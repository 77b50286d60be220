#pragma once
// What a match costs each of its players, and what it brings.
#include "net/realtime/RealtimeFwd.h"
#include "servers/game/Match.h"

namespace servers {
struct Call;

// A decided match, as one of its players has played it.
struct PlayedMatch {
    const Match& match;
    size_t side = 0;

    // The player has left before the end.
    bool hasDroppedOut = false;
};

// Takes what the match costs from the caller's account, and gives it what the match pays. Whoever has dropped out bears
// the costs too, but gets nothing, even if his side has won. A computer player's account stays as it was.
//
// Fills in the player's answer to BATTLE_END, and returns the match's pay in FM, with what the controller has earned.
int32_t PayForMatch(Call& call, const PlayedMatch& played, c2s::Response& answer);
} // namespace servers
