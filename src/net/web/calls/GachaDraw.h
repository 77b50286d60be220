#pragma once
#include "data/messages/GachaMessages.h"
#include "data/model/goods/Goods.h"

// What a draw brought.
struct GachaDraw {
    std::vector<GameData::Goods> rewards;

    // The gacha's new count of draws.
    std::optional<GachaInfo> gachaInfo;
};
