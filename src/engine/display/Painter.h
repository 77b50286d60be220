#pragma once
#include "engine/display/GlyphAtlas.h"
#include "engine/math/Curve.h"

#include <list>

namespace engine {
// A rectangle on the screen that may be turned or mirrored. Lengths are in pixels.
struct Quad {
    Vec2 center;
    Vec2 half;

    // The directions of its sides, 1 long.
    Vec2 right{1, 0};
    Vec2 up{0, 1};

    // An upright one lies on whole pixels, so that its edges are sharp.
    static Quad Of(const Rect& area);

    // The corners come in the order of RectTransform::WorldCorners.
    static Quad Of(const std::array<Vec2, 4>& corners);

    bool IsUpright() const { return right == Vec2{1, 0} && up == Vec2{0, 1}; }

    // Converts a point that is given from the centre, along the sides.
    Vec2 At(Vec2 local) const { return center + right * local.x + up * local.y; }
};

// What boxes and glyphs are painted with. Lengths are in pixels.
struct Brush {
    Color color;

    // Tints the colour from the top of the quad to its bottom. May be null.
    const Gradient* gradient = nullptr;

    Color outlineColor;
    float outline = 0;
    float drop = 0;

    // The premultiplied colour at a height above the quad's centre.
    Vec4 ColorAt(const Quad& quad, float y) const;
};

// The form of a box and the picture in it. See Graphic and Image for what the members mean.
struct BoxShape {
    float corner = 0; // pixels
    float slant = 0;
    float fillAmount = 1;
    bool isRadial = false;
    bool flipX = false;
    bool flipY = false;
    const gl::Image* picture = nullptr;
    Rect uv{0, 0, 1, 1};
};

// A glyph in a quad. Its origin counts from the quad's centre, and both that and `size` are in pixels.
struct PlacedGlyph {
    Glyph glyph;
    Vec2 origin;
    float size = 0;
    Color color;
};

// Paints boxes, pictures and glyphs over one another, in as few draws as their order allows.
// Places are pixels from the bottom left of the target. Nothing reaches the target before Draw.
class Painter {
public:
    Painter();

    void Begin(Vec2 size);

    // Whether anything that was painted since Begin differs from what was painted before it.
    bool HasChanged() const { return m_painted != m_before; }

    void Draw();

    Rect Whole() const { return {0, 0, m_size.x, m_size.y}; }

    // Limits all that follows to an area.
    void Clip(const Rect& area);

    void Box(const Quad& quad, const BoxShape& shape, const Brush& brush);

    // The glyphs bring their own colours; the brush adds gradient, outline and shadow.
    void Glyphs(const Quad& quad, std::span<const PlacedGlyph> glyphs, const Brush& brush);

private:
    // Each kind has its own shader, as simple as it can be: without a graphics card, every pixel counts.
    enum class Kind { Flat, Shape, Picture, Glyph };

    struct Vertex {
        Vec2 position;
        Vec2 uv;
        Vec4 color;
        Vec4 outlineColor;

        // The place from the box's centre, with the slant taken out, and the box's half size.
        Vec2 local;
        Vec2 half;

        // Corner, outline and drop.
        Vec3 form;

        // The line at which a filled box ends: its normal, its distance from the centre, and how it is combined with
        // the vertical half-plane of a radial fill (0 not at all, 1 both must hold, 2 either).
        Vec4 cut;

        bool operator==(const Vertex&) const = default;
    };

    // What vertices must have in common to be drawn together.
    struct Setup {
        Kind kind = Kind::Flat;
        const gl::Image* image = nullptr;
        uint64_t imageVersion = 0;
        std::array<int32_t, 4> scissor{};

        bool operator==(const Setup&) const = default;
    };

    struct Batch {
        Setup setup;
        size_t vertexCount = 0;

        bool operator==(const Batch&) const = default;
    };

    struct Painting {
        std::vector<Batch> batches;
        std::vector<Vertex> vertices;

        bool operator==(const Painting&) const = default;
    };

    struct BoxDraft;

    void AddPatch(const BoxDraft& box, Kind kind, Vec2 low, Vec2 high);
    void AddGlyph(const Quad& quad, const PlacedGlyph& placed, float stroke, float drop, const Brush& brush);
    void AddQuad(const std::array<Vertex, 4>& corners);

    // Begins a new batch when the next vertices can't be drawn with the last ones.
    void Prepare(Kind kind, const gl::Image* image);

    // By Kind.
    std::array<gl::Program, 4> m_programs;

    gl::Geometry m_geometry{2, 2, 4, 4, 4, 3, 4};

    // The last one takes new glyphs. Those before it are full, and stay until what uses them has been drawn.
    std::list<GlyphAtlas> m_atlases = std::list<GlyphAtlas>(1);

    Vec2 m_size;
    std::array<int32_t, 4> m_scissor{};
    Painting m_painted;
    Painting m_before;
};
} // namespace engine
