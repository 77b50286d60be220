#include "battle/skillfx/camera/ViewEffects.h"

#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/ui/cameras/GameCameraBase.h"
#include "battle/ui/cameras/MapTextureCanvas.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Lighting.h"
#include "engine/scene/World.h"

#include <algorithm>

REGISTER(SkillEffectDistanceFromCamera);
REGISTER(SkillEffectMapCameraAttachObject);
REGISTER(SkillEffectMapCameraAttachTexture);
REGISTER(SkillEffectCullingLayer);
REGISTER(SkillEffectSetDirectionalLight);

// Returns how far `time` has come through a span, from 0 to 1. A span without length is over at once.
static float ProgressThroughSpan(float time, float start, float end)
{
    return end == start ? 1 : Lerp(0.0f, 1.0f, (time - start) / (end - start));
}

void SkillEffectDistanceFromCamera::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_originLocalPosition = transform->LocalPosition();
}

void SkillEffectDistanceFromCamera::StartEffect()
{
    GameCameraBase* rig = CameraManager::Instance()->Current();
    if (!rig || !rig->Camera())
        return;
    const Vec3 away = rig->Camera()->transform->Forward() * m_distance;
    transform->SetLocalPosition(m_originLocalPosition - transform->VectorToLocal(away));
}

void SkillEffectMapCameraAttachObject::StartEffect()
{
    if (!m_trMapCamera) {
        const Ref<SceneObject> camera = World::FindByTag("MapCamera");
        if (!camera)
            return;
        m_trMapCamera = camera->transform;
    }

    // A rollback can start the effect again before it has ended. The camera is no parent to return to.
    if (transform->Parent() != m_trMapCamera.Get())
        m_oldParent = transform->Parent();
    transform->SetParent(m_trMapCamera);
    transform->ResetLocal();
    transform->SetLocalPosition({0, 0, 1});
    object->layer = LayerNumber(StringDefine::Layer_Map);
}

void SkillEffectMapCameraAttachObject::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_oldParent)
        transform->SetParent(m_oldParent);
}

void SkillEffectMapCameraAttachTexture::PlaceCanvas()
{
    if (!m_mapTextureCanvas)
        m_mapTextureCanvas = InGameManager::Instance()->MapTextureCanvas;
    if (m_mapTextureCanvas)
        m_mapTextureCanvas->SetMapCamera();
}

void SkillEffectMapCameraAttachTexture::StartEffect()
{
    PlaceCanvas();
    if (!m_mapTextureCanvas)
        return;
    m_mapTextureCanvas->SetRawImageColor(m_gradient.Evaluate(0));
    m_mapTextureCanvas->EnableRawImage(true);
}

void SkillEffectMapCameraAttachTexture::UpdateEffect()
{
    if (!m_mapTextureCanvas)
        return;
    const float progress = ProgressThroughSpan(m_timeline.previousTime, StartNormalizedTime(), EndNormalizedTime());
    m_mapTextureCanvas->SetRawImageColor(m_gradient.Evaluate(progress));
}

void SkillEffectMapCameraAttachTexture::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_mapTextureCanvas)
        m_mapTextureCanvas->EnableRawImage(false);
}

void SkillEffectCullingLayer::StartEffect()
{
    if (GameCameraBase* rig = CameraManager::Instance()->Current())
        for (Camera* camera : rig->Cameras())
            if (camera)
                camera->layers &= ~m_clearMask;
}

void SkillEffectCullingLayer::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (GameCameraBase* rig = CameraManager::Instance()->Current())
        for (Camera* camera : rig->Cameras())
            if (camera)
                camera->layers |= m_clearMask;
}

Vec3 SkillEffectSetDirectionalLight::ApplyRotation() const
{
    const bool facesLeft = Owner() && Owner()->currentDir() == Movement_Direction::Left;
    const bool isInverse = facesLeft && DefaultDirection != Movement_Direction::Left;
    const Vec3 authored = isInverse ? m_applyRotationInverse : m_applyRotation;
    return SquaredLength(authored) < 1e-10f ? m_cachedRotation : authored;
}

void SkillEffectSetDirectionalLight::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    InGameManager* battle = InGameManager::Instance();
    if (!battle->DirectionalLight)
        battle->SetDirectionalLight();
    m_mainLight = battle->DirectionalLight;

    // While the effect holds the sun, the sun's rotation is not the stage's own.
    if (m_mainLight && !m_isWorking)
        m_cachedRotation = m_mainLight->transform->Rotation().Euler();
}

void SkillEffectSetDirectionalLight::StartEffect()
{
    m_isWorking = bool(m_mainLight);
    TurnLight(ApplyRotation());
}

void SkillEffectSetDirectionalLight::UpdateEffect(float animationTime)
{
    SkillEffectBase::UpdateEffect(animationTime);
    if (!m_isWorking || FloatCompare::LessThan(m_blendingPercent, 0))
        return;
    const float blendStart = std::min(m_blendingPercent, 100.0f) * 0.01f;
    if (animationTime >= blendStart)
        TurnLight(Mix(ApplyRotation(), m_cachedRotation, ProgressThroughSpan(animationTime, blendStart, 1)));
}

void SkillEffectSetDirectionalLight::EndEffect()
{
    SkillEffectBase::EndEffect();
    m_isWorking = false;
    TurnLight(m_cachedRotation);
}

void SkillEffectSetDirectionalLight::TurnLight(Vec3 angles)
{
    if (m_mainLight)
        m_mainLight->transform->SetRotation(Quat::Euler(angles.x, angles.y, angles.z));
}
