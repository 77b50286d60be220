#include "app/widgets/UIDragger.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

REGISTER(UIDragger);

static Vec2 ScreenSizeNow()
{
    return {static_cast<float>(Application::Machine().width), static_cast<float>(Application::Machine().height)};
}

void UIDragger::OnStarted()
{
    m_canvas = object->FindAbove<Canvas>();
    _origin = object->GetOrAdd<RectTransform>()->position;
    _screen = ScreenSizeNow();
}

void UIDragger::OnFrame()
{
    if (ScreenSizeNow() == _screen)
        return;
    object->Get<RectTransform>()->position = _origin;
    _screen = ScreenSizeNow();
}

std::optional<Vec2> UIDragger::OnCanvas(Vec2 screenPoint) const
{
    return m_canvas ? m_canvas->object->Get<RectTransform>()->FromScreen(screenPoint, m_canvas->camera) : std::nullopt;
}

void UIDragger::OnBeginDrag(const PointerEvent& event)
{
    if (const std::optional<Vec2> point = OnCanvas(event.position))
        _offset = transform->Position() - m_canvas->transform->PointToWorld({point->x, point->y, 0});
}

void UIDragger::OnDrag(const PointerEvent& event)
{
    constexpr Vec2 margin{100, 50};
    const std::optional<Vec2> point = OnCanvas(event.position);
    if (!point)
        return;
    const Vec2 corner = OnCanvas({0, 0}).value_or(Vec2()) + margin;
    const float x = std::min(std::max(point->x, corner.x), -corner.x);
    const float y = std::min(std::max(point->y, corner.y), -corner.y);
    transform->SetPosition(m_canvas->transform->PointToWorld({x, y, 0}) + _offset);
}
