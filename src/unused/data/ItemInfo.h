#pragma once
#include <cstdint>

namespace TableData {
// A number of one item, and whether the player has locked it.
struct ItemInfo {
    int32_t index = 0;
    int32_t count = 0;
    bool isLock = false;
};
} // namespace TableData
