// A fighter's moves: escapes, the side's combo, guard damage, pushing and rolls. CharacterBattleController sets the
// skills up, and Battle casts them.
#include "app/messages/Telegram.h"
#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "battle/skillfx/move/SkillMove.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/scene/EngineExts.h"
#include "core/text/ToolsIds.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/system/ConfigTable.h"

bool Character::Attack(AnimationState state, bool isLinked)
{
    return battle && battle->CastingSkill(state, isLinked);
}

const Skill* Character::GetRootSkill(AnimationState state) const
{
    const bool isChainStep =
        state == AnimationState::Attack || state == AnimationState::Combo || state == AnimationState::DerivedSkill;
    return battle && Ombrine::Tools::IsSkillButton(state) && !isChainStep ? battle->GetSkill(state) : nullptr;
}

int32_t Character::GetSkillIndex(SkillSlotType slotType) const
{
    return m_characterData ? m_characterData->GetSkillIndex(slotType) : 0;
}

const ISkillData* Character::GetSkillData(std::string_view indexStringOnly, int32_t yearIndex) const
{
    using TableData::SkillTable;
    if (!m_characterData)
        return nullptr;
    for (int32_t index : m_characterData->SkillIndexes()) {
        const ISkillData* row = SkillTable::Find(index);
        if (row && row->IndexStringOnly() == indexStringOnly)
            return row;
    }
    const ISkillData* ofYear = yearIndex != -1 ? SkillTable::FindByStringWithYear(indexStringOnly, yearIndex) : nullptr;
    return ofYear ? ofYear : SkillTable::FindByIndexStringOnly(indexStringOnly);
}

bool Character::DoSkillOrCombo(const Telegram& msg)
{
    auto* button = dynamic_cast<UIActionButton*>(msg.data.Get());
    if (IsGrounded() && Ombrine::Tools::CheckAvailableSkill(this, button)) {
        StopRun();
        CharacterFSMSelector::Skill(*this);
    }
    return true;
}

// Cancels the move of whoever holds the fighter, unless the escape ranks below the opponent's skill.
static bool BreakGrab(const Character& fighter, const Skill& escape)
{
    Actor* grabber = InGameManager::FindCatchTarget(&fighter);
    Skill* grab = grabber ? grabber->currentSkill() : nullptr;
    if (!grab || !grab->isCasting())
        return false;
    const Skill* opposing = fighter.HasTarget() ? fighter.Target()->currentSkill() : nullptr;
    if (escape.CheckDominantSkill(opposing) == DominantSkillType::Down)
        return false;
    grab->CancelSkill(false, false);
    return true;
}

// Tells whether the fighter is in the plight that this type escapes from, and if so gets it ready for the cast.
static bool PrepareEscape(Character& fighter, const Skill& escape, EscapeSkillType type)
{
    const bool isCaught = fighter.HasCondition(ActorConditions::Catched);
    const bool isFree = !isCaught && !fighter.HasCondition(ActorConditions::Stun);
    switch (type) {
    case EscapeSkillType::Normal:
    case EscapeSkillType::NormalForUI: return isFree && fighter.IsStanding();
    case EscapeSkillType::Airbone:
    case EscapeSkillType::AirboneForUI:
        if (!isFree || fighter.IsGrounded() || !fighter.movement)
            return false;
        fighter.movement->ResetForce();
        fighter.movement->TrySetPosition(EngineExts::SetY(fighter.position(), 0));
        return true;
    case EscapeSkillType::Down:
    case EscapeSkillType::DownForUI: return isFree && fighter.IsDown();
    case EscapeSkillType::Catch:
    case EscapeSkillType::CatchForUI: return isCaught && BreakGrab(fighter, escape);
    default: return false;
    }
}

void Character::CheckCastingEscapeSkill(AnimationState state)
{
    Skill* skill = GetRootSkill(state);
    if (!skill || !skill->skillData() || !skill->IsEscapeSkill() || !Ombrine::Tools::CheckAvailableSkill(skill))
        return;
    for (EscapeSkillType type : skill->skillData()->EnableEnforceTypeList())
        if (PrepareEscape(*this, *skill, type))
            CastingEscapeSkill(type);
}

void Character::CastingEscapeSkill(EscapeSkillType type)
{
    if (type != EscapeSkillType{})
        CharacterFSMSelector::Skill(*this);
}

bool Character::IsAbleIgnoreCC(Skill* skill) const
{
    if (!skill || !skill->IsIgnoreCCSkill())
        return false;
    const std::vector<ActorConditions>& ignored = skill->skillData()->EnableCCTypeList();
    return !HasCondition(ActorConditions::Stun) || std::ranges::count(ignored, ActorConditions::Stun) > 0;
}

// Lets the controller send its action, and returns the state of the button that is pressed and available, or None.
static AnimationState PollActionButton(InputController& input)
{
    input.UpdateAction();
    const UIActionButton* button = input.GetPressedAction();
    return button && button->isAvailable() ? button->state : AnimationState::None;
}

void Character::CheckInputControllerAtStun()
{
    if (IsBeaten() || !inputController)
        return;
    const AnimationState pressed = PollActionButton(*inputController);
    if (HasCondition(ActorConditions::Catched))
        return CheckCastingEscapeSkill(pressed);
    Skill* skill = GetRootSkill(pressed);
    if (Ombrine::Tools::CheckAvailableSkill(skill) && IsAbleIgnoreCC(skill))
        CharacterFSMSelector::Skill(*this);
}

void Character::CheckInputControllerAtDamaged()
{
    if (IsBeaten() || !inputController)
        return;
    CheckCastingEscapeSkill(PollActionButton(*inputController));
    if (!animationDriver || !animationDriver->IsPlaying(AnimationState::Down_Recover))
        return;
    const float risen = animationDriver->GetAnimationNormalizedTime(AnimationState::Down_Recover);
    const float mayWalkFrom = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::Down_Recover_Timing, 1);
    if (FloatCompare::GreaterThan(risen, mayWalkFrom) && IsGrounded() && inputController->IsJoystickInput())
        CharacterFSMSelector::Move(*this);
}

bool Character::CheckDamagedSkillCancel() const
{
    if (IsBeaten() || m_state.dominantSkillType == DominantSkillType::Up)
        return true;
    const Skill* skill = currentSkill();
    return !skill || skill->isDamageCancel() || skill->isIgnoreDominantSkillCancel();
}

void Character::EnterStunOrHold()
{
    if (Skill* skill = currentSkill())
        skill->CancelSkill(false, false);
    ClearLookAlwaysTarget();
}

void Character::EnterDodge(Movement_Direction dir)
{
    StopRun();
    ResetHitDelayAnimation();
    if (AnimationController) {
        if (dir == Movement_Direction::Down)
            AnimationController->OnDodgeDown();
        else if (dir == Movement_Direction::Up)
            AnimationController->OnDodgeUp();
        if (Animator* animator = AnimationController->animator())
            animator->Update(0);
    }
    if (movement)
        movement->ActiveCollider(false);
    m_state.isInvincible = false;
}

void Character::ProcessCombo()
{
    ComboManager* combo = Team ? Team->ComboMgr() : nullptr;
    if (!combo)
        return;
    const Character* active = Team->activeCharacter();
    if (active != this && (!active || active->m_petList.empty()))
        return;
    combo->AddCombo(1);
    ResetComboCountTimer();
    NetCodeDebugger_BalanceQALog::AddCombo(entityID(), combo->CurrCombo());
}

void Character::ResetComboCountTimer()
{
    StartTimer(TimerType::ComboCountKeep, float(m_state.comboKeepTime));
}

void Character::OnTimerEnd(TimerType type)
{
    if (type == TimerType::ComboCountKeep)
        ResetCombo();
    else
        Actor::OnTimerEnd(type);
}

void Character::ResetCombo()
{
    if (Timer* timer = ComboCountKeepTimer())
        timer->Stop();
    if (Team && Team->ComboMgr() && Team->activeCharacter() == this)
        Team->ComboMgr()->ResetCombo();
}

// Turns a guard stat into a rate that rises towards 0.95, and is half of that where the stat equals the setting.
static Fixed64 GuardRateOf(const Actor* actor, BattleStat stat, TableData::ConfigType halfPoint)
{
    const BattleStats* stats = actor ? actor->Stats() : nullptr;
    const Fixed64 value = stats ? stats->Item(stat) : Fixed64::Zero;
    return DivideOr(Fixed64(0.95f) * value, value + Fixed64(TableData::ConfigTable::GetFloat(halfPoint)), 0);
}

// Rounds to three decimals, and raises a negative rate to 0.
static Fixed64 RoundGuardRate(Fixed64 rate)
{
    return rate <= 0 ? Fixed64::Zero : Fixed64::Round(rate * 1000) * Fixed64(0.001f);
}

Fixed64 Character::CalculateGuardPenetrate(Actor* attacker)
{
    return RoundGuardRate(GuardRateOf(attacker, BattleStat::GuardPenV, TableData::ConfigType::GuardPenValue));
}

Fixed64 Character::CalculateGuardDefenceRate(Actor* attacker, Actor* target)
{
    const Fixed64 defence = GuardRateOf(target, BattleStat::GuardDefV, TableData::ConfigType::GuardDefValue);
    return RoundGuardRate(defence - CalculateGuardPenetrate(attacker));
}

void Character::CalculateGuardDamage(Actor* attacker, Actor* target, Fixed64& damage)
{
    const Fixed64 guardValue = TableData::ConfigTable::GetFloat(TableData::ConfigType::GuardValue);
    damage = Fixed64::Round(damage * guardValue * (1 - CalculateGuardDefenceRate(attacker, target)));
}

static bool YieldsToSkillPush(const Actor& target)
{
    if (target.IsBeaten() || target.HasCondition(ActorConditions::Catched) || !target.EnablePush() || !target.movement)
        return false;
    const Skill* skill = target.currentSkill();
    return !skill || !skill->isCasting() || !skill->skillData() || skill->skillData()->EnableSkillPush();
}

void Character::MoveAColliderActor(Vec3 distance)
{
    Actor* target = Target();
    if (!target || !YieldsToSkillPush(*target))
        return;
    const Vec3 own = position();
    const Vec3 other = target->position();
    if (FloatCompare::GreaterThan(std::abs(own.y - other.y), 2))
        return;

    const Vec3 fromTarget{own.x - other.x, 0, 0};
    const Vec3 side = Normalize(fromTarget);
    const bool facesAway = FloatCompare::GreaterThan(Dot(transform->Forward(), side), 0);
    if (facesAway)
        return;
    const float nearSurface = other.x + side.x * target->boundRadius();
    const bool touches = FloatCompare::LessThan(std::abs(own.x - nearSurface), boundRadius());
    const bool wouldPass = FloatCompare::LessThan(Dot(side, Normalize(distance + fromTarget)), 0);
    if (touches || wouldPass)
        target->movement->AddTranslate(distance);
}

void Character::InitializeRollData(float totalFrame)
{
    if (!m_characterData)
        return;
    const auto fractionAt = [totalFrame](int32_t frame) {
        return totalFrame > 0 ? std::clamp(static_cast<float>(frame), 0.0f, totalFrame) / totalFrame : 0;
    };

    // At speed 0 a roll would never end.
    const auto speedOf = [](float ratio) { return ratio > 0 ? ratio : 1; };
    const CharacterProto& row = TableRow();
    RollData.CoolTime = row.coolTimeRoll;
    RollData.InvincibleStartNormalizedTime = fractionAt(row.startInvincibleRoll);
    RollData.InvincibleEndNormalizedTime = fractionAt(row.endInvincibleRoll);
    RollData.AnimationSpeedRatio = speedOf(row.frameRateRoll);
    RollData.Distacne = row.distanceRoll;

    EscapeRollData.CoolTime = row.coolTimeRollEscape;
    EscapeRollData.InvincibleStartNormalizedTime = fractionAt(row.startInvincibleRollEscape);
    EscapeRollData.InvincibleEndNormalizedTime = fractionAt(row.endInvincibleRollEscape);
    EscapeRollData.AnimationSpeedRatio = speedOf(row.frameRateRollEscape);
    EscapeRollData.Distacne = row.distanceRollEscape;
}

bool Character::FindRollSkillMove()
{
    if (!RollAnimationEffect)
        return false;
    if (RollSkillMove)
        return true;
    RollSkillMove = RollAnimationEffect->object->FindBelow<SkillMove>();
    if (!RollSkillMove)
        return false;
    RollData.SetSKillMoveInfo(RollSkillMove->m_sSkillMoveInfoList);
    EscapeRollData.SetSKillMoveInfo(RollSkillMove->m_sSkillMoveInfoList);
    return true;
}

void Character::SetRollActionData()
{
    if (!FindRollSkillMove())
        return;
    const RollActionData& roll = IsEmergencyRoll() ? EscapeRollData : RollData;
    RollAnimationEffect->m_playback.speedRatio = roll.AnimationSpeedRatio;
    RollSkillMove->SetSkillMoveInfo(roll.SkillMoveInfoList);
}

// --- Nothing calls these yet ---

bool Character::UICheckCanUseSkill(SkillSlotType slotType) const
{
    return battle && Ombrine::Tools::CheckAvailableSkill(battle->GetSkill(GetSkillIndex(slotType)));
}
