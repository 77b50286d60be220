#include "battle/skillfx/camera/SkillEffectCameraFOV.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/ui/cameras/GameCameraBase.h"
#include "core/scene/ToolsModels.h"

REGISTER(SkillEffectCameraFOV);

void SkillEffectCameraFOV::OnCreated()
{
    SkillEffectBase::OnCreated();
    FindZoomTarget();
}

void SkillEffectCameraFOV::FindZoomTarget()
{
    if (IsNodeLost(m_tfZoomTarget) && Owner())
        m_tfZoomTarget = Ombrine::Tools::FindBone(m_bone, Owner()->transform);
}

void SkillEffectCameraFOV::StartEffect()
{
    if (!Owner() || !Battle::UseCameraEffect(GetSkill()) ||
        ShownEffects::IsShownAgain(*this, ShownEffects::Kind::Start))
        return;
    FindZoomTarget();
    CameraManager* cameras = CameraManager::Instance();
    if (m_isChangeTarget && cameras->Current()) {
        m_targetCamera = cameras->Current();
        m_targetCamera->SetTarget(Owner());
        After(m_resetTargetTime, [this] { ResetTarget(); });
    }
    cameras->ZoomCamera({.settings = Settings(), .owner = Owner(), .isChangeTarget = m_isChangeTarget});
}

void SkillEffectCameraFOV::ResetTarget()
{
    if (!m_isChangeTarget)
        return;
    GameCameraBase* camera = m_targetCamera ? m_targetCamera.Get() : CameraManager::Instance()->Current();
    m_targetCamera = nullptr;
    if (camera)
        camera->SetTarget(InGameManager::Instance()->currentControlCharacter());
}

ZoomSettings SkillEffectCameraFOV::Settings() const
{
    return {
        .zoomType = m_zoomType,
        .moveType = m_zooMoveType,
        .returnType = m_zoomReturnType,
        .targetFOV = m_ftargetFOV,
        .moveTime = m_fMoveDuration,
        .remainTime = m_fRemainDuration,
        .returnTime = m_fReturnDuration,
        .target = m_tfZoomTarget,
        .isTimeScaled = m_bTimeScale,
    };
}
