#pragma once
#include <cstdint>

// The screen in pixels as it was at first: the options may draw on fewer.
struct NativeScreen {
    static int32_t width();
    static int32_t height();

    static float aspectRatio() { return static_cast<float>(width()) / static_cast<float>(height()); }

    static void CheckScreenOrientation(); // turns a screen that stands upright
};
