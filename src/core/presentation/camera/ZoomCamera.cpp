#include "core/presentation/camera/ZoomCamera.h"

#include "core/math/FloatCompare.h"
#include "core/math/LerpExts.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/time/Time.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <limits>

REGISTER(ZoomCamera);

void ZoomCamera::OnCreated()
{
    m_camera = object->Get<Camera>();
    m_fOriginFOV = m_fDestFOV = m_camera->fieldOfView;
}

void ZoomCamera::Zoom(Transform* target)
{
    constexpr float forever = std::numeric_limits<float>::max();
    Zoom({.targetFOV = -m_fOriginFOV / 2, .remainTime = forever, .target = target}, 1, true);
}

void ZoomCamera::Zoom(const ZoomSettings& settings, float fovPercentage, bool useFocus)
{
    m_fSourceFOV = m_camera->fieldOfView;
    m_fDestFOV = m_fOriginFOV + settings.targetFOV * fovPercentage;
    m_eFocusType = useFocus ? Type::CharacterBone : settings.zoomType;
    m_eMoveType = settings.moveType;
    m_eReturnType = settings.returnType;
    m_fMoveTime = settings.moveTime;
    m_fRemainTime = settings.remainTime;
    m_fReturnTime = settings.returnTime;
    m_target = settings.target;
    m_bTimeScaled = settings.isTimeScaled;
    ChangeState(State::Move);
}

void ZoomCamera::Stop()
{
    m_eState = State::End;
    m_fDestFOV = m_fOriginFOV;
    GameCameras::SetFov(m_fOriginFOV);
}

void ZoomCamera::UpdateZoomCamera()
{
    UpdateZoomCamera(m_bTimeScaled ? Time::deltaTime() : Time::unscaledDeltaTime());
}

void ZoomCamera::UpdateZoomCamera(float delta)
{
    if (pause || !IsRunning())
        return;
    m_fElapsedTime += delta;
    if (m_eState != State::Remain) {
        // Beyond 1 some curves lead away from the end, and the camera would stay there.
        const float t =
            FloatCompare::LessOrEqualTo(m_fTargetTime, 0) ? 1 : std::min(m_fElapsedTime / m_fTargetTime, 1.0f);
        GameCameras::SetFov(m_lerpFOV(m_fSourceFOV, m_fDestFOV, t));
    }
    if (m_fElapsedTime >= m_fTargetTime)
        ChangeState(static_cast<State>(static_cast<int32_t>(m_eState) + 1));
}

void ZoomCamera::ChangeState(State state)
{
    m_eState = state;
    m_fElapsedTime = 0;
    if (state == State::Move) {
        ApplyMoveType(m_eMoveType);
        m_fTargetTime = m_fMoveTime;
    } else if (state == State::Remain) {
        m_fTargetTime = m_fRemainTime;
    } else if (state == State::Return) {
        ApplyMoveType(m_eReturnType);
        m_fSourceFOV = m_camera->fieldOfView;
        m_fDestFOV = m_fOriginFOV;
        m_fTargetTime = m_fReturnTime;
    }
}

void ZoomCamera::ApplyMoveType(MoveType type)
{
    using L = LerpExts;
    static constexpr float (*easings[])(float, float, float) = {
        L::LerpEaseInCubic.Lerp,      L::LerpEaseInQuad.Lerp,    L::LerpLinear.Lerp,
        L::LerpEaseOutQuad.Lerp,      L::LerpEaseOutCubic.Lerp,  L::LerpEaseInQuart.Lerp,
        L::LerpEaseOutQuart.Lerp,     L::LerpEaseInOutQuad.Lerp, L::LerpEaseInOutCubic.Lerp,
        L::LerpEaseInOutQuart.Lerp,   L::LerpEaseInQuint.Lerp,   L::LerpEaseOutQuint.Lerp,
        L::LerpEaseInOutQuint.Lerp,   L::LerpEaseInElastic.Lerp,
        L::LerpEaseInElastic.Lerp, // E15 like E14: effects are tuned to it
        L::LerpEaseInOutElastic.Lerp, L::LerpEaseInBounce.Lerp,  L::LerpEaseOutBounce.Lerp,
        L::LerpEaseInOutBounce.Lerp,
    };
    const auto index = static_cast<size_t>(type);
    if (index < std::size(easings))
        m_lerpFOV = easings[index];
    else if (!m_lerpFOV)
        m_lerpFOV = L::LerpLinear.Lerp;
}
