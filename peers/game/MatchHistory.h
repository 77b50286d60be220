#pragma once
#include "peers/game/Match.h"

namespace peers {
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
} // namespace peers
