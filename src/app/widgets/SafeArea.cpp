#include "app/widgets/SafeArea.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/RectTransform.h"

REGISTER(SafeArea);

void SafeArea::OnCreated()
{
    RectTransform* rect = object->Get<RectTransform>();
    const Vec2 screen{float(Application::Machine().width), float(Application::Machine().height)};
    if (!rect || screen.x <= 0 || screen.y <= 0)
        return;
    const Rect safe = Application::Machine().safeArea;
    if (!ignoreWidthSafeArea) {
        rect->anchorMin.x = safe.x / screen.x;
        rect->anchorMax.x = (safe.x + safe.width) / screen.x;
    }
    if (!ignoreHeightSafeArea) {
        rect->anchorMin.y = safe.y / screen.y;
        rect->anchorMax.y = (safe.y + safe.height) / screen.y;
    }
}
