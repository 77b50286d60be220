#pragma once
#include "engine/scene/Routine.h"
#include "qa/agent/OruResult.h"

// The test actions that the client declares. They are samples and change nothing in the game.
// OruInternal::RegisterDeclaredMethods gives them their names.
struct OruMessageHandler {
    static OruResult CustomHandleMessage(std::string parameter);
    static OruResult CheatGold(std::string parameter);

    // Reports its progress once a second, as many times as the parameter says.
    static Routine SampleAsyncCustomAction(int64_t key, std::string parameter);
};
