#pragma once
#include "data/model/profile/RankingData.h"

// One page of a tier's ranking.
struct MmrRanking {
    std::vector<GameData::RankingData> players;

    // Is marked empty when the player has no rank there.
    GameData::RankingData own;

    int64_t nextSeasonStartTime = 0; // server milliseconds
};
