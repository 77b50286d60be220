#pragma once
#include "app/ui/Then.h"

#include <optional>
#include <vector>

namespace GameData {
class Goods;
}

// The calls about gachas, items, exchanges and the shop. Those that give goods hand them to `then`.
class ItemCalls {
public:
    void SendSummonTicket(int32_t itemIndex, int32_t count, Then<std::vector<GameData::Goods>> then);

    void SendSelectTicket(int32_t itemIndex, int32_t goodsGroupIndex, Then<std::optional<GameData::Goods>> then);

    void SendRewardBox(int32_t itemIndex, Then<std::vector<GameData::Goods>> then);
};
