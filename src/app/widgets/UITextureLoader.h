#pragma once
#include "engine/base/Object.h"

#include <functional>
#include <string_view>

// Loads pictures into images by name, several at a time, and caches them.
class UITextureLoader {
public:
    using OnLoadCompleted = std::function<void(RawImage* image, bool succeeded)>;

    // Starts to load the picture `name` into `image`. For a cached picture, `completed` runs before this function
    // returns. A later request for the same image replaces the earlier one.
    static bool StartLoad(RawImage* image, std::string_view name, OnLoadCompleted completed = {});
};
