#pragma once
#include "engine/base/Fwd.h"
#include "engine/math/Math.h"

#include <functional>
#include <ranges>
#include <string>

// Sets what an element of the interface shows. Every operation passes over an element that is null or destroyed.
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
    static void SafeSetFillAmount(Image* image, float amount);
    static void SafeSetTextureColor(RawImage* image, Color color);

    // Another value than the present one raises the slider's `changed`.
    static void SafeSetSliderValue(Slider* slider, float value);

    // Gives the image its sprite and switches it on once the atlas is loaded, which may be frames later, then calls
    // `done`. A name that the atlas lacks hides the image, which would be a white box without a sprite. Of several
    // requests for one image the last decides what it shows, and each has its `done` called. `done` is never called
    // when the atlas can't be loaded or the image is gone.
    static void SafeSetSprite(Image* image, std::string_view atlas, std::string sprite, bool nativeSize = false,
                              std::function<void()> done = {});

    // Nothing calls these yet.

    static void SafeSetScale(Image* image, Vec3 scale);
    static void SafeSetGradient(Graphic* graphic, const Gradient& gradient);

    // Shows the upper or the lower half of the image's texture.
    static void SafeSetTexturePosition(RawImage* image, bool upper);
};
