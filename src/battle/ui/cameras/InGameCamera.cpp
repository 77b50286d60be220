#include "battle/ui/cameras/InGameCamera.h"

#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/stage/RigSetUp.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/ids/scenes.h"
#include "core/math/FloatCompare.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/scene/EngineExts.h"
#include "core/time/Time.h"
#include "data/tables/system/ConfigTable.h"

REGISTER(InGameCamera);

namespace {
constexpr float RestingFov = 30;

template <class Visit>
void ForEachRenderCamera(Visit visit)
{
    for (Camera* camera : {GameDefine::gameCamera.Get(), GameDefine::mapCamera.Get()})
        if (camera)
            visit(*camera);
}

Camera* InterfaceCamera()
{
    return UIManager::IsInstantiated() ? UIManager::Instance->UILayerUICamera() : nullptr;
}

// Makes `own` the battle's camera when it has none yet. Otherwise replaces `own` with the battle's.
void ShareRenderCamera(Ref<Camera>& own, Ref<Camera>& shared)
{
    if (!shared)
        shared = own;
    if (own && own != shared)
        Destroy(own->object);
    own = shared;
}

Vec3 AlongBattleAxis(Vec3 offset)
{
    const Vec3 axis = Movement::RotationRight * Vec3{0, 0, 1};
    return axis * Dot(offset, axis);
}
} // namespace

Vec3 InGameCamera::DefaultCameraPosition()
{
    return CameraManager::NowAnimationCamera() ? AnimationCameraPosition : defalutCameraPosition;
}

void InGameCamera::SetFov(float degrees)
{
    ForEachRenderCamera([&](engine::Camera& camera) { camera.fieldOfView = degrees; });
}

void InGameCamera::SetLocalPosition(Vec3 position)
{
    ForEachRenderCamera([&](engine::Camera& camera) { camera.transform->SetLocalPosition(position); });
}

void InGameCamera::SetLocalRotation(Quat rotation)
{
    ForEachRenderCamera([&](engine::Camera& camera) { camera.transform->SetLocalRotation(rotation); });
}

void InGameCamera::SetPosition(Vec3 position)
{
    ForEachRenderCamera([&](engine::Camera& camera) { camera.transform->SetPosition(position); });
}

void InGameCamera::SetRotation(Quat rotation)
{
    ForEachRenderCamera([&](engine::Camera& camera) { camera.transform->SetRotation(rotation); });
}

void InGameCamera::SetPreFov()
{
    SetFov(RestingFov);
    SetLocalPosition({});
    SetLocalRotation({});
}

void InGameCamera::SetNewFov()
{
    SetFov(RestingFov);
    SetLocalPosition(defalutCameraPosition);
}

void InGameCamera::OnCreated()
{
    GameCameraBase::OnCreated();
    if (m_mainCamera && m_mainCamera->transform->Parent())
        origin = m_mainCamera->transform->Parent();
    cameraInActiveCheck = TableData::ConfigTable::GetInt(TableData::ConfigType::CameraInActiveCheck, 1) == 1;
    m_look.Record(m_mainCamera, m_mapCamera);

    // The main camera draws last. The interface's comes after it, so that a popup blurs the fighters with the stage.
    if (engine::Camera* interface = InterfaceCamera(); interface && m_mainCamera) {
        interface->overlay = true;
        m_mainCamera->stack.push_back(interface);
    }
}

void InGameCamera::Initialize(int32_t uid)
{
    GameCameraBase::Initialize(uid);
    for (Transform* child : EngineExts::GetChildList(transform))
        child->object->SetActive(true);
    if (m_wall) {
        if (!m_centerWall)
            m_centerWall = m_wall->Get<const MovingWallCenterPosition>();
        m_wall->transform->SetParent(nullptr);
        m_wall->SetActive(true);
    }
    ShareRenderCameras();
    transform->SetRotation({});
    m_tfParent = origin ? origin->Parent() : nullptr;
    RigSetUp::TiltFighters(origin ? origin->Rotation().Euler().x : 0);
    if (!m_mainCamera)
        return;
    m_overrideFOV = m_mainCamera->fieldOfView;
    CameraManager::Instance()->ApplySolidBackground(*m_mainCamera);
}

void InGameCamera::ShareRenderCameras()
{
    ShareRenderCamera(m_mainCamera, GameDefine::gameCamera);
    ShareRenderCamera(m_mapCamera, GameDefine::mapCamera);
    GameCameras::game = m_mainCamera;
    GameCameras::map = m_mapCamera;
    if (CameraManager::Instance()->Current() == this)
        GameCameras::current = m_mainCamera;
    if (!m_mainCamera)
        return;
    if (!m_shake)
        m_shake = std::make_unique<ShakeCameraManager>(m_mainCamera->object);
    m_zoom = m_mainCamera->object->GetOrAdd<ZoomCamera>();
}

void InGameCamera::OnEnabled()
{
    GameCameraBase::OnEnabled();
    CameraManager::Instance()->AddInGameCamera(this);
}

void InGameCamera::OnDisabled()
{
    GameCameraBase::OnDisabled();
    if (CameraManager::IsInstantiated())
        CameraManager::Instance()->RemoveInGameCamera(this);
}

void InGameCamera::OnDestroyed()
{
    GameCameraBase::OnDestroyed();
    if (engine::Camera* interface = InterfaceCamera())
        interface->overlay = false;
}

void InGameCamera::Release()
{
    pause = true;
    m_targetEntity = nullptr;
    m_tfParent = nullptr;
    m_mainCamera = nullptr;
    m_mapCamera = nullptr;
    m_wall = nullptr;
}

void InGameCamera::CameraIn()
{
    // A rig that has been out of use takes the battle's cameras back.
    if (!m_mainCamera && origin) {
        m_mainCamera = GameDefine::gameCamera;
        m_mapCamera = GameDefine::mapCamera;
        ForEachRenderCamera([this](engine::Camera& camera) { camera.transform->SetParent(origin, Keep::Local); });
    }
    MoveToTarget();
}

void InGameCamera::CameraOut()
{
    m_mainCamera = nullptr;
    m_mapCamera = nullptr;
    StopCameraWorking();
}

void InGameCamera::DetachIngameCamera()
{
    m_look.Restore(m_mainCamera, m_mapCamera, origin);
    CameraManager::Instance()->overrideFov = 0;
    CameraManager::SetNowAnimationCamera(false);
    StopCameraAction(m_mainCamera, false);
    StopCameraAction(m_mapCamera, false);
    CameraManager::Instance()->EndCameraBlending();
    SetLocalPosition(defalutCameraPosition);
    SetLocalRotation({});
}

void InGameCamera::Shake(const ShakeCameraData& data)
{
    if (!m_shake)
        return;
    const Ref<Transform> map = GameDefine::mapCamera ? GameDefine::mapCamera->transform : nullptr;
    m_shake->Shake(data, std::span(&map, map ? 1 : 0));
}

void InGameCamera::ShakeCancel(ShakeOrigin shakeOrigin)
{
    if (m_shake)
        m_shake->ShakeCancel(shakeOrigin);
}

bool InGameCamera::AcceptsSkillZooms() const
{
    return m_useZoom && m_zoom && InGameManager::View()->currentControlCharacter();
}

void InGameCamera::Zoom(const SkillZoom& zoom)
{
    const Character* local = NetCodeManager::View()->m_myActiveCharacter;
    const bool isLocal = local && zoom.owner && zoom.owner->entityID() == local->entityID();
    if (AcceptsSkillZooms() && (zoom.isChangeTarget || isLocal))
        m_zoom->Zoom(zoom.settings, m_zoomPercentage, m_useZoomFocusing);
}

void InGameCamera::Zoom(const SkillImpactInfo* impact)
{
    if (!impact || !AcceptsSkillZooms() || impact->Owner() != InGameManager::View()->currentControlCharacter())
        return;
    m_zoom->Zoom({.zoomType = impact->m_zoomType,
                  .moveType = impact->m_zooMoveType,
                  .returnType = impact->m_zoomReturnType,
                  .targetFOV = impact->m_ftargetFOV,
                  .moveTime = impact->m_fMoveDuration,
                  .remainTime = impact->m_fRemainDuration,
                  .returnTime = impact->m_fReturnDuration,
                  .target = impact->m_zoomTarget,
                  .isTimeScaled = impact->m_bTimeScale},
                 m_zoomPercentage, m_useZoomFocusing);
}

void InGameCamera::Zoom(Transform* node)
{
    if (m_zoom)
        m_zoom->Zoom(node);
}

void InGameCamera::StopCameraWorking()
{
    if (m_zoom)
        m_zoom->Stop();
}

void InGameCamera::SetTimeScaleEnable(bool enable)
{
    if (m_useZoom && m_zoom)
        m_zoom->SetTimeScaleEnable(enable);
}

float InGameCamera::GetTargetFOV() const
{
    if (m_useZoom && m_zoom)
        return m_zoom->TargetFOV();
    return m_mainCamera ? m_mainCamera->fieldOfView : 0;
}

void InGameCamera::SetTarget(const BaseEntity* target)
{
    m_targetEntity = dynamic_cast<const MovingEntity*>(target);
    if (!m_targetEntity)
        return;
    if (m_mainCamera && m_mainCamera->IsRunning())
        GameCameras::game = GameDefine::gameCamera = m_mainCamera;
    RigSetUp::EncloseFighters(m_centerWall, m_targetEntity, m_enemyEntity);
}

void InGameCamera::SetOtherTarget(const BaseEntity* other)
{
    auto* enemy = dynamic_cast<const MovingEntity*>(other);
    if (!enemy || !enemy->movement)
        return;
    m_enemyEntity = enemy;
    SetActiveWall(true);
    RigSetUp::EncloseFighters(m_centerWall, m_targetEntity, m_enemyEntity);
}

void InGameCamera::SetActiveWall(bool isActive)
{
    m_isActiveWall = isActive;
    if (m_wall)
        m_wall->SetActive(isActive);
}

Vec3 InGameCamera::distanceToTarget() const
{
    return m_targetEntity ? m_targetEntity->transform->Forward() * -m_distanceToTarget : Vec3{};
}

float InGameCamera::Speed() const
{
    return (m_zoom && m_zoom->IsRunning() ? m_zoomSpeed : m_cameraReverseTime) * Time::deltaTime();
}

void InGameCamera::OnLateFrame()
{
    if (cameraInActiveCheck && m_mainCamera && InGameManager::View()->playStarted && !m_mainCamera->IsRunning())
        DetachIngameCamera();
    if (pause || !m_mainCamera || !m_mainCamera->IsEnabled() || !m_targetEntity)
        return;
    m_prevDistanceTotarget = distanceToTarget();
    if (CameraManager::Instance()->pauseUpdateIngameCamera)
        return;
    UpdateRoot();
    UpdatePresetState();
    UpdatePresetCamera();
}

void InGameCamera::MoveToTarget()
{
    if (!m_targetEntity)
        return;
    m_prevDistanceTotarget = distanceToTarget();
    UpdatePresetState();
    UpdatePresetCamera();
    CheckMoveAbleForward(m_vecPrevPos, 1, false);
    CheckMoveAbleRight(m_vecPrevPos, true);
    transform->SetPosition(m_vecPrevPos);
}

void InGameCamera::UpdateRoot()
{
    if (m_zoom)
        m_zoom->UpdateZoomCamera();
    Vec3 root = m_vecPrevPos;
    CheckMoveAbleForward(root, Speed() * 1.5f, CurrentPreset().m_useFixedSpeed);
    CheckMoveAbleRight(root, false);
    root.y = std::min(root.y, m_maxY);

    // The fighter's place on the screen is measured from the new position.
    transform->SetPosition(root);
    CheckCharacterScreenOut(root);
    transform->SetPosition(root);
    m_vecPrevPos = root;
}

const InGameCamera::CamPreset& InGameCamera::CurrentPreset() const
{
    static const CamPreset plain;
    return static_cast<size_t>(m_cureentPresetIndex) < CamPresets.size() ? CamPresets[m_cureentPresetIndex] : plain;
}

Vec3 InGameCamera::GoalOffset(TypeMove type) const
{
    const Vec3 root = transform->Position();
    switch (type) {
    case TypeMove::CharacterForward: return m_targetEntity->position() - (root + m_prevDistanceTotarget);
    case TypeMove::CenterWithTargets:
    case TypeMove::CenterWithTargetsDirectily: return GetCenterPosition(m_targetEntity, m_enemyEntity) - root;
    case TypeMove::CharacterFollowX:
    case TypeMove::CharacterFollowXDirectly: return m_targetEntity->position() - root;
    case TypeMove::FocusTarget: return m_zoom && m_zoom->Target() ? m_zoom->Target()->Position() - root : Vec3{};
    }
    return {};
}

void InGameCamera::CheckMoveAbleForward(Vec3& vecMove, float moveSpeed, bool useFixedSpeed) const
{
    const TypeMove type = m_zoom && m_zoom->IsFocusing() ? TypeMove::FocusTarget : CurrentPreset().m_moveType;
    const bool isDirect = type == TypeMove::CenterWithTargetsDirectily || type == TypeMove::CharacterFollowXDirectly;
    Vec3 offset = GoalOffset(type);
    if (useFixedSpeed)
        offset = Normalize(offset) * std::min(moveSpeed, Length(offset));
    else if (!isDirect)
        offset = offset * std::clamp(moveSpeed, 0.0f, 1.0f);
    vecMove = vecMove + AlongBattleAxis(offset);
}

void InGameCamera::CheckCharacterScreenOut(Vec3& vecMove) const
{
    const float margin = m_viewportFollow;
    const bool hasBand = FloatCompare::GreaterOrEqualTo(margin, 0) && FloatCompare::LessThan(margin, 0.5f);
    if (!m_useCameraOutCheck || !hasBand || m_onewayDirection == CameraOneway::Fixed ||
        CameraManager::Instance()->IsCurrentCameraBlending(this))
        return;

    // A skill's own shot has the cameras, and what they see says nothing about where this rig stands.
    if (CameraManager::NowAnimationCamera())
        return;

    const Vec3 target = m_targetEntity->position();
    Vec3 seen = m_mainCamera->WorldToViewport(target);
    const bool isOutLeft = seen.x < margin && m_onewayDirection != CameraOneway::RightOnly;
    const bool isOutRight = seen.x > 1 - margin && m_onewayDirection != CameraOneway::LeftOnly;
    if (!isOutLeft && !isOutRight)
        return;
    seen.x = std::clamp(seen.x, margin, 1 - margin);
    vecMove = vecMove + AlongBattleAxis(target - m_mainCamera->ViewportToWorld(seen));
}

// This rig measures no distance, so the condition's value is always 0.
void InGameCamera::UpdatePresetState()
{
    if (m_cameraPresetCondition != CameraPresetCondition::DistanceWithOtherTargets)
        return;
    m_presetConditionValue = 0;
    for (int32_t index = 0; index < std::ssize(CamPresets); ++index)
        if (FloatCompare::GreaterThan(CamPresets[index].m_conditionRange, m_presetConditionValue))
            return ToggleCamera(index);
}

void InGameCamera::UpdatePresetCamera()
{
    const CamPreset& to = CurrentPreset();
    if (!m_tfParent || !to.m_transform)
        return;
    const CamPreset& from = CamPresets[std::max(m_cureentPresetIndex - 1, 0)];
    if (!from.m_transform)
        return;
    const float span = to.m_conditionRange - from.m_conditionRange;
    const float t = span == 0 ? 0 : (m_presetConditionValue - from.m_conditionRange) / span;
    m_tfParent->SetLocalPosition(Lerp(from.m_transform->LocalPosition(), to.m_transform->LocalPosition(), t));
    m_tfParent->SetLocalRotation(Lerp(from.m_transform->LocalRotation(), to.m_transform->LocalRotation(), t));
}

// --- Nothing calls these yet ---

void InGameCamera::ShakeCancelAll()
{
    if (m_shake)
        m_shake->ShakeCancelAll();
}
