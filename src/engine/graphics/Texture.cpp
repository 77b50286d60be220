#include "engine/graphics/Texture.h"

#include "engine/assets/AssetReaders.h"
#include "engine/assets/Media.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Reset.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Icons.h"
#include "engine/system/Application.h"

#include <SDL_image.h>
#include <nlohmann/json.hpp>

namespace engine {
using internal::Pixels;

// Larger ones are refused before any memory is taken for them.
constexpr int32_t LargestSide = 16384;
constexpr int64_t MostPixels = 64 << 20;

Event<std::string, std::function<void(SpriteAtlas*)>> SpriteAtlas::requested;
Event<SpriteAtlas*> SpriteAtlas::registered;
static const bool s_resetsTexture = OnReset(
    [] {
        SpriteAtlas::requested.Clear();
        SpriteAtlas::registered.Clear();
    },
    true);

Pixels& internal::PixelsOf(const Texture& texture)
{
    return *texture.m_pixels;
}

Texture::Texture() : m_pixels(std::make_shared<Pixels>()) {}

static uint32_t Pack(Color color)
{
    auto byte = [](float part) { return static_cast<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return byte(color.a) << 24 | byte(color.b) << 16 | byte(color.g) << 8 | byte(color.r);
}

static bool IsPossible(double width, double height)
{
    return width >= 1 && height >= 1 && width <= LargestSide && height <= LargestSide && width * height <= MostPixels;
}

Texture* Texture::Create(int32_t width, int32_t height, Color color)
{
    auto* texture = new Texture;
    if (!IsPossible(width, height)) {
        Log::Error("A texture can't be {} x {}; it becomes one pixel", width, height);
        width = height = 1;
    }
    texture->width = width;
    texture->height = height;
    texture->m_pixels->isStandIn = false;
    texture->m_pixels->pixels.assign(size_t(width) * height, Pack(color));
    return texture;
}

namespace {
struct Size {
    int32_t width = 0, height = 0;
};

// What the file's head promises; none when it is no whole PNG or JPEG. A cut picture would be decoded with a grey rest.
struct PictureHead {
    explicit PictureHead(std::span<const uint8_t> file) : m_file(file) {}

    std::optional<Size> OfPng() const
    {
        constexpr std::string_view mark = "\x89PNG\r\n\x1a\n";
        if (m_file.size() < 24 || !std::equal(mark.begin(), mark.end(), m_file.begin(), IsSameByte))
            return {};
        return Size{int32_t(Number(16, 4)), int32_t(Number(20, 4))};
    }

    std::optional<Size> OfJpeg() const
    {
        if (Number(0, 2) != 0xffd8)
            return {};
        std::optional<Size> size;
        for (size_t at = 2; Number(at, 1) == 0xff;) {
            const uint32_t kind = Number(at + 1, 1);
            if (kind == 0xff) {
                ++at;
                continue;
            }
            const bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
            if (isFrame)
                size = Size{int32_t(Number(at + 7, 2)), int32_t(Number(at + 5, 2))};
            const uint32_t length = Number(at + 2, 2);
            if (length < 2)
                return {};
            at += 2 + length;
            if (kind == 0xda)
                return EndsAfter(at) ? size : std::nullopt;
        }
        return {};
    }

private:
    static bool IsSameByte(char a, uint8_t b) { return static_cast<uint8_t>(a) == b; }

    uint32_t Number(size_t at, size_t bytes) const
    {
        if (at + bytes > m_file.size())
            return 0;
        uint32_t number = 0;
        for (size_t i = 0; i < bytes; ++i)
            number = number << 8 | m_file[at + i];
        return number;
    }

    bool EndsAfter(size_t at) const
    {
        constexpr std::array<uint8_t, 2> end{0xff, 0xd9};
        return at < m_file.size() &&
               std::search(m_file.begin() + at, m_file.end(), end.begin(), end.end()) != m_file.end();
    }

    std::span<const uint8_t> m_file;
};

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
} // namespace

Texture* Texture::Decode(std::span<const uint8_t> file, std::string name)
{
    const PictureHead head(file);
    const std::optional<Size> png = head.OfPng(), size = png ? png : head.OfJpeg();
    if (!size || !IsPossible(size->width, size->height))
        return nullptr;
    if (Media::IsSkipped()) {
        auto* placeholder = new Texture;
        placeholder->name = std::move(name);
        placeholder->width = size->width;
        placeholder->height = size->height;
        return placeholder;
    }
    SDL_RWops* bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    Surface read(png ? IMG_LoadPNG_RW(bytes) : IMG_LoadJPG_RW(bytes), SDL_FreeSurface);
    SDL_RWclose(bytes);
    if (!read)
        return nullptr;
    Surface surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_ABGR8888, 0), SDL_FreeSurface);
    if (!surface)
        return nullptr;

    auto* texture = new Texture;
    texture->name = std::move(name);
    texture->width = surface->w;
    texture->height = surface->h;
    texture->hasAlpha = SDL_ISPIXELFORMAT_ALPHA(read->format->format) || SDL_HasColorKey(read.get());
    Pixels& pixels = *texture->m_pixels;
    pixels.isStandIn = false;
    pixels.pixels.resize(size_t(surface->w) * surface->h);
    for (int32_t y = 0; y < surface->h; ++y)
        std::memcpy(&pixels.pixels[size_t(y) * surface->w],
                    static_cast<char*>(surface->pixels) + size_t(y) * surface->pitch, size_t(surface->w) * 4);
    return texture;
}

std::string Texture::EncodePng() const
{
    if (m_pixels->pixels.size() != size_t(width) * height)
        return {};
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(m_pixels->pixels.data(), width, height, 32, width * 4,
                                                             SDL_PIXELFORMAT_ABGR8888),
                          SDL_FreeSurface);
    SDL_RWops* stream = surface ? SDL_AllocRW() : nullptr;
    if (!stream)
        return {};
    std::string bytes;
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &bytes;
    stream->write = [](SDL_RWops* to, const void* data, size_t size, size_t count) {
        static_cast<std::string*>(to->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
        return count;
    };
    const bool isWritten = IMG_SavePNG_RW(surface.get(), stream, 0) == 0;
    SDL_FreeRW(stream);
    return isWritten ? bytes : std::string();
}

SpriteAtlas::~SpriteAtlas()
{
    for (auto& [name, sprite] : m_sprites)
        DestroyNow(sprite);
}

Ref<Sprite> SpriteAtlas::Find(std::string_view sprite) const
{
    const auto found = m_sprites.find(sprite);
    if (found != m_sprites.end())
        return found->second;
    if (!m_any)
        return {};
    auto* plain = new Sprite;
    plain->name = sprite;
    plain->area = {0, 0, m_any->x, m_any->y};
    return m_sprites[plain->name] = plain;
}

struct AtlasReader {
    struct Icon {
        std::string icon;
        Color color;
        FIELDS(Icon, icon, color)
    };

    struct File {
        Ref<Texture> texture;
        std::vector<internal::Named<Rect>> sprites;
        std::optional<Vec2> any;
        std::vector<internal::Named<Icon>> icons;
        FIELDS(File, texture, sprites, any, icons)
    };

    static Asset* Read(internal::JsonReader& reader, const Json& json)
    {
        File file;
        reader.Read(file, json);
        auto* atlas = new SpriteAtlas;
        atlas->m_any = file.any;
        for (const auto& [name, area] : file.sprites) {
            auto* sprite = new Sprite;
            sprite->name = name;
            sprite->texture = file.texture;
            sprite->area = area;
            atlas->m_sprites[name] = sprite;
        }
        for (const auto& [name, icon] : file.icons) {
            auto* sprite = new Sprite;
            sprite->name = name;
            sprite->area = Icons::SpriteOf(icon.icon)->area;
            sprite->icon = icon.icon;
            sprite->iconColor = icon.color;
            DestroyNow(std::exchange(atlas->m_sprites[name], sprite));
        }
        return atlas;
    }
};

// A picture that only has a size, a colour and its name.
struct StandInFile {
    Vec2 pixels;
    Color color = Pixels().color;
    std::string icon;
    FIELDS(StandInFile, pixels, color, icon)
};

static Asset* ReadStandIn(internal::JsonReader& reader, const Json& json)
{
    StandInFile file;
    reader.Read(file, json);
    if (!IsPossible(file.pixels.x, file.pixels.y)) {
        reader.Tell("pixels: no size of a picture");
        return nullptr;
    }
    auto* texture = new Texture;
    texture->width = int32_t(file.pixels.x);
    texture->height = int32_t(file.pixels.y);
    internal::PixelsOf(*texture).color = file.color;
    internal::PixelsOf(*texture).icon = file.icon;
    return texture;
}

static Asset* ReadPicture(std::string_view bytes, const std::string& path)
{
    Texture* texture = Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, {});
    if (!texture)
        Log::Error("{} is no whole PNG or JPEG of a possible size", path);
    return texture;
}

static const bool s_readsTexture[] = {
    internal::ReadsJson("pixels", ReadStandIn), internal::ReadsJson("sprites", AtlasReader::Read),
    internal::ReadsJson("icons", AtlasReader::Read), internal::ReadsFile(".png", ReadPicture),
    internal::ReadsFile(".jpg", ReadPicture)};
} // namespace engine
