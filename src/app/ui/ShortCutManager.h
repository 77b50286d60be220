#pragma once
#include "core/ids.h"

namespace GameData {
class ShortCutData;
}

// Jumps from anywhere in the lobby to a scene, a popup or a web view.
struct ShortCutManager {
    // Tells the current scene to save its state first. Does nothing at all for a type that the tables block.
    static void ShortCut(const GameData::ShortCutData& target);
    static void ShortCut(ShortCutType type, int32_t subIndex = -1);

    // Only says so when the community is blocked.
    static void Event_Community();

    // Opens the coupon page, and fetches its rewards when it has closed.
    static void Event_Coupon();
};
