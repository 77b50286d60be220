#pragma once
#include "core/ids.h"
#include "engine/math/Math.h"

#include <span>

// The layout of a full-size PC keyboard, for the view that shows which key is bound to an action. Sizes and gaps are
// measured in keys.
struct Model_QwertyKeyboard {
    static constexpr int32_t RowCount = 6;

    // Returns the keys of a row from left to right. Row 0 is the top one; a row that doesn't exist is empty.
    static std::span<const KeyCode> GetKeyCodeList(int32_t line);

    // A key that is two units high reaches down into the next row.
    static Vec2 GetFlexibleSize(KeyCode keyCode);

    // Returns the gap to the left of the key as x.
    static Vec2 GetSpacingArea(KeyCode keyCode);
};
