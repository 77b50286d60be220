#include "engine/display/Painter.h"

#include "engine/math/Palette.h"

namespace engine {
namespace {
constexpr const char* PainterVertexShader = R"(
uniform vec4 u[1];
layout(location = 0) in vec2 inPosition;
layout(location = 1) in vec2 inUv;
layout(location = 2) in vec4 inColor;
layout(location = 3) in vec4 inOutlineColor;
layout(location = 4) in vec4 inBox;
layout(location = 5) in vec3 inForm;
layout(location = 6) in vec4 inCut;
out vec2 uv;
out vec4 color;
out vec2 local;
flat out vec2 halfSize;
flat out vec4 outlineColor;
flat out vec3 form;
flat out vec4 cut;
void main() {
    gl_Position = vec4(inPosition * u[0].xy - 1.0, 0.0, 1.0);
    uv = inUv;
    color = inColor;
    local = inBox.xy;
    halfSize = inBox.zw;
    outlineColor = inOutlineColor;
    form = inForm;
    cut = inCut;
})";

constexpr const char* PainterFragmentShader = R"(
uniform sampler2D image;
in vec2 uv;
in vec4 color;
in vec2 local;
flat in vec2 halfSize;
flat in vec4 outlineColor;
flat in vec3 form;
flat in vec4 cut;
out vec4 result;

float distanceToBox(vec2 point) {
    vec2 beyond = abs(point) - halfSize + form.x;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - form.x;
}

float coverage(float outside) {
    return clamp(0.5 - outside, 0.0, 1.0);
}

void main() {
#if defined(FLAT)
    result = color;
#elif defined(GLYPH)
    result = color * texture(image, uv).r;
#else
    vec4 fill = color;
#ifdef PICTURE
    fill *= texture(image, uv, -0.8);
#endif
    float outside = distanceToBox(local);
    float body = coverage(outside);
    float inner = coverage(outside + form.y);
    float shadow = max(coverage(distanceToBox(local + vec2(0.0, form.z))) - body, 0.0);
    float beyondCut = dot(local, cut.xy) - cut.z;
    beyondCut = cut.w < 0.5 ? beyondCut : cut.w < 1.5 ? max(beyondCut, -local.x) : min(beyondCut, -local.x);
    result = (fill * inner + outlineColor * (body - inner + shadow)) * coverage(beyondCut);
#endif
})";

Vec4 CutOf(const BoxShape& shape, Vec2 half)
{
    if (shape.fillAmount >= 1)
        return {0, 0, 1, 0};
    if (!shape.isRadial)
        return {1, 0, half.x * (2 * shape.fillAmount - 1), 0};
    const float angle = shape.fillAmount * 2 * 3.14159265f;
    return {std::cos(angle), -std::sin(angle), 0, shape.fillAmount <= 0.5f ? 1.0f : 2.0f};
}

// Large glyphs are drawn in few sizes and scaled, or a growing number would fill the atlas in a moment.
int32_t RasterSizeOf(float size)
{
    const int32_t step = size <= 64 ? 1 : size <= 160 ? 8 : 32;
    return std::clamp(int32_t(std::lround(std::min(size, 1e4f) / step)) * step, 1, GlyphAtlas::LargestSize);
}
} // namespace

Quad Quad::Of(const Rect& area)
{
    const Vec2 low{std::round(area.x), std::round(area.y)};
    const Vec2 high{std::round(area.x + area.width), std::round(area.y + area.height)};
    return {(low + high) / 2, (high - low) / 2};
}

Quad Quad::Of(const std::array<Vec2, 4>& corners)
{
    const Vec2 across = corners[3] - corners[0];
    const Vec2 upwards = corners[1] - corners[0];
    if (std::abs(across.y) < 0.05f && std::abs(upwards.x) < 0.05f && across.x >= 0 && upwards.y >= 0)
        return Of(Rect{corners[0].x, corners[0].y, across.x, upwards.y});
    const float width = std::max(std::hypot(across.x, across.y), 1e-3f);
    const float height = std::max(std::hypot(upwards.x, upwards.y), 1e-3f);
    return {(corners[0] + corners[2]) / 2, {width / 2, height / 2}, across / width, upwards / height};
}

Vec4 Brush::ColorAt(const Quad& quad, float y) const
{
    if (!gradient || quad.half.y <= 0)
        return gl::Premultiplied(color);
    return gl::Premultiplied(palette::Tinted(color, gradient->Evaluate(0.5f - y / (2 * quad.half.y))));
}

Painter::Painter()
    : m_programs{gl::Program(PainterVertexShader, PainterFragmentShader, "#define FLAT\n"),
                 gl::Program(PainterVertexShader, PainterFragmentShader),
                 gl::Program(PainterVertexShader, PainterFragmentShader, "#define PICTURE\n"),
                 gl::Program(PainterVertexShader, PainterFragmentShader, "#define GLYPH\n")}
{}

void Painter::Begin(Vec2 size)
{
    m_size = size;
    std::swap(m_painted, m_before);
    m_painted.batches.clear();
    m_painted.vertices.clear();
    Clip(Whole());
}

void Painter::Draw()
{
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    std::span<const Vertex> waiting = m_painted.vertices;
    for (const auto& [setup, vertexCount] : m_painted.batches) {
        const auto& [left, bottom, width, height] = setup.scissor;
        glScissor(left, bottom, width, height);
        m_programs[size_t(setup.kind)].Use(std::array{Vec4{2 / m_size.x, 2 / m_size.y}});
        if (setup.image)
            setup.image->Bind();
        m_geometry.SetVertices(std::as_bytes(waiting.first(vertexCount)), GL_STREAM_DRAW);
        m_geometry.Draw();
        waiting = waiting.subspan(vertexCount);
    }
    glDisable(GL_SCISSOR_TEST);
    while (m_atlases.size() > 1)
        m_atlases.pop_front();
}

void Painter::Clip(const Rect& area)
{
    const Quad quad = Quad::Of(area);
    m_scissor = {int32_t(quad.center.x - quad.half.x), int32_t(quad.center.y - quad.half.y), int32_t(2 * quad.half.x),
                 int32_t(2 * quad.half.y)};
}

void Painter::Prepare(Kind kind, const gl::Image* image)
{
    std::vector<Batch>& batches = m_painted.batches;
    const Setup setup{kind, image, image ? image->Version() : 0, m_scissor};
    if (batches.empty() || batches.back().setup != setup)
        batches.push_back({setup});
}

void Painter::AddQuad(const std::array<Vertex, 4>& corners)
{
    for (const size_t corner : {0, 1, 2, 0, 2, 3})
        m_painted.vertices.push_back(corners[corner]);
    m_painted.batches.back().vertexCount += 6;
}

// --- Boxes ---

// A box on its way to becoming vertices.
struct Painter::BoxDraft {
    const Quad& quad;
    const BoxShape& shape;
    const Brush& brush;

    // Holds what all vertices of the box have in common.
    Vertex common;

    Vertex VertexAt(Vec2 local) const
    {
        Vertex vertex = common;
        vertex.position = quad.At({local.x + shape.slant * local.y, local.y});
        vertex.color = brush.ColorAt(quad, local.y);
        vertex.local = {shape.flipX ? -local.x : local.x, local.y};
        const float across = 0.5f + vertex.local.x / (2 * common.half.x);
        const float upwards = 0.5f + (shape.flipY ? -local.y : local.y) / (2 * common.half.y);
        vertex.uv = {shape.uv.x + shape.uv.width * across, shape.uv.y + shape.uv.height * upwards};
        return vertex;
    }
};

// Adds a rectangular part of a box, in one band between each two keys of its gradient.
void Painter::AddPatch(const BoxDraft& box, Kind kind, Vec2 low, Vec2 high)
{
    Prepare(kind, box.shape.picture);
    const auto addBandDownTo = [&](float bottom) {
        AddQuad({box.VertexAt({low.x, bottom}), box.VertexAt({low.x, high.y}), box.VertexAt(high),
                 box.VertexAt({high.x, bottom})});
        high.y = bottom;
    };
    if (box.brush.gradient)
        for (const Gradient::Key& key : box.brush.gradient->keys)
            if (const float y = box.quad.half.y * (1 - 2 * key.time); y > low.y + 2 && y < high.y - 2)
                addBandDownTo(y);
    addBandDownTo(low.y);
}

void Painter::Box(const Quad& quad, const BoxShape& shape, const Brush& brush)
{
    // A slanted box stays inside its quad.
    const Vec2 half{quad.half.x - std::abs(shape.slant) * quad.half.y, quad.half.y};
    if (!(half.x > 0 && half.y > 0 && shape.fillAmount > 0))
        return;
    const float corner = std::clamp(shape.corner, 0.0f, std::min(half.x, half.y));
    const Vertex common{.outlineColor = gl::Premultiplied(brush.outlineColor),
                        .half = half,
                        .form = {corner, brush.outline, brush.drop},
                        .cut = CutOf(shape, half)};
    const BoxDraft box{quad, shape, brush, common};
    const Vec2 low{-half.x - 1, -half.y - 1 - brush.drop};
    const Vec2 high{half.x + 1, half.y + 1};

    // The inside of a large box needs no distances, only its border does.
    constexpr float LargeArea = 128 * 128;
    const float border = std::ceil(std::max(corner, brush.outline)) + 1;
    const Vec2 inner = half - Vec2{border, border};
    if (shape.picture || shape.fillAmount < 1 || inner.x <= 0 || 4 * inner.x * inner.y < LargeArea)
        return AddPatch(box, shape.picture ? Kind::Picture : Kind::Shape, low, high);
    AddPatch(box, Kind::Flat, -inner, inner);
    AddPatch(box, Kind::Shape, low, {high.x, -inner.y});
    AddPatch(box, Kind::Shape, {low.x, inner.y}, high);
    AddPatch(box, Kind::Shape, {low.x, -inner.y}, {-inner.x, inner.y});
    AddPatch(box, Kind::Shape, {inner.x, -inner.y}, {high.x, inner.y});
}

// --- Glyphs ---

void Painter::AddGlyph(const Quad& quad, const PlacedGlyph& placed, float stroke, float drop, const Brush& brush)
{
    const int32_t size = RasterSizeOf(placed.size);
    const bool isSharp = quad.IsUpright() && std::abs(placed.size - size) <= 0.5f;
    const float scale = isSharp ? 1 : placed.size / size;

    // An upright glyph lies on whole pixels. A small one keeps the rest of its place by being drawn shifted.
    Vec2 origin = placed.origin - Vec2{0, drop};
    int32_t shift = 0;
    if (isSharp) {
        const Vec2 onScreen = quad.At(origin);
        const float x = size <= 32 ? std::round(onScreen.x * 4) / 4 : std::round(onScreen.x);
        shift = int32_t((x - std::floor(x)) * 4);
        origin = Vec2{std::floor(x), std::round(onScreen.y)} - quad.center;
    }

    const int32_t quarters = int32_t(std::lround(std::clamp(stroke / scale, 0.0f, GlyphAtlas::WidestStroke) * 4));
    const GlyphAtlas::Entry* entry = m_atlases.back().Find(placed.glyph, size, quarters, shift);
    if (!entry) {
        Prepare(Kind::Glyph, &m_atlases.emplace_back().Image());
        entry = m_atlases.back().Find(placed.glyph, size, quarters, shift);
    }
    if (!entry || entry->box.width == 0)
        return;

    const auto corner = [&](float across, float upwards) {
        const Rect& box = entry->box;
        const Vec2 local = origin + Vec2{box.x + box.width * across, box.y + box.height * upwards} * scale;
        const Vec2 uv{entry->uv.x + entry->uv.width * across, entry->uv.y + entry->uv.height * upwards};
        return Vertex{quad.At(local), uv, brush.ColorAt(quad, local.y)};
    };
    AddQuad({corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)});
}

// All shadows and outlines lie below all letters, or one letter's outline would cut into its neighbour.
void Painter::Glyphs(const Quad& quad, std::span<const PlacedGlyph> glyphs, const Brush& brush)
{
    Prepare(Kind::Glyph, &m_atlases.back().Image());
    for (const PlacedGlyph& glyph : glyphs) {
        const Brush ink{palette::Faded(brush.outlineColor, glyph.color.a)};
        if (brush.drop > 0)
            AddGlyph(quad, glyph, brush.outline, brush.drop, ink);
        if (brush.outline > 0)
            AddGlyph(quad, glyph, brush.outline, 0, ink);
    }
    for (const PlacedGlyph& glyph : glyphs)
        AddGlyph(quad, glyph, 0, 0, {glyph.color, brush.gradient});
}
} // namespace engine
