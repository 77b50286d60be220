#pragma once
#include "engine/base/Fwd.h"

#include <string_view>

namespace engine {
// The pictograms of the icon font, by its names for them, such as "gift" or "arrow-left".
// Files name one as the sprite "@Icons/gift".
struct Icons {
    static constexpr std::string_view Folder = "Icons/";

    // Returns a white sprite that all its users share. An unknown name is noticed only when it is drawn.
    static Sprite* SpriteOf(std::string_view name);

    static bool Exists(std::string_view name);

    // False on a machine without the font, where no icon exists.
    static bool AreInstalled();
};
} // namespace engine
