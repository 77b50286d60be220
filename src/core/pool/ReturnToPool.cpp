#include "core/pool/ReturnToPool.h"

#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/pool/UnscaledTimeParticle.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Event.h"

REGISTER(ReturnToPool);

void ReturnToPool::OnCreated()
{
    m_isUnscaledTime = object->FindBelow<UnscaledTimeParticle>(Which::All);
}

void ReturnToPool::OnEnabled()
{
    Reset();
    m_isDirty = true;
}

void ReturnToPool::Reset()
{
    m_elapsedTime = 0;
    m_isDirty = false;
    if (SyncClock::current->m_enableSync)
        resetFrame = SyncClock::current->m_currentFrame;
}

// In a duel it counts the frames since then, which is right also after a rollback.
void ReturnToPool::OnFrame()
{
    const SyncClock& duel = *SyncClock::current;
    const float delta = m_isUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    m_elapsedTime =
        duel.m_enableSync ? delta * static_cast<float>(duel.m_currentFrame - resetFrame) : m_elapsedTime + delta;
    if (FloatCompare::GreaterOrEqualTo(m_elapsedTime, m_fTime))
        Return();
}

void ReturnToPool::Return()
{
    if (!m_isDirty)
        return;
    Reset();
    Tell();
    ObjectPoolManager::ReturnSceneObject(object);
}

void ReturnToPool::Tell()
{
    const std::function<void()> returned = std::exchange(callBack, nullptr);
    if (!returned)
        return;
    try {
        returned();
    } catch (...) { // whoever took the copy may be gone
        LogException("the callback of a pooled copy");
    }
}
