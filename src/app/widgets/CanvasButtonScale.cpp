#include "app/widgets/CanvasButtonScale.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Tween.h"

REGISTER(CanvasButtonScale);

void CanvasButtonScale::OnStarted()
{
    if (m_tween)
        return;
    if (!tweenTarget)
        tweenTarget = transform;
    const Vec3 scale = tweenTarget->LocalScale();
    m_tween = tweenTarget->object->Add<Tween>();
    m_tween->from = {scale.x, scale.y, scale.z, 0};
}

void CanvasButtonScale::OnDisabled()
{
    if (m_tween)
        m_tween->ToStart();
}

void CanvasButtonScale::OnPointerDown(const PointerEvent&)
{
    Play(true);
}

void CanvasButtonScale::OnPointerUp(const PointerEvent&)
{
    Play(false);
}

void CanvasButtonScale::Play(bool isDown)
{
    if (!IsRunning())
        return;
    OnStarted();
    m_tween->to = {pressed.x, pressed.y, pressed.z, 0};
    m_tween->duration = duration;
    m_tween->Play(isDown);
}
