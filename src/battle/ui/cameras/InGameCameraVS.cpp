#include "battle/ui/cameras/InGameCameraVS.h"

#include "battle/entities/stage/RigSetUp.h"
#include "core/time/Time.h"

REGISTER(InGameCameraVS);

void InGameCameraVS::ApplyCameraWallDistnace()
{
    if (m_centerWall && m_prevWallDistance != m_wallDistance &&
        RigSetUp::SpreadWalls(*m_centerWall.Get(), m_wallDistance))
        m_prevWallDistance = m_wallDistance;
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
