#pragma once
// The list of matches that an account has played, and their replays.
#include "servers/game/Match.h"

#include <set>

namespace servers {
struct Account;
struct Call;

// A decided match, as one of its players saw it.
struct HistoryEntry {
    const Match& match;
    const Match::Player& player;
    int64_t time = 0; // server milliseconds
    std::string replayFileName;
    int32_t fm = 0;
};

// Enters a match in the caller's account, from where the web API's two history calls list it.
void AddToHistory(Call& call, const HistoryEntry& entry);

// Returns where clients look for the replay of a match that was decided at this time, below the folder of all replays.
std::string ReplayPath(int64_t time, const std::string& fileName);

// Returns the paths of the replays that the player's history lists.
std::set<std::string> ReplaysOf(const Account& player);

// Returns the fighters whom the player has picked in the season's matches, the most popular first.
std::vector<int32_t> FavoriteFightersOf(const Account& player, int32_t season);
} // namespace servers
