// The receiving end of a hit, and the actor's hit points.
#include "app/messages/MessageDispatcher.h"
#include "assets/AssetBundleManager.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/abilities/Abilities.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/traits/Traits.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/text/Global.h"
#include "core/text/StringDefine.h"
#include "core/time/SyncClock.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/physics/Physics.h"

Fixed64 Actor::normalizedHp() const
{
    const Fixed64 hp = currentHp();
    const Fixed64 maxHp = MaxHp();
    return hp > 0 && maxHp > 0 ? hp / maxHp : Fixed64::Zero;
}

void Actor::SetCurrentHP(Fixed64 value)
{
    if (!Immotal)
        m_state.currentHP = Fixed64::Clamp(value, limitMinimumHp, MaxHp());
}

void Actor::SetDamagedSkillImpactInfo(SkillImpactInfo* impact)
{
    m_state.damagedSkillImpactInfo = impact;
    if (impact)
        m_state.lastDamagedSkillImpactInfo = impact;
}

void Actor::SetLastDamagedSkill(Skill* skill)
{
    m_state.lastDamagedSkill = skill;
}

static void LogDealtDamage(const Actor* attacker, const SkillImpactInfo& impact, Fixed64 hpBefore, Fixed64 hpAfter)
{
    const Skill* skill = impact.GetSkill();
    if (!attacker || !skill || hpBefore <= 0)
        return;
    const Fixed64 dealt = hpAfter < 0 ? hpBefore : hpBefore - hpAfter;
    NetCodeDebugger_BalanceQALog::AddDamage(attacker->entityID(), skill->RootSkill()->tableIndex(), int32_t(dealt),
                                            impact.IsProjectileImpact && impact.IsProjectileMaxModeImpact,
                                            SyncClock::current->m_currentFrame);
}

// A cast that damage doesn't cancel keeps its timing.
static bool TakesHitDelay(const Actor& actor)
{
    if (actor.animationDriver && actor.animationDriver->IsFloatBounce())
        return true;
    const Skill* skill = actor.currentSkill();
    return !skill || !skill->isCasting() || skill->isDamageCancel();
}

// A living actor whose skill outranks the attack goes on with that skill.
static bool ReactsToHit(const Actor& actor)
{
    if (actor.IsBeaten() || actor.DominantSkillRank() != DominantSkillType::Up)
        return true;
    const Skill* skill = actor.currentSkill();
    return skill && skill->isIgnoreDominantSkillCancel();
}

// Returns null while the template isn't loaded. It is kept, so that a hit needs no look-up by name.
static SceneObject* GuardSparkTemplate(bool isInverted)
{
    static Ref<SceneObject> plain;
    static Ref<SceneObject> inverted;
    Ref<SceneObject>& spark = isInverted ? inverted : plain;
    if (!spark && AssetBundleManager::Instance())
        spark = AssetBundleManager::Instance()->GetAsset<SceneObject>(
            isInverted ? StringDefine::FX_Com_Guard_Invert_FullPath : StringDefine::FX_Com_Guard_FullPath);
    return spark;
}

static void ShowGuardSpark(Actor& actor, const Actor* attacker, SkillImpactInfo& impact)
{
    Actor* owner = impact.Owner();
    const Actor* source = owner ? owner : attacker;
    const bool isInverted = source && FloatCompare::GreaterThan(source->position().x - actor.position().x, 0);
    SceneObject* spark = GuardSparkTemplate(isInverted);
    if (!spark)
        return;

    const Transform* pelvis = actor.pelvis ? actor.pelvis.Get() : actor.transform.Get();
    const bool isOnBody = impact.m_isHitEffectAddTarget;
    const Vec3 center = isOnBody ? pelvis->Position() : impact.thisCollider()->WorldBounds().center;
    for (IOnHitPlayHitEffect* trait : actor.traits().WithInterface<IOnHitPlayHitEffect>()) {
        if (!isOnBody && dynamic_cast<Character*>(&actor))
            trait->PlayHitEffect(center, actor.boundRadius(), spark);
        else
            trait->PlayHitEffect(owner, center, actor.boundRadius(), spark, impact.localEffectOffset(),
                                 impact.randomEffectOffset(), AnimationState::None);
    }
}

static void ReactToHit(Actor& actor, Actor* attacker, SkillImpactInfo& impact)
{
    using Reaction = SkillImpactInfo::ReactionType;
    actor.SetKnockDownKeepTime(impact.reactionType() == Reaction::KnockDown ? impact.m_knockDownKeepTime : 0);
    for (IOnDamageReaction* trait : actor.traits().WithInterface<IOnDamageReaction>())
        trait->PlayReaction(&actor, attacker, actor.IsCancelRigid() ? Reaction::None : impact.reactionType(), &impact);
}

void Actor::OnDamage(Actor* attacker, SkillImpactInfo* impactInfo, Fixed64 damage, bool isCritical, bool isGuard)
{
    ++m_state.damageCount;
    const bool mayTurn = !impactInfo->m_isIgnoreRotationToTarget && !HasCondition(ActorConditions::Catched);
    if (mayTurn && (IsDamaged() || IsIdle() || IsMoving() || IsStun()))
        LookAt(attacker);
    ++(isGuard ? GuardCount : NoGuardDamageCount);

    // From here on the damage has only the precision of a float.
    const Fixed64 fDamage = std::max(float(damage), 0.0f);
    ShowDamageText(float(fDamage), isCritical, isGuard, impactInfo);
    const Fixed64 hpBefore = currentHp();
    for (IOnDamageApplyDamage* trait : traits().WithInterface<IOnDamageApplyDamage>())
        trait->ApplyDamage(this, attacker, fDamage, false);
    LogDealtDamage(attacker, *impactInfo, hpBefore, currentHp());

    if (TakesHitDelay(*this))
        for (IOnDamageHitDelay* trait : traits().WithInterface<IOnDamageHitDelay>())
            trait->ApplyHitDelay(this, impactInfo);

    if (isGuard && !IsBeaten()) {
        MessageDispatcher::DispatchMessage(0, entityID(), TelegramMessage::Actor::Damaged,
                                           int32_t(AnimationState::Guard_Damage));
        ShowGuardSpark(*this, attacker, *impactInfo);
    } else if (ReactsToHit(*this)) {
        ReactToHit(*this, attacker, *impactInfo);
    }
}

void Actor::DamageApply(SkillImpactInfo*, Fixed64 damage, bool, bool)
{
    m_state.lastHittedDamage = damage;
    for (IOnDamageHitColor* trait : traits().WithInterface<IOnDamageHitColor>())
        trait->HitColor(this);
    for (INotifyUIChangeHp* trait : traits().WithInterface<INotifyUIChangeHp>())
        trait->ChangeHP(this);
}

void Actor::ShowDamageText(float damage, bool isCritical, bool isGuard, SkillImpactInfo* impactInfo)
{
    const bool carriesDamage = impactInfo->m_damageSplit && FloatCompare::NotEqual(impactInfo->m_damageRatio, 0);
    if (!carriesDamage || dynamic_cast<SkillImpactCatch*>(impactInfo) || !m_state.m_enable)
        return;
    for (INotifyUIShowDamageText* trait : traits().WithInterface<INotifyUIShowDamageText>())
        trait->ShowDamage(this, damage, isCritical, isGuard, 0, Attacker());
}

void Actor::OnDead()
{
    ResetTimer();
    if (battle)
        battle->ReleaseEffectObject();
}

void Actor::SetHpLessActiveAbility()
{
    static constexpr std::pair<GameInfoModeType, BattleStat> bonuses[] = {
        {GameInfoModeType::HpLessActiveAbilitySkillColltime, BattleStat::SkillCooltimeDecreaseR},
        {GameInfoModeType::HpLessActiveAbilityAttack, BattleStat::AttackR},
        {GameInfoModeType::HpLessActiveAbilityAttackSpeed, BattleStat::AttackSpeedR},
        {GameInfoModeType::HpLessActiveAbilityMoveSpeed, BattleStat::MoveR},
    };
    if (!AbilityManager)
        return;
    for (const auto& [setting, stat] : bonuses)
        AbilityManager->Add(CreateHpLessAbility(setting, stat));
}

// Reads the text up to its first comma. What is no number counts as 0.
static float FirstNumberOf(std::string_view text)
{
    float number = 0;
    return Ombrine::Global::TryParseFloat(text.substr(0, text.find(',')), number) ? number : 0;
}

std::unique_ptr<AbilityStat> Actor::CreateHpLessAbility(GameInfoModeType type, BattleStat stat)
{
    // The setting reads "threshold,bonus".
    const std::string_view setting = TableData::GameInfoModeTable::GetString(type);
    const size_t comma = setting.find(',');
    if (comma == setting.npos)
        return nullptr;
    const AbilityCondition isLow(AbilityConditionType::Hp, FirstNumberOf(setting),
                                 AbilityConditionEqualSign::LessThenOrEuqalTo);
    auto ability = std::make_unique<AbilityStat>();
    ability->Initialize(dynamic_cast<Character*>(this), stat, FirstNumberOf(setting.substr(comma + 1)), isLow,
                        std::nullopt);
    return ability;
}

// --- Nothing calls these yet ---

void Actor::RecvHPPacket(Actor* attacker, Fixed64 damage)
{
    for (IOnDamageHP* trait : traits().WithInterface<IOnDamageHP>())
        trait->SyncHP(this, attacker, damage);
    for (INotifyUIChangeHp* trait : traits().WithInterface<INotifyUIChangeHp>())
        trait->ChangeHP(this);
}
