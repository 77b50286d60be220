#include "tests/journeys/ScreenCheck.h"

#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiInternal.h"

namespace {
using Toolkit = engine::internal::Ui;

// In units of the canvas. Words that are squeezed by a hair are no fault.
constexpr float SmallestText = 20.5f;

// By how much a text or a button may overlap an edge.
constexpr float Tolerance = 3;

bool StandsOnEdges(const Transform& transform)
{
    for (const char* name : {"Leave", "Close", "Dot", "dot", "New", "Tag"})
        if (transform.object->name.find(name) != std::string::npos)
            return true;
    return false;
}

bool IsMoving(const Transform& start)
{
    for (const Transform* above = &start; above; above = above->Parent())
        for (const Ref<Tween>& tween : above->object->GetAll<Tween>())
            if (tween->IsPlaying())
                return true;
    return false;
}

bool LiesInList(const Transform& start)
{
    return start.object->FindAbove<ScrollArea>();
}

// The nearest box above the object that is drawn, or null.
const RectTransform* BoxBehind(const Transform& start)
{
    for (const Transform* above = start.Parent(); above; above = above->Parent()) {
        if (above->object->Get<ScrollArea>())
            return nullptr;
        const Image* box = above->object->Get<Image>();
        if (box && box->IsEnabled() && !box->sprite && box->color.a > 0)
            return above->object->Get<RectTransform>();
    }
    return nullptr;
}

// The object's name behind those of the three above it.
std::string ShortPathOf(const Transform& transform)
{
    std::string path = transform.object->name;
    const Transform* above = transform.Parent();
    for (int32_t i = 0; i < 3 && above; ++i, above = above->Parent())
        path = above->object->name + "/" + path;
    return path;
}

bool Holds(const Rect& box, const Rect& part, float tolerance)
{
    return part.x >= box.x - tolerance && part.y >= box.y - tolerance &&
           part.x + part.width <= box.x + box.width + tolerance &&
           part.y + part.height <= box.y + box.height + tolerance;
}

// Whether the part reaches beyond the box. What covers the whole box does so on purpose.
bool Exceeds(const Rect& part, const Rect& box, float tolerance)
{
    return !Holds(box, part, tolerance) && !Holds(part, box, tolerance);
}

// Whether an edge of the box runs through the part. What lies wholly outside stands there on purpose.
bool Cuts(const Rect& box, const Rect& part, float tolerance)
{
    const Rect common = engine::internal::Intersection(box, part);
    return common.width > 0 && common.height > 0 && Exceeds(part, box, tolerance);
}

Rect ScreenArea()
{
    const Device& screen = Application::Machine();
    return {0, 0, static_cast<float>(screen.width), static_cast<float>(screen.height)};
}

// The room that the lines take, in pixels.
Rect DrawnAreaOf(const Text& label, const Rect& area, float scale)
{
    const auto [lines, fittingScale] = Toolkit::FitLines(label, Vec2{area.width, area.height} / scale);
    scale *= fittingScale;
    const float height = HeightOf(lines) * scale;
    float width = 0;
    for (const engine::TextLayout::Line& line : lines)
        width = std::max(width, line.width * scale);
    const float left = label.align == Text::Align::Left     ? area.x
                       : label.align == Text::Align::Center ? area.x + (area.width - width) / 2
                                                            : area.x + area.width - width;
    const bool beginsAtTop = height > area.height && lines.size() > 1;
    const float bottom = beginsAtTop ? area.y + area.height - height : area.y + (area.height - height) / 2;
    return {left, bottom, width, height};
}

// The size of the smallest letters, in units of the root canvas.
float DrawnSizeOf(const Text& label, const engine::internal::DrawnGraphic& drawn, float unit)
{
    const engine::internal::LayoutPass pass;
    const engine::TextLayout& layout = Toolkit::LayoutOf(label);
    const auto [lines, fittingScale] = Toolkit::FitLines(label, label.object->Get<RectTransform>()->LaidOutSize());
    float smallest = 1000;
    for (const engine::TextLayout::Line& line : lines)
        for (const engine::TextLayout::Letter& letter : layout.LettersOf(line))
            smallest = std::min(smallest, letter.size);
    return smallest * fittingScale * drawn.scale / unit;
}

bool HasPlaceholder(std::string_view text)
{
    return text.find("{0") != text.npos || text.find("{1") != text.npos || text.find("{2") != text.npos;
}

void JudgeText(const Text& label, const engine::internal::DrawnGraphic& drawn, std::vector<std::string>& faults)
{
    const Canvas* root = Toolkit::RootCanvas(*label.transform);
    if (label.text.empty() || !root || root->mode == Canvas::Mode::World || IsMoving(*label.transform))
        return;

    // A scale of 0 hides a part.
    if (drawn.scale < 0.01f)
        return;
    const std::string name = fmt::format("{} \"{}\"", ShortPathOf(*label.transform), label.text);
    if (HasPlaceholder(label.text))
        faults.push_back(name + " has a placeholder that nothing has filled");
    const float unit = root->ScaleFactor();
    if (const float size = DrawnSizeOf(label, drawn, unit); size < SmallestText)
        faults.push_back(fmt::format("{} is drawn at {:.1f}", name, size));
    if (LiesInList(*label.transform))
        return;
    const Rect area = DrawnAreaOf(label, Toolkit::AreaOf(*label.object->Get<RectTransform>()), drawn.scale);
    const RectTransform* box = BoxBehind(*label.transform);
    if (Cuts(ScreenArea(), area, Tolerance * unit))
        faults.push_back(name + " is cut off by the screen");
    else if (box && Cuts(Toolkit::AreaOf(*box), area, Tolerance * unit))
        faults.push_back(fmt::format("{} sticks out of {}", name, ShortPathOf(*box->transform)));
}

void JudgeButton(const Button& button, std::vector<std::string>& faults)
{
    if (!button.IsRunning() || LiesInList(*button.transform) || StandsOnEdges(*button.transform) ||
        IsMoving(*button.transform))
        return;
    const Canvas* root = Toolkit::RootCanvas(*button.transform);
    const RectTransform* box = BoxBehind(*button.transform);
    const Rect area = Toolkit::AreaOf(*button.object->Get<RectTransform>());
    if (!root || root->mode == Canvas::Mode::World)
        return;
    const float tolerance = Tolerance * root->ScaleFactor();
    if (Cuts(ScreenArea(), area, tolerance))
        faults.push_back(ShortPathOf(*button.transform) + " is cut off by the screen");
    else if (box && Exceeds(area, Toolkit::AreaOf(*box), tolerance))
        faults.push_back(fmt::format("{} sticks out of {}", ShortPathOf(*button.transform), box->object->name));
}

struct DrawnWords {
    const Text* label = nullptr;
    Rect area;

    // The place among all that is drawn.
    size_t order = 0;
};

std::vector<DrawnWords> FindWords(std::span<const engine::internal::DrawnGraphic> drawn)
{
    std::vector<DrawnWords> found;
    for (size_t order = 0; order < drawn.size(); ++order) {
        const engine::internal::DrawnGraphic& each = drawn[order];
        const auto* label = dynamic_cast<const Text*>(each.graphic);
        const Canvas* root = label ? Toolkit::RootCanvas(*label->transform) : nullptr;
        if (!root || root->mode == Canvas::Mode::World || label->text.empty() || each.scale < 0.01f ||
            each.tint.a < 0.1f || IsMoving(*label->transform))
            continue;
        Rect area = DrawnAreaOf(*label, Toolkit::AreaOf(*label->object->Get<RectTransform>()), each.scale);

        // Letters don't fill the height of their line.
        area.y += area.height * 0.15f;
        area.height *= 0.7f;
        found.push_back({label, engine::internal::Intersection(area, each.clip), order});
    }
    return found;
}

// Whether a box is drawn over that part of the earlier words before the later ones.
bool HidesEarlier(std::span<const engine::internal::DrawnGraphic> between, const Rect& part)
{
    return std::ranges::any_of(between, [&](const engine::internal::DrawnGraphic& each) {
        const auto* box = dynamic_cast<const Image*>(each.graphic);
        return box && each.tint.a > 0.5f && Holds(Toolkit::AreaOf(*box->object->Get<RectTransform>()), part, 0);
    });
}

void JudgeOverlaps(std::span<const engine::internal::DrawnGraphic> drawn, std::vector<std::string>& faults)
{
    // A finger may just be dragging one over the other.
    if (!Input::Touches().empty())
        return;
    const std::vector<DrawnWords> words = FindWords(drawn);
    for (auto later = words.begin(); later != words.end(); ++later)
        for (auto earlier = words.begin(); earlier != later; ++earlier) {
            const Rect common = engine::internal::Intersection(earlier->area, later->area);
            if (common.width <= Tolerance || common.height <= Tolerance ||
                HidesEarlier(drawn.subspan(earlier->order + 1, later->order - earlier->order - 1), common))
                continue;
            faults.push_back(fmt::format("{} \"{}\" covers \"{}\"", ShortPathOf(*later->label->transform),
                                         later->label->text, earlier->label->text));
        }
}
} // namespace

std::vector<std::string> LayoutFaults()
{
    std::vector<engine::internal::DrawnGraphic> drawn;
    engine::internal::CollectGraphics(drawn);
    std::vector<std::string> faults;
    for (const engine::internal::DrawnGraphic& each : drawn)
        if (const auto* label = dynamic_cast<const Text*>(each.graphic))
            JudgeText(*label, each, faults);
    JudgeOverlaps(drawn, faults);
    for (const Ref<Button>& button : World::FindAll<Button>())
        JudgeButton(*button, faults);
    return faults;
}
