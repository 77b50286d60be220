#include "battle/skillfx/move/ObjectSkillMove.h"

#include "assets/AssetBundleManager.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/FrameToTime.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/skillfx/move/MoveSteps.h"
#include "battle/skillfx/object/SimpleCreateTemplate.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "core/ids/scenes.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "core/text/ToolsIds.h"
#include "core/time/SyncClock.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"

REGISTER(ObjectSkillMove);

void ObjectSkillMove::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
    m_simpleCreateTemplate = object->Get<SimpleCreateTemplate>();
    if (!m_moveObjectData || !Owner() || !Owner()->m_meshRoot)
        return;

    const std::string name = fmt::format("{}_{}_{}", m_moveObjectData->name, ObjectSkillMoveName, m_orderNumber);
    if (const Transform* shared = Owner()->m_meshRoot->FindBelow(name))
        m_moveObject = shared->object;
    else
        BuildHolder(name);
    FindAnimator();
}

void ObjectSkillMove::BuildHolder(const std::string& name)
{
    Actor* owner = Owner();
    m_moveObject = SceneObject::Create(name, owner->m_meshRoot);
    m_moveObjectInstance = Instantiate(m_moveObjectData, m_moveObject->transform);
    SetRendererLayer(m_moveObjectInstance);
    Ombrine::Tools::SetShadowMaterial(m_moveObjectInstance,
                                      InGameManager::Instance()->GetMaterial(StringDefine::CharacterMeshShadow));
    for (Renderer* renderer : m_moveObjectInstance->FindAllBelow<Renderer>(Which::All)) {
        if (renderer->object->layer == static_cast<int32_t>(GameDefine_Layer::Shadow))
            ActorMaterials::SetShadowMaterial(renderer);
        else
            owner->materials.AddIgnoreRenderer(renderer);
    }
    m_moveObject->SetActive(false);
    ApplyOwnerMaterials();
}

void ObjectSkillMove::FindAnimator()
{
    m_animator = m_moveObject->FindBelow<Animator>(Which::All);
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    if (!m_animator || m_animator->Controller() || !assets)
        return;
    if (auto* controller = assets->GetAsset<AnimatorController>("Prefabs/Controller/VYRCharacterController")) {
        m_animator->SetController(controller);
        m_animator->mode = Animator::Mode::Frame;
    }
}

void ObjectSkillMove::SetRendererLayer(SceneObject* shown) const
{
    const Transform* parent = transform->Parent();
    const auto cameras = (parent ? parent->object : object)->FindAllBelow<AnimationCamera>(Which::All);
    const bool hasOwnCamera =
        std::ranges::any_of(cameras, [](const AnimationCamera* camera) { return camera->camearaParentObjectOnly; });

    // An animation camera that sees only the fighter's own objects needs them on the layers that
    // AnimationCamera::Isolate gives the fighter.
    const GameDefine_Layer bodyLayer = hasOwnCamera ? GameDefine_Layer::Event : GameDefine_Layer::Character;
    const GameDefine_Layer shadowLayer = hasOwnCamera ? GameDefine_Layer::Default : GameDefine_Layer::Shadow;
    for (Renderer* renderer : shown->FindAllBelow<Renderer>(Which::All)) {
        const bool isShadow = StringExts::ContainsIgnoreCase(renderer->object->name, "shadow");
        renderer->receivesShadows = false;
        renderer->castsShadows = isShadow;
        renderer->object->layer = static_cast<int32_t>(isShadow ? shadowLayer : bodyLayer);
    }
}

void ObjectSkillMove::ApplyOwnerMaterials()
{
    if (ModelPreset* preset = m_isOwnerApplyMaterial ? Owner()->GetModelPreset() : nullptr)
        preset->SetMaterial(m_moveObject->transform);
}

void ObjectSkillMove::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    for (SkillMoveInfo& key : m_sSkillMoveInfoList)
        key.fNormalizedTime = FrameToTime(key.fFrame, animationFrame);
}

void ObjectSkillMove::PreLoad()
{
    if (!m_animator || !m_animationClip)
        return;
    m_moveObject->SetActive(true);
    m_animator->SetClip(Ombrine::Tools::GetAnimationStateName(m_animationState), m_animationClip);
    m_animator->Update(0);
    m_moveObject->SetActive(false);
}

void ObjectSkillMove::Run()
{
    SkillEffectBase::Run();
    m_skillMoveIndex = 0;
    m_lastPos = {};
}

void ObjectSkillMove::StartEffect()
{
    if (!Owner() || !m_moveObject)
        return;
    ApplyOwnerMaterials();
    m_moveObject->SetActive(true);

    // A start that is simulated again finds the holder detached already.
    Transform* holder = m_moveObject->transform;
    m_orgParent = holder->Parent() ? holder->Parent() : Owner()->m_meshRoot.Get();
    holder->SetParent(nullptr);
    holder->SetPosition(Owner()->position());
    holder->SetLocalScale({1, 1, 1});
    TurnWithOwner();

    animationName = Ombrine::Tools::GetAnimationStateName(m_animationState);
    if (m_animator && SyncClock::current->m_enableSync)
        m_animator->SetEnabled(false);
    PlayAnimation();
}

void ObjectSkillMove::PlayAnimation()
{
    if (!m_animator || !m_animationClip)
        return;
    m_animator->SetClip(animationName, m_animationClip);
    if (!m_animator->IsRunning())
        return;
    m_animator->Update(0);
    m_animator->Play(animationName);
}

void ObjectSkillMove::UpdateEffect(float animationTime)
{
    SkillEffectBase::UpdateEffect(animationTime);
    if (m_animator && m_animator->object->IsActiveInHierarchy()) {
        m_animator->Update(0);
        m_animator->Play(animationName, 0, animationTime);
    }
    if (!Owner() || !m_moveObject || FloatCompare::GreaterOrEqualTo(animationTime, 1))
        return;
    TurnWithOwner();
    MoveAlongKeys(animationTime);
}

void ObjectSkillMove::TurnWithOwner()
{
    const Transform* meshRoot = Owner()->m_meshRoot;
    m_moveObject->transform->SetRotation(Owner()->rotation());
    for (Transform* child : m_moveObject->transform->Children()) {
        child->SetLocalRotation(meshRoot->LocalRotation());
        child->SetLocalScale(meshRoot->LocalScale());
    }
}

void ObjectSkillMove::MoveAlongKeys(float animationTime)
{
    const auto step = MoveSteps::Advance<SkillMoveInfo>(
        m_sSkillMoveInfoList, &SkillMoveInfo::fNormalizedTime, m_skillMoveIndex, m_lastPos, animationTime,
        [&](const SkillMoveInfo& key, float progress) { return Owner()->TransformVector(key.vPos) * progress; });
    Transform* holder = m_moveObject->transform;
    if (step && (m_ignoreCheckWall || Ombrine::Tools::IsPlayableArea(holder->Position().x)))
        holder->SetPosition(holder->Position() + *step);
}

void ObjectSkillMove::EndEffect()
{
    SkillEffectBase::EndEffect();
    EndEffectImpl();
}

// Before the start and after the end, the holder may be in use by another effect, and is left to it.
void ObjectSkillMove::EndEffectEmpty()
{
    if (m_orgParent)
        HideHolder();
    if (m_simpleCreateTemplate)
        m_simpleCreateTemplate->Stop();
    SkillEffectBase::EndEffectEmpty();
}

void ObjectSkillMove::EndEffectImpl()
{
    if (m_moveObject && m_simpleCreateTemplate) {
        const std::string& nodeName = m_simpleCreateTemplate->m_target;
        Transform* node = nodeName.empty() ? nullptr : m_moveObject->transform->FindBelow(nodeName);
        m_simpleCreateTemplate->Run(node ? node : m_moveObject->transform);
    }
    HideHolder();
}

void ObjectSkillMove::HideHolder()
{
    if (!m_moveObject)
        return;
    if (m_orgParent)
        m_moveObject->transform->SetParent(std::exchange(m_orgParent, nullptr));
    m_moveObject->SetActive(false);
}

void ObjectSkillMove::Release()
{
    SkillEffectBase::Release();
    if (m_animator)
        m_animator->SetController(nullptr);
    m_animator = nullptr;
    m_animationClip = nullptr;
    Destroy(std::exchange(m_moveObjectInstance, nullptr));
    Destroy(std::exchange(m_moveObject, nullptr));
    m_orgParent = nullptr;
    m_moveObjectData = nullptr;
    m_sSkillMoveInfoList.clear();
    if (m_simpleCreateTemplate)
        m_simpleCreateTemplate->Release();
    m_simpleCreateTemplate = nullptr;
}
