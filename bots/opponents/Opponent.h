#pragma once
#include "engine/base/Fields.h"

#include <cstdint>
#include <string>
#include <vector>

namespace bots {
// What the servers tell a client that the computer plays. It stands in a file in the client's data folder.
struct OpponentTask {
    bool isTeamMatch = false;

    // The places of the fighters to pick, in the player's list. A single match takes three and a team match one.
    std::vector<int32_t> picks;

    // The rating of the person for whom the opponent was called.
    int32_t rating = 0;

    // Chooses the moves.
    int32_t seed = 0;

    // How many times faster than in real time the match is played.
    int32_t speed = 1;

    bool Save(const std::string& dataFolder) const;

    FIELDS(OpponentTask, isTeamMatch, picks, rating, seed, speed)
};

// Plays one match as the task in this folder says, from the intro to the result. Throws nothing: it logs where it got
// stuck, and returns false after that and after any other error in the log.
bool PlayOpponent(const std::string& dataFolder);
} // namespace bots
