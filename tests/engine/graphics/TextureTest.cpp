#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Texture.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

namespace {
using Bytes = std::vector<uint8_t>;

// Red on the left, half transparent blue on the right; a JPEG knows no transparency.
Bytes Encode(bool isPng, int32_t width, int32_t height)
{
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ABGR8888);
    const SDL_Rect left{0, 0, width / 2, height}, right{width / 2, 0, width / 2, height};
    SDL_FillRect(surface, &left, 0xff0000ff);
    SDL_FillRect(surface, &right, 0x80ff0000);
    Bytes file(100000);
    SDL_RWops* stream = SDL_RWFromMem(file.data(), int(file.size()));
    isPng ? IMG_SavePNG_RW(surface, stream, 0) : IMG_SaveJPG_RW(surface, stream, 0, 95);
    file.resize(size_t(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(surface);
    return file;
}

Bytes Cut(Bytes file, size_t size)
{
    file.resize(size);
    return file;
}

Bytes With(Bytes file, size_t at, Bytes part)
{
    std::copy(part.begin(), part.end(), file.begin() + at);
    return file;
}
} // namespace

TEST(Texture, DecodesWholePicturesAlone)
{
    const Bytes png = Encode(true, 64, 32), jpeg = Encode(false, 64, 32);

    struct Case {
        const char* what;
        Bytes file;
        bool isPicture;
    };

    const Case cases[] = {
        {"PNG", png, true},
        {"JPEG", jpeg, true},
        {"nothing", {}, false},
        {"a text", {'<', 'h', 't', 'm', 'l', '>'}, false},
        {"the head of a PNG", Cut(png, 30), false},
        {"a PNG without its end", Cut(png, png.size() * 2 / 3), false},
        {"a JPEG without its end", Cut(jpeg, jpeg.size() - 20), false},
        {"a PNG that claims 2 billion lines", With(png, 20, {0x7f, 0xff, 0xff, 0xff}), false},
        {"a PNG without width", With(png, 16, {0, 0, 0, 0}), false},
        {"a broken PNG", With(png, 45, {0xff, 0x00, 0xff, 0x00}), false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<Texture> texture = Texture::Decode(c.file, "picture");
        ASSERT_EQ(texture.Get() != nullptr, c.isPicture);
        if (!texture)
            continue;
        EXPECT_EQ(texture->name, "picture");
        EXPECT_EQ(texture->width, 64);
        EXPECT_EQ(texture->height, 32);
        EXPECT_EQ(texture->hasAlpha, c.file == png);
        const std::vector<uint32_t>& pixels = internal::PixelsOf(*texture).pixels;
        ASSERT_EQ(pixels.size(), 64u * 32);
        EXPECT_GT(pixels[0] & 0xff, 0xf0u) << "red lies in the lowest byte";
        EXPECT_GT(pixels[63] >> 16 & 0xff, 0x70u) << "blue in the third";
        DestroyNow(texture);
    }
}
