// The user interface: round boxes, pictures and labels, in the order in which the canvases hand them over.
#include "engine/base/Strings.h"
#include "engine/display/Painter.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/scene/RunningList.h"
#include "engine/scene/Transform.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/SkeletonGraphic.h"
#include "engine/ui/UiInternal.h"

namespace engine {
using internal::BoundingRect;
using internal::DrawnGraphic;
using internal::Intersection;
RUNNING_LIST(ScrollArea);

namespace {
constexpr float CornerRadius = 8; // in units, like all sizes here
constexpr Color CaptionColor{0xa9 / 255.0f, 0xb6 / 255.0f, 0xcb / 255.0f, 1};
constexpr Color BarColor{0x80 / 255.0f, 0x90 / 255.0f, 0xac / 255.0f, 1};

bool IsUpright(const std::array<Vec2, 4>& corners)
{
    constexpr float Pixel = 0.05f;
    return (std::abs(corners[0].x - corners[1].x) < Pixel && std::abs(corners[1].y - corners[2].y) < Pixel) ||
           (std::abs(corners[0].y - corners[1].y) < Pixel && std::abs(corners[1].x - corners[2].x) < Pixel);
}

// --- Texts ---
Lettering LetteringOf(float units, float scale, bool bold = false)
{
    return {std::clamp(int32_t(std::lround(units * scale)), 1, 300), bold};
}

// How wide a line becomes. The largest of its letterings stands for its height.
struct LineSize {
    float width = 0;
    Lettering largest{0};
};

LineSize Measure(const internal::TextLine& line, float scale)
{
    LineSize size;
    for (const internal::TextRun& run : line.runs) {
        const Lettering lettering = LetteringOf(run.size, scale, run.bold);
        size.width += Painter::Width(run.text, lettering);
        if (lettering.size > size.largest.size)
            size.largest = lettering;
    }
    return size;
}

// One line from its upper left corner on. It is squeezed when it is wider than its room; a lot of it also makes it
// smaller, or nobody could read it.
void WriteLine(Painter& painter, const internal::TextLine& line, Place place, float room, const DrawnGraphic& drawn)
{
    constexpr float Readable = 0.8f;
    const Text::Align align = static_cast<const Text*>(drawn.graphic)->align;
    float scale = drawn.scale;
    LineSize size = Measure(line, scale);
    if (size.width <= 0 || room <= 0)
        return;
    if (room < size.width * Readable)
        size = Measure(line, scale *= room / (size.width * Readable));
    const float squeeze = std::min(room / size.width, 1.0f), free = room - size.width * squeeze;
    const float baseline =
        (line.height * drawn.scale - Painter::Height(size.largest)) / 2 + Painter::Ascent(size.largest);
    float across = align == Text::Align::Left ? 0 : align == Text::Align::Center ? free / 2 : free;
    for (const internal::TextRun& run : line.runs) {
        const Lettering lettering = LetteringOf(run.size, scale, run.bold);
        Color color = run.color ? *run.color : line.isCaption ? CaptionColor : drawn.tint;
        if (run.color || line.isCaption)
            color.a *= drawn.tint.a;
        Place start = place;
        start.corner = place.At(across, baseline - Painter::Ascent(lettering));
        painter.Write(run.text, lettering, start, squeeze, color);
        across += Painter::Width(run.text, lettering) * squeeze;
    }
}

void PaintText(Painter& painter, const Text& text, const DrawnGraphic& drawn)
{
    const Vec2 right = drawn.corners[2] - drawn.corners[1], down = drawn.corners[0] - drawn.corners[1];
    const float width = std::hypot(right.x, right.y), height = std::hypot(down.x, down.y);
    if (width < 1 || drawn.scale <= 0)
        return;
    Place place{drawn.corners[1]};
    if (!IsUpright(drawn.corners) && height > 0)
        place = {drawn.corners[1], right / width, down / height};
    const std::vector<internal::TextLine> lines = internal::LayOutText(text, width / drawn.scale);
    float total = 0;
    for (const internal::TextLine& line : lines)
        total += line.height * drawn.scale;
    const bool beginsAtTop = (!lines.empty() && lines[0].isCaption) || total > height;
    place.corner = place.At(0, beginsAtTop ? 0 : (height - total) / 2);
    for (const internal::TextLine& line : lines) {
        WriteLine(painter, line, place, width, drawn);
        place.corner = place.At(0, line.height * drawn.scale);
    }
}

// --- Stand-ins: a box with a name in its middle ---
std::vector<std::string> BreakName(const std::string& name, Lettering lettering, float room)
{
    std::vector<std::string> lines;
    std::string word;
    auto finish = [&] {
        if (word.empty())
            return;
        const bool fits = !lines.empty() && Painter::Width(lines.back() + ' ' + word, lettering) <= room;
        if (fits)
            lines.back() += ' ' + word;
        else
            lines.push_back(word);
        word.clear();
    };
    for (const char letter : name) {
        if (letter == '_' || letter == ' ')
            finish();
        else
            word += letter;
    }
    finish();
    return lines;
}

void PaintName(Painter& painter, const std::string& name, const DrawnGraphic& drawn, const Rect& clip)
{
    constexpr float Size = 18, LineHeight = 1.25f * Size, Margin = 4;
    const Rect box = BoundingRect(drawn.corners);
    const Lettering lettering = LetteringOf(Size, drawn.scale);
    const float room = box.width - 2 * Margin * drawn.scale, step = LineHeight * drawn.scale;
    if (room <= 0 || box.height < step * 0.8f)
        return;
    std::vector<std::string> lines = BreakName(name, lettering, room);
    lines.resize(std::min(lines.size(), std::max(size_t(box.height / step), size_t(1))));
    painter.Clip(Intersection(clip, box));
    float top = box.y + box.height / 2 + step * lines.size() / 2;
    for (const std::string& line : lines) {
        const float width = Painter::Width(line, lettering), squeeze = width > room ? room / width : 1;
        const Vec2 corner{box.x + (box.width - width * squeeze) / 2, top - (step - Painter::Height(lettering)) / 2};
        painter.Write(line, lettering, {corner}, squeeze, {1, 1, 1, drawn.tint.a});
        top -= step;
    }
    painter.Clip(clip);
}

// --- Boxes and pictures ---
void PaintBox(Painter& painter, const DrawnGraphic& drawn, Color color)
{
    auto* image = dynamic_cast<Image*>(drawn.graphic);
    const float radius = image ? internal::CornerOf(*image) : CornerRadius;
    if (IsUpright(drawn.corners))
        painter.Box(BoundingRect(drawn.corners), radius * drawn.scale, color);
    else
        painter.Quad(drawn.corners, color);
}

void PaintStandIn(Painter& painter, const std::string& name, Color color, const DrawnGraphic& drawn, const Rect& clip)
{
    PaintBox(painter, drawn, drawn.tint * color);
    PaintName(painter, name, drawn, clip);
}

void PaintPicture(Painter& painter, const Texture* texture, const std::string& name, Rect part,
                  const DrawnGraphic& drawn, const Rect& clip)
{
    if (!texture)
        return PaintStandIn(painter, name, internal::Pixels().color, drawn, clip);
    const internal::Pixels& pixels = internal::PixelsOf(*texture);
    if (pixels.isStandIn)
        return PaintStandIn(painter, name, pixels.color, drawn, clip);
    std::array<Vec2, 4> corners = drawn.corners;
    if (drawn.graphic->flipX)
        corners = {corners[3], corners[2], corners[1], corners[0]};
    if (drawn.graphic->flipY)
        corners = {corners[1], corners[0], corners[3], corners[2]};
    painter.Picture(*texture, part, corners, drawn.tint);
}

void PaintSprite(Painter& painter, const Sprite& sprite, const DrawnGraphic& drawn, const Rect& clip)
{
    Rect part{0, 0, 1, 1};
    if (sprite.texture && sprite.area.width > 0 && sprite.area.height > 0) {
        const float width = std::max(sprite.texture->width, 1), height = std::max(sprite.texture->height, 1);
        part = {sprite.area.x / width, sprite.area.y / height, sprite.area.width / width, sprite.area.height / height};
    }
    PaintPicture(painter, sprite.texture, sprite.name, part, drawn, clip);
}

void PaintLook(Painter& painter, const DrawnGraphic& drawn, const Rect& clip)
{
    const Graphic& graphic = *drawn.graphic;
    if (auto* text = dynamic_cast<const Text*>(&graphic))
        return PaintText(painter, *text, drawn);
    if (auto* image = dynamic_cast<const Image*>(&graphic); image && image->sprite)
        return PaintSprite(painter, *image->sprite, drawn, clip);
    if (auto* raw = dynamic_cast<const RawImage*>(&graphic); raw && raw->texture)
        return PaintPicture(painter, raw->texture, raw->texture->name, raw->uv, drawn, clip);
    if (auto* skeleton = dynamic_cast<const SkeletonGraphic*>(&graphic); skeleton && skeleton->data)
        return PaintStandIn(painter, skeleton->data->name, internal::Pixels().color, drawn, clip);
    if (const std::string& missing = internal::Ui::StandInOf(*drawn.graphic); !missing.empty())
        return PaintStandIn(painter, std::string(internal::LastPart(missing)), internal::Pixels().color, drawn, clip);
    PaintBox(painter, drawn, drawn.tint);
}

// A gradient is drawn in bands, each in one tint.
void PaintGradient(Painter& painter, DrawnGraphic drawn, const Rect& clip)
{
    const Rect box = BoundingRect(drawn.corners);
    const int32_t bands = std::clamp(int32_t(box.height), 1, 32);
    const Color tint = drawn.tint;
    for (int32_t i = 0; i < bands; ++i) {
        const Rect band =
            Intersection(clip, {box.x, box.y + box.height * (bands - 1 - i) / bands, box.width, box.height / bands});
        if (band.width <= 0 || band.height <= 0)
            continue;
        drawn.tint = tint * drawn.graphic->gradient.Evaluate((i + 0.5f) / bands);
        painter.Clip(band);
        PaintLook(painter, drawn, band);
    }
}

void PaintGraphic(Painter& painter, const DrawnGraphic& drawn)
{
    Rect clip = Intersection(drawn.clip, painter.Whole());
    const auto* image = dynamic_cast<const Image*>(drawn.graphic);
    if (image && image->isFilled) { // from the left
        Rect filled = BoundingRect(drawn.corners);
        filled.width *= std::clamp(image->fillAmount, 0.0f, 1.0f);
        clip = Intersection(clip, filled);
    }
    if (clip.width <= 0 || clip.height <= 0 || drawn.tint.a <= 0)
        return;
    painter.Clip(clip);
    if (drawn.graphic->gradient.keys.empty())
        PaintLook(painter, drawn, clip);
    else
        PaintGradient(painter, drawn, clip);
}

// --- Scroll bars ---
struct Scrolled {
    const ScrollArea* area = nullptr;
    size_t last = 0; // of the graphics inside: the bar covers them
    Rect view;       // pixels
    float scale = 1;
};

std::vector<Scrolled> FindScrolled(const std::vector<DrawnGraphic>& drawn)
{
    std::vector<Scrolled> all;
    for (const ScrollArea* area : internal::Running<ScrollArea>())
        all.push_back({area});
    if (all.empty())
        return all;
    for (size_t i = 0; i < drawn.size(); ++i) {
        for (const Transform* above = drawn[i].graphic->transform->Parent(); above; above = above->Parent()) {
            const auto found = std::ranges::find(all, above, [](const Scrolled& each) { return each.area->transform; });
            if (found == all.end())
                continue;
            *found = {found->area, i, drawn[i].clip, drawn[i].scale};
            break;
        }
    }
    return all;
}

void PaintScrollBar(Painter& painter, const Scrolled& scrolled)
{
    constexpr float Width = 6, Gap = 2, Shortest = 24;
    const ScrollArea& area = *scrolled.area;
    const Ref<RectTransform> frame = area.object->Get<RectTransform>();
    if (!area.vertical || !area.content || !frame)
        return;
    const float seen = frame->LaidOutSize().y, all = area.content->LaidOutSize().y;
    if (seen <= 0 || all <= seen + 0.5f)
        return;
    const Rect& view = scrolled.view;
    const float scale = scrolled.scale,
                length = std::min(std::max(view.height * seen / all, Shortest * scale), view.height);
    const float below = (view.height - length) * (1 - std::clamp(area.Position().y, 0.0f, 1.0f));
    painter.Clip(painter.Whole());
    painter.Box({view.x + view.width - (Width + Gap) * scale, view.y + below, Width * scale, length}, Width / 2 * scale,
                BarColor);
}
} // namespace

void PaintInterface(Painter& painter)
{
    static std::vector<DrawnGraphic> drawn; // kept for its memory
    drawn.clear();
    internal::CollectGraphics(drawn);
    const std::vector<Scrolled> scrolled = FindScrolled(drawn);
    for (size_t i = 0; i < drawn.size(); ++i) {
        PaintGraphic(painter, drawn[i]);
        for (const Scrolled& each : scrolled)
            if (each.last == i && each.view.height > 0)
                PaintScrollBar(painter, each);
    }
    painter.Clip(painter.Whole());
}
} // namespace engine
