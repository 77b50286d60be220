#include "battle/ui/cameras/InGameCameraVS.h"

#include "core/time/SyncClock.h"
#include "core/time/Time.h"

REGISTER(InGameCameraVS);

void InGameCameraVS::ApplyCameraWallDistnace()
{
    if (m_centerWall && !SyncClock::current->m_enableSync &&
        std::exchange(m_prevWallDistance, m_wallDistance) != m_wallDistance)
        m_centerWall->SetWallDistance(m_wallDistance / 2);
}

void InGameCameraVS::UpdatePresetCamera()
{
    const float distance = m_enemyEntity ? std::abs(m_enemyEntity->position().x - m_targetEntity->position().x) : 0;
    UpdateCamera(std::max(std::min(distance, m_fMaxDist), m_fMinDist));
}

void InGameCameraVS::UpdateCamera(float distance)
{
    if (!m_tfParent || !m_nearOrbit || !m_farOrbit)
        return;
    float t = m_fMaxDist == m_fMinDist ? 1 : (distance - m_fMinDist) / (m_fMaxDist - m_fMinDist);
    if (m_useSpeed && m_prevT) {
        const float most = std::max(m_lerpSpeed * Time::deltaTime(), 0.0f);
        t = std::clamp(t, *m_prevT - most, *m_prevT + most);
    }
    m_tfParent->SetLocalPosition(Lerp(m_nearOrbit->LocalPosition(), m_farOrbit->LocalPosition(), t));
    m_tfParent->SetLocalRotation(Slerp(m_nearOrbit->LocalRotation(), m_farOrbit->LocalRotation(), t));
    m_prevT = t;
}
