#pragma once
#include "economy/controllers/WaitingPrice.h"

namespace GameData {
class MysteryBoxData;
}

namespace MysteryBoxPrice {
// The price of unlocking the box while another one is unlocking.
WaitingPrice ToUnlock(const GameData::MysteryBoxData& box);

// The price of opening an unlocking box at once.
WaitingPrice ToFinish(const GameData::MysteryBoxData& box);
} // namespace MysteryBoxPrice
