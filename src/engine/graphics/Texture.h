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

// A picture. A texture without pixels is a placeholder, and is drawn as a box with its name or, when its file reads
// { "pixels": [128, 128], "icon": "gift", "color": "gold" }, as that icon.
// A texture from Create or Decode lives until it is passed to Destroy.
struct Texture : Asset {
    Texture();

    int32_t width = 0;  // pixels
    int32_t height = 0; // pixels
    bool hasAlpha = true;

    // Makes a texture filled with one colour. A size that is not positive, or too large, logs an error and gives a
    // single pixel, so the result is never null.
    static Texture* Create(int32_t width, int32_t height, Color color = {});

    // Decodes a PNG or JPEG file. Returns null for any other format, a truncated or damaged file, or a picture with
    // more than 16,384 pixels on a side or 2^26 in all.
    static Texture* Decode(std::span<const uint8_t> file, std::string name);

    // Returns the bytes of a PNG file, or nothing for a texture without pixels.
    std::string EncodePng() const;

private:
    friend internal::Pixels& internal::PixelsOf(const Texture&);

    std::shared_ptr<internal::Pixels> m_pixels;
};

// A rectangular part of a texture. A sprite with neither texture nor icon is drawn as a box with its name.
struct Sprite : Asset {
    Ref<Texture> texture;

    // The part of the texture, in pixels from its bottom left. Its size is the sprite's native size.
    Rect area;

    // A sprite with an icon shows that instead of a texture, in `iconColor`. See Icons.
    std::string icon;
    Color iconColor;
};

// A set of named sprites. The atlas owns its sprites, and they are destroyed with it. In its file they are parts of
// one texture, or icons with a colour:
//
//     { "texture": "@Textures/Common", "sprites": { "frame": [0, 0, 64, 64] }, "icons": { "dia": ["diamond", "blue"] }
//     }
struct SpriteAtlas : Asset {
    ~SpriteAtlas() override;

    // Returns null for an unknown name, unless the atlas's file has the member "any": such an atlas makes a
    // placeholder for every name. Letter case matters.
    Ref<Sprite> Find(std::string_view sprite) const;

    // Raised when an image needs an atlas that was missing when its template was read. The listener gets the atlas's
    // name, and a function to call with the atlas as soon as it is loaded.
    static Event<std::string, std::function<void(SpriteAtlas*)>> requested;

    // Raised for every atlas that is read from a file, before Load returns it.
    static Event<SpriteAtlas*> registered;

private:
    friend struct AtlasReader;
    friend struct AtlasOwner;

    // Find adds the placeholders that it makes.
    mutable std::map<std::string, Ref<Sprite>, std::less<>> m_sprites;

    // The size of those placeholders. Without it, the atlas makes none.
    std::optional<Vec2> m_any;
};
} // namespace engine
