#include "battle/skillfx/cutscene/items/SimpleTweens.h"

#include "core/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

REGISTER(SimpleTweenBase);
REGISTER(SimpleTweenPosition);
REGISTER(SimpleTweenPosition_canvas);
REGISTER(SimpleTweenRotation);
REGISTER(SimpleTweenRotation_canvas);
REGISTER(SimpleTweenScale);
REGISTER(SimpleTweenScale_canvas);
REGISTER(SimpleTweenAlpha_canvas);
REGISTER(SimpleTweenCanvasGroupAlpha_canvas);
REGISTER(SimpleTweenColor_canvas);

void SimpleTweenBase::Trigger(SceneObject& actor)
{
    if (!IsValidLayer())
        return;
    if (!m_target.WasSet())
        m_target = &actor;

    // A run that is still under way would double the speed.
    StopRoutines();
    StartRoutine(RunFactor());
}

Routine SimpleTweenBase::RunFactor()
{
    m_Factor = 0;
    while (m_Factor < 1) {
        const float delta = m_ignoreTimeScale ? Time::unscaledDeltaTime() : Time::deltaTime();
        const float step = m_duration == 0 ? 1 : delta / std::abs(m_duration);
        m_Factor = std::clamp(m_Factor + step, 0.0f, 1.0f);
        Apply(m_animationCurve.Evaluate(m_Factor));
        co_await NextFrame();
    }
}

void SimpleTweenBase::Skip()
{
    m_Factor = 1;
    Apply(1);
}

void SimpleTweenBase::StopActor(SceneObject&)
{
    if (!m_target || !IsValidLayer())
        return;
    StopRoutines();
    Apply(0);
}

void SimpleTweenBase::Apply(float factor)
{
    if (SceneObject* target = m_target)
        OnUpdate(*target, factor);
}

void SimpleTweenPosition::OnUpdate(SceneObject& target, float factor)
{
    const Vec3 position = from * (1 - factor) + to * factor;
    if (worldSpace)
        target.transform->SetPosition(position);
    else
        target.transform->SetLocalPosition(position);
}

void SimpleTweenPosition_canvas::OnUpdate(SceneObject& target, float factor)
{
    RectTransform* rect = target.Get<RectTransform>();
    if (!rect)
        return;
    const Vec3 position = from * (1 - factor) + to * factor;
    if (worldSpace)
        target.transform->SetPosition(position);
    else
        rect->position = {position.x, position.y};
}

void SimpleTweenRotation::OnUpdate(SceneObject& target, float factor)
{
    const auto rotation = [](Vec3 degrees) { return Quat::Euler(degrees.x, degrees.y, degrees.z); };
    target.transform->SetLocalRotation(quaternionLerp ? Slerp(rotation(from), rotation(to), factor)
                                                      : rotation(Lerp(from, to, factor)));
}

void SimpleTweenScale::OnUpdate(SceneObject& target, float factor)
{
    target.transform->SetLocalScale(from * (1 - factor) + to * factor);
}

void SimpleTweenAlpha_canvas::OnUpdate(SceneObject& target, float factor)
{
    if (Graphic* graphic = target.Get<Graphic>())
        graphic->color.a = Lerp(m_from, m_to, factor);
}

void SimpleTweenCanvasGroupAlpha_canvas::OnUpdate(SceneObject& target, float factor)
{
    if (CanvasGroup* group = target.Get<CanvasGroup>())
        group->alpha = Lerp(m_from, m_to, factor);
}

void SimpleTweenColor_canvas::OnUpdate(SceneObject& target, float factor)
{
    if (Graphic* graphic = target.Get<Graphic>())
        graphic->color = {Lerp(m_from.r, m_to.r, factor), Lerp(m_from.g, m_to.g, factor),
                          Lerp(m_from.b, m_to.b, factor), Lerp(m_from.a, m_to.a, factor)};
}
