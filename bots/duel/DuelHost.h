#pragma once
// What ./run --duel does: it starts servers, and clients that play each other on them.
#include "bots/MatchTour.h"

#include <optional>
#include <string>

namespace bots {
struct DuelOptions {
    // The file of the client's program.
    std::string program;

    // The folder for the accounts and for the clients' data.
    std::string data;

    // Two people play, each in a window. Otherwise all clients play by themselves, with new accounts.
    bool isAttended = false;

    // The mode in which clients that play by themselves search.
    MatchMode mode = MatchMode::Single;

    // With a seed, the game server holds inputs back for up to 150 ms and sends them in bunches.
    std::optional<uint32_t> lagSeed;
};

// Runs the servers in this process and each client in a process of its own, until all have ended. There are two, or six
// that play a team match by themselves. Prints each match as it goes. Returns true when all clients ended well and
// agreed on every round of the matches that were played to their end. Those that play by themselves must have played
// such a match, and each side must have guarded a blow in it.
bool HostDuel(const DuelOptions& options);
} // namespace bots
