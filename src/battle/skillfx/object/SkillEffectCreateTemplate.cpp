#include "battle/skillfx/object/SkillEffectCreateTemplate.h"

#include "app/services/Indicator.h"
#include "app/settings/OptionManager.h"
#include "app/sound/SoundComponents.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/PreloadPool.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/visuals/ParticleChangeDirectioinRefresh.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/entities/visuals/TextureVariation.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/cameras/InGameCamera.h"
#include "core/ids/battle.h"
#include "core/ids/settings.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/pool/ReturnToPool.h"
#include "core/presentation/particles/AnimatorUpdateModeParticle.h"
#include "core/scene/ForEachBelow.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "core/text/ToolsIds.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"

REGISTER(SkillEffectCreateTemplate);
REGISTER(SkillEffectCreateTemplate_Animation);

template <class T>
static T* LoadedEffectAsset(std::string_view path)
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    return assets ? assets->GetAsset<T>(path) : nullptr;
}

static void ApplyShadowMaterial(const SceneObject& effect)
{
    ForEachBelow<Renderer>(effect, [](Renderer& renderer) {
        const std::string& name = renderer.object->name;
        if (name.find("shadow") != name.npos && name.find("fx") == name.npos)
            ActorMaterials::SetShadowMaterial(&renderer);
    });
}

void SkillEffectCreateTemplate::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    if (IsNodeOfSkill())
        m_attachTarget = GetSkill() ? GetSkill()->transform->FindBelow(m_attachTargetName) : nullptr;
    else
        m_attachTarget = GetTargetByName(m_attachTargetName);

    if (ignoreUseEventLayer)
        return;
    if (const Skill* skill = GetSkill()) {
        const bool isLateSlot = skill->state() >= AnimationState::Skill05 && skill->state() <= AnimationState::Skill10;
        m_useEventLayer = skill->IsFinishSkill() || skill->IsUltimateSkill() || isLateSlot;
    }
    if (const AnimationEffect* animation = animationEffect()) {
        const AnimationState state = animation->m_state;
        m_useEventLayer = state == AnimationState::Intro || state == AnimationState::Win_Action ||
                          state == AnimationState::Fail_Action;
    }
}

void SkillEffectCreateTemplate::PreLoad()
{
    // A change of the look has replaced the body, and with it the node.
    if (Transform* node = FindAttachTarget())
        m_attachTarget = node;

    for (SceneObject* original : {m_template, m_InvertTemplate})
        PreloadPool(original, PreloadCount::SkillEffect, [this](SceneObject& copy) {
            ApplyShadowMaterial(copy);
            ApplyOwnerMaterial(copy.transform);

            // This makes room among the node's children.
            copy.transform->SetParent(m_attachTarget, Keep::Local);
            m_createdParticles.reserve(copy.FindAllBelow<ParticleSystem>(Which::All).size());
            PrepareCopy(copy);
        });
    if (m_template && m_template->Get<Animator>())
        PreloadPool(LoadedEffectAsset<SceneObject>(StringDefine::FX_Com_Root), PreloadCount::SkillEffect,
                    [](SceneObject& holder) {
                        // The holder keeps the room for the copy that it will carry.
                        DestroyNow(SceneObject::Create("Copy", holder.transform));
                    });
}

void SkillEffectCreateTemplate::Release()
{
    SkillEffectBase::Release();
    DestroyObject();
    m_attachTarget = nullptr;
    m_createdAnimator = nullptr;
    m_createdParticles.clear();
    m_particleChangeDirectionRefresh = nullptr;
    m_template = nullptr;
    m_InvertTemplate = nullptr;
}

// --- Spawning ---

void SkillEffectCreateTemplate::StartEffect()
{
    m_isPutAway = false;
    Actor* owner = Owner();
    if (!owner || !OptionManager::Instance()->GetBool(SettingType::Particle))
        return;
    if (IsNodeLost(m_attachTarget))
        if (Transform* node = FindAttachTarget())
            m_attachTarget = node;
    if (!m_attachTarget)
        m_attachTarget = owner->transform.Get();
    if (!m_template)
        return;

    // A copy that lies in the pool is no longer this effect's to give back.
    if (m_createdObject && ObjectPoolManager::IsInPool(m_createdObject->name, m_createdObject))
        ForgetObject();

    // Frames that run again go on with the copy that they have shown before.
    const NetCodeBase& service = *NetCodeManager::GetService();
    const bool isShownAgain = m_createdObject && service.IsSimulation && m_shownFrame > service.RollBackFrame();
    m_shownFrame = service.m_currentFrame;
    if (isShownAgain) {
        ShownEffects::IsShownAgain(*this, *m_createdObject.Get(), m_shownFrame);
        CreatedObjectReset();
        return PlaceObject();
    }
    m_shownTime = Time::time();
    ShowCopy(0);
}

void SkillEffectCreateTemplate::ShowCopy(float age)
{
    CreateTemplate();
    if (!m_createdObject)
        return;
    ForEachBelow<PlaySound>(*m_createdObject.Get(), [age](PlaySound& sound) { sound.StartNextAt(age); });
    ShownEffects::IsShownAgain(*this, *m_createdObject.Get(), m_shownFrame);
    CreatedObjectReset();
    PlaceObject();
    StartObject();
    BindToOwner(*Owner());
    PrepareCopy(*m_createdObject.Get());
}

bool SkillEffectCreateTemplate::IsNodeOfSkill() const
{
    return m_isFindSkill && m_attachTargetName != StringDefine::Root && m_attachTargetName != StringDefine::MeshRoot;
}

Transform* SkillEffectCreateTemplate::FindAttachTarget() const
{
    if (!IsNodeOfSkill())
        return GetTargetByName(m_attachTargetName);
    if (!StringExts::EqualsIgnoreCase(m_attachTargetName, nodeTargetToCamera))
        return GetSkill() ? GetSkill()->transform->FindBelow(m_attachTargetName) : nullptr;

    const auto* rig = dynamic_cast<InGameCamera*>(CameraManager::Instance()->Current());
    return rig && rig->m_mainCamera ? rig->m_mainCamera->transform->Parent() : nullptr;
}

void SkillEffectCreateTemplate::CreateTemplate()
{
    CreateObject();
    if (!m_createdObject)
        return;
    ApplyShadowMaterial(*m_createdObject.Get());
    if (m_useEventLayer)
        SetLayer(LayerNumber(StringDefine::Layer_Event));
}

Quat SkillEffectCreateTemplate::RotationOffsetFor(Movement_Direction direction) const
{
    Vec3 degrees = m_localRotationOffset;
    if (direction != Movement_Direction::Right && m_InvertTemplate)
        degrees = m_localRotationOffsetInvert;
    else if (direction != Movement_Direction::Right && m_isInverseTemplateRotation)
        degrees = -degrees;
    return Quat::Euler(degrees.x, degrees.y, degrees.z);
}

void SkillEffectCreateTemplate::CreateObject()
{
    DestroyObject();
    m_isPutAway = false;

    const bool facesLeft = Owner()->GetDirection() == Movement_Direction::Left;
    m_rotationOffset = RotationOffsetFor(facesLeft ? Movement_Direction::Left : Movement_Direction::Right);
    m_createdObject =
        ObjectPoolManager::GetSceneObject(facesLeft && m_InvertTemplate ? m_InvertTemplate : m_template, {}, false);
    if (!m_createdObject)
        return;
    if (ReturnToPool* timer = m_createdObject->FindBelow<ReturnToPool>(Which::All))
        timer->callBack = [self = Ref(this)] {
            if (self)
                self->OnAnyCopyReturned();
        };

    if (m_createdObject->Get<Animator>())
        m_root = ObjectPoolManager::GetSceneObject(LoadedEffectAsset<SceneObject>(StringDefine::FX_Com_Root));
    if (m_root)
        m_createdObject->transform->SetParent(m_root->transform, Keep::Local);
    cachedTransform = (m_root ? m_root : m_createdObject)->transform;
}

// The call may come late, when the effect holds another copy already. The copy that calls has just given up its
// callback. The callback can't name that copy, as it would no longer fit into a std::function without allocating.
void SkillEffectCreateTemplate::OnAnyCopyReturned()
{
    const ReturnToPool* timer = m_createdObject ? m_createdObject->FindBelow<ReturnToPool>(Which::All) : nullptr;
    if (timer && !timer->callBack)
        ForgetObject();
}

void SkillEffectCreateTemplate::ForgetObject()
{
    m_createdObject = nullptr;
    cachedTransform = nullptr;
    ObjectPoolManager::ReturnSceneObject(std::exchange(m_root, nullptr));
}

void SkillEffectCreateTemplate::DestroyObject()
{
    if (!m_createdObject)
        return;
    if (ReturnToPool* timer = m_createdObject->FindBelow<ReturnToPool>(Which::All))
        timer->callBack = nullptr;
    ObjectPoolManager::ReturnSceneObject(m_createdObject);
    ForgetObject();
    m_isPutAway = true;
}

// --- Placing ---

void SkillEffectCreateTemplate::CreatedObjectReset()
{
    cachedTransform->SetParent(nullptr);
    cachedTransform->ResetLocal();
    ApplyScaleOffset();
}

// Below a node, the copy takes over the node's scale. A mirrored body has a negative one, so the copy is mirrored too.
void SkillEffectCreateTemplate::ApplyScaleOffset()
{
    const bool isSet = SquaredLength(m_localScaleOffset) >= 1e-10f;
    cachedTransform->SetLocalScale(isSet ? Scale(m_localScaleOffset, m_localScaleOffset) : Vec3{1, 1, 1});
}

void SkillEffectCreateTemplate::PlaceObject()
{
    Transform& placed = *cachedTransform;
    placed.SetParent(m_attachTarget);
    placed.SetLocalPosition({});
    if (IsLocked())
        placed.SetRotation(m_rotationOffset);
    else
        placed.SetLocalRotation(m_rotationOffset);

    m_cameraOffset = {};
    placed.SetPosition(placed.Position() + m_attachTarget->VectorToWorld(m_localOffset));
    if (IsLocked())
        placed.SetParent(nullptr);
    placed.object->SetActive(true);

    if (m_isApplyOwnerRotation) {
        // A locked copy has no parent by now, so its local rotation is the one in the world.
        placed.SetRotation(Quat::Euler(0, m_attachTarget->Rotation().Euler().y, 0));
        placed.SetLocalRotation(placed.LocalRotation() * m_rotationOffset);
    }
    SetCameraOffset();
    if (!IsLocked())
        ApplyScaleOffset();
    if (m_root)
        m_createdObject->transform->SetLocalScale({1, 1, 1});
    if (m_createdObject->Get<Indicator>())
        Indicator::SetGroundHeight(m_localOffset, placed);
}

void SkillEffectCreateTemplate::SetCameraOffset()
{
    const GameCameraBase* rig = CameraManager::Instance()->Current();
    const Camera* camera = rig ? rig->Camera() : nullptr;
    if (!cachedTransform || !camera)
        return;
    const Vec3 withoutOffset = cachedTransform->Position() - m_cameraOffset;
    m_cameraOffset = camera->transform->VectorToWorld(m_localOffsetFromCamera);
    cachedTransform->SetPosition(withoutOffset + m_cameraOffset);
}

void SkillEffectCreateTemplate::ApplyOwnerMaterial(Transform* copy) const
{
    if (ModelPreset* preset = m_isOwnerApplyMaterial && Owner() ? Owner()->GetModelPreset() : nullptr)
        preset->SetMaterial(copy);
}

void SkillEffectCreateTemplate::StartObject()
{
    ApplyOwnerMaterial(cachedTransform);
    m_createdObject->SetActive(true);
    m_createdAnimator = m_createdObject->Get<Animator>();
    m_createdParticles.clear();
    ForEachBelow<ParticleSystem>(*m_createdObject.Get(), [this](ParticleSystem& particles) {
        m_createdParticles.push_back(&particles);
        particles.Play();
    });
}

void SkillEffectCreateTemplate::BindToOwner(Actor& owner)
{
    if (AnimatorUpdateModeParticle* clock = m_createdObject->Get<AnimatorUpdateModeParticle>()) {
        clock->ApplyOwnerAnimationSpeed = m_isApplyOwnerAnimationSpeed;
        clock->ApplyOwnerAnimatorInfo = m_isApplyOwnerAnimatorInfo;
        if (owner.animationDriver)
            clock->TargetAnimator = owner.animationDriver->animator();
    }

    Actor::InitParticleSystemShapeMesh(owner.object, m_createdObject);
    for (TextureVariationIndex* variation : m_createdObject->FindAllBelow<TextureVariationIndex>(Which::All)) {
        Renderer* renderer = variation->object->Get<Renderer>();
        Material* material = renderer && renderer->kind == Renderer::Kind::Particles ? renderer->Own() : nullptr;
        if (material)
            material->textures["_MainTex"] = owner.GetTextureVariation(variation->Index);
    }

    m_particleChangeDirectionRefresh = m_createdObject->Get<ParticleChangeDirectioinRefresh>();
    if (m_particleChangeDirectionRefresh)
        m_particleChangeDirectionRefresh->Init(&owner, this);
}

// --- While the copy is out ---

void SkillEffectCreateTemplate::UpdateEffect()
{
    // Only a rollback leads back to before the end that has put the copy away.
    if (m_isPutAway)
        BringBack();
    if (!cachedTransform)
        return;
    if (m_isLockRotation && m_attachTarget)
        cachedTransform->SetPosition(m_attachTarget->Position());
    if (m_isBillboardCameraOffset)
        SetCameraOffset();
    if (m_particleChangeDirectionRefresh)
        m_particleChangeDirectionRefresh->LocalUpdate();
}

// The new copy goes on where the old one was, and returns to the pool when the old one would have.
void SkillEffectCreateTemplate::BringBack()
{
    const auto age = static_cast<float>(Time::time() - m_shownTime);
    ShowCopy(age);
    if (!m_createdObject)
        return;
    for (ParticleSystem* particles : m_createdParticles)
        if (particles)
            particles->Advance(age);
    if (m_createdAnimator)
        m_createdAnimator->Update(age);
    if (ReturnToPool* timer = m_createdObject->FindBelow<ReturnToPool>(Which::All))
        timer->CountFrom(m_shownFrame);

    // What the copy plays from now on starts at its beginning.
    ForEachBelow<PlaySound>(*m_createdObject.Get(), [](PlaySound& sound) { sound.StartNextAt(0); });
}

bool SkillEffectCreateTemplate::isChangeAnimation() const
{
    if (!m_endEffectChangeAnimation || m_endEffectDestroyTemplate || !Owner())
        return false;
    const AnimationEffect* animation = animationEffect();
    return !animation || Owner()->animationDriver->GetAnimationNormalizedTime(animation->m_playback.state) < 0;
}

void SkillEffectCreateTemplate::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_endEffectDestroyTemplate || isChangeAnimation())
        DestroyObject();
}

void SkillEffectCreateTemplate::EndEffectEmpty()
{
    // An earlier run may have left its copy behind, as a fall does with its dust. That one has its own time.
    if (m_shownFrame > SyncClock::current->m_currentFrame)
        DestroyObject();
    SkillEffectBase::EndEffectEmpty();
}

void SkillEffectCreateTemplate::UpdateSkillEffectScale(Movement_Direction)
{
    if (cachedTransform)
        cachedTransform->SetLocalScale({-1, -1, -1});
}

void SkillEffectCreateTemplate::UpdateRotation(Movement_Direction direction)
{
    if (!cachedTransform)
        return;
    m_rotationOffset = RotationOffsetFor(direction);
    cachedTransform->SetLocalRotation(m_rotationOffset);
}

void SkillEffectCreateTemplate::SetLayer(int32_t layer)
{
    if (m_createdObject)
        m_createdObject->SetLayerBelow(layer);
}

void SkillEffectCreateTemplate::RestoreLayer()
{
    if (m_template)
        SetLayer(m_template->layer);
}

// --- With a clip ---

void SkillEffectCreateTemplate_Animation::PrepareCopy(SceneObject& copy)
{
    PlayClip(copy.Get<Animator>());
}

void SkillEffectCreateTemplate_Animation::PlayClip(Animator* animator) const
{
    if (!animator || !m_animationClip)
        return;
    if (!animator->Controller()) {
        animator->SetController(LoadedEffectAsset<AnimatorController>("Prefabs/Controller/VYRCharacterController"));
        animator->mode = ActorAnimationDriver::GetAnimatorUpdateMode(true);
    }

    const std::string_view slot = NameOf(m_animationState);
    if (animator->SlotNumber(slot) < 0)
        return;
    animator->SetClip(slot, m_animationClip);
    animator->Play(Ombrine::Tools::GetAnimationStateName(m_animationState));
    animator->Update(0);
}

void SkillEffectCreateTemplate_Animation::EndEffect()
{
    if (!m_endEffectDestroyTemplate)
        DestroyObject();
}

void SkillEffectCreateTemplate_Animation::Cancel()
{
    if (m_endEffectDestroyTemplate)
        DestroyObject();
}

void SkillEffectCreateTemplate_Animation::Release()
{
    SkillEffectCreateTemplate::Release();
    m_animationClip = nullptr;
}

// --- Nothing calls these yet ---

void SkillEffectCreateTemplate::SetSpeed(float speed)
{
    // What was given back may belong to another effect by now.
    if (!m_createdObject)
        return;
    if (m_createdAnimator)
        m_createdAnimator->now.speed = speed;
    for (ParticleSystem* particles : m_createdParticles)
        if (particles)
            particles->speed = speed;
}
