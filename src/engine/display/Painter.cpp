#include "engine/display/Painter.h"

#include "engine/base/Log.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/system/Settings.h"

#include <cstdlib>
#include <filesystem>

#include <SDL_ttf.h>

namespace engine {
// --- Fonts ---
namespace {
std::string FindFont(const char* file)
{
    std::vector<std::filesystem::path> folders{"/usr/share/fonts/truetype/dejavu", "/usr/share/fonts/dejavu-sans-fonts",
                                               "/usr/share/fonts/dejavu", "/usr/share/fonts/TTF",
                                               "/usr/local/share/fonts"};
    const std::string chosen = Settings::GetText("FontFolder");
    if (!chosen.empty())
        folders.insert(folders.begin(), chosen);
    if (const char* home = std::getenv("HOME"))
        folders.push_back(std::filesystem::path(home) / ".local/share/fonts");
    for (const std::filesystem::path& folder : folders) {
        std::error_code none;
        if (std::filesystem::exists(folder / file, none))
            return folder / file;
    }
    return {};
}

// Fonts stay open. Null when there is none: then the boxes are still drawn.
TTF_Font* FontOf(Lettering lettering)
{
    static const bool isReady = TTF_Init() == 0;
    static const std::string files[] = {FindFont("DejaVuSans.ttf"), FindFont("DejaVuSans-Bold.ttf")};
    static const bool hasFont = isReady && !files[0].empty();
    static const bool isTold = [] {
        if (!hasFont)
            Log::Warning("No text is drawn: DejaVu Sans is missing. The setting \"FontFolder\" may name its folder.");
        return true;
    }();
    if (!isTold || !hasFont)
        return nullptr;
    static std::unordered_map<int32_t, TTF_Font*> open;
    const bool isBold = lettering.bold && !files[1].empty();
    TTF_Font*& font = open[lettering.size * 2 + isBold];
    if (!font) {
        font = TTF_OpenFont(files[isBold].c_str(), lettering.size);
        if (font)
            TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    }
    return font;
}
} // namespace

float Painter::Width(const std::string& text, Lettering lettering)
{
    int width = 0;
    TTF_Font* font = FontOf(lettering);
    if (font)
        TTF_SizeUTF8(font, text.c_str(), &width, nullptr);
    return float(width);
}

float Painter::Ascent(Lettering lettering)
{
    TTF_Font* font = FontOf(lettering);
    return font ? float(TTF_FontAscent(font)) : 0;
}

float Painter::Height(Lettering lettering)
{
    TTF_Font* font = FontOf(lettering);
    return font ? float(TTF_FontHeight(font)) : 0;
}

// --- One frame ---
Painter::Painter(SDL_Renderer* renderer) : m_renderer(renderer) {}

Painter::~Painter()
{
    SDL_DestroyRenderer(m_renderer);
} // and all its textures

SDL_Color Bytes(Color color)
{
    auto byte = [](float part) { return Uint8(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// What covers all beneath it isn't mixed with it: that would take ten times as long in memory.
static void SetColor(SDL_Renderer* renderer, Color color)
{
    const SDL_Color bytes = Bytes(color);
    SDL_SetRenderDrawBlendMode(renderer, bytes.a == 255 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    SDL_SetRenderDrawColor(renderer, bytes.r, bytes.g, bytes.b, bytes.a);
}

// Lets go of what was not used lately, once there is much.
template <class Key>
void Painter::Tidy(Store<Key>& store, size_t most)
{
    constexpr int32_t Lately = 60;
    if (store.size() <= most)
        return;
    std::erase_if(store, [&](const auto& each) {
        const bool isOld = each.second.usedIn < m_frame - Lately;
        if (isOld && each.second.texture)
            SDL_DestroyTexture(each.second.texture);
        return isOld;
    });
}

void Painter::Begin(Vec2 size, Color background)
{
    m_size = size;
    ++m_frame;
    Tidy(m_words, 1000);
    Tidy(m_pictures, 100);
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SetColor(m_renderer, background);
    SDL_RenderClear(m_renderer);
}

SDL_Rect Painter::Snap(const Rect& area) const
{
    const int left = int(std::lround(area.x)), right = int(std::lround(area.x + area.width));
    const int top = int(std::lround(m_size.y - area.y - area.height)), bottom = int(std::lround(m_size.y - area.y));
    return {left, top, right - left, bottom - top};
}

void Painter::Clip(const Rect& area)
{
    const SDL_Rect snapped = Snap(area);
    SDL_RenderSetClipRect(m_renderer, &snapped);
}

void Painter::Fill(Rect area, Color color)
{
    const SDL_Rect snapped = Snap(area);
    SetColor(m_renderer, color);
    SDL_RenderFillRect(m_renderer, &snapped);
}

// A white disc of that radius, of which each quarter is a corner.
SDL_Texture* Painter::Corner(int32_t eighths)
{
    Held& held = m_corners[eighths];
    if (held.texture)
        return held.texture;
    const float radius = eighths / 8.0f;
    const int side = int(std::ceil(radius));
    std::vector<uint32_t> disc(size_t(side) * side * 4);
    for (int y = 0; y < side * 2; ++y) {
        for (int x = 0; x < side * 2; ++x) {
            auto inwards = [&](int at) { return std::max(radius - std::min(at, side * 2 - 1 - at) - 0.5f, 0.0f); };
            const float distance = std::hypot(inwards(x), inwards(y));
            const float covered = std::clamp(radius - distance + 0.5f, 0.0f, 1.0f);
            disc[size_t(y) * side * 2 + x] = uint32_t(covered * 255 + 0.5f) << 24 | 0xffffff;
        }
    }
    held.texture =
        SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, side * 2, side * 2);
    SDL_SetTextureBlendMode(held.texture, SDL_BLENDMODE_BLEND);
    SDL_UpdateTexture(held.texture, nullptr, disc.data(), side * 2 * 4);
    return held.texture;
}

void Painter::Box(Rect area, float radius, Color color)
{
    const SDL_Rect box = Snap(area);
    if (box.w <= 0 || box.h <= 0 || color.a <= 0)
        return;
    const int32_t eighths = int32_t(std::min({radius, box.w / 2.0f, box.h / 2.0f}) * 8);
    SetColor(m_renderer, color);
    if (eighths < 8) {
        SDL_RenderFillRect(m_renderer, &box);
        return;
    }
    const int side = std::min({(eighths + 7) / 8, box.w / 2, box.h / 2}), disc = (eighths + 7) / 8 * 2;
    const SDL_Rect bands[] = {{box.x + side, box.y, box.w - side * 2, side},
                              {box.x, box.y + side, box.w, box.h - side * 2},
                              {box.x + side, box.y + box.h - side, box.w - side * 2, side}};
    SDL_RenderFillRects(m_renderer, bands, std::size(bands));
    SDL_Texture* corner = Corner(eighths);
    const SDL_Color bytes = Bytes(color);
    SDL_SetTextureColorMod(corner, bytes.r, bytes.g, bytes.b);
    SDL_SetTextureAlphaMod(corner, bytes.a);
    for (const int right : {0, 1}) {
        for (const int below : {0, 1}) {
            const SDL_Rect quarter{right * (disc - side), below * (disc - side), side, side};
            const SDL_Rect place{box.x + right * (box.w - side), box.y + below * (box.h - side), side, side};
            SDL_RenderCopy(m_renderer, corner, &quarter, &place);
        }
    }
}

void Painter::Quad(const std::array<Vec2, 4>& corners, Color color)
{
    std::array<SDL_Vertex, 4> points;
    for (size_t i = 0; i < points.size(); ++i)
        points[i] = {Down(corners[i]), Bytes(color), {}};
    SetColor(m_renderer, color);
    constexpr int order[] = {0, 1, 2, 0, 2, 3};
    SDL_RenderGeometry(m_renderer, nullptr, points.data(), points.size(), order, std::size(order));
}

void Painter::Line(Vec2 from, Vec2 to, Color color)
{
    const SDL_FPoint a = Down(from), b = Down(to);
    SetColor(m_renderer, color);
    SDL_RenderDrawLineF(m_renderer, a.x, a.y, b.x, b.y);
}

void Painter::Triangles(std::span<const SDL_Vertex> corners)
{
    while (!corners.empty()) { // those in a row that cover, or that are seen through
        const bool covers = corners[0].color.a == 255;
        const auto end =
            std::ranges::find_if(corners, [&](const SDL_Vertex& each) { return (each.color.a == 255) != covers; });
        const size_t count = size_t(end - corners.begin());
        SDL_SetRenderDrawBlendMode(m_renderer, covers ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
        SDL_RenderGeometry(m_renderer, nullptr, corners.data(), int(count), nullptr, 0);
        corners = corners.subspan(count);
    }
}

// --- Texts and pictures ---
const Painter::Held& Painter::Word(const std::string& text, Lettering lettering)
{
    const std::string key = fmt::format("{}{}{}", lettering.size, lettering.bold ? 'b' : 'n', text);
    Held& held = m_words[key];
    held.usedIn = m_frame;
    const bool isKnown = std::exchange(held.version, 1) == 1; // also one that can't be drawn
    TTF_Font* font = isKnown || text.empty() ? nullptr : FontOf(lettering);
    SDL_Surface* surface = font ? TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}) : nullptr;
    if (!surface)
        return held;
    held.texture = SDL_CreateTextureFromSurface(m_renderer, surface);
    held.size = {float(surface->w), float(surface->h)};
    SDL_FreeSurface(surface);
    if (held.texture)
        SDL_SetTextureScaleMode(held.texture, SDL_ScaleModeLinear);
    return held;
}

void Painter::Write(const std::string& text, Lettering lettering, Place place, float squeeze, Color color)
{
    const Held& word = Word(text, lettering);
    if (!word.texture)
        return;
    const float width = word.size.x * squeeze, height = word.size.y;
    if (place.IsUpright())
        place.corner = {std::round(place.corner.x), std::round(place.corner.y)};
    Copy(word, {0, 0, 1, 1}, {place.At(0, height), place.corner, place.At(width, 0), place.At(width, height)}, color);
}

const Painter::Held& Painter::Pixels(const Texture& texture)
{
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    Held& held = m_pictures[texture.InstanceId()];
    held.usedIn = m_frame;
    const Vec2 size{float(texture.width), float(texture.height)};
    if (held.texture && held.version == pixels.version && held.size == size)
        return held;
    if (held.texture)
        SDL_DestroyTexture(held.texture);
    held.texture =
        SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, int(size.x), int(size.y));
    held.size = size;
    held.version = pixels.version;
    if (!held.texture)
        return held; // larger than the graphics card can hold
    SDL_UpdateTexture(held.texture, nullptr, pixels.pixels.data(), texture.width * 4);
    SDL_SetTextureBlendMode(held.texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(held.texture, SDL_ScaleModeLinear);
    return held;
}

void Painter::Picture(const Texture& texture, Rect part, const std::array<Vec2, 4>& corners, Color color)
{
    if (internal::PixelsOf(texture).pixels.size() != size_t(texture.width) * texture.height)
        return;
    const Held& held = Pixels(texture);
    if (held.texture)
        Copy(held, part, corners, color);
}

void Painter::Copy(const Held& held, Rect part, const std::array<Vec2, 4>& corners, Color color)
{
    const float left = part.x, right = part.x + part.width, top = 1 - part.y - part.height, bottom = 1 - part.y;
    const bool isUpright = corners[0].x == corners[1].x && corners[1].y == corners[2].y &&
                           corners[2].x > corners[1].x && corners[1].y > corners[0].y && part.width > 0 &&
                           part.height > 0;
    const SDL_Color bytes = Bytes(color);
    if (isUpright) {
        const SDL_Rect from{int(std::lround(left * held.size.x)), int(std::lround(top * held.size.y)),
                            int(std::lround(part.width * held.size.x)), int(std::lround(part.height * held.size.y))};
        const SDL_Rect to =
            Snap({corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y});
        SDL_SetTextureColorMod(held.texture, bytes.r, bytes.g, bytes.b);
        SDL_SetTextureAlphaMod(held.texture, bytes.a);
        SDL_RenderCopy(m_renderer, held.texture, &from, &to);
        return;
    }
    SDL_SetTextureColorMod(held.texture, 255, 255, 255);
    SDL_SetTextureAlphaMod(held.texture, 255);
    const SDL_Vertex points[] = {{Down(corners[0]), bytes, {left, bottom}},
                                 {Down(corners[1]), bytes, {left, top}},
                                 {Down(corners[2]), bytes, {right, top}},
                                 {Down(corners[3]), bytes, {right, bottom}}};
    constexpr int order[] = {0, 1, 2, 0, 2, 3};
    SDL_RenderGeometry(m_renderer, held.texture, points, std::size(points), order, std::size(order));
}
} // namespace engine
