#pragma once
#include "battle/netcode/loop/NetCodeBase.h"

// Knows which five strategies make up each role.
struct NetCodeInitializer {
    // None and Judge get strategies that do nothing.
    static void Initialize(SyncSimulation::NetCodeType type, NetCodeBase* netCode);
};
