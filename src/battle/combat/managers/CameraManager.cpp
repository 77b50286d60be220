#include "battle/combat/managers/CameraManager.h"

#include "app/rendering/CustomBlurEffect.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "battle/entities/base/EntityFactory.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/text/StringDefine.h"
#include "engine/base/Reset.h"

GameCameraBase* CameraManager::CreateCamera(std::string_view name)
{
    return dynamic_cast<GameCameraBase*>(CameraFactory().CreateEntity(name));
}

// A rig that was destroyed during a change of screens is still on the stack.
GameCameraBase* CameraManager::Current() const
{
    for (auto camera = m_cameras.rbegin(); camera != m_cameras.rend(); ++camera)
        if (*camera)
            return *camera;
    return nullptr;
}

void CameraManager::AddCamera(GameCameraBase* camera)
{
    GameCameraBase* previous = Current();
    if (!camera || camera == previous)
        return;
    NowAddingCamera = true;
    for (Camera* shared : {GameDefine::gameCamera.Get(), GameDefine::mapCamera.Get()})
        if (shared && camera->origin)
            shared->transform->SetParent(camera->origin, Keep::Local);
    HandOver(previous, *camera);

    std::erase_if(m_cameras, [camera](const GameCameraBase* stacked) { return !stacked || stacked == camera; });
    if (!CancelAddingCamera)
        m_cameras.push_back(camera);
    if (previous)
        previous->CameraOut();
    if (CancelAddingCamera && Current())
        Current()->CameraIn();
    NowAddingCamera = false;
    CancelAddingCamera = false;
    AnnounceCurrent();
}

void CameraManager::RemoveCamera(GameCameraBase* camera)
{
    // A camera that a screen transition switches off stays on the stack.
    if (!camera || !UIManager::IsInstantiated() || UIManager::Instance->InTransitionTween)
        return;
    const bool wasCurrent = camera == Current();
    if (std::erase_if(m_cameras, [camera](const GameCameraBase* stacked) { return stacked == camera; }) > 0)
        camera->CameraOut();
    if (wasCurrent && Current())
        HandOver(camera, *Current());
    AnnounceCurrent();
}

void CameraManager::HandOver(const GameCameraBase* from, GameCameraBase& to)
{
    if (from && to.useBlending)
        m_cameraBlender.StartBlending(*from, to, to.blendingCurve);
    else
        to.CameraIn();
}

void CameraManager::AnnounceCurrent() const
{
    GameCameras::current = Current() ? Current()->Camera() : nullptr;
}

void CameraManager::AddInGameCamera(InGameCamera* camera)
{
    if (camera)
        m_ingameCameras.push_back(camera);
}

void CameraManager::RemoveInGameCamera(InGameCamera* camera)
{
    const auto found = std::ranges::find(m_ingameCameras, camera, &Ref<InGameCamera>::Get);
    if (camera && found != m_ingameCameras.end())
        m_ingameCameras.erase(found);
}

void CameraManager::SetInGameCamera(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_ingameCameras))
        return;
    const BaseEntity* followed = Current() ? Current()->Target() : nullptr;
    AddCamera(m_ingameCameras[index]);
    if (Current())
        Current()->SetTarget(followed);
}

void CameraManager::SetTarget(const BaseEntity* target)
{
    for (InGameCamera* camera : m_ingameCameras)
        if (camera)
            camera->SetTarget(target);
}

void CameraManager::SetOtherTarget(const BaseEntity* other)
{
    for (InGameCamera* camera : m_ingameCameras)
        if (camera)
            camera->SetOtherTarget(other);
}

void CameraManager::CutToFighters()
{
    for (InGameCamera* camera : m_ingameCameras)
        if (camera)
            camera->MoveToTarget();
}

void CameraManager::Release()
{
    for (InGameCamera* camera : std::exchange(m_ingameCameras, {}))
        if (camera)
            camera->Release();
    SetNowAnimationCamera(false);
}

void CameraManager::ChangeAnimationCamera(float speed)
{
    if (auto* camera = dynamic_cast<AnimationCamera*>(Current()))
        camera->animator()->now.speed = speed;
}

void CameraManager::ShakeCamera(ShakeOrigin origin, ShakeCamera_Type type, float intensity, float timeScale,
                                bool repeat)
{
    if (GameCameraBase* camera = Current())
        camera->Shake({.m_origin = origin,
                       .m_type = type,
                       .m_intensity = intensity,
                       .m_timeScale = timeScale,
                       .m_repeat = repeat});
}

void CameraManager::ShakeCamera(ShakeOrigin origin, ShakeCamera_Type type, const AnimationCurve& curve)
{
    if (GameCameraBase* camera = Current())
        camera->Shake({.m_origin = origin, .m_type = type, .m_curve = &curve});
}

void CameraManager::ZoomCamera(const SkillZoom& zoom)
{
    if (GameCameraBase* camera = Current())
        camera->Zoom(zoom);
}

void CameraManager::ZoomCamera(const SkillImpactInfo* impact)
{
    if (GameCameraBase* camera = Current())
        camera->Zoom(impact);
}

void CameraManager::ZoomCamera(Transform* node)
{
    if (GameCameraBase* camera = Current())
        camera->Zoom(node);
}

void CameraManager::StopCameraWorking()
{
    if (GameCameraBase* camera = Current())
        camera->StopCameraWorking();
}

void CameraManager::SetBlur(bool enable)
{
    if (!Current())
        return;
    for (Camera* camera : Current()->Cameras())
        if (CustomBlurEffect* blur = camera ? camera->object->Get<CustomBlurEffect>() : nullptr)
            blur->SetEnabled(enable);
}

static const bool s_resetsAnimationCamera = OnReset([] { CameraManager::SetNowAnimationCamera(false); });

void CameraManager::SetNowAnimationCamera(bool isBorrowed)
{
    s_nowAnimationCamera = isBorrowed;
    GameCameras::restPosition = InGameCamera::DefaultCameraPosition();
}

void CameraManager::ApplySolidBackground(Camera& camera) const
{
    if (!m_backgroundCameraSolid)
        return;
    camera.layers |= LayersOf({StringDefine::Layer_Character});
    camera.clear = Camera::Clear::Color;
    camera.background = m_backgroundCameraSolidColor;
}

// --- Nothing calls these yet ---

void CameraManager::SetInGameCameraPause(bool pause)
{
    for (InGameCamera* camera : m_ingameCameras)
        if (camera)
            camera->pause = pause;
}

void CameraManager::ShakeCancel(ShakeOrigin origin)
{
    if (GameCameraBase* camera = Current())
        camera->ShakeCancel(origin);
}

void CameraManager::SetTimeScaleEnable(bool enable)
{
    if (GameCameraBase* camera = Current())
        camera->SetTimeScaleEnable(enable);
}
