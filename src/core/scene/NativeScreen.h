#pragma once
#include <cstdint>

// The native size of the screen, in pixels. The size is recorded on first use, so read it before the graphics options
// lower the resolution.
struct NativeScreen {
    // Records the present size anew. Call this when the window has another size.
    static void Record();

    static int32_t width();
    static int32_t height();

    static float aspectRatio() { return static_cast<float>(width()) / static_cast<float>(height()); }

    // Switches a portrait screen to landscape, and makes the recorded size landscape too. Does nothing when the screen
    // is already in landscape.
    static void CheckScreenOrientation();
};
