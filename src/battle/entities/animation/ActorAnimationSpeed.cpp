// The driver's speed, and the overrides by which hit delays and effects change it.
#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"

bool AnimationSpeedAuth::operator==(const AnimationSpeedAuth& other) const
{
    return priority == other.priority && FloatCompare::Equal(timeStamp, other.timeStamp) &&
           FloatCompare::Equal(speed, other.speed);
}

bool ActorAnimationDriver::IsSpeedHeld() const
{
    return m_owner && m_owner->IsAnimationSpeedHeld();
}

float ActorAnimationDriver::GetAnimationSpeed() const
{
    return m_animator ? m_animator->now.speed : 0;
}

void ActorAnimationDriver::SetSpeed(float value)
{
    if (m_animator)
        m_animator->now.speed = value;
}

void ActorAnimationDriver::SetSpeedDirectly(float speed)
{
    if (!IsSpeedHeld())
        SetSpeed(m_state.baseAnimationSpeed * speed);
}

AnimationSpeedAuth ActorAnimationDriver::SetSpeedProcedural(float speed, AnimationSpeedAuth::Priority priority,
                                                            int64_t entityID)
{
    const SyncClock& clock = *SyncClock::current;
    const double now = clock.m_enableSync ? clock.m_currentFrame : Time::realtimeSinceStartup();
    AnimationSpeedAuth auth{.timeStamp = static_cast<float>(now), .speed = speed, .priority = priority};
    if (IsSpeedHeld())
        return auth;

    // In a full list the oldest override makes room.
    auth.entityID = entityID;
    while (!m_state.speedList.push_back(auth))
        m_state.speedList.RemoveAt(0);

    // The base speed comes in only with the next refresh.
    SetSpeed(GetCurrentAnimationSpeedAuth().speed);
    return auth;
}

void ActorAnimationDriver::RestoreSpeed(AnimationSpeedAuth auth)
{
    for (size_t index = m_state.speedList.size(); index-- > 0;)
        if (m_state.speedList[index] == auth)
            m_state.speedList.RemoveAt(index);
    RefreshSpeed();
}

float ActorAnimationDriver::RefreshSpeed()
{
    if (!m_animator || IsSpeedHeld())
        return GetAnimationSpeed();

    float factor = m_state.baseAnimationSpeed;
    if (m_state.speedList.empty()) {
        SetSpeed(factor);
    } else {
        factor = GetCurrentAnimationSpeedAuth().speed;
        SetSpeedDirectly(factor);
    }
    if (m_owner && m_owner->movement && !m_owner->IsGrounded())
        m_owner->movement->SetAdjustDeltaTime(factor);
    return GetAnimationSpeed();
}

void ActorAnimationDriver::ClearSpeedList()
{
    m_state.speedList.clear();
    SetSpeed(m_state.baseAnimationSpeed);
}

AnimationSpeedAuth ActorAnimationDriver::GetCurrentAnimationSpeedAuth() const
{
    AnimationSpeedAuth current{.entityID = 0};
    for (const AnimationSpeedAuth& auth : m_state.speedList)
        if (auth.priority >= current.priority)
            current = auth;
    return current;
}
