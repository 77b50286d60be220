#include "net/web/ItemCalls.h"

#include "core/diagnostics/NotBuilt.h"

void ItemCalls::SendSummonTicket(int32_t, int32_t, Then<std::vector<GameData::Goods>>)
{
    return NotBuilt("ItemCalls::SendSummonTicket");
}

void ItemCalls::SendSelectTicket(int32_t, int32_t, Then<std::optional<GameData::Goods>>)
{
    return NotBuilt("ItemCalls::SendSelectTicket");
}

void ItemCalls::SendRewardBox(int32_t, Then<std::vector<GameData::Goods>>)
{
    return NotBuilt("ItemCalls::SendRewardBox");
}
