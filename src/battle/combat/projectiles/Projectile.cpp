#include "battle/combat/projectiles/Projectile.h"

#include "app/services/GameDefine.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "battle/skillfx/projectile/SkillEffectThrowProjectile.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/scene/ToolsModels.h"
#include "core/text/StringDefine.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/base/Assert.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"

REGISTER(Projectile);
REGISTER(Projectile_V2);

// A thrown projectile is set up before its first activation, so this can't wait for OnCreated.
void Projectile::FindParts()
{
    if (std::exchange(m_hasParts, true))
        return;
    transform->SetPosition({});
    m_movement = object->Get<ProjectileMovement>();
    if (!m_skillEffectEvent)
        m_skillEffectEvent = object->Get<SkillEffectEvent>();
    if (SkillImpactInfo* impact = impactInfo(); impact && impact->m_isHitCounterImpact)
        impact->m_targetLayer |= LayersOf({StringDefine::Layer_SkillImpactCounter});
}

void Projectile::OnDestroyed()
{
    DestroyIndicator();
    ReturnRings();
    Destroy(m_followUpHolder);
    if (m_directionTransform)
        Destroy(m_directionTransform->object);
}

SkillImpactInfo* Projectile::impactInfo() const
{
    if (!m_impact)
        m_impact = object->FindBelow<SkillImpactInfo>(Which::All);
    return m_impact;
}

bool Projectile::PeriodicImpact() const
{
    return impactInfo() && m_impact->IsPeriodicImpact();
}

Transform* Projectile::DirectionTrasnform()
{
    if (!m_directionTransform)
        m_directionTransform = SceneObject::Create(object->name + "_" + DirectionSceneObjectName)->transform;
    return m_directionTransform;
}

void Projectile::PrepareForLaunch(Type type)
{
    FindParts();
    DirectionTrasnform();
    PrepareEffects();
    if (m_impact)
        m_impact->thisCollider();
    if (type != Type::Fire)
        return;
    if (m_impact)
        AddSphereCollider();
    if (Material* shadow = InGameManager::Instance()->FindMaterial(StringDefine::CharacterMeshShadow))
        Ombrine::Tools::SetShadowMaterial(object, shadow);
    if (m_isFollowTarget)
        m_moveToTarget = object->GetOrAdd<ProjectileMoveToTarget>();
}

void Projectile::ResetForReuse()
{
    FindParts();
    m_state = ProjectileEntityMemento{};
    lastNamedFrame = 0;
    m_timer.Stop();
    FireProjectile = nullptr;
    ThrowProjectile = nullptr;
    m_attachTarget = nullptr;
    UseAttach = false;
    EndCheck = false;
    if (m_impact)
        m_impact->ResetForReuse();
    if (m_moveToTarget)
        m_moveToTarget->Reset();
    if (m_movement) {
        m_movement->SetEnabled(true);
        m_movement->m_flight = ProjectileEntityMovementMemento{};
        m_movement->SetDurationTime(m_durationTime);
    }
}

void Projectile::BindToSkill(const SkillEffectProjectile& effect)
{
    FindParts();
    m_currentSkill = effect.GetSkill();
    m_linkedSkill = m_currentSkill->m_linkedSkill.Get();
    m_owner = m_currentSkill->Owner();
    m_projectileDirection = m_owner->currentDir();
    m_enableLinkedSkill = effect.m_enableLinkedSkill;
    m_penetrate = effect.m_isPenetrate;

    m_state.isFired = true;
    m_state.isHold = false;
    m_state.firedLinkedSkill = false;
    m_state.activeDestroyProjectile = true;
    m_indicatorPosition.reset();
    m_state.indicatorCurrentTime = 0;
    m_state.indicatorLifeTime = effect.m_effecLifeTime;
    if (m_impact) {
        m_impact->SetOwner(m_owner);
        m_impact->SetSkill(m_currentSkill);
        m_impact->IsProjectileImpact = true;
        m_impact->IsProjectileMaxModeImpact = m_owner->HasCondition(ActorConditions::MaxMode);
    }
}

void Projectile::JoinBattle()
{
    ASSERT(m_state.deactiveFrame == 0, "a projectile that has flown before needs ResetForReuse");
    m_state.deactiveFrame = 0;
    fireFrame = SyncClock::current->m_currentFrame;
    ProjectileManager::Instance()->AddProjectile(this);
    if (m_owner->battle)
        m_owner->battle->AddProjectile(this);
    SetSkillProjectile();
}

void Projectile::ArmImpact(const SkillEffectProjectile& effect)
{
    if (!m_impact)
        return;
    const Projectile* original = effect.GetProjectile();
    m_impact->m_effectIndex = original ? m_currentSkill->FindEffectIndex(original->impactInfo()) : -1;
    m_impact->onHit = m_currentSkill->hitCallback;
    m_impact->Reset();

    // Reflections find the projectile by its box, so that must be there from the first frame.
    m_impact->thisCollider();
}

void Projectile::StartMovement(float speed, bool isCheckWall)
{
    m_originSpeed = speed;
    m_movement->SetSpeed(speed);
    m_movement->SetCheckWallData(isCheckWall, m_impact ? m_impact->radius() : 0);
    if (m_owner->movement)
        m_movement->SetWallLayer(m_owner->movement->wallLayer());
}

void Projectile::InitFire(SkillEffectFireProjectile* effect, bool destroyProjectile, Vec3 targetPos,
                          Quat createRotation)
{
    BindToSkill(*effect);
    FireProjectile = effect;
    shot = effect->GetShot();
    m_type = Type::Fire;

    const Vec3 forward = m_owner->TransformDirection(shot.direction);
    const bool isRotated = shot.isRotated && !Ombrine::Tools::IsZero(forward);
    const Quat rotation = isRotated ? Quat::Look(forward) : Quat{};
    if (Ombrine::Tools::IsZero(forward))
        DirectionTrasnform()->SetRotation(createRotation);
    else
        DirectionTrasnform()->SetRotation(isRotated ? rotation : m_owner->rotation());

    m_startPos = StartPosition(*effect, destroyProjectile, targetPos);
    transform->SetPosition(m_startPos);
    if (m_movement) {
        m_movement->SetDurationTime(m_durationTime);
        m_movement->SetRotation(rotation);
        m_movement->SetInputWorld(forward);
        StartMovement(shot.speed, m_isCheckWall || m_checkWallDestroy);
    }
    if (m_impact)
        AddSphereCollider();
}

void Projectile::AddSphereCollider()
{
    if (!SkillImpactInfo::IsSphere(m_impact->m_type))
        return;
    SphereCollider* sphere = m_impact->object->GetOrAdd<SphereCollider>();
    sphere->center = m_impact->m_localOffset;
    sphere->radius = m_impact->m_radius;
    sphere->isTrigger = true;
}

Vec3 Projectile::StartPosition(const SkillEffectFireProjectile& effect, bool isFollowUp, Vec3 targetPos) const
{
    if (!isFollowUp) {
        const Vec3 muzzle = effect.transform->PointToWorld(effect.m_localOffset);
        return CalculateTargetPos(effect, Ombrine::Tools::IsZero(effect.FirePosition) ? muzzle : effect.FirePosition);
    }
    const bool isAimed = effect.m_isApplyCreateTargetPosToDestroyProjectile && m_owner->Target();
    return isAimed || Ombrine::Tools::IsZero(targetPos) || m_checkWallDestroy ? CalculateTargetPos(effect, targetPos)
                                                                              : targetPos;
}

Vec3 Projectile::CalculateTargetPos(const SkillEffectFireProjectile& effect, Vec3 start) const
{
    if (!effect.m_isCreateTargetPos) {
        // A start behind a wall would end the projectile at once.
        if (m_checkWallDestroy && !Ombrine::Tools::IsPlayableArea(start.x)) {
            const Vec3 way = Normalize(Scale(start - m_owner->position(), {1, 0, 1}));
            start.x = way.x < 0 ? GameDefine::RightWallPosition : GameDefine::LeftWallPosition;
        }
        return start;
    }

    if (const SetTargetPosition* marked = m_currentSkill->SkillTargetPosition())
        start = marked->TargetPosition() + effect.m_localOffset;
    else if (m_owner->Target())
        start = m_owner->Target()->position() + effect.m_localOffset;
    else if (m_owner->LookAlwaysTarget())
        start = m_owner->LookAlwaysTarget()->position() + effect.m_localOffset;
    else
        start = m_owner->position() + m_owner->TransformDirection(effect.m_defaultLocalOffset);
    if (effect.m_isIgnoreHeight)
        start.y = 0;
    return start;
}

void Projectile::Fire(SkillEffectFireProjectile* effect, bool destroyProjectile, Vec3 targetPos, Quat createRotation)
{
    m_state.targetIds = {};
    m_state.criticalHitTargetIds = {};
    InitFire(effect, destroyProjectile, targetPos, createRotation);
    if (!destroyProjectile)
        CheckRemoveSkillProjectiles();
    if (SyncClock::current->m_enableSync)
        Random::Battle.Seed(SyncClock::current->m_currentFrame);
    JoinBattle();
    ArmImpact(*effect);
    if (effect->m_randomPosition)
        CreateFireIndicator(Scale(m_startPos - effect->m_localOffset, {1, 0, 1}));
    if (FloatCompare::GreaterThan(m_durationTime, 0))
        StartTimer(m_durationTime, TimerEnd::Removal);

    object->SetActive(true);
    if (ParticleSystem* particles = object->FindBelow<ParticleSystem>())
        particles->Play();
    ActiveCreateEffect();
    if (m_isFollowTarget) {
        m_moveToTarget = object->GetOrAdd<ProjectileMoveToTarget>();
        m_moveToTarget->SetData(m_owner->Target(), m_owner, m_movement, m_followTargetNodeName);
        m_moveToTarget->StartMove();
    }
}

// A projectile with a list of follow-ups sets off those of its skill that are still flying.
void Projectile::CheckRemoveSkillProjectiles()
{
    if (m_destroyProjectileInfoList.empty())
        return;
    const auto earlier = ProjectileManager::Instance()->GetProjectiles(m_owner, m_currentSkill);
    if (!earlier)
        return;

    // A pool may hand a removed object out again as a follow-up, which must stay.
    const int32_t lastID = ProjectileManager::Instance()->ProjectileIDIssuance;
    for (Projectile* projectile : *earlier)
        if (projectile && projectile->ID() <= lastID)
            projectile->RemoveProjectile();
}

void Projectile::Throw(SkillEffectThrowProjectile* effect)
{
    BindToSkill(*effect);
    JoinBattle();
    m_type = Type::Throw;
    if (!dynamic_cast<ThrowMovement*>(m_movement.Get()))
        return;

    ThrowProjectile = effect;
    transform->SetPosition(effect->projectileRootPosition());
    DirectionTrasnform()->SetRotation(Quat::Look(m_owner->transform->Forward()));
    ArmImpact(*effect);
    m_movement->m_flight.targetPos = ThrowTargetPos(*effect);
    m_movement->m_flight.trajectoryHeight = effect->m_height;
    StartMovement(effect->m_speed, m_isCheckWall);
    if (effect->m_randomPosition)
        CreateThrowIndicator(m_movement->m_flight.targetPos);
    object->SetActive(true);
    ActiveCreateEffect();
}

Vec3 Projectile::ThrowTargetPos(const SkillEffectThrowProjectile& effect) const
{
    const Vec3 ahead = m_owner->position() + m_owner->TransformVector(effect.m_defaultOffset);
    if (effect.m_fixedOffset)
        return ahead;
    if (const SetTargetPosition* marked = m_currentSkill->SkillTargetPosition(); marked && effect.m_isCreateTargetPos)
        return marked->TargetPosition();
    return m_owner->Target() ? Scale(m_owner->Target()->position(), {1, 0, 1}) : ahead;
}

void Projectile::LocalUpdate()
{
    if (!m_state.isFired || m_state.isHold)
        return;
    if (m_type == Type::Throw)
        LocalUpdateThrow();
    else
        LocalUpdateFire();
    if (m_destroyPeriodicImpact && PeriodicImpact() && m_impact->IsEnd())
        RemoveProjectile();
    if (!m_state.isFired)
        return;

    AgeIndicator();
    if (m_movement && !m_attachTarget)
        m_movement->LocalUpdate();
    if (m_moveToTarget)
        m_moveToTarget->LocalUpdate();
}

void Projectile::LocalUpdateFire()
{
    if (CheckHit()) {
        if (!m_penetrate)
            RemoveProjectile();
        CastLinkedSkillOnce();
    } else if (!m_state.isFired) {
        // The projectile has lost a clash.
        return;
    } else if (m_movement && m_movement->isGrounded()) {
        if (m_skillEffectEvent)
            Land();
        else
            RemoveProjectile();
    } else if (IsOutOfReach()) {
        RemoveProjectile();
    } else if (m_isFollowTarget && m_moveToTarget && m_moveToTarget->CheckNoneTargetState()) {
        LimitLifeWithoutTarget();
    }
    CheckDetach();
}

void Projectile::LocalUpdateThrow()
{
    if (PeriodicImpact() && CheckHit() && !m_penetrate) {
        if (m_enableLinkedSkill)
            CastingLinkedSkill();
        return RemoveProjectile();
    }

    // Without an arc the projectile would never land, and so never end.
    auto* arc = dynamic_cast<ThrowMovement*>(m_movement.Get());
    if (!arc)
        return RemoveProjectile();
    if (!m_state.isFired || !arc->isGrounded())
        return;
    arc->SetGrounded();
    DestroyIndicator();
    if (m_skillEffectEvent)
        Land();
    else
        Impact();
}

bool Projectile::CheckHit()
{
    return m_impact && m_impact->CheckImpact(transform->Position());
}

bool Projectile::IsOutOfReach() const
{
    if (FloatCompare::GreaterThan(m_durationTime, 0))
        return false;
    const float flown = SquaredLength(transform->Position() - m_startPos);
    return FloatCompare::GreaterOrEqualTo(flown, m_flyingDistance * m_flyingDistance) ||
           (m_checkWallDestroy && m_movement && m_movement->CheckWall());
}

// A fired projectile is below the ground in every frame from its landing on. Only the first starts the countdown.
void Projectile::Land()
{
    if (m_state.isExploding)
        return;
    object->Broadcast("StartEffectEvent", static_cast<int32_t>(SkillEffectEvent::Type::WarningRange));
    if (!FloatCompare::GreaterThan(m_timeToExplosion, 0))
        return Impact();
    if (m_movement)
        m_movement->Stop();
    if (m_moveToTarget)
        m_moveToTarget->EndMove();
    StartTimer(m_timeToExplosion, TimerEnd::Explosion);
}

void Projectile::Impact()
{
    if (m_skillEffectEvent)
        object->Broadcast("StartEffectEvent", static_cast<int32_t>(SkillEffectEvent::Type::Explosion));
    if (CheckHit())
        CastLinkedSkillOnce();
    RemoveProjectile();
}

void Projectile::LimitLifeWithoutTarget()
{
    const float limit = TableData::GameInfoModeTable::GetFloat(
        GameInfoModeType::ProjectileMoveToTarget_NonTargetDestroy_IntervalTime, 1);
    if (!m_timer.enabled() || FloatCompare::GreaterThan(m_timer.GetRemainTime(), limit))
        StartTimer(limit, TimerEnd::Removal);
}

// The callback is always the same and the state says what it does, so that a rollback restores the choice.
void Projectile::StartTimer(float seconds, TimerEnd end)
{
    m_state.isExploding = end == TimerEnd::Explosion;
    m_timer.SetTimer(seconds, [this] {
        if (m_state.isExploding)
            Impact();
        else
            RemoveProjectile();
    });
    m_timer.Start();
}

void Projectile::CastLinkedSkillOnce()
{
    if (m_enableLinkedSkill && !std::exchange(m_state.firedLinkedSkill, true))
        CastingLinkedSkill();
}

void Projectile::CastingLinkedSkill()
{
    if (m_currentSkill)
        m_currentSkill->CancelSkill(false, false);
    if (m_linkedSkill && m_owner && m_owner->battle)
        m_owner->battle->CastingSkill(m_linkedSkill, true);
}

void Projectile::SetRotation(Quat rotation)
{
    transform->SetRotation(rotation);
}

void Projectile::RemoveProjectile()
{
    if (!m_state.isFired)
        return;
    LeaveBattle(false);
    ActiveDestroyEffect();
    PlayDestroySound();

    // The object leaves last, so that no follow-up of the same template is given this very object.
    if (SyncClock::current->m_enableSync)
        object->SetActive(false);
    else
        ReturnToPool();
}

void Projectile::RemoveProjectileIgnoreDestroyEffect()
{
    if (!m_state.isFired)
        return;
    LeaveBattle(true);
    ReturnToPool();
}

void Projectile::LeaveBattle(bool isRemoveAll)
{
    m_state.isFired = false;
    m_state.deactiveFrame = SyncClock::current->m_currentFrame;
    m_timer.Stop();
    if (m_moveToTarget)
        m_moveToTarget->EndMove();
    ProjectileManager::Instance()->RemoveProjectile(this, isRemoveAll);
    if (m_owner && m_owner->battle)
        m_owner->battle->RemoveProjectile(this);
    DestroyIndicator();
    ResetSkill();
    Detach();
}

void Projectile::ReturnToPool()
{
    m_state.isFired = false;
    ReturnRingBuffer();
    ObjectPoolManager::ReturnSceneObject(object);
}

void Projectile::ResetSkill()
{
    if (m_currentSkill)
        m_currentSkill->RemoveProjectile(ID());
}

void Projectile::SetSkillProjectile()
{
    if (m_currentSkill)
        m_currentSkill->AddProjectile(ID());
}

void Projectile::Serialize()
{
    m_state.parent = transform->Parent();
    m_state.position = transform->LocalPosition();
    m_state.rotation = transform->LocalRotation();
    m_state.scale = transform->LocalScale();
    m_state.DurationTimer = m_timer.enabled() ? m_timer.GetFields() : Timer::Fields{.m_targetTime = -1};
    if (m_moveToTarget)
        m_moveToTarget->Serialize(m_state.moveTarget);
    if (m_movement) {
        m_state.movementEnable = m_movement->IsEnabled();
        m_movement->CreateMemento();
    }
    if (m_impact)
        m_impact->Serialize();
    SaveStates();
}

void Projectile::DeSerialize()
{
    m_state.deactiveFrame = 0;
    if (!RestoreStates())
        return;
    if (m_movement) {
        m_movement->SetEnabled(m_state.movementEnable);
        m_movement->SetMemento();
    }
    transform->SetParent(m_state.parent, Keep::Local);
    transform->SetLocalPosition(m_state.position);
    transform->SetLocalRotation(m_state.rotation);
    transform->SetLocalScale(m_state.scale);
    if (m_impact)
        m_impact->DeSerialize();
    m_timer.SetField(m_state.DurationTimer);
    if (m_moveToTarget)
        m_moveToTarget->DeSerialize(m_state.moveTarget);
    if (m_owner && m_owner->battle)
        m_owner->battle->AddProjectile(this);
    RestoreIndicator();
}

void Projectile::ReturnRingBuffer()
{
    ReturnRings();
    if (m_movement)
        m_movement->ReturnRings();
    if (m_impact)
        m_impact->ReturnRingBuffer();
}

// --- Nothing calls these yet ---

static bool HasTargetID(std::span<const int64_t> list, int64_t entityID)
{
    return std::ranges::find(list, entityID) != list.end();
}

static void AddTargetID(std::span<int64_t> list, int64_t entityID)
{
    const auto free = std::ranges::find_if(list, [](int64_t id) { return id < 1; });
    if (free != list.end() && !HasTargetID(list, entityID))
        *free = entityID;
}

SkillEffectProjectile* Projectile::GetSkillEffectProjectile() const
{
    if (FireProjectile)
        return FireProjectile;
    return ThrowProjectile;
}

void Projectile::ApplySpeed(float speed, float time)
{
    if (!m_movement)
        return;
    m_movement->SetSpeed(speed);
    InGameManager::Instance()->SimulationCallback()->AddSimulationCallback(
        time, [self = Ref<Projectile>(this), id = ID()] {
            if (self && self->ID() == id && self->m_movement)
                self->m_movement->SetSpeed(self->m_originSpeed);
        });
}

void Projectile::AddTarget(int64_t entityID)
{
    AddTargetID(m_state.targetIds, entityID);
}

bool Projectile::IsExistTarget(int64_t entityID) const
{
    return HasTargetID(m_state.targetIds, entityID);
}

void Projectile::AddCriticalHitTarget(int64_t entityID)
{
    AddTargetID(m_state.criticalHitTargetIds, entityID);
}

bool Projectile::IsExistCirticalHitTarget(int64_t entityID) const
{
    return HasTargetID(m_state.criticalHitTargetIds, entityID);
}
