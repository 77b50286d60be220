#include "battle/ui/cameras/CameraBlender.h"

#include "app/services/GameDefine.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

void CameraBlender::StartBlending(const GameCameraBase& source, GameCameraBase& dest, const AnimationCurve& curve)
{
    EndBlending();
    isWorking = true;
    m_blendingDestCamera = &dest;
    dest.CameraIn();
    if (source.origin) {
        m_sourcePosition = source.origin->Position();
        m_sourceRotation = source.origin->Rotation();
        m_blendingSourceFOV = GameDefine::gameCamera ? GameDefine::gameCamera->fieldOfView : dest.m_overrideFOV;
    }
    if (dest.origin) {
        m_destPosition = dest.origin->Position();
        m_destRotation = dest.origin->Rotation();
        m_blendingDestFOV = dest.m_overrideFOV;
    }
    m_blender = CameraManager::Instance()->StartRoutine(Blend(curve.keys.empty() ? 0 : curve.keys.back().time));
}

Routine CameraBlender::Blend(float duration)
{
    for (float elapsed = 0; FloatCompare::LessThan(elapsed, duration); elapsed += Time::unscaledDeltaTime()) {
        const float t = elapsed / duration;
        InGameCamera::SetRotation(Lerp(m_sourceRotation, m_destRotation, t));
        InGameCamera::SetPosition(Lerp(m_sourcePosition, m_destPosition, t));
        InGameCamera::SetFov(Lerp(m_blendingSourceFOV, GetTargetFOV(), t));
        co_await NextFrame();
    }
    Settle();
}

void CameraBlender::EndBlending()
{
    m_blender.Stop();
    Settle();
}

void CameraBlender::Settle()
{
    if (m_blendingDestCamera) {
        InGameCamera::SetLocalRotation({});
        InGameCamera::SetLocalPosition({});
        InGameCamera::SetFov(GetTargetFOV());
    }
    m_blendingDestCamera = nullptr;
    isWorking = false;
}

float CameraBlender::GetTargetFOV() const
{
    const GameCameraBase* dest = m_blendingDestCamera;
    return dest && dest->UseZoomCamera() ? dest->GetTargetFOV() : m_blendingDestFOV;
}
