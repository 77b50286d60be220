#include "battle/ui/cameras/CameraBlender.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

// The place of the render cameras while they belong to the rig.
static Vec3 PlaceOfCameras(const GameCameraBase& rig)
{
    const bool isShot = dynamic_cast<const AnimationCamera*>(&rig);
    return rig.origin->PointToWorld(isShot ? InGameCamera::AnimationCameraPosition
                                           : InGameCamera::defalutCameraPosition);
}

void CameraBlender::StartBlending(const GameCameraBase& source, GameCameraBase& dest, const AnimationCurve& curve)
{
    EndBlending();
    isWorking = true;
    m_blendingDestCamera = &dest;
    dest.CameraIn();
    if (source.origin) {
        m_sourcePosition = PlaceOfCameras(source);
        m_sourceRotation = source.origin->Rotation();
        m_blendingSourceFOV = GameDefine::gameCamera ? GameDefine::gameCamera->fieldOfView : dest.m_overrideFOV;
    }
    if (dest.origin) {
        m_destPosition = PlaceOfCameras(dest);
        m_destRotation = dest.origin->Rotation();
        m_blendingDestFOV = dest.m_overrideFOV;
    }

    // The camera manager's object may be off.
    m_blender = SceneManager::Instance()->StartRoutine(Blend(curve.keys.empty() ? 0 : curve.keys.back().time));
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
        InGameCamera::SetLocalPosition(InGameCamera::defalutCameraPosition);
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
