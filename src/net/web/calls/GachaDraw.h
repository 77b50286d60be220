#pragma once
#include "data/model/goods/Goods.h"
#include "net/web/messages/GachaMessages.h"

// What a draw brought.
struct GachaDraw {
    std::vector<GameData::Goods> rewards;

    // The gacha's new count of draws.
    std::optional<GachaInfo> gachaInfo;
};
