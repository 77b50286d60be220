#pragma once
#include "battle/netcode/loop/NetCodeBase.h"

// Knows which five strategies make up each role. No mode uses the roles Judge, Observer and Tessivar yet.
struct NetCodeInitializer {
    // None and Judge get strategies that do nothing.
    static void Initialize(SyncSimulation::NetCodeType type, NetCodeBase* netCode);
};
