#pragma once
#include <cstdint>
#include <vector>

// The fighters that the player has chosen for one line-up gacha. The gacha screen and the selection popup share it.
struct GachaChoice {
    // Rows of GachaNormalGoodsGroupTable, in the order in which they were chosen.
    std::vector<int32_t> indexes;

    // The server holds another choice. This outlasts the popup, so that a failed save is made up for before a draw.
    bool isUnsaved = false;
};
