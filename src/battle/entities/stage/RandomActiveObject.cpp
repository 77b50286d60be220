#include "battle/entities/stage/RandomActiveObject.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"

REGISTER(RandomActiveObject);

void RandomActiveObject::OnCreated()
{
    if (!m_target)
        return;
    if (const Ref<ParticleSystem> system = m_target->Get<ParticleSystem>())
        m_disableTime = system->duration;
}

void RandomActiveObject::OnFrame()
{
    if (m_isWorking)
        return;
    m_AugmentTime += Time::deltaTime();
    if (FloatCompare::GreaterOrEqualTo(m_AugmentTime, m_randomTime))
        StartRoutine(ActiveProcess());
}

// Switching the object off ends the routine, which would leave the target showing for good.
void RandomActiveObject::OnDisabled()
{
    if (!m_isWorking)
        return;
    StopRoutines();
    Reset();
}

void RandomActiveObject::Reset()
{
    m_isWorking = false;
    m_AugmentTime = 0;
    SetTargetActive(false);
    m_randomTime = Random::Show.Range(m_minRandomTime, m_maxRandomTime);
}

Routine RandomActiveObject::ActiveProcess()
{
    m_isWorking = true;
    SetPosition();
    SetTargetActive(true);
    co_await Seconds(m_disableTime);
    Reset();
}

void RandomActiveObject::SetPosition()
{
    if (const Character* fighter = InGameManager::View()->currentControlCharacter()) {
        const Vec3 center = fighter->transform->Position();
        m_targetPosition.x = Random::Show.Range(center.x - m_rangePos.x, center.x + m_rangePos.x);
        m_targetPosition.y = Random::Show.Range(0.0f, m_rangePos.y);
        m_targetPosition.z = Random::Show.Range(center.z - m_rangePos.z, center.z + m_rangePos.z);
    }
    transform->SetPosition(m_targetPosition);
}

void RandomActiveObject::SetTargetActive(bool isActive)
{
    if (m_target)
        m_target->SetActive(isActive);
}
