#pragma once
#include "engine/base/Fwd.h"
#include "engine/math/Math.h"

#include <functional>
#include <ranges>
#include <string>

// Sets what an element of the interface shows. What is missing is passed over.
struct CanvasExts {
    static void SafeSetText(Text* label, const std::string& text);

    template <std::ranges::range List>
    static void SafeSetText(const List& labels, const std::string& text)
    {
        for (const auto& each : labels)
            SafeSetText(each, text);
    }

    static void SafeSetTextColor(Text* label, Color color);
    static void SafeSetColor(Image* image, Color color);
    static void SafeSetTexturePosition(RawImage* image, bool upper); // shows the upper or the lower half of its picture
    static void SafeSetSliderValue(Slider* slider, float value);
    // Shows the image once the atlas is there, which may take a while, and calls `done`. Of several requests for one
    // image the last decides what it shows.
    static void SafeSetSprite(Image* image, const std::string& atlas, std::string sprite, bool nativeSize = false,
                              std::function<void()> done = {});
};
