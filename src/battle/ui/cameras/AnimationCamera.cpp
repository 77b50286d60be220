#include "battle/ui/cameras/AnimationCamera.h"

#include "app/messages/MessageDispatcher.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "engine/graphics/Renderer.h"

REGISTER(AnimationCamera);

namespace {
// The layers that the two render cameras see, by the kind of shot.
constexpr LayerMask settingCharacterCamMask = 223321088;
constexpr LayerMask settingMapCamMask = 536871169;
constexpr LayerMask eventCharacterCameraMask = 4194304;
constexpr LayerMask introMapCameraMask = 536871169;
constexpr LayerMask eventMapCameraMask = 257;

InGameCamera* CurrentFollowRig()
{
    return dynamic_cast<InGameCamera*>(CameraManager::Instance()->Current());
}

void PutShadowsOnLayer(const Actor& actor, GameDefine_Layer layer)
{
    for (Renderer* shadow : actor.materials.m_shadows)
        if (shadow)
            shadow->object->layer = static_cast<int32_t>(layer);
}

void TellNodeEffects(const Actor& actor, std::string_view method, const Value& argument = {})
{
    const ActorNodeEffectList* effects =
        actor.m_nodeEffectInstance ? actor.m_nodeEffectInstance->GetCurrentNodeEffect() : nullptr;
    if (!effects)
        return;
    for (SkillEffectBase* effect : effects->m_activeEffect)
        if (effect)
            effect->object->Broadcast(method, argument);
}

template <class Visit>
void ForOwnerAndPets(const Actor& owner, Visit visit)
{
    visit(owner);
    for (const Pet* pet : owner.m_petList)
        if (pet)
            visit(*pet);
}

void ShowFollowingDisplays(bool isShown)
{
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UI_CharacterFollow_Show, isShown);
}
} // namespace

void AnimationCamera::OnCreated()
{
    GameCameraBase::OnCreated();
    Initialize(CameraManager::Instance()->GetUID());
}

void AnimationCamera::Initialize(int32_t uid)
{
    GameCameraBase::Initialize(uid);
    if (!m_owner)
        m_owner = object->FindAbove<const Actor>();
    AnimatorController* controller = ActorAnimationDriver::GetAnimatorController(
        StringDefine::AnimationCameraController, StringDefine::VYRControllerPath);
    if (!controller)
        return;
    animator()->SetController(controller);
    m_animator->SetClip(PlayCamera, m_animation);
    m_animator->SetClip(PlayCameraMirror, m_animationMirror);
    m_animator->SetEnabled(false);
    m_orbit = m_animator->transform->Parent();
}

Animator* AnimationCamera::animator()
{
    if (!m_animator)
        m_animator = object->FindBelow<Animator>(Which::All);
    if (!m_animator)
        m_animator = object->Add<Animator>();
    return m_animator;
}

void AnimationCamera::OnDestroyed()
{
    GameCameraBase::OnDestroyed();
    for (SceneObject* created : std::exchange(m_createdAnimationCameraList, {}))
        Destroy(created);
    if (m_isAttached)
        CameraManager::SetNowAnimationCamera(false);
}

void AnimationCamera::PreLoad()
{
    const bool wasActive = object->IsActive();
    object->SetActive(true);
    MakeRoot();

    // These make room for the two render cameras.
    for (const char* name : {"Main", "Map"})
        Destroy(SceneObject::Create(name, origin));
    object->SetActive(wasActive);
}

void AnimationCamera::Attach()
{
    if (std::exchange(m_isAttached, true))
        return;
    AttachIngameCamera();
    CameraIn();
}

void AnimationCamera::Detach()
{
    if (!std::exchange(m_isAttached, false))
        return;
    DetachIngameCamera();
    CameraOut();
}

void AnimationCamera::MakeRoot()
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    if (!m_root && assets)
        m_root = ObjectPoolManager::GetSceneObject(assets->GetAsset(StringDefine::Camera_Root));
    if (!m_root)
        m_root = SceneObject::Create("Camera_Root");
    origin = m_root->transform;
    origin->SetParent(transform);
    origin->ResetLocal();
    origin->SetLocalRotation(Quat::Euler(0, -90, 0));
}

void AnimationCamera::AttachIngameCamera()
{
    MakeRoot();
    CameraManager::Instance()->EndCameraBlending();
    const InGameCamera* rig = CurrentFollowRig();
    if (!rig || !rig->m_mainCamera)
        return;
    characterCam = rig->m_mainCamera;
    mapCam = rig->m_mapCamera;
    if (!ingameCameraParent)
        ingameCameraParent = characterCam->transform->Parent();
    m_look.Record(characterCam, mapCam);
    ChooseLayers(characterCam, mapCam);
    characterCam->nearPlane = 0.01f;

    CameraManager::Instance()->overrideFov = animationCameraFov;
    CameraManager::SetNowAnimationCamera(true);
    for (engine::Camera* camera : {characterCam.Get(), mapCam.Get()}) {
        if (!camera)
            continue;
        camera->transform->SetParent(origin);
        camera->transform->ResetLocal();
        StopCameraAction(camera, true);
    }
    InGameCamera::SetFov(animationCameraFov);
}

void AnimationCamera::ChooseLayers(engine::Camera* main, engine::Camera* map) const
{
    const auto isNamed = [this](std::string_view part) { return StringExts::ContainsIgnoreCase(object->name, part); };
    const bool isIntro = isNamed("intro");
    const bool isEnding = isNamed("win") || isNamed("fail");
    main->layers = isIntro || isEnding ? eventCharacterCameraMask : settingCharacterCamMask;
    if (map)
        map->layers = isIntro ? introMapCameraMask : isEnding ? eventMapCameraMask : settingMapCamMask;
}

void AnimationCamera::DetachIngameCamera()
{
    InGameCamera* rig = CurrentFollowRig();
    if (!rig || !ingameCameraParent)
        return;
    CameraManager* cameras = CameraManager::Instance();
    m_look.Restore(characterCam, mapCam, ingameCameraParent);
    cameras->overrideFov = 0;
    CameraManager::SetNowAnimationCamera(false);
    StopCameraAction(characterCam, false);
    StopCameraAction(mapCam, false);
    if (rig->useBlending)
        return cameras->Blender().StartBlending(*this, *rig, rig->blendingCurve);
    cameras->EndCameraBlending();
    InGameCamera::SetLocalRotation({});
    InGameCamera::SetLocalPosition({});
}

void AnimationCamera::CameraIn()
{
    m_prevLayers.clear();
    animator()->SetEnabled(true);
    m_animator->mode = m_updateMode;
    if (InGameCamera* rig = CurrentFollowRig())
        rig->SetPreFov();
    if (m_owner)
        ShowOwner();
    m_animator->Update(0);

    // With an owner, OnFrame places the clip.
    m_animator->now.speed = m_owner ? 0 : 1;
    if (characterCam)
        CameraManager::Instance()->ApplySolidBackground(*characterCam);
    ShowFollowingDisplays(false);
}

void AnimationCamera::ShowOwner()
{
    using enum ids::Ombrine_AnimationState;
    const ActorAnimationDriver* driver = m_owner->animationDriver;
    if (characterCam && driver && driver->IsPlaying({Intro, Win_Action, Fail_Action}))
        characterCam->layers |= LayersOf({StringDefine::Layer_Ground});
    m_ownerSkillEffect = object->FindAbove<SkillEffectBase>();
    if (camearaParentObjectOnly && !CameraManager::Instance()->m_backgroundCameraSolid)
        ForOwnerAndPets(*m_owner, [this](const Actor& actor) { Isolate(actor); });
    m_animator->Play(IsMirrored() ? PlayCameraMirror : PlayCamera);
    if (m_orbit)
        m_orbit->SetLocalRotation(IsMirrored() ? Quat::Euler(0, -180, 0) : Quat{});
}

void AnimationCamera::Isolate(const Actor& actor)
{
    constexpr auto EventLayer = static_cast<int32_t>(GameDefine_Layer::Event);
    for (Renderer* renderer : actor.materials.m_renderers)
        if (renderer)
            m_prevLayers.emplace_back(renderer, renderer->object->layer);
    TellNodeEffects(actor, "SetLayer", EventLayer); // before the body's layers change, which these may have
    for (Renderer* renderer : actor.materials.m_renderers)
        if (renderer)
            renderer->object->SetLayerBelow(EventLayer);
    PutShadowsOnLayer(actor, GameDefine_Layer::Default);
}

void AnimationCamera::EndIsolation()
{
    for (const auto& [renderer, layer] : m_prevLayers)
        if (renderer)
            renderer->object->SetLayerBelow(layer);
    m_prevLayers.clear();
    ForOwnerAndPets(*m_owner, [](const Actor& actor) {
        PutShadowsOnLayer(actor, GameDefine_Layer::Shadow);
        TellNodeEffects(actor, "RestoreLayer");
    });
}

void AnimationCamera::CameraOut()
{
    CameraManager::SetNowAnimationCamera(false);
    animator()->SetEnabled(false);
    for (engine::Camera* camera : m_cameras)
        EngineExts::SafeSetEnable(camera, false);
    if (m_owner && camearaParentObjectOnly)
        EndIsolation();
    ShowFollowingDisplays(true);
    if (!CameraManager::Instance()->IsCurrentCameraBlending())
        InGameCamera::SetNewFov();
}

bool AnimationCamera::IsMirrored() const
{
    return m_owner->currentDir() == Movement_Direction::Left;
}

void AnimationCamera::OnFrame()
{
    const ActorAnimationDriver* driver = m_owner ? m_owner->animationDriver.Get() : nullptr;
    const AnimationClip* own = driver && m_animator ? m_animator->CurrentClip().Get() : nullptr;
    if (!own || FloatCompare::LessOrEqualTo(own->length, 0))
        return;
    const AnimationClip* leading = driver->GetCurrentClipInfo();
    if (!leading)
        leading = own;
    const float startFrame = m_ownerSkillEffect ? std::max(m_ownerSkillEffect->m_fStartFrame, 0.0f) : 0;
    const float start = leading->frameRate > 0 ? startFrame / leading->frameRate : 0;
    const float elapsed = driver->GetCurrentNormalizedTime(0) * leading->length - start;
    if (FloatCompare::LessOrEqualTo(elapsed, 0) || FloatCompare::LessOrEqualTo(leading->length, 0))
        return;
    m_animator->Play(IsMirrored() ? PlayCameraMirror : PlayCamera, 0, elapsed / own->length);
    if (!m_fovCurve.keys.empty() && m_animation)
        InGameCamera::SetFov(m_fovCurve.Evaluate(elapsed * m_animation->frameRate));
}

void AnimationCamera::Shake(const ShakeCameraData& data)
{
    if (!m_useShakecamera || !Camera())
        return;
    if (!m_shake)
        m_shake = std::make_unique<ShakeCameraManager>(Camera()->object);
    m_shake->Shake(data, m_otherCameras);
}

void AnimationCamera::ShakeCancel(ShakeOrigin shakeOrigin)
{
    if (m_shake)
        m_shake->ShakeCancel(shakeOrigin);
}

void AnimationCamera::SetTimeScaleEnable(bool enable)
{
    animator()->mode = ActorAnimationDriver::GetAnimatorUpdateMode(enable);
}
