#include "battle/combat/hits/CatchActor.h"

#include "app/messages/MessageDispatcher.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/snapshots/References.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"

namespace {
CatchMemento::Pose PoseOfNode(const Transform* node)
{
    if (!node)
        return {};
    return {node->LocalPosition(), node->LocalRotation(), node->LocalScale()};
}

void RestoreNode(Transform* node, const CatchMemento::Pose& pose)
{
    if (!node)
        return;
    node->SetLocalPosition(pose.position);
    node->SetLocalRotation(pose.rotation);
    node->SetLocalScale(pose.scale);
}

// An axis with scale 0 counts as 1.
Vec3 InverseOfScale(Vec3 scale)
{
    const auto inverse = [](float value) { return value == 0 ? 1 : 1 / value; };
    return {inverse(scale.x), inverse(scale.y), inverse(scale.z)};
}

void PlayGrabReaction(Actor& victim, SkillImpactInfo_ReactionType reaction)
{
    if (victim.animationDriver)
        victim.animationDriver->OnStun(static_cast<AnimationState>(reaction));
}

// Takes the sideways root motion out of the victim's body, which would shift the grip.
void CentreBody(const Actor& victim)
{
    const Transform* node = victim.transform->FindBelow(StringDefine::ActorTranslate);
    if (!node || node->Children().empty())
        return;
    Transform* body = node->Children().front();
    body->SetLocalPosition({0, 0, body->LocalPosition().z});
}
} // namespace

CatchActor::CatchActor(Actor* owner) : m_owner(owner)
{
    CreateNodes();
    CreateAnimator();
}

void CatchActor::CreateNodes()
{
    m_catchRoot = m_owner->transform->FindBelow(RootNode);
    m_attachCatchRoot = SceneObject::Create("AttachCatchRoot", m_owner->transform)->transform;
    if (m_catchRoot) {
        m_catchRoot->SetParent(m_attachCatchRoot);
        m_boneCatch = m_catchRoot->FindBelow(ChildNode);
        m_attachNode = m_catchRoot->FindBelow(AttachNode);
        return;
    }
    m_catchRoot = SceneObject::Create(std::string(RootNode), m_attachCatchRoot)->transform;
    m_boneCatch = SceneObject::Create(std::string(ChildNode), m_catchRoot)->transform;
    m_attachNode = SceneObject::Create(std::string(AttachNode), m_boneCatch)->transform;
}

void CatchActor::CreateAnimator()
{
    m_animator = m_catchRoot->object->GetOrAdd<Animator>();
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    if (!m_animator->Controller() && assets)
        m_animator->SetController(assets->GetAsset<AnimatorController>("Prefabs/Controller/CatchSkill"));

    // The first question makes the list of references, which a step of the fight must not.
    RefersTo(nullptr);
}

bool CatchActor::RefersTo(const Object* object) const
{
    return ::RefersTo(m_state, object);
}

void CatchActor::Release()
{
    // The victim would be destroyed with the nodes.
    if (target()) {
        HoldFighters(false);
        ReturnTargetToParent();
    }
    if (m_attachCatchRoot)
        Destroy(m_attachCatchRoot->object);
    m_owner = nullptr;
    m_attachNode = nullptr;
    m_animator = nullptr;
    m_state = {};
}

void CatchActor::Attach(Actor* target, SkillImpactCatch* impact)
{
    if (impact)
        Attach(target, impact->m_attachTargetNodeName, impact);
}

void CatchActor::Attach(Actor* target, std::string_view nodeName, SkillImpactCatch* impact)
{
    if (!m_attachNode || !target || !impact)
        return;
    ResetNodes();
    const Transform* grip = nodeName.empty() ? nullptr : target->transform->FindBelow(nodeName);
    if (!grip)
        grip = target->transform->FindBelow("Bip001 Spine");
    if (!grip)
        return;

    m_state.target = target;
    m_state.impactCatch = impact;
    m_state.prevReaction = impact->m_catchedReaction;
    PlayGrabReaction(*target, impact->m_catchedReaction);
    m_state.m_lastParent = target->transform->Parent();
    m_state.m_lastPosition = target->position();
    m_state.m_lastRotation = target->rotation();
    m_state.m_lastScale = target->transform->LocalScale();

    m_state.isCatched = true;
    if (target->movement)
        target->movement->ResetForce();
    HoldFighters(true);
    CentreBody(*target);
    HangOnAttachNode(*grip, impact->m_isInvert);
    target->SetCondition(ActorConditions::Catched);

    m_state.normalizeTime = 0;
    if (impact->m_catchAnimationClip) {
        ChangeAnimationClip(impact->m_catchAnimationClip);
        Play();
    }
    ShowCatchEffect(*impact);
    if (Movement* movement = m_owner->movement) {
        m_state.prevActiveCollider = movement->activeCollider();
        movement->ActiveCollider(false);
    }
}

void CatchActor::ResetNodes()
{
    for (Transform* node : {m_attachCatchRoot, m_catchRoot, m_boneCatch, m_attachNode})
        if (node)
            node->ResetLocal();
}

// The victim keeps their size, and their grip node comes to lie on the attach node.
void CatchActor::HangOnAttachNode(const Transform& grip, bool isInvert)
{
    m_state.direction = m_owner->currentDir();
    const bool facesLeft = m_state.direction == Movement_Direction::Left;
    m_state.m_nodeOffset = target()->position() - grip.Position();
    if (facesLeft) {
        m_state.m_nodeOffset.x = -m_state.m_nodeOffset.x;
        m_state.m_nodeOffset.z = -m_state.m_nodeOffset.z;
    }

    const Vec3 inverseScale = InverseOfScale(m_owner->transform->LocalScale());
    m_attachNode->SetLocalScale(inverseScale);
    Transform* victim = target()->transform;
    victim->SetParent(m_attachNode);
    victim->SetLocalPosition(m_state.m_nodeOffset);
    victim->SetLocalRotation(Movement::RotationLeft);
    if (!facesLeft)
        return;

    m_attachCatchRoot->SetLocalRotation(Movement::RootRotationInvert);
    m_attachCatchRoot->SetLocalScale(Movement::ScaleInvert);
    if (!isInvert) {
        m_attachNode->SetLocalRotation(Quat::Euler(0, 0, 180));
        m_attachNode->SetLocalScale(-inverseScale);
    }
}

void CatchActor::ShowCatchEffect(const SkillImpactCatch& impact) const
{
    SceneObject* effect = ShownEffects::Show(impact.m_catchedEffect);
    if (!effect)
        return;
    effect->transform->ResetLocal();
    effect->transform->SetPosition(m_owner->position() + m_owner->TransformVector(impact.m_catchedEffectLocalOffset));
}

void CatchActor::HoldFighters(bool isHeld)
{
    if (m_owner)
        m_owner->SetHoldAnyUpdate(isHeld);
    target()->SetHoldAnyUpdate(isHeld);
    if (target()->movement)
        target()->movement->SetEnabled(!isHeld);
}

void CatchActor::PrepareFor(AnimationClip* clip)
{
    if (!m_animator || !m_attachNode)
        return;
    AnimationClip* held = m_animator->Clip(State);
    m_animator->SetClip(State, clip);
    m_animator->SetClip(State, held);

    // The node keeps the room for a child.
    DestroyNow(SceneObject::Create("Victim", m_attachNode));
}

void CatchActor::ChangeAnimationClip(AnimationClip* clip)
{
    m_state.clip = clip;
    if (m_animator)
        m_animator->SetClip(State, clip);
}

void CatchActor::Play()
{
    if (m_animator)
        m_animator->Play(State);
}

// The nodes take each time one frame after it was reached.
void CatchActor::LocalUpdate()
{
    if (!m_state.isCatched || !m_animator || !m_owner)
        return;
    const ActorAnimationDriver* driver = m_owner->animationDriver;
    const Animator* leader = driver ? driver->animator() : nullptr;
    if (leader)
        m_animator->now.speed = leader->now.speed;
    const float dt = !driver || driver->IsNormalUpdate() ? Time::deltaTime() : Time::unscaledDeltaTime();

    m_animator->Update(0);
    if (m_state.clip && m_state.clip->length > 0)
        m_state.normalizeTime += dt * m_animator->now.speed / m_state.clip->length;
    m_animator->Play(State, 0, m_state.normalizeTime);
    if (target() && ImpactCatch())
        AnimateTarget();
}

void CatchActor::AnimateTarget()
{
    const SkillImpactCatch& impact = *ImpactCatch();
    const SkillImpactInfo_ReactionType reaction = impact.GetGrabType(m_state.normalizeTime);
    if (std::exchange(m_state.prevReaction, reaction) != reaction)
        PlayGrabReaction(*target(), reaction);

    ActorAnimationDriver* driver = target()->animationDriver;
    if (!driver || !impact.m_stopAnimation)
        return;
    if (FloatCompare::LessOrEqualTo(impact.m_stopAnimationRatio, driver->GetCurrentNormalizedTime(0))) {
        driver->SetSpeedDirectly(0);
        target()->HoldAnimationSpeed(true);
    }
}

void CatchActor::Detach(SkillImpactInfo_ReactionType /*reaction*/)
{
    Actor* victim = target();
    if (!m_attachNode || !victim || !m_owner)
        return;
    m_state.isCatched = false;
    if (ImpactCatch() && ImpactCatch()->m_stopAnimation)
        ReleaseAnimationSpeed();
    ReturnTargetToParent();
    if (victim->movement) {
        const Vec3 landing = LandingPoint();
        victim->movement->TrySetPosition(landing);
        victim->movement->SetLastPosition(landing);
    }

    HoldFighters(false);
    victim->RemoveCondition(ActorConditions::Catched);
    if (victim->animationDriver) {
        victim->animationDriver->SetBool(AnimatorFlag::Stun, false);
        victim->animationDriver->RestoreStunAnimation(false);
    }
    m_attachCatchRoot->ResetLocal();
    if (m_owner->movement)
        m_owner->movement->ActiveCollider(m_state.prevActiveCollider);

    MessageDispatcher::DispatchMessage(0, victim->entityID(), TelegramMessage::Actor::GoDamaged, 0);
    m_state.target = nullptr;
    m_state.m_lastParent = nullptr;
    m_state.impactCatch = nullptr;
}

void CatchActor::ReturnTargetToParent()
{
    Transform* victim = target()->transform;
    victim->SetParent(m_state.m_lastParent);
    victim->SetRotation(m_state.m_lastRotation);
    victim->SetLocalScale(m_state.m_lastScale);
}

void CatchActor::ReleaseAnimationSpeed()
{
    target()->HoldAnimationSpeed(false);
    if (target()->animationDriver)
        target()->animationDriver->RefreshSpeed();
}

// The victim lands on the ground unless they are held well above it.
Vec3 CatchActor::LandingPoint() const
{
    const Vec3 grabber = m_owner->position();
    Vec3 point = m_attachNode->Position();
    if (FloatCompare::LessOrEqualTo(std::abs(point.x - grabber.x), 0.2f))
        point.x = grabber.x + m_owner->TransformVector(DetachTargetOffset).x;
    if (m_owner->movement && m_owner->movement->m_isFixedAxisZ)
        point.z = grabber.z;
    point.y = std::max(point.y + m_state.m_nodeOffset.y, 0.0f) + HeightOffset;
    if (FloatCompare::LessThan(point.y, 1))
        point.y = 0;
    return point;
}

void CatchActor::InitializeInputKeySync()
{
    if (!m_animator)
        return;
    m_animator->mode = Animator::Mode::Frame;
    m_animator->SetEnabled(false);
}

void CatchActor::CreateMemento(CatchMemento& memento) const
{
    memento = m_state;
    memento.isCatched = target();
    memento.animatorLayer = m_animator ? m_animator->now.layers[0] : Animator::Layer{};
    memento.attachCatchRoot = PoseOfNode(m_attachCatchRoot);
    memento.catchRoot = PoseOfNode(m_catchRoot);
    memento.boneCatch = PoseOfNode(m_boneCatch);
    memento.attachNode = PoseOfNode(m_attachNode);
    memento.targetPose = PoseOfNode(target() ? target()->transform : nullptr);
}

void CatchActor::SetMementoPost(const CatchMemento& memento)
{
    if (memento.isCatched || !target())
        return;
    HoldFighters(false);
    ReturnTargetToParent();
    ReleaseAnimationSpeed();
    m_state.isCatched = false;
    m_state.target = nullptr;
}

void CatchActor::SetMemento(const CatchMemento& memento)
{
    SetMementoPost(memento);
    m_state = memento;
    ChangeAnimationClip(memento.clip);
    if (m_animator)
        m_animator->now.layers[0] = memento.animatorLayer;
    RestoreNode(m_attachCatchRoot, memento.attachCatchRoot);
    RestoreNode(m_catchRoot, memento.catchRoot);
    RestoreNode(m_boneCatch, memento.boneCatch);
    RestoreNode(m_attachNode, memento.attachNode);
    if (!memento.isCatched || !target())
        return;

    // Whether the two are held stands in their own snapshots: an effect may have freed one of them since.
    target()->transform->SetParent(m_attachNode, Keep::Local);
    RestoreNode(target()->transform, memento.targetPose);
}

// --- Nothing calls these yet ---

void CatchActor::SetUpdateMode(bool isSync)
{
    if (m_animator)
        m_animator->mode = ActorAnimationDriver::GetAnimatorUpdateMode(isSync);
}

void CatchActor::RestoreAnimtor()
{
    if (m_animator)
        m_animator->SetEnabled(true);
}
