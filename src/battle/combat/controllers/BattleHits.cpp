// How a hit is resolved: guard, critical, damage, rage and push. BattleLooks.cpp shows it.
#include "app/messages/MessageDispatcher.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/controllers/DamageFormula.h"
#include "battle/combat/hits/SkillImpactCatch.h"
#include "battle/combat/hits/SkillImpactCounter.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/BattleStatsCalculator.h"
#include "battle/combat/stats/DamagedComboManager.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/traits/Traits.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/math/ToolsSpace.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "core/time/SyncClock.h"
#include "data/model/fighters/BattleStats.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/SkillProto.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/math/Random.h"

namespace {
// What decides the rage that a hit gives to both fighters.
struct HitRage {
    const Skill& skill;
    Fixed64 share;
    bool isGuard = false;
    bool isMaxMode = false;
};

// Under sync every draw is the first after seeding with the frame, so all hits of a frame get the same number.
float DrawForHit(float from, float to)
{
    if (SyncClock::current->m_enableSync)
        Random::Battle.Seed(SyncClock::current->m_currentFrame);
    return Random::Battle.Range(from, to);
}

Fixed64 StatForHit(const Actor* actor, BattleStat stat)
{
    return actor && actor->Stats() ? BattleStatsCalculator::Get(actor->Stats(), stat) : Fixed64::Zero;
}

// A projectile keeps the mode in which it was fired.
bool IsMaxModeHit(const Actor* attacker, const SkillImpactInfo& impact)
{
    if (impact.IsProjectileImpact)
        return impact.IsProjectileMaxModeImpact;
    return attacker && attacker->HasCondition(ActorConditions::MaxMode);
}

// Collects what the damage formula needs, except for the attack. Only the target must exist.
DamageFormula::Hit DescribeHit(Actor* attacker, Actor* target, const Skill* skill, const SkillImpactInfo* impact,
                               bool isCritical)
{
    DamageFormula::Hit hit;
    hit.defenceShare = Battle::CalculateDefense(attacker, target);
    if (target->DamagedComboManager)
        hit.comboRatio = target->DamagedComboManager->GetDamageRatio();
    if (attacker && isCritical)
        hit.criticalRatio = StatForHit(attacker, BattleStat::CriDmgRate);
    if (skill)
        hit.skillRatio = skill->DamageRatio();
    if (impact)
        hit.share = impact->DamageRatio();
    if (impact && skill && skill->skillData() && IsMaxModeHit(attacker, *impact))
        hit.maxModeRatio = Fixed64(skill->skillData()->skillDamageRLv1MaxModeRate) / Fixed64::BASIS_POINT;
    return hit;
}

bool PushesFromCentre(const SkillImpactInfo& impact)
{
    return impact.m_type == SkillImpactInfo::Type::Sphere_Center || impact.m_type == SkillImpactInfo::Type::Box_Center;
}

bool PlaysFloatBounce(const Actor& actor)
{
    return actor.animationDriver && actor.animationDriver->IsBouncing();
}

// Tells whether the target's skill goes on unhindered by a hit.
bool ShrugsOffHit(const Actor& target)
{
    const Skill* skill = target.currentSkill();
    const bool isLaunched = target.animationDriver && target.animationDriver->IsFloatBounce();
    return !isLaunched && skill && skill->isCasting() && !skill->isDamageCancel();
}

// Returns the skill that the player has cast, if this is its first hit since then. Shots and follow-ups hit for it too.
Skill* CastOfFirstHit(const SkillImpactInfo& impact)
{
    Skill* root = impact.GetSkill() ? impact.GetSkill()->RootSkill() : nullptr;
    return root && root->MarkHitForLog() ? root : nullptr;
}

// Escapes and the max mode count as used when they are cast, and each blow of the combo by itself.
bool CountsAsUsedByItsFirstHit(const Skill& cast)
{
    const ActiveSkillType type = cast.activeSkillType();
    return !cast.IsCombo() && type != ActiveSkillType::EscapeSkill && type != ActiveSkillType::MaxModeSkill;
}

void GiveRageToVictim(Character* victim, const HitRage& hit)
{
    using TableData::GameInfoModeTable;
    CharacterBattleController* battle = victim ? victim->BattleController() : nullptr;
    if (!battle)
        return;
    Fixed64 factor = 1;
    if (hit.isMaxMode && hit.isGuard)
        factor = GameInfoModeTable::GetFloat(GameInfoModeType::MaxModeRagePointGuardIncValue);
    else if (hit.isMaxMode && hit.skill.skillData())
        factor = Fixed64(hit.skill.skillData()->skillIncreaseRPMaxModeRate) / Fixed64::BASIS_POINT;

    const Fixed64 base = hit.isGuard ? battle->RagePointGuardIncValue() : battle->RagePointIncValue();
    const Fixed64 bonus = hit.isGuard ? hit.skill.RagePointGuardIncValue() : hit.skill.RagePointIncValue();
    Fixed64 gain = base + bonus * hit.share * Fixed64(float(factor));
    if (victim->CheckMaxMode())
        gain *= GameInfoModeTable::GetFloat(GameInfoModeType::MaxModeRagePointDamagedRatio);
    battle->AddRagePoint(gain);
}

void GiveRageToAttacker(Character* attacker, const HitRage& hit)
{
    CharacterBattleController* battle = attacker ? attacker->BattleController() : nullptr;
    if (!battle)
        return;
    const GameInfoModeType key = hit.isGuard ? GameInfoModeType::MaxModeRagePointGuardAttackerIncValue
                                             : GameInfoModeType::MaxModeRagePointAttackerIncValue;
    const Fixed64 factor = hit.isMaxMode ? TableData::GameInfoModeTable::GetFloat(key) : 1.0f;
    const Fixed64 base = hit.isGuard ? battle->RagePointGuardIncValue() : battle->RagePointIncValue();
    const Fixed64 bonus =
        hit.isGuard ? hit.skill.RagePointGuardAttackerIncValue() : hit.skill.RagePointAttackerIncValue();
    battle->AddRagePoint(base + bonus * hit.share * factor);
}

Vec3 LocalPushOfHit(const Actor& target, const SkillImpactInfo& impact)
{
    Vec3 force = impact.m_localPushForce;
    if (PlaysFloatBounce(target) || !target.IsGrounded())
        force = impact.m_localPushForceAir;
    else if (target.IsDown() && impact.m_isAvailableDownAttack)
        force = impact.m_localPushForceGround;

    if (!impact.m_hitDelayApplyMoveSpeed || !(target.IsGuard() || target.IsCancelRigid()))
        return force;
    const auto key = impact.m_isBreakDefense ? GameInfoModeType::Guard_Crash_Push : GameInfoModeType::Guard_Push;
    return force * TableData::GameInfoModeTable::GetFloat(key, 1);
}

// Returns the push in world space, before its vertical part is limited.
Vec3 PushOfHit(const Actor& attacker, const Actor& target, SkillImpactInfo& impact)
{
    if (PushesFromCentre(impact))
        return Normalize(target.position() - attacker.position()) * impact.m_forceFromCenter;

    const Skill* skill = target.currentSkill();
    const bool yields = !skill || skill->m_animationState == AnimationState::Float_Bounce || skill->isDamageCancel();
    if (!impact.m_isPush || !yields || target.DominantSkillRank() == DominantSkillType::Up)
        return {};
    const Vec3 force = LocalPushOfHit(target, impact);
    const Transform* root = impact.ImpactRoot();
    return root ? Ombrine::Tools::TransformVector(root, force) : attacker.TransformVector(force);
}

bool CanBeLifted(const Actor& target, Vec3 force)
{
    return !FloatCompare::LessThan(force.y, 0) && target.EnableReaction() && !target.IsGuard();
}

// A pull must not carry its target past the volume's centre.
void LimitPullOfHit(Actor& target, const SkillImpactInfo& impact)
{
    if (target.movement && PushesFromCentre(impact) && FloatCompare::LessThan(impact.m_forceFromCenter, 0))
        target.movement->SetForceThreshold(impact.pivot());
}

// Lets the target's open counter window answer the hit, and tells whether it did.
bool IsCountered(const Actor& target, const SkillImpactInfo& impact)
{
    const Skill* skill = target.currentSkill();
    if (!skill)
        return false;
    for (SkillEffectBase* effect : skill->CastingEffects())
        if (auto* counter = dynamic_cast<SkillImpactCounter*>(effect); counter && counter->IsOpen())
            return counter->ProcessImpact(impact.transform);
    return false;
}
} // namespace

void Battle::OnHit(Actor* hitedTarget, Skill* skill, SkillImpactInfo* impactInfo)
{
    // Pets only show: nothing that they do hurts.
    if (!m_character || !hitedTarget || !skill || !impactInfo)
        return;
    if (hitedTarget->IsHitLock() || (m_owner->m_isRemoted && hitedTarget->m_isRemoted))
        return;
    if (IsCountered(*hitedTarget, *impactInfo))
        return;
    if (Skill* cast = CastOfFirstHit(*impactInfo)) {
        NetCodeDebugger_BalanceQALog::AddOnHitInfo(cast->activeSkillType(), hitedTarget->entityID());
        if (CountsAsUsedByItsFirstHit(*cast))
            SetInGameData(cast);
    }

    // The player has pressed again for a derived skill, so it also counts by itself.
    if (Skill* derived = impactInfo->GetSkill();
        derived && derived->activeSkillType() == ActiveSkillType::Derived && derived->MarkHitForLog())
        SetInGameData(derived);
    hitedTarget->SetAttacker(m_owner);
    hitedTarget->SetDamagedSkillImpactInfo(impactInfo);

    const bool isGuard = !impactInfo->m_isBreakDefense && CalculateGuard(hitedTarget, impactInfo);
    const bool isCritical = CalculateCritical();
    Fixed64 damage = RollDamage(hitedTarget, skill, impactInfo, isCritical);

    const bool isStuck = hitedTarget->IsCancelRigid();
    hitedTarget->SetDominantSkillRank(CalculateDominantTarget(hitedTarget, impactInfo));
    if (isStuck)
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIShow_Stuck, hitedTarget);

    const HitRage rage{*skill, impactInfo->DamageRatio(), isGuard, IsMaxModeHit(m_owner, *impactInfo)};
    GiveRageToVictim(dynamic_cast<Character*>(hitedTarget), rage);
    if (hitedTarget->currentHp() > 0)
        GiveRageToAttacker(m_character, rage);

    if (isGuard) {
        const Vec3 force = CalculateForce(hitedTarget, impactInfo, true);
        hitedTarget->CalculateGuardDamage(m_owner, hitedTarget, damage);
        OnHitProcessGuard(hitedTarget, impactInfo, force, damage, isCritical);
    } else {
        Vec3 position;
        Vec3 force;
        CalculateForce(hitedTarget, impactInfo, position, force);
        HitProcess(hitedTarget, impactInfo, position, force, damage, isCritical);
    }
    if (m_character->InGameData)
        m_character->InGameData->SetHitedSkill(skill);
}

Fixed64 Battle::RollDamage(Actor* target, Skill* skill, SkillImpactInfo* impact, bool isCritical)
{
    DamagedComboManager* combo = target->DamagedComboManager.get();
    if (combo && skill->IsUltimateSkill() && InGameManager::Instance()->ResetHitReduceCountUltimateSkill)
        combo->ResetCombo();
    if (!impact->m_damageSplit || !FloatCompare::GreaterThan(impact->m_damageRatio, 0))
        return 0;
    if (combo)
        combo->AddCombo(*impact);

    const Fixed64 balance = DrawForHit(float(StatForHit(m_owner, BattleStat::AttackBalance)),
                                       float(StatForHit(m_owner, BattleStat::AttackBalanceMax)));
    const Fixed64 attack = StatForHit(m_owner, BattleStat::Attack) + balance;
    const Fixed64 damage = CalculateDamage(target, skill, impact, attack, isCritical);
    skill->TotalDamage += damage;
    return damage;
}

bool Battle::CalculateGuard(Actor* target, SkillImpactInfo* /*impact*/) const
{
    return target->currentHp() > 0 && target->IsGuard();
}

bool Battle::CalculateCritical() const
{
    return Fixed64(DrawForHit(0, 1)) < StatForHit(m_owner, BattleStat::CriRate);
}

Fixed64 Battle::CalculateDamage(Actor* target, Skill* skill, SkillImpactInfo* impact, Fixed64 attack,
                                bool isCritical) const
{
    // The dominance is still that of the previous hit.
    const Skill* defence = target->currentSkill();
    if (target->DominantSkillRank() == DominantSkillType::Up && defence && defence->m_bInvincible)
        return 0;
    DamageFormula::Hit hit = DescribeHit(m_owner, target, skill, impact, isCritical);
    hit.attack = attack;
    return DamageFormula::Damage(hit);
}

Fixed64 Battle::CalculateDefense(Actor* /*attacker*/, Actor* target)
{
    const float optimum = TableData::ConfigTable::GetFloat(TableData::ConfigType::DefenceOfOptimun, 10000);
    return DamageFormula::DefenceShare(StatForHit(target, BattleStat::Defence), optimum);
}

DominantSkillType Battle::CalculateDominantTarget(Actor* target, SkillImpactInfo* impact) const
{
    const Skill* defence = target->currentSkill();
    if (!defence)
        return DominantSkillType::Down;
    if (impact->IsProjectileImpact && impact->Projectile && impact->Projectile->m_isCheckDominantAfterEndSkill)
        return defence->CheckDominantSkill(impact->GetSkill());
    return defence->CheckDominantSkill(m_owner.Get());
}

Vec3 Battle::CalculateForce(Actor* target, SkillImpactInfo* impact, bool guard)
{
    if (!IsForceAble(target, impact))
        return {};
    LimitPullOfHit(*target, *impact);
    Vec3 force = PushOfHit(*m_owner, *target, *impact);
    if (guard || !CanBeLifted(*target, force))
        force.y = 0;
    return force;
}

void Battle::CalculateForce(Actor* target, SkillImpactInfo* impact, Vec3& position, Vec3& force)
{
    position = {};
    force = {};
    if (!IsForceAble(target, impact))
        return;
    force = PushOfHit(*m_owner, *target, *impact);
    if (target->IsCancelRigid() || !CanBeLifted(*target, force))
        force.y = 0;
    if (!impact->m_isFixedPosition)
        return;

    position = impact->pivot();
    position.y = m_owner->IsActivated() ? m_owner->position().y : 0;
    const Transform* root = impact->ImpactRoot();
    position = position + (root ? Ombrine::Tools::TransformDirection(root, impact->m_fixedOffsetLocal)
                                : m_owner->TransformDirection(impact->m_fixedOffsetLocal));
}

void Battle::HitProcess(Actor* target, SkillImpactInfo* impact, Vec3 position, Vec3 force, Fixed64 damage,
                        bool isCritical)
{
    ShowBlow(*target, *impact);
    if (!dynamic_cast<SkillImpactCatch*>(impact) && !target->IsGuard())
        for (IOnHitAddCombo* trait : m_owner->traits().WithInterface<IOnHitAddCombo>())
            trait->AddCombo(m_owner, 1);
    ShowHitEffect(target, impact);
    ApplyHitDelay(target, impact);
    if (IsForceAble(target, impact))
        ApplyForce(target, impact, position, force);
    for (IOnHitCallDamage* trait : m_owner->traits().WithInterface<IOnHitCallDamage>())
        trait->CallDamage(target, m_owner, impact, damage, isCritical, false);
}

void Battle::OnHitProcessGuard(Actor* target, SkillImpactInfo* impact, Vec3 force, Fixed64 damage, bool isCritical)
{
    if (!target)
        return;
    ShowBlockedBlow(*target, *impact);
    for (IOnHitSetForce* trait : m_owner->traits().WithInterface<IOnHitSetForce>())
        trait->SetForce(m_owner, target, force);
    for (IOnHitCallDamage* trait : m_owner->traits().WithInterface<IOnHitCallDamage>())
        trait->CallDamage(target, m_owner, impact, damage, isCritical, true);
}

void Battle::ApplyHitDelay(Actor* target, SkillImpactInfo* impact)
{
    if (ShrugsOffHit(*target))
        return;
    if (target->IsGuard() && impact->m_isBreakDefense) {
        if (const float time = impact->m_isBreakDefenseHitDelayDurationAttacker; time > 0)
            m_owner->HitDelayAnimation(time, impact->m_isBreakDefenseHitDelaySpeedAttacker, false, false);
        if (const float time = impact->m_isBreakDefenseHitDelayDurationDefencer; time > 0)
            target->HitDelayAnimation(time, impact->m_isBreakDefenseHitDelaySpeedDefencer,
                                      impact->m_hitDelayApplyMoveSpeed, false);
    }
    if (!m_owner->IsRunning())
        return;
    for (IOnHitApplyHitDelay* trait : m_owner->traits().WithInterface<IOnHitApplyHitDelay>())
        trait->ApplyHitDelay(m_owner, impact);
}

void Battle::ApplyForce(Actor* target, SkillImpactInfo* impact, Vec3 position, Vec3 force)
{
    if (target->HasCondition(ActorConditions::Catched) || !target->movement)
        return;
    if (impact->m_isFixedPosition)
        TrySetFixedPosition(target, position);
    if (ShrugsOffHit(*target))
        return target->movement->ResetForce();
    LimitPullOfHit(*target, *impact);
    if (Ombrine::Tools::IsZero(force))
        return;
    for (IOnHitSetForce* trait : m_owner->traits().WithInterface<IOnHitSetForce>())
        trait->SetForce(m_owner, target, force);
}

bool Battle::TrySetFixedPosition(Actor* target, Vec3 position)
{
    return target->movement && target->movement->TrySetPosition(position);
}

bool Battle::IsForceAble(Actor* target, SkillImpactInfo* /*impact*/)
{
    return target->EnablePush();
}

void CharacterBattleController::StartGuardCrashDamaged(Vec3 offset)
{
    MessageDispatcher::DispatchMessage(0, m_owner->entityID(), TelegramMessage::Animation::EndAnimation, 0);
    if (m_character->AnimationController)
        m_character->AnimationController->OnDamage(AnimationState::Guard_Crash);
    StartGuardCrashAction(offset);
    CharacterFSMSelector::Damaged(*m_character);
}

void Battle::StartGuardCrashAction(Vec3 offset)
{
    NetCodeDebugger_BalanceQALog::AddGuardCrash(m_owner->entityID());
    m_owner->SetGuardCrash(true);
    if (const auto* attacker = dynamic_cast<Character*>(m_owner->Attacker()); attacker && attacker->InGameData)
        attacker->InGameData->AddGuardCrush();
    m_timerList.Start(TimerType::GuardCrash, 1);
    CreateGuardCrashEffect(offset, m_owner);
}

void Battle::OnTimerEnd(TimerType type)
{
    if (type == TimerType::GuardCrash)
        EndGuardCrash();
}

void Battle::EndGuardCrash()
{
    if (m_owner)
        m_owner->SetGuardCrash(false);
    ObjectPoolManager::ReturnSceneObject(std::exchange(m_disableGuardEffectGo, nullptr));
}

void Battle::CatchProcess(SkillImpactInfo* impact)
{
    const Skill* skill = impact ? impact->GetSkill() : nullptr;
    if (!skill || !skill->isCasting() || !dynamic_cast<SkillImpactCatch*>(impact) || impact->IsHitDirty())
        return;
    if (m_owner->IsCatchable())
        return MessageDispatcher::DispatchMessage(0, m_owner->entityID(), TelegramMessage::Actor::Catch, impact);

    Actor::RefuseCatch(impact->Owner());
    Telegram failure(0, 0, TelegramMessage::UI::AttackFail, this);
    failure.dataString =
        StringFormatter::FormatTag(StringDefine::FailCatchImpact, {StringDefine::SystemTextSkillIgnore});
    MessageDispatcher::DispatchMessageToScene(failure);
}

bool Battle::IsAttackerSkillSpecialSkill(Actor* actor)
{
    const Skill* skill = actor && actor->Attacker() ? actor->Attacker()->currentSkill() : nullptr;
    return skill && (skill->IsFinishSkill() || skill->IsUltimateSkill());
}

// --- Nothing calls these yet ---

Fixed64 Battle::CalculateAttack(Actor* attacker, Actor* target, Skill* skill, Fixed64 attack, Fixed64 ratio,
                                bool isCritical)
{
    DamageFormula::Hit hit = DescribeHit(attacker, target, skill, nullptr, isCritical);
    hit.attack = attack;
    hit.share = ratio;
    return DamageFormula::AttackBehindDefence(hit);
}

Fixed64 Battle::ApplyDamageRatio(Fixed64 damage, Actor* target, Skill* skill, SkillImpactInfo* impact) const
{
    return DamageFormula::ScaleDamage(damage, DescribeHit(m_owner, target, skill, impact, false));
}
