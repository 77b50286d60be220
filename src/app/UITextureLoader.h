#pragma once
#include "engine/Object.h"

#include <functional>
#include <string_view>

// Puts pictures into images by name, many at a time, and keeps them for the next image.
class UITextureLoader {
public:
    using OnLoadCompleted = std::function<void(RawImage* image, bool succeeded)>;
    // Calls back also at once, when the picture is there. A later request for the same image takes the place of the
    // earlier one.
    static bool StartLoad(RawImage* image, std::string_view name, OnLoadCompleted completed = {});
};
