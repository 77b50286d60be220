#include "battle/combat/hits/SkillImpactInfo.h"

#include "battle/combat/PreloadPool.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactSimple.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/traits/Traits.h"
#include "battle/skillfx/linked/SkillEffectLinkedSkill.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/math/ToolsSpace.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/scene/ToolsModels.h"
#include "core/text/ToolsIds.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Physics.h"

#include <tuple>

REGISTER(SkillImpactInfo);
REGISTER(SkillImpactSimple);

std::vector<Collider*> SkillImpactInfo::ImpactOverlapColliders;

// One test of a volume looks at no more colliders than this.
static constexpr size_t MostCandidates = 64;

namespace {
// Returns the actor that the collider hangs on, or else the owner of its projectile, or null.
const Actor* OwnerOfCandidate(const Collider& collider)
{
    if (const Actor* actor = collider.object->FindAbove<Actor>())
        return actor;
    const Projectile* projectile = collider.object->FindAbove<Projectile>();
    return projectile ? projectile->Owner() : nullptr;
}

// Projectiles come before the fighter, the oldest first. No two candidates have the same rank.
std::tuple<bool, int32_t, int32_t> RankOfCandidate(const Collider* collider)
{
    const Projectile* projectile = collider->object->FindAbove<Projectile>();
    if (!projectile)
        return {true, 0, 0};
    return {false, projectile->fireFrame, projectile->ID()};
}

int32_t ClashPriority(const Skill* skill, const Projectile* projectile)
{
    return (skill ? skill->ActiveSkillPriority() : 0) + (projectile ? projectile->m_priority : 0);
}

// Tells how a volume ranks against a projectile. `own` is null for a melee volume, which wins between equal skills.
DominantSkillType RankInClash(const Skill& skill, const Projectile* own, const Projectile& other)
{
    const DominantSkillType dominance = skill.CheckDominantSkill(other.GetSkill());
    if (dominance != DominantSkillType::Equal)
        return dominance;
    if (!own)
        return DominantSkillType::Up;
    const int32_t lead = ClashPriority(&skill, own) - ClashPriority(other.GetSkill(), &other);
    if (lead == 0)
        return DominantSkillType::Equal;
    return lead > 0 ? DominantSkillType::Up : DominantSkillType::Down;
}
} // namespace

void SkillImpactInfo::OnCreated()
{
    SkillEffectBase::OnCreated();
    IsPreLoad = true;
    m_lastSkillImpactInfo = false;

    // A volume on a projectile's own object must not move the projectile.
    if (!object->Get<::Projectile>())
        transform->ResetLocal();

    if (IsPeriodicImpact()) {
        m_state.totalRepeateCount = m_isResetCollidedList ? m_nRepeatCount : -1;
        m_state.totalHitCount = m_isResetCollidedList ? 1 : m_nRepeatCount;
    }
}

void SkillImpactInfo::OnDestroyed()
{
    SkillEffectBase::OnDestroyed();
    ReturnRingBuffer();
}

void SkillImpactInfo::OnTemplateRead()
{
    if (m_hitDelayType == DelayType::CharacterAnimationGraph)
        return;
    m_attackerHitDelayList.clear();
    m_defenderHitDelayList.clear();
}

void SkillImpactInfo::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    SetTableData();
}

void SkillImpactInfo::JoinSkill(Skill& skill)
{
    skill.InitializeImpact(this);
}

void SkillImpactInfo::PreLoad()
{
    ImpactOverlapColliders.reserve(MostCandidates);
    if (IsBox(m_type))
        thisCollider();

    // A follow-up's own volume may name that follow-up again, so it gets its box and no more.
    PreloadPool(m_SkillAdditionImpact, PreloadCount::SkillEffect, [](SceneObject& followUp) {
        if (SkillImpactInfo* volume = followUp.FindBelow<SkillImpactInfo>(Which::All))
            volume->thisCollider();
    });
    if (!m_isHitEffect)
        return;
    for (SceneObject* effect : {m_hitEffect, m_inverseHitEffect, m_secondHitEffect})
        PreloadPool(effect, PreloadCount::Spark);
}

void SkillImpactInfo::Release()
{
    SkillEffectBase::Release();
    if (Projectile)
        Projectile->RemoveProjectileIgnoreDestroyEffect();
    Projectile = nullptr;
    MainTarget = nullptr;
}

// What the last cast left differs between the clients of a duel when a rollback took that cast back.
void SkillImpactInfo::Run()
{
    m_state.isHited = false;
    m_state.catchedDirty = false;
    m_state.calcLocalOffset = {};
    if (m_collider)
        m_collider->center = {};
    SkillEffectBase::Run();
}

void SkillImpactInfo::Reset()
{
    SkillEffectBase::Reset();
    ResetCollidedList();
    if (IsPeriodicImpact()) {
        m_state.isHited = false;
        m_state.deltaTime = 0;
        m_state.deltaIntervalTime = 0;
        m_state.currRepeatCount = 0;
        m_state.durationRepeatCount = 0;
        m_state.cachedWorking = m_isWorking;
        CalculateLocalOffset();
    }
    if (!Projectile)
        Projectile = object->FindAbove<::Projectile>();
}

void SkillImpactInfo::ResetForReuse()
{
    if (!m_authoredFlags)
        m_authoredFlags = {true, m_isBlockDodge, true, m_isBreakDefense, true, m_isCheckProjectileCollision};
    m_authoredFlags->Apply(this);
    m_state.isHited = false;
    m_state.catchedDirty = false;
    m_state.calcLocalOffset = {};
    ResetCollidedList();
    if (m_collider)
        thisCollider();
    IsProjectileMaxModeImpact = false;
    IsCollisionCheckAtImpactPosition = false;
    ReturnRingBuffer();
}

void SkillImpactInfo::StartEffect()
{
    m_state.isHited = false;
    CalculateLocalOffset();
    if (m_lastSkillImpactInfo && GetSkill())
        GetSkill()->SetLastSkillImpactInfo(true);
    HandOverFreeze();
    if (!CheckImpact(pivot()) && m_isNecessary)
        CancelAfterMiss();
}

// The opponent stands frozen while a special move winds up, and must be able to react to its hits.
void SkillImpactInfo::HandOverFreeze()
{
    Actor* owner = Owner();
    const Skill* skill = owner ? owner->currentSkill() : nullptr;
    if (!skill || !skill->isCasting() || dynamic_cast<SkillEffectLinkedSkill*>(this))
        return;
    Actor* target = owner->Target();
    if (!target || !target->HasCondition(ActorConditions::Freeze))
        return;

    for (IOnFreezeState* trait : target->traits().WithInterface<IOnFreezeState>()) {
        if (skill->IsUltimateSkill())
            trait->TransitionFreeze(target);
        else if (skill->IsFinishSkill() || skill->activeSkillType() == ActiveSkillType::MaxModeSkill)
            trait->ReleaseFreeze(target);
    }
}

void SkillImpactInfo::CancelAfterMiss()
{
    Actor* owner = Owner();
    Skill* skill = GetSkill();
    if (!owner || !owner->currentSkill() || !skill || owner->m_isRemoted)
        return;
    skill->CancelSkill(false, false);
    if (const Skill::Action* action = skill->currentAction(); action && owner->animationDriver)
        owner->animationDriver->PlayAnimation(Ombrine::Tools::GetAnimationStateName(action->m_endAnimation));
}

void SkillImpactInfo::UpdateEffect()
{
    if (IsPeriodicImpact())
        UpdatePeriodicImpact(pivot());
}

void SkillImpactInfo::EndEffect()
{
    SkillEffectBase::EndEffect();
    EndAdditionImpact();
}

void SkillImpactInfo::Serialize()
{
    m_state.colliderCenter = m_collider ? m_collider->center : Vec3{};
    SkillEffectBase::Serialize();
}

void SkillImpactInfo::DeSerialize()
{
    if (!RestoreStates())
        return;
    if (!object->Get<::Projectile>())
        transform->SetLocalRotation({});
    if (m_collider)
        m_collider->center = m_state.colliderCenter;
}

void SkillImpactInfo::FindBone()
{
    if (Actor* owner = Owner())
        m_zoomTarget = Ombrine::Tools::FindBone(m_bone, owner->transform);
}

bool SkillImpactInfo::CheckImpact(Vec3 position)
{
    return IsPeriodicImpact() ? UpdatePeriodicImpact(position) : BaseCheckImpact(position);
}

bool SkillImpactInfo::BaseCheckImpact(Vec3 position)
{
    InGameManager::Instance()->RefreshCollider();
    const bool hasHit = IsBox(m_type) && CheckImpactBox(position);
    EndAdditionImpact();
    return hasHit;
}

bool SkillImpactInfo::CheckImpactBox(Vec3 /*position*/)
{
    ImpactOverlapColliders.clear();
    CollectOverlapImpact();
    SortCollider();

    // A hit may cast a skill whose volume tests at once, so the shared list is given up before the first one.
    FixedList<Ref<Collider>, MostCandidates> candidates;
    for (Collider* collider : ImpactOverlapColliders)
        candidates.push_back(collider);
    ImpactOverlapColliders.clear();

    bool hasHit = false;
    for (const Collider* candidate : candidates) {
        if (!candidate || !Ombrine::Tools::IsIntersectsBound(candidate->WorldBounds(), thisCollider()->WorldBounds()))
            continue;
        if (ProcessImpact(candidate->transform)) {
            hasHit = true;
            m_state.isHited = true;
        }
    }
    return hasHit;
}

void SkillImpactInfo::CollectOverlapImpact()
{
    const Bounds box = thisCollider()->WorldBounds();
    const auto collect = [&](Collider* collider) {
        if (collider && Ombrine::Tools::IsIntersectsBound(collider->WorldBounds(), box))
            ImpactOverlapColliders.push_back(collider);
    };

    if (Actor* owner = Owner(); owner && owner->Target())
        collect(owner->Target()->ActorCollider());
    for (const ::Projectile* projectile : ProjectileManager::Instance()->projectiles())
        if (projectile && projectile->impactInfo())
            collect(projectile->impactInfo()->thisCollider());
}

void SkillImpactInfo::SortCollider()
{
    const int64_t ownID = Owner() ? Owner()->entityID() : 0;
    std::erase_if(ImpactOverlapColliders, [ownID](const Collider* collider) {
        const Actor* owner = OwnerOfCandidate(*collider);
        return !owner || owner->entityID() == ownID;
    });
    std::ranges::sort(ImpactOverlapColliders, {}, RankOfCandidate);
}

bool SkillImpactInfo::ProcessImpact(Transform* colliderTransform)
{
    if (CheckProjectileCollision(colliderTransform))
        return false;
    Actor* target = Ombrine::Tools::FindInParents<Actor>(colliderTransform);
    if (!ProcessHit(target))
        return false;
    DeliverHit(target);
    ProcessAdditionSkillImpact(target);
    return true;
}

void SkillImpactInfo::DeliverHit(Actor* target)
{
    if (!onHit)
        return;
    m_state.collidedList.push_back(target->object.Get());
    onHit(target, GetSkill(), this);
}

bool SkillImpactInfo::ProcessHit(BaseEntity* target)
{
    auto* actor = dynamic_cast<Actor*>(target);
    if (!actor || actor->IsDontTargetState())
        return false;
    const bool isFriend = CheckAlliedUserInfo(target) || (Owner() && Owner()->IsAllied(target));
    if (assignAttackTargetGroup ? !CheckTargetGroup(target) : isFriend)
        return false;

    // Only a down attack reaches an invincible fighter, and only while they lie still.
    if (actor->IsInvincible()) {
        const bool isRolling = actor->battle && actor->battle->IsEmergencyRoll();
        const bool isDown = actor->animationDriver && actor->animationDriver->IsDown();
        if (isRolling || !m_isAvailableDownAttack || !isDown)
            return false;
    }
    return !CheckCollided(actor->object);
}

bool SkillImpactInfo::CheckTargetGroup(BaseEntity* target) const
{
    return dynamic_cast<Character*>(target) &&
           std::ranges::count(targetGroups, AssignAttarckTargetGroup::AssignAttarckTargetGroup_Player) > 0;
}

bool SkillImpactInfo::CheckAlliedUserInfo(BaseEntity* target) const
{
    return target && Owner() && target->entityID() == Owner()->entityID();
}

bool SkillImpactInfo::CheckCollided(SceneObject* target) const
{
    const auto hits = std::count(m_state.collidedList.begin(), m_state.collidedList.end(), target);
    if (!IsPeriodicImpact() || m_isKeepDurationAtHit)
        return hits > 0;

    // Hits beyond the list's room couldn't be counted, and would never end.
    return hits >= std::min(m_state.totalHitCount, SKillImpactMemento::MaxCollided);
}

bool SkillImpactInfo::CheckProjectileCollision(Transform* colliderTransform)
{
    const Skill* skill = GetSkill();
    ::Projectile* own = IsProjectileImpact ? Projectile.Get() : nullptr;
    if (!skill || (!own && !m_isCheckProjectileCollision))
        return false;
    ::Projectile* other = Ombrine::Tools::FindInParents<::Projectile>(colliderTransform);
    if (!other || !other->IsFired() || (Owner() && Owner()->IsAllied(other->Owner())))
        return false;

    const Vec3 ownPosition = own ? own->transform->Position() : Vec3{};
    const Vec3 otherPosition = other->transform->Position();
    const DominantSkillType rank = RankInClash(*skill, own, *other);
    if (rank == DominantSkillType::Up || rank == DominantSkillType::Equal)
        CheckProjectileCollisionDestroy(own, other, ownPosition);
    if (rank == DominantSkillType::Down || rank == DominantSkillType::Equal)
        CheckProjectileCollisionDestroy(other, own, otherPosition);
    return true;
}

void SkillImpactInfo::CheckProjectileCollisionDestroy(::Projectile* winner, ::Projectile* loser, Vec3 winnerPosition)
{
    if (!loser)
        return;
    loser->ShowCollisionProjectileEffect(winner && !m_isCheckProjectileCollision ? winnerPosition : Vec3{});
    loser->RemoveProjectile();
}

void SkillImpactInfo::ProcessAdditionSkillImpact(Actor* target)
{
    if (!target)
        return;
    SkillAdditionImpact* held = target->SkillAdditionImpactEffect();
    if (!m_SkillAdditionImpact) {
        // A follow-up outlasts only further hits of its own skill.
        if (held && (held->Attacker != Owner() || (held->OwnerSkill() && held->OwnerSkill() != GetSkill())))
            held->EndSkillAdditionImpact();
        return;
    }

    SceneObject* copy = ObjectPoolManager::GetSceneObject(m_SkillAdditionImpact);
    SkillAdditionImpact* followUp = copy ? copy->Get<SkillAdditionImpact>() : nullptr;
    if (held)
        held->EndSkillAdditionImpact();
    target->SetSkillAdditionImpactEffect(followUp);
    if (!followUp)
        return ObjectPoolManager::ReturnSceneObject(copy);
    followUp->InitData(target, Owner(), GetSkill(), m_effectIndex, GetSkill() ? GetSkill()->hitCallback : nullptr);
}

void SkillImpactInfo::EndAdditionImpact()
{
    if (m_additionImpact)
        m_additionImpact->EndSkillAdditionImpact();
}

bool SkillImpactInfo::ContainsTargetLayer(int32_t layer) const
{
    return static_cast<uint32_t>(m_targetLayer) >> (layer & 31) & 1;
}

BoxCollider* SkillImpactInfo::thisCollider()
{
    if (!m_collider) {
        m_collider = object->GetOrAdd<BoxCollider>();
        m_collider->isTrigger = true;
    }
    m_collider->size = m_boxSize;
    m_collider->center = m_state.calcLocalOffset;
    if (m_isApplyInvertDirection && Owner() && Owner()->GetDirection() == Movement_Direction::Left)
        m_collider->center.x = -m_collider->center.x;
    return m_collider;
}

// The root is looked up each time, because pooled volumes change hands.
Transform* SkillImpactInfo::ImpactRoot()
{
    if (const Ref<Actor> actor = object->FindAbove<Actor>())
        return actor->transform;
    ::Projectile* projectile = object->FindAbove<::Projectile>();
    return projectile ? projectile->DirectionTrasnform() : nullptr;
}

// --- Nothing calls these yet ---

bool SkillImpactInfo::IsProjectileCollider(Collider* collider)
{
    return collider && collider->object->FindAbove<::Projectile>();
}

bool SkillImpactInfo::IsActorCollider(Collider* collider)
{
    return collider && collider->object->FindAbove<Actor>();
}
