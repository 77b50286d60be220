#pragma once
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

#include <functional>
#include <string_view>

// Loads pictures into images by name, several at a time, and caches them.
class UITextureLoader {
public:
    using OnLoadCompleted = std::function<void(RawImage* image, bool succeeded)>;

    // A source of pictures.
    struct ICustomTextureLoader {
        struct Place {
            std::string path;
            std::string fileName;
        };

        virtual ~ICustomTextureLoader() = default;
        virtual Place GetPath(std::string_view textureName) const = 0;
        virtual Routine LoadTexture(std::string name, std::string path) = 0;

        // Returns null when the load has failed.
        virtual Texture* GetTexture(std::string_view name, std::string_view path) const = 0;
    };

    // Starts to load the picture `name` into `image`. For a cached picture, `completed` runs before this function
    // returns. A later request for the same image replaces the earlier one.
    static bool StartLoad(RawImage* image, std::string_view name, OnLoadCompleted completed = {});
};
