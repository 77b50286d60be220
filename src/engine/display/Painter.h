#pragma once
// How the display paints: boxes, texts, pictures and triangles, with one of SDL's renderers. All places are pixels from
// the bottom left.
#include "engine/graphics/Texture.h"
#include "engine/math/Math.h"

#include <array>
#include <span>
#include <string>
#include <unordered_map>

#include <SDL.h>

namespace engine {
constexpr Color Backdrop{0x34 / 255.0f, 0x3e / 255.0f, 0x50 / 255.0f, 1}; // behind all, and the sky

inline Color operator*(Color a, Color b)
{
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

SDL_Color Bytes(Color color); // as SDL wants it

// The look of a text: its size in pixels.
struct Lettering {
    int32_t size = 16;
    bool bold = false;
};

// Where something stands: its upper left corner, and the directions in which it goes on to the right and downwards, 1
// long.
struct Place {
    Vec2 corner, right{1, 0}, down{0, -1};

    bool IsUpright() const { return right == Vec2{1, 0} && down == Vec2{0, -1}; }

    Vec2 At(float across, float below) const { return corner + right * across + down * below; }
};

class Painter {
public:
    explicit Painter(SDL_Renderer* renderer); // which it owns from now on
    ~Painter();
    Painter(const Painter&) = delete;

    void Begin(Vec2 size, Color background); // a frame
    void Clip(const Rect& area);             // all that follows; the whole picture: Clip(Whole())

    Rect Whole() const { return {0, 0, m_size.x, m_size.y}; }

    void Fill(Rect area, Color color);
    void Box(Rect area, float radius, Color color); // with round corners; on whole pixels, so that its edges are sharp
    void Quad(const std::array<Vec2, 4>& corners, Color color); // in the order of WorldCorners
    void Line(Vec2 from, Vec2 to, Color color);
    void Triangles(std::span<const SDL_Vertex> corners); // from the top left, three each

    static float Width(const std::string& text, Lettering lettering); // 0 without a font, like the next
    static float Ascent(Lettering lettering);
    static float Height(Lettering lettering);
    void Write(const std::string& text, Lettering lettering, Place place, float squeeze, Color color);

    // A part of a texture that has pixels: of its width and height, from the bottom left.
    void Picture(const Texture& texture, Rect part, const std::array<Vec2, 4>& corners, Color color);

    SDL_Renderer* Renderer() const { return m_renderer; }

private:
    struct Held {
        SDL_Texture* texture = nullptr;
        Vec2 size;
        int32_t usedIn = 0; // frame
        uint32_t version = 0;
    };
    template <class Key>
    using Store = std::unordered_map<Key, Held>;
    template <class Key>
    void Tidy(Store<Key>& store, size_t most);
    SDL_Texture* Corner(int32_t eighths);
    const Held& Word(const std::string& text, Lettering lettering);
    const Held& Pixels(const Texture& texture);
    void Copy(const Held& held, Rect part, const std::array<Vec2, 4>& corners, Color color);

    SDL_FPoint Down(Vec2 point) const { return {point.x, m_size.y - point.y}; }

    SDL_Rect Snap(const Rect& area) const;

    SDL_Renderer* m_renderer;
    Vec2 m_size;
    int32_t m_frame = 0;
    Store<std::string> m_words;
    Store<int32_t> m_corners, m_pictures; // by radius in eighths of a pixel; by the texture's id
};

void PaintWorld(Painter& painter); // what the cameras see; raises their events
void PaintInterface(Painter& painter);
} // namespace engine
