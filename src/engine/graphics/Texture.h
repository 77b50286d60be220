#pragma once
#include "engine/base/Event.h"
#include "engine/math/Math.h"

#include <map>
#include <memory>
#include <optional>
#include <span>

namespace engine {
namespace internal {
struct Pixels;
Pixels& PixelsOf(const Texture& texture);
} // namespace internal

struct Texture : Asset {
    Texture();
    int32_t width = 0, height = 0;
    bool hasAlpha = true;
    static Texture* Create(int32_t width, int32_t height, Color color = {});
    static Texture* Decode(std::span<const uint8_t> file, std::string name); // PNG or JPEG; null when it is neither

private:
    friend internal::Pixels& internal::PixelsOf(const Texture&);
    std::shared_ptr<internal::Pixels> m_pixels;
};

struct Sprite : Asset {
    Ref<Texture> texture;
    Rect area;
}; // in pixels: its native size

struct SpriteAtlas : Asset {
    ~SpriteAtlas() override;
    Ref<Sprite> Find(std::string_view sprite) const;
    static Event<std::string, std::function<void(SpriteAtlas*)>> requested; // an element needs one that is not loaded
    static Event<SpriteAtlas*> registered; // each one loaded, before its loader hears of it

private:
    friend struct AtlasReader;
    friend struct AtlasOwner;
    mutable std::map<std::string, Ref<Sprite>, std::less<>> m_sprites; // its own: they go with it
    std::optional<Vec2> m_any; // size of the plain sprite that answers every other name
};
} // namespace engine
