#pragma once
#include "core/ids.h"

#include <string>

// Who fought in one round and how it ended, seen from the local player's side.
struct RoundResult {
    RoundResult(int32_t round, int32_t myIndex, std::string myAccountId, int32_t targetIndex,
                std::string targetAccountId, eGameResult result, bool isExtraRound);

    int32_t Round;
    int32_t MyIndex;
    std::string MyAccountId;
    int32_t TargetIndex;
    std::string TargetAccountId;
    eGameResult GameResult;

    // The opposite of GameResult. A round without a result counts as won by the opponent.
    eGameResult TargetGameResult;

    // True for an extra round that ended the game.
    bool IsExtraRound;
};
