#include "engine/display/InterfacePainter.h"

#include "engine/base/Strings.h"
#include "engine/display/GpuAssets.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/math/Palette.h"
#include "engine/system/Application.h"
#include "engine/ui/SkeletonGraphic.h"
#include "engine/ui/UiInternal.h"

namespace engine {
namespace {
using internal::DrawnGraphic;

// A length in whole pixels. What is there at all is at least one pixel wide.
float WholePixels(float units, float scale)
{
    return units > 0 ? std::max(std::round(units * scale), 1.0f) : 0;
}

BoxShape ShapeOf(const DrawnGraphic& drawn)
{
    const Graphic& graphic = *drawn.graphic;
    BoxShape shape{
        .corner = graphic.corner * drawn.scale, .slant = graphic.slant, .flipX = graphic.flipX, .flipY = graphic.flipY};
    if (const auto* image = dynamic_cast<const Image*>(&graphic); image && image->isFilled) {
        shape.fillAmount = image->fillAmount;
        shape.isRadial = image->isRadial;
    }
    return shape;
}

Brush BrushOf(const DrawnGraphic& drawn)
{
    const Graphic& graphic = *drawn.graphic;
    return {.color = drawn.tint,
            .gradient = graphic.gradient.keys.empty() ? nullptr : &graphic.gradient,
            .outlineColor = graphic.outlineColor,
            .outline = WholePixels(graphic.outline, drawn.scale),
            .drop = WholePixels(graphic.drop, drawn.scale)};
}

// The outline of a box fades with the groups and widgets around it, but not with the box's own colour.
Brush ForBox(Brush brush, const DrawnGraphic& drawn)
{
    brush.outlineColor.a *= drawn.tint.a / drawn.graphic->color.a;
    return brush;
}

// Outlines, shadows and overflowing lines reach beyond a graphic's rectangle, so the test is generous.
bool IsInSight(const DrawnGraphic& drawn)
{
    const Rect box = internal::BoundingRect(drawn.corners);
    const float margin = 64 * drawn.scale;
    const Rect seen = internal::Intersection(
        drawn.clip, {box.x - margin, box.y - margin, box.width + 2 * margin, box.height + 2 * margin});
    return seen.width > 0 && seen.height > 0;
}

// Whether the graphic is an opaque box with sharp corners, as large as the screen, like the ground of a page.
bool HidesAllBelow(const DrawnGraphic& drawn)
{
    const auto* box = dynamic_cast<const Image*>(drawn.graphic);
    if (!box || box->sprite.WasSet() || box->isFilled || box->corner > 0 || box->slant != 0 || box->outline > 0)
        return false;
    const auto isOpaque = [](const Gradient::Key& key) { return key.color.a >= 1; };
    if (drawn.tint.a < 1 || !std::ranges::all_of(box->gradient.keys, isOpaque))
        return false;
    const Device& screen = Application::Machine();
    const Quad seen = Quad::Of(internal::Intersection(drawn.clip, internal::BoundingRect(drawn.corners)));
    return Quad::Of(drawn.corners).IsUpright() && 2 * seen.half.x >= screen.width && 2 * seen.half.y >= screen.height;
}
} // namespace

bool InterfacePainter::Collect()
{
    internal::CollectGraphics(m_graphics);
    const auto hiding = std::find_if(m_graphics.rbegin(), m_graphics.rend(), HidesAllBelow);
    if (hiding == m_graphics.rend())
        return false;
    m_graphics.erase(m_graphics.begin(), hiding.base() - 1);
    return true;
}

void InterfacePainter::Paint()
{
    const internal::LayoutPass pass;
    Collect();
    for (auto drawn = m_graphics.begin(); drawn != m_graphics.end(); ++drawn) {
        PaintGraphic(*drawn);

        // A scroll bar lies over the last graphic of its area.
        const ScrollArea* area = drawn->scrollArea;
        if (area && std::ranges::find(drawn + 1, m_graphics.end(), area, &DrawnGraphic::scrollArea) == m_graphics.end())
            PaintScrollBar(*area, *drawn);
    }
    m_painter.Clip(m_painter.Whole());
}

void InterfacePainter::PaintGraphic(const DrawnGraphic& drawn)
{
    const Graphic& graphic = *drawn.graphic;
    const Vec2 diagonal = drawn.corners[2] - drawn.corners[0];
    if (!std::isfinite(diagonal.x + diagonal.y + drawn.scale))
        return TellUndrawable(graphic, "its place or size is not a number");
    if (!IsInSight(drawn))
        return;
    m_painter.Clip(drawn.clip);
    Item item{drawn, Quad::Of(drawn.corners), ShapeOf(drawn), BrushOf(drawn)};

    if (const auto* label = dynamic_cast<const Text*>(&graphic))
        return PaintText(item, *label);
    if (const auto* skeleton = dynamic_cast<const SkeletonGraphic*>(&graphic); skeleton && skeleton->data)
        return PaintSkeleton(item, *skeleton->data);
    const auto* image = dynamic_cast<const Image*>(&graphic);
    if (image && image->sprite)
        return PaintSprite(item, *image->sprite);
    const auto* raw = dynamic_cast<const RawImage*>(&graphic);
    if (raw && raw->texture) {
        item.shape.uv = raw->uv;
        return PaintTexture(item, *raw->texture, raw->texture->name);
    }
    if ((image && image->sprite.WasSet()) || (raw && raw->texture.WasSet()))
        return TellUndrawable(graphic, "its picture has been destroyed");
    if (const std::string& missing = internal::Ui::StandInOf(*drawn.graphic); !missing.empty())
        return PaintStandIn(item, internal::LastPart(missing), palette::Raised);
    m_painter.Box(item.quad, item.shape, ForBox(item.brush, drawn));
}

void InterfacePainter::PaintText(const Item& item, const Text& label)
{
    const std::span<const PlacedGlyph> glyphs =
        m_typesetter.Set(label, item.quad.half, item.drawn.scale, item.drawn.tint);
    if (internal::Ui::IsMarked(label) && !glyphs.empty()) {
        // The mark reaches from the first letter to the caret, and is a little lower than a line.
        const PlacedGlyph& first = glyphs.front();
        const PlacedGlyph& caret = glyphs.back();
        Quad mark = item.quad;
        mark.center = item.quad.At({(first.origin.x + caret.origin.x) / 2, 0});
        mark.half = {(caret.origin.x - first.origin.x) / 2, 0.6f * caret.size};
        m_painter.Box(mark, {}, {palette::Faded(palette::Blue, 0.6f * item.drawn.tint.a)});
    }
    m_painter.Glyphs(item.quad, glyphs, item.brush);
}

void InterfacePainter::PaintSprite(const Item& item, const Sprite& sprite)
{
    if (!sprite.icon.empty())
        return PaintIcon(item, sprite, sprite.icon, sprite.iconColor);
    if (!sprite.texture)
        return PaintStandIn(item, sprite.name, palette::Raised);
    Item part = item;
    if (const Rect& area = sprite.area; area.width > 0 && area.height > 0) {
        const float width = std::max(sprite.texture->width, 1);
        const float height = std::max(sprite.texture->height, 1);
        part.shape.uv = {area.x / width, area.y / height, area.width / width, area.height / height};
    }
    PaintTexture(part, *sprite.texture, sprite.name);
}

void InterfacePainter::PaintSkeleton(Item item, const SkeletonData& data)
{
    if (!data.picture || data.picture->width <= 0 || data.picture->height <= 0)
        return PaintStandIn(item, data.name, palette::Raised);

    // The picture keeps its shape in the graphic's own rectangle. With that, a scale may stretch it.
    const Vec2 size{float(data.picture->width), float(data.picture->height)};
    const Vec2 room = item.drawn.graphic->object->Get<RectTransform>()->LaidOutSize();
    const float fitting = std::min(room.x / size.x, room.y / size.y);
    const Vec2 half{item.quad.half.x * size.x * fitting / room.x, item.quad.half.y * size.y * fitting / room.y};
    item.quad.center = item.quad.At({0, half.y - item.quad.half.y});
    item.quad.half = half;
    PaintTexture(item, *data.picture, data.name);
}

void InterfacePainter::PaintTexture(Item item, const Texture& texture, std::string_view name)
{
    const internal::Pixels& pixels = internal::PixelsOf(texture);
    if (pixels.isStandIn && !pixels.icon.empty())
        return PaintIcon(item, texture, pixels.icon, pixels.color);
    if (pixels.isStandIn)
        return PaintStandIn(item, name, pixels.color);
    item.shape.picture = &m_assets.ImageOf(texture);
    m_painter.Box(item.quad, item.shape, ForBox(item.brush, item.drawn));
}

void InterfacePainter::PaintIcon(const Item& item, const Asset& owner, std::string_view icon, Color color)
{
    const std::optional<ShapedGlyph> shaped = Fonts::Icon(icon);
    if (!shaped)
        return TellUndrawable(owner, "there is no such icon");
    Quad quad = item.quad;
    quad.right = item.shape.flipX ? -quad.right : quad.right;
    quad.up = item.shape.flipY ? -quad.up : quad.up;
    const float size = 2 * std::min(quad.half.x, quad.half.y);
    const PlacedGlyph glyph{shaped->glyph, (shaped->offset - Vec2{0.5f, 0.5f}) * size, size,
                            palette::Tinted(item.brush.color, color)};
    if (size >= 1 && item.shape.fillAmount > 0)
        m_painter.Glyphs(quad, {&glyph, 1}, item.brush);
}

void InterfacePainter::PaintStandIn(Item item, std::string_view name, Color color)
{
    constexpr float Size = 18;
    constexpr float Margin = 6;
    const float scale = item.drawn.scale;
    item.brush.color = palette::Tinted(item.brush.color, color);
    m_painter.Box(item.quad, item.shape, ForBox(item.brush, item.drawn));
    const float room = 2 * (item.quad.half.x - Margin * scale);
    if (2 * item.quad.half.y >= Size * scale)
        m_painter.Glyphs(
            item.quad,
            m_typesetter.SetLine(name, Size * scale, room, palette::Faded(palette::Paper, item.drawn.tint.a)), {});
}

void InterfacePainter::PaintLabelledBox(const Quad& quad, Color color, std::string_view text, float size)
{
    m_painter.Box(quad, {.corner = 4}, {color});
    m_painter.Glyphs(quad, m_typesetter.SetLine(text, size, 2 * quad.half.x, {}), {});
}

void InterfacePainter::PaintScrollBar(const ScrollArea& area, const DrawnGraphic& inside)
{
    constexpr float Width = 6;
    constexpr float Gap = 2;
    constexpr float Shortest = 24;
    if (!area.vertical || !area.content)
        return;
    const float seen = area.object->Get<RectTransform>()->LaidOutSize().y;
    const float all = area.content->LaidOutSize().y;
    if (seen <= 0 || all <= seen + 0.5f)
        return;
    const Rect& view = inside.clip;
    const float scale = internal::Ui::PixelsPerUnit(*area.object->Get<RectTransform>());
    const float length = std::min(std::max(view.height * seen / all, Shortest * scale), view.height);
    const float below = (view.height - length) * (1 - std::clamp(area.Position().y, 0.0f, 1.0f));
    const Rect bar{view.x + view.width - (Width + Gap) * scale, view.y + below, Width * scale, length};
    m_painter.Clip(view);
    m_painter.Box(Quad::Of(bar), {.corner = Width * scale}, {palette::Faded(palette::Muted, 0.6f)});
}
} // namespace engine
