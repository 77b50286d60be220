#include "engine/graphics/Icons.h"

#include "engine/graphics/Texture.h"
#include "engine/text/Fonts.h"

#include <map>

namespace engine {
Sprite* Icons::SpriteOf(std::string_view name)
{
    constexpr float NativeSize = 96;
    static std::map<std::string, Ref<Sprite>, std::less<>> sprites;
    Ref<Sprite>& sprite = sprites[std::string(name)];
    if (!sprite) {
        sprite = new Sprite;
        sprite->name = name;
        sprite->icon = name;
        sprite->area = {0, 0, NativeSize, NativeSize};
    }
    return sprite;
}

bool Icons::Exists(std::string_view name)
{
    return Fonts::Icon(name).has_value();
}

bool Icons::AreInstalled()
{
    return Exists("gift");
}
} // namespace engine
