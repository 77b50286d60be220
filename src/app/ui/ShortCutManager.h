#pragma once
#include "core/ids.h"

namespace GameData {
class ShortCutData;
}

// Jumps from anywhere in the lobby to a scene, a popup or a web view.
struct ShortCutManager {
    static void ShortCut(const GameData::ShortCutData& target);
    static void ShortCut(ShortCutType type, int32_t subIndex = -1);
};
