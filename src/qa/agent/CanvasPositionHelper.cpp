#include "qa/agent/CanvasPositionHelper.h"

#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "qa/agent/OruUIHelper.h"

namespace {
// An element and the screen, in pixels from the bottom left.
struct ElementOnScreen {
    Vec3 topLeft;
    Vec3 bottomRight;
    Vec2 screenSize;
};

std::optional<ElementOnScreen> ProjectElement(const SceneObject& object)
{
    const RectTransform* rect = object.Get<RectTransform>();
    const Canvas* nearest = object.FindAbove<Canvas>();
    const Oru::Helpers::OruUIHelper& helper = Oru::Helpers::OruUIHelper::GetInstance();
    const Vec2 screenSize{static_cast<float>(helper.ScreenWidth()), static_cast<float>(helper.ScreenHeight())};
    if (!rect || !nearest || screenSize.x <= 0 || screenSize.y <= 0)
        return std::nullopt;

    const std::array<Vec3, 4> corners = rect->WorldCorners();
    const Canvas* canvas = nearest->Root();
    if (canvas->mode == Canvas::Mode::Overlay)
        return ElementOnScreen{corners[1], corners[3], screenSize};
    if (!canvas->camera)
        return std::nullopt;
    return ElementOnScreen{canvas->camera->WorldToScreen(corners[1]), canvas->camera->WorldToScreen(corners[3]),
                           screenSize};
}
} // namespace

namespace Oru::Helpers {
ScreenFractionRect CanvasPositionHelper::GetCanvasScreenRect(const SceneObject& object)
{
    const std::optional<ElementOnScreen> element = ProjectElement(object);
    if (!element)
        return {};
    const auto& [topLeft, bottomRight, screen] = *element;
    return {topLeft.x / screen.x, (screen.y - topLeft.y) / screen.y, (bottomRight.x - topLeft.x) / screen.x,
            (topLeft.y - bottomRight.y) / screen.y};
}

ScreenFractionPoint CanvasPositionHelper::GetCanvasScreenPosition(const SceneObject& object)
{
    const std::optional<ElementOnScreen> element = ProjectElement(object);
    if (!element)
        return {};
    const Vec3 centre = (element->topLeft + element->bottomRight) / 2;
    return {centre.x / element->screenSize.x, (element->screenSize.y - centre.y) / element->screenSize.y};
}

ScreenFractionPoint CanvasPositionHelper::GetCanvasScreenPosition(const ScreenFractionRect& rect)
{
    return {rect[0] + rect[2] * 0.5, rect[1] + rect[3] * 0.5};
}
} // namespace Oru::Helpers
