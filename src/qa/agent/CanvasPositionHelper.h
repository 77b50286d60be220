#pragma once
#include "qa/agent/OruUIObject.h"

namespace Oru::Helpers {
// Where a UI element stands on the screen. The answer is all zeros for an object outside any canvas, for a canvas that
// needs a camera and has none, and for a screen without size. What is computed from an object has the rounding of
// single precision, which the host expects.
struct CanvasPositionHelper {
    static ScreenFractionRect GetCanvasScreenRect(const SceneObject& object);

    // These answer the centre.
    static ScreenFractionPoint GetCanvasScreenPosition(const SceneObject& object);
    static ScreenFractionPoint GetCanvasScreenPosition(const ScreenFractionRect& rect);
};
} // namespace Oru::Helpers
