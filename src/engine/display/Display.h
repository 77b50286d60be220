#pragma once
#include "engine/math/Math.h"

namespace engine {
struct Display {
    static bool SaveFrame(const std::string& png); // as large as the screen; also headless
    // For OnImage and OnOverlay.
    static void Copy(const Texture& source, Texture& target, const Material* through = nullptr, int32_t pass = 0);
    static void Box(Rect area, std::string_view text, Color color = {});
    static bool Button(Rect area, std::string_view text); // true when clicked
    static void Draw(Rect area, const Texture& texture);
};
} // namespace engine
