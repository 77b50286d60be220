#include "battle/entities/actor/Actor.h"

#include "app/messages/Telegram.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillAdditionImpact.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/movement/SmootherVector3.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/DamagedComboManager.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/snapshots/References.h"
#include "core/ids/core.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/ToolsSpace.h"
#include "core/time/Time.h"
#include "data/model/fighters/BattleStats.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/graphics/Renderer.h"

REGISTER(Actor);

Actor::Actor() : m_smoother(std::make_unique<SmootherVector3>(1)) {}

Actor::~Actor() = default;

void Actor::Initialize(int32_t uid)
{
    BaseEntity::Initialize(uid);
    ResetLimitMinimumHp();
    m_state.m_movementEnable = true;
    SetVisibleMesh(true);
    m_state.animationSpeedHold = false;
    m_state.reservedAnimationState = AnimationState::None;
    ResetTimer();
    InitDamagedComboManager();
    m_state.lastDamagedSkill = nullptr;
    m_state.IsOnDead = false;
    m_state.ignoreLastSkill = false;
    m_state.attachProjectile = nullptr;
    Immotal = false;
    m_inbornLayer = object->layer;
    ApplyAbility();
}

ModelPreset* Actor::GetOrMakeModelPreset()
{
    if (m_instanceModelPreset)
        return m_instanceModelPreset;
    if (SceneObject* origin = GetOriginModelPreset())
        return Instantiate(origin, transform)->Get<ModelPreset>();
    return SceneObject::Create("ModelPreset", transform)->Add<ModelPreset>();
}

void Actor::ApplyAbility()
{
    if (!AbilityManager)
        AbilityManager = std::make_unique<::AbilityManager>();
    SetHpLessActiveAbility();
    if (battle)
        battle->ApplyAbility();
}

void Actor::InitDamagedComboManager()
{
    using TableData::GameInfoModeTable;
    if (!DamagedComboManager)
        DamagedComboManager = std::make_unique<::DamagedComboManager>();
    DamagedComboManager->Initialize(GameInfoModeTable::GetFloat(GameInfoModeType::HitReduceStack),
                                    GameInfoModeTable::GetFloat(GameInfoModeType::HitReduceMaxStack),
                                    GameInfoModeTable::GetInt(GameInfoModeType::HitReduceCount));
}

void Actor::ResetDamagedCombo()
{
    if (DamagedComboManager)
        DamagedComboManager->ResetCombo();
}

void Actor::CreateCatchActor()
{
    if (!m_catchActor)
        m_catchActor = std::make_unique<CatchActor>(this);
}

void Actor::Scaling()
{
    transform->SetLocalScale(Vec3{1, 1, 1} * Scale());
}

void Actor::Release(bool excludeMesh)
{
    if (!excludeMesh)
        m_isReleased = true;
    voices.Release();
    m_addPresetList.clear();
    if (battle)
        battle->Release();
    if (!excludeMesh)
        ReleaseBody();
    m_instanceModelPreset = nullptr;
    m_textureVariation = nullptr;
    mirror.ReleaseTextures();
    ReleaseCombat();
    DestroyPets();
    DamagedComboManager.reset();
    if (AbilityManager)
        AbilityManager->Release();
    AbilityManager.reset();
}

void Actor::ReleaseBody()
{
    m_meshRoot = nullptr;
    m_meshMain = nullptr;
    mirror.ReleaseMeshes();
    materials.Release();
    if (animEffectController)
        animEffectController->Release();
    animEffectController = nullptr;
    animationDriver = nullptr;
    m_actorCollider = nullptr;
    battle = nullptr;
}

void Actor::ReleaseCombat()
{
    m_smoother.reset();
    if (m_catchActor)
        m_catchActor->Release();
    m_catchActor.reset();
    onDamage = nullptr;
    inputController = nullptr;
    m_state.lookAlwaysTarget = nullptr;
    m_state._target = nullptr;
    m_state._attacker = nullptr;
    m_state.damagedSkillImpactInfo = nullptr;
    m_state.lastDamagedSkillImpactInfo = nullptr;
    m_state.lastDamagedSkill = nullptr;
    m_state.skillAdditionImpactEffect = nullptr;
    m_timerList.RemoveAll();
    if (m_state.attachProjectile)
        m_state.attachProjectile->RemoveProjectileIgnoreDestroyEffect();
    m_state.attachProjectile = nullptr;
}

// The pets' objects go at the end of the frame, so the fighter can still release its pets after this.
void Actor::DestroyPets()
{
    for (Pet* pet : m_petList) {
        if (!pet)
            continue;
        if (InGameManager::IsInstantiated())
            InGameManager::Instance()->RemoveActivatedActor(pet);
        Destroy(pet->object);
    }
}

void Actor::LocalUpdate()
{
    RefreshColliderPosition();
    if (IsMoving())
        ProcessLookAlways();
    voices.Advance(Time::deltaTime());
    ProcessTimer();
}

void Actor::LocalLateUpdate()
{
    if (IsMoving() || IsIdle() || IsGuard())
        LookAtAlwaysTarget();
}

bool Actor::HandleMessage(const Telegram& msg)
{
    const auto state = static_cast<AnimationState>(msg.dataInt);
    for (Pet* pet : m_petList) {
        if (!pet)
            continue;
        if (msg.message == TelegramMessage::Animation::StartAnimation)
            pet->OwnerStartAnimation(state);
        else if (msg.message == TelegramMessage::Animation::EndAnimation)
            pet->OwnerEndAnimation(state);
    }
    return false;
}

void Actor::OnEnabled()
{
    if (!isSoulActor())
        InGameManager::Instance()->AddActivatedActor(this);
}

void Actor::OnDisabled()
{
    if (InGameManager::IsInstantiated())
        InGameManager::Instance()->RemoveActivatedActor(this);
}

void Actor::ResetTimer()
{
    for (TimerType type : {TimerType::ComboCountKeep, TimerType::ComboLinkedKeep, TimerType::Damaged,
                           TimerType::GuardCounter, TimerType::DownRecover, TimerType::KnockDown}) {
        if (Timer* timer = GetTimer(type)) {
            timer->Stop();
            timer->Reset();
        }
    }
}

std::string Actor::ActorName() const
{
    return object->name;
}

Fixed64 Actor::OwnBattlePower()
{
    if (const BattleStats* stats = Stats())
        m_ownBattlePower = stats->Item(BattleStat::TotalPower);
    return m_ownBattlePower;
}

bool Actor::CheckAttribute(std::span<const std::string> attributes) const
{
    return std::ranges::all_of(attributes, [this](std::string_view attribute) { return CheckAttribute(attribute); });
}

bool Actor::IsBeaten() const
{
    return currentHp() <= 0 || (animationDriver && animationDriver->IsDead());
}

bool Actor::IsDead() const
{
    return !NetCodeManager::GetService()->m_isPredictionState && IsBeaten();
}

bool Actor::IsAlive() const
{
    return currentHp() > Fixed64(0.1f);
}

bool Actor::IsGrounded() const
{
    return movement && movement->isGrounded() && !(animationDriver && animationDriver->IsAirborne());
}

bool Actor::IsStanding() const
{
    return IsGrounded() && !IsDown() && !IsBeaten();
}

bool Actor::IsMovable() const
{
    if (IsBeaten() || IsDown() || IsAirborne())
        return false;
    return !IsAttacking() || IsAvailableMoving();
}

bool Actor::IsAvailableMoving() const
{
    const Skill* skill = currentSkill();
    return skill && (skill->IsAvailableMoving() || skill->isAvailablePreInputFromTemplate());
}

bool Actor::IsBouncing() const
{
    return animationDriver && animationDriver->IsBouncing();
}

bool Actor::IsAirborne() const
{
    return animationDriver && animationDriver->IsAirborne();
}

bool Actor::IsStun() const
{
    return animationDriver && animationDriver->IsStun();
}

bool Actor::IsEmergencyRoll() const
{
    return battle && battle->IsEmergencyRoll();
}

const Skill* Actor::currentSkill() const
{
    return battle ? battle->currentSkill() : nullptr;
}

void Actor::SetAttachProjectile(Projectile* projectile)
{
    const Projectile* held = m_state.attachProjectile;
    if (!held || held->UseAttach)
        m_state.attachProjectile = projectile;
}

bool Actor::RefersTo(const Object* object) const
{
    return ::RefersTo(m_state, object) || (m_catchActor && m_catchActor->RefersTo(object));
}

void Actor::SetSkillAdditionImpactEffect(SkillAdditionImpact* followUp)
{
    m_state.skillAdditionImpactEffect = followUp;
}

Vec3 Actor::TransformVector(Vec3 vector) const
{
    return Ombrine::Tools::TransformVector(transform, vector);
}

Vec3 Actor::TransformDirection(Vec3 direction) const
{
    return Ombrine::Tools::TransformDirection(transform, direction);
}

Vec3 Actor::InverseTransformVector(Vec3 vector) const
{
    return Ombrine::Tools::InverseTransformVector(transform, vector);
}
