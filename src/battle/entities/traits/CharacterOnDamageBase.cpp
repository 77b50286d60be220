#include "battle/entities/traits/CharacterOnDamageBase.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "data/tables/fighters/SkillProto.h"

namespace {
using HitReaction = SkillImpactInfo::ReactionType;

// A reaction's number is that of its animation state, so these two can be sent like the others.
constexpr auto IdleReaction = static_cast<HitReaction>(AnimationState::Idle);
constexpr auto DeadReaction = static_cast<HitReaction>(AnimationState::Dead);
} // namespace

// A body that bounces or lands still counts as being in the air.
static bool IsLaunched(const Actor& actor)
{
    if (actor.movement && !actor.movement->isGrounded())
        return true;
    const ActorAnimationDriver* driver = actor.animationDriver;
    return driver && (driver->IsPlaying(AnimationState::Float_Start) ||
                      driver->IsPlaying(AnimationState::Float_Bounce) || driver->IsPlaying(AnimationState::Float_End));
}

static bool IsSpentOnGround(const Actor& actor)
{
    return actor.currentHp() <= 0 && !IsLaunched(actor);
}

static void SendReaction(const Actor& actor, TelegramMessage::Actor message, HitReaction reaction)
{
    MessageDispatcher::DispatchMessage(0, actor.entityID(), message, static_cast<int32_t>(reaction));
}

static void TakeHitPoints(Actor& actor, Fixed64 damage)
{
    actor.SetCurrentHP(actor.currentHp() - damage);
    if (IsSpentOnGround(actor))
        SendReaction(actor, TelegramMessage::Actor::Damaged, IdleReaction);
}

void CharacterOnDamageBase::ApplyDamage(Actor* mine, Actor*, Fixed64 fDamage, bool)
{
    TakeHitPoints(*mine, fDamage);
}

void CharacterOnDamageBase::SyncHP(Actor* mine, Actor* attacker, Fixed64 damage)
{
    TakeHitPoints(*mine, damage);
    if (!attacker || attacker->entityID() != mine->entityID())
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::DamageValue,
                                                  TelegramArgs(attacker, damage));
}

// A flinch juggles a body in the air, and fells one that has no hit points left.
static HitReaction ChooseReaction(const Actor& actor, HitReaction asked, const SkillImpactInfo& impact)
{
    if (impact.m_isFixedReaction)
        return IsSpentOnGround(actor) ? DeadReaction : asked;
    if (asked < HitReaction::DamagedRandom || asked > HitReaction::DamagedType3)
        return asked;
    if (IsLaunched(actor))
        return HitReaction::FloatRandom;
    return actor.currentHp() <= 0 ? DeadReaction : asked;
}

void CharacterOnDamageBase::PlayReaction(Actor* mine, Actor*, HitReaction eReactionType,
                                         SkillImpactInfo* skillImpactInfo)
{
    using Message = TelegramMessage::Actor;

    // Nothing lets a fighter without hit points stand through a hit.
    const bool wouldShrugOff = eReactionType == HitReaction::None || mine->IsCancelRigid();
    if ((wouldShrugOff || !mine->EnableReaction()) && IsSpentOnGround(*mine))
        return SendReaction(*mine, Message::Damaged, DeadReaction);
    if (!mine->EnableReaction())
        return;
    const HitReaction asked = wouldShrugOff && mine->currentHp() <= 0 ? HitReaction::FloatRandom : eReactionType;
    const HitReaction reaction = ChooseReaction(*mine, asked, *skillImpactInfo);

    if (mine->IsDefense()) {
        if (!skillImpactInfo->m_isBreakDefense)
            return;
        SendReaction(*mine, Message::BreakDefense, reaction);
        if (mine->battle)
            mine->battle->StartGuardCrashDamaged(skillImpactInfo->GuardCrashEffectOffset());
    } else if (asked == HitReaction::None) {
        return;
    } else if (asked != HitReaction::KnockDown || mine->IsGrounded()) {
        SendReaction(*mine, Message::Damaged, reaction);
    }

    const Skill* skill = skillImpactInfo->GetSkill();
    const bool enableMultiVoice = skill && skill->skillData() && skill->skillData()->enableMultiVoice != 0;
    for (IOnDamageHitVoice* trait : mine->traits().WithInterface<IOnDamageHitVoice>())
        trait->PlayHitVoice(mine, enableMultiVoice, reaction);
}

void CharacterOnDamageBase::PlayHitVoice(Actor* actor, bool enableMultiVoice, HitReaction reaction)
{
    actor->voices.PlayHitVoice(reaction, enableMultiVoice);
}

// A hit ends what an earlier delay does to the body's pace.
static void ResetMovementFactor(Actor& actor)
{
    if (actor.movement)
        actor.movement->SetAdjustDeltaTime(1);
}

void CharacterOnDamageBase::ApplyHitDelay(Actor* hitedTarget, SkillImpactInfo* impact)
{
    Actor& victim = *hitedTarget;
    if (!impact->CheckDefenderHitDelayCondition(hitedTarget) || !dynamic_cast<Character*>(hitedTarget))
        return;
    if (victim.IsGuard() && impact->m_isBreakDefense)
        return;

    if (!victim.EnableReaction() || victim.IsCancelRigid()) {
        if (!FloatCompare::GreaterThan(victim.m_superArmorHitDelayDuration, 0))
            return;
        ResetMovementFactor(victim);
        return victim.HitDelayAnimation(victim.m_superArmorHitDelayDuration, victim.m_superArmorHitDelaySpeed, false,
                                        false);
    }

    const Skill* skill = victim.currentSkill();
    const bool isExposed = skill && skill->isCasting() && skill->isIgnoreDominantSkillCancel();
    if (victim.DominantSkillRank() == DominantSkillType::Up && !isExposed)
        return;
    if (impact->IsDefenderHitDelayAnimaionAvailable()) {
        ResetMovementFactor(victim);
        victim.HitDelayAnimation(impact->m_hitDelayTimeDefencer, impact->m_hitDelayValueDefencer,
                                 impact->m_hitDelayApplyMoveSpeed, false);
    } else if (impact->IsDefenderHitDelayAnimaionGraphAvailable()) {
        ResetMovementFactor(victim);
        victim.HitDelayAnimationGraph(impact->m_defenderHitDelayList, false, false, 1);
    }
}

void CharacterOnDamageBase::UpdateTriggerGuardPoint(Character* mine, SkillImpactInfo* impactInfo, Fixed64 damage)
{
    if (!mine || !impactInfo || !mine->IsGuard() || damage <= 0)
        return;
    CharacterBattleController* controller = mine->BattleController();
    const Skill* skill = impactInfo->GetSkill();
    if (!controller || !skill)
        return;
    const Fixed64 loss = std::max(float(skill->GuardPointDecValue() * impactInfo->DamageRatio()), 0.0f);
    if (loss > 0)
        NetCodeDebugger_BalanceQALog::UseGpValue(mine->entityID(), float(loss));
    controller->UpdateGuardPoint(controller->CurrentGuardPoint() - loss);
}
