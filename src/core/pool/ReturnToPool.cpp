#include "core/pool/ReturnToPool.h"

#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/pool/UnscaledTimeParticle.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Event.h"

#include <algorithm>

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

void ReturnToPool::OnFrame()
{
    const SyncClock& duel = *SyncClock::current;
    if (duel.m_enableSync) {
        // A copy that was taken between two rounds still has a frame of the last one.
        resetFrame = std::min(resetFrame, duel.m_currentFrame);

        // Counting the frames since the reset is right also after a rollback.
        const float speed = m_isUnscaledTime ? Time::BattleSpeed : Time::timeScale();
        m_elapsedTime = duel.m_fixedTime * speed * static_cast<float>(duel.m_currentFrame - resetFrame);
    } else {
        m_elapsedTime += m_isUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime();
    }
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
    ++m_userCount;
    const std::function<void()> returned = std::exchange(callBack, nullptr);
    if (!returned)
        return;
    try {
        returned();
    } catch (...) { // whoever took the copy may be gone
        LogException("the callback of a pooled copy");
    }
}
