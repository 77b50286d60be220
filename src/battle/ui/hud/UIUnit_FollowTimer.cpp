#include "battle/ui/hud/UIUnit_FollowTimer.h"

#include "battle/entities/actor/Actor.h"
#include "battle/ui/hud/PlaceOverWorld.h"
#include "core/scene/CanvasExts.h"
#include "core/time/Time.h"
#include "engine/ui/Slider.h"

REGISTER(UIUnit_FollowTimer);

void UIUnit_FollowTimer::Show(const Actor* target, float time)
{
    IsWorking = true;
    Target = target;
    m_timeSetValue = time;
    m_timeValue = m_isDecrease ? time : 0;
    UpdatePos();
    SetActive(true);
}

void UIUnit_FollowTimer::Hide()
{
    IsWorking = false;
    Target = nullptr;
    SetActive(false);
}

void UIUnit_FollowTimer::UpdateData()
{
    if (!IsWorking)
        return;
    m_timeValue += m_isDecrease ? -Time::deltaTime() : Time::deltaTime();
    if (!Target || Target->IsAlreadyDead() || !Target->object->IsActiveInHierarchy() || IsEnd())
        return Hide();
    CanvasExts::SafeSetSliderValue(m_sliderBarTimer, m_timeValue / m_timeSetValue);
    UpdatePos();
}

void UIUnit_FollowTimer::UpdatePos()
{
    if (Target)
        PlaceOverWorld(*transform, PlaceInWorld());
}

Vec3 UIUnit_FollowTimer::PlaceInWorld() const
{
    constexpr Vec3 up{0, 1, 0};
    if (!m_isUpPos)
        return Target->position() - up * 1.2f;
    if (const Transform* node = Target->NameNode ? Target->NameNode : Target->HeadNode)
        return node->Position() + up * (Target->boundHeight * 0.2f);
    return Target->position() + up * (Target->boundHeight * 0.8f);
}
