#include "net/web/AccountCalls.h"

#include "core/diagnostics/NotBuilt.h"

void AccountCalls::SendAccountJewelInfo(Then<>)
{
    return NotBuilt("AccountCalls::SendAccountJewelInfo");
}

void AccountCalls::SendFighterMasteryInfo(int32_t, Then<>)
{
    return NotBuilt("AccountCalls::SendFighterMasteryInfo");
}

void AccountCalls::SendFighterMasteryEquipPassive(int32_t, int32_t, Then<>)
{
    return NotBuilt("AccountCalls::SendFighterMasteryEquipPassive");
}

void AccountCalls::Send_PlayerCdnVersion(Then<std::map<std::string, int32_t>>)
{
    return NotBuilt("AccountCalls::Send_PlayerCdnVersion");
}
