#pragma once
#include "app/ui/Then.h"

#include <map>

// The calls about the account's progress: mastery, account jewel, achievements, attendance and passes.
class AccountCalls {
public:
    // The reply goes to AccountJewelManager::ParseAccountJewelInfo.
    void SendAccountJewelInfo(Then<> then);

    void SendFighterMasteryInfo(int32_t characterIndex, Then<> then);

    void SendFighterMasteryEquipPassive(int32_t characterIndex, int32_t selectPassive, Then<> then);

    // Hands over the current version of each table pack, by its name in lower case.
    void Send_PlayerCdnVersion(Then<std::map<std::string, int32_t>> then);
};
