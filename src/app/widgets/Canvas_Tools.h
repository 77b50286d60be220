#pragma once
#include "engine/base/Fwd.h"
#include "engine/math/Math.h"

#include <array>

// Tells where a rectangle of the interface lies.
struct Canvas_Tools {
    // Returns null until the UI root exists.
    static Camera* GetUICamera();

    // The box around the rectangle, in world space.
    static Bounds GetBounds(const RectTransform& rect);

    // Converts a world position on the rectangle's canvas to pixels from the bottom left of the screen.
    static Vec3 ToScreen(const RectTransform& rect, Vec3 position);

    // The corners run from the bottom left over the top left, with the screen from (0, 0) to (1, 1).
    static std::array<Vec3, 4> GetViewportCorners(const RectTransform& rect);

    // Is true as soon as one corner lies outside the screen.
    static bool IsOutOfScreen(const RectTransform& rect);
};
