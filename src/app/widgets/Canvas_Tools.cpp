#include "app/widgets/Canvas_Tools.h"

#include "app/ui/UIManager.h"
#include "engine/graphics/Camera.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

Camera* Canvas_Tools::GetUICamera()
{
    return UIManager::Instance ? UIManager::Instance->UILayerUICamera() : nullptr;
}

Bounds Canvas_Tools::GetBounds(const RectTransform& rect)
{
    return rect.WorldBounds();
}

Vec3 Canvas_Tools::ToScreen(const RectTransform& rect, Vec3 position)
{
    const Canvas* canvas = rect.object->FindAbove<Canvas>();
    const bool isInPixels = canvas && canvas->Root()->mode == Canvas::Mode::Overlay;
    return isInPixels || !GetUICamera() ? position : GetUICamera()->WorldToScreen(position);
}

std::array<Vec3, 4> Canvas_Tools::GetViewportCorners(const RectTransform& rect)
{
    std::array<Vec3, 4> corners = rect.WorldCorners();
    const Device& screen = Application::Machine();
    for (Vec3& corner : corners) {
        const Vec3 pixels = ToScreen(rect, corner);
        corner = {pixels.x / float(screen.width), pixels.y / float(screen.height), pixels.z};
    }
    return corners;
}

bool Canvas_Tools::IsOutOfScreen(const RectTransform& rect)
{
    const auto isOutside = [](Vec3 corner) { return corner.x < 0 || corner.x > 1 || corner.y < 0 || corner.y > 1; };
    return std::ranges::any_of(GetViewportCorners(rect), isOutside);
}
