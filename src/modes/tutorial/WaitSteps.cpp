#include "modes/tutorial/WaitSteps.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/fighters.h"
#include "core/ids/lobby.h"
#include "core/ids/netcode.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "modes/practice/UIUnit_Practice.h"
#include "modes/tutorial/TutorialController.h"
#include "modes/tutorial/TutorialDuel.h"
#include "modes/tutorial/UIPopup_Tutorial.h"

void WaitStep::Do()
{
    Status = StepStatus::DOING;
    m_deltaTime = 0;
    if (UIPopup_Tutorial* popup = TutorialDuel::Popup())
        popup->EnableBody(false);
    TutorialDuel::ShowGuide(m_msg);
    Character* pupil = TutorialDuel::Pupil();
    Character* opponent = TutorialDuel::Opponent();
    if (pupil && opponent)
        Prepare(*pupil, *opponent);
}

void WaitStep::Update()
{
    Character* pupil = TutorialDuel::Pupil();
    Character* opponent = TutorialDuel::Opponent();
    if (!pupil || !opponent)
        return;
    if (Status == StepStatus::DOING)
        Watch(*pupil, *opponent);
    else if (Status == StepStatus::COMPLETE && pupil->IsIdle())
        Settle();
}

void WaitStep::Complete()
{
    Status = StepStatus::COMPLETE;
    TutorialDuel::HoldInput();
    TutorialDuel::EnableOnly(PadGroup::None);
}

void WaitStep::Done()
{
    TutorialDuel::ClearGuide();
    TutorialDuel::SetOpponentBehaviour(NetCodePracticeType::None);
}

void WaitStep::OnFail()
{
    Status = StepStatus::FAIL;
    Done();
    TutorialController::OnFail(m_failIndex);
}

bool WaitStep::HasWaited(float seconds)
{
    m_deltaTime += Time::fixedDeltaTime();
    return m_deltaTime > seconds;
}

bool WaitStep::AttackAfter(float seconds)
{
    if (NetCodeController_Practice::PracticeAI() == NetCodePracticeType::ComboOnly)
        return true;
    if (HasWaited(seconds))
        TutorialDuel::SetOpponentBehaviour(NetCodePracticeType::ComboOnly);
    return false;
}

// --- Moving ---

void MoveStep::Watch(Character& pupil, Character&)
{
    using Direction = InputController::Direction;
    const Direction direction = pupil.inputController ? pupil.inputController->GetMovementDir() : Direction::None;
    m_moveLeft |= direction == Direction::Left;
    m_moveRight |= direction == Direction::Right;
    if (m_moveLeft && m_moveRight)
        Status = StepStatus::COMPLETE;
}

// --- Attacking ---

static PadGroup PadGroupOfAttack(SkillSlotType attack)
{
    switch (attack) {
    case SkillSlotType::None: return PadGroup::Combo;
    case SkillSlotType::ActiveSkill_1: return PadGroup::ActiveSkills;
    case SkillSlotType::FinishSKill: return PadGroup::Finish;
    case SkillSlotType::UltimateSkill: return PadGroup::Ultimate;
    default: return PadGroup::None;
    }
}

void AttackWaitStep::Prepare(Character& pupil, Character&)
{
    const PadGroup group = PadGroupOfAttack(m_targetSkillType);
    TutorialDuel::ResetPositions();
    if (group == PadGroup::Finish || group == PadGroup::Ultimate) {
        TutorialDuel::FillRage();

        // A second try would fail at once if the skill were still cooling down from the miss.
        UIUnit_Practice::ResetCoolTime(&pupil);
    }
    TutorialDuel::EnableOnly(group);
}

void AttackWaitStep::Watch(Character& pupil, Character& opponent)
{
    switch (m_targetSkillType) {
    case SkillSlotType::None:
        if (opponent.DamageCount() >= m_targetCount)
            Complete();
        return;
    case SkillSlotType::ActiveSkill_1: return WatchActiveSkills();
    case SkillSlotType::FinishSKill: return WatchRageSkill(pupil, AnimationState::FinishSkill01);
    case SkillSlotType::UltimateSkill:
        if (UIPopup_Tutorial* popup = TutorialDuel::Popup(); popup && TutorialDuel::IsPupilCasting(m_targetSkillType))
            popup->EnableKey(0, false);
        return WatchRageSkill(pupil, AnimationState::UltimateSkill);
    default: return;
    }
}

void AttackWaitStep::WatchActiveSkills()
{
    constexpr SkillSlotType slots[] = {SkillSlotType::ActiveSkill_1, SkillSlotType::ActiveSkill_2,
                                       SkillSlotType::ActiveSkill_3};
    for (const SkillSlotType slot : slots)
        if (TutorialDuel::IsOpponentHitBy(slot))
            m_hitedSkillType.insert(slot);
    if (m_hitedSkillType.size() == std::size(slots))
        Complete();
}

void AttackWaitStep::WatchRageSkill(const Character& pupil, AnimationState state)
{
    if (TutorialDuel::IsOpponentHitBy(m_targetSkillType))
        Complete();
    else if (pupil.IsIdle() && !Ombrine::Tools::CheckAvailableSkill(&pupil, state))
        OnFail();
}

void AttackWaitStep::Settle()
{
    if (HasWaited(1))
        Status = StepStatus::DONE;
}

// --- Guarding ---

static void ShowGuardGuide(bool show)
{
    if (UIPopup_Tutorial* popup = TutorialDuel::Popup())
        popup->EnableGuardGuide(show);
}

void GuardWaitStep::Prepare(Character& pupil, Character& opponent)
{
    pupil.ResetGuardCount();
    pupil.ResetNoGuardDamageCount();
    opponent.animationDriver->SetSpeedDirectly(0.5f);
    opponent.HoldAnimationSpeed(true);

    const SceneObject* left = World::FindByName(StringDefine::InGameStartPositionGuardLeft);
    const SceneObject* right = World::FindByName(StringDefine::InGameStartPositionGuardRight);
    if (left && right) {
        pupil.ResetPosition(left->transform->Position());
        opponent.ResetPosition(right->transform->Position());
        CameraManager::Instance()->CutToFighters();
    } else {
        TutorialDuel::ResetPositions();
    }
    TutorialDuel::EnableOnly(PadGroup::Guard);
    ShowGuardGuide(true);
}

void GuardWaitStep::Watch(Character& pupil, Character&)
{
    constexpr int32_t failingHits = 10000;
    if (pupil.NoGuardDamageCount >= failingHits)
        return OnFail();
    AttackAfter(3);
    if (pupil.GuardCount <= m_targetCount)
        return;
    Complete();
    TutorialDuel::SetOpponentBehaviour(NetCodePracticeType::None);
}

void GuardWaitStep::Done()
{
    WaitStep::Done();
    if (Character* opponent = TutorialDuel::Opponent()) {
        opponent->HoldAnimationSpeed(false);
        opponent->animationDriver->SetSpeedDirectly(1);
    }
    ShowGuardGuide(false);
}

// --- Rolling ---

void RollWaitStep::Prepare(Character& pupil, Character&)
{
    pupil.SetDamageCount(0);
    TutorialDuel::ResetPositions();
    TutorialDuel::EnableOnly(PadGroup::Roll);
}

void RollWaitStep::Watch(Character& pupil, Character&)
{
    constexpr int32_t failingHits = 30;
    if (pupil.DamageCount() >= failingHits)
        return OnFail();
    if (!AttackAfter(2) || !pupil.IsEmergencyRoll())
        return;
    Complete();
    TutorialDuel::SetOpponentBehaviour(NetCodePracticeType::None);
}

void RollWaitStep::Done()
{
    WaitStep::Done();
    TutorialDuel::EnableOnly(PadGroup::None);
}

// --- Escaping ---

void EscapeWaitStep::Prepare(Character& pupil, Character&)
{
    if (CharacterBattleController* battle = pupil.BattleController())
        battle->UpdateRagePoint(battle->RagePointMax() / Fixed64(5));
    TutorialDuel::ResetPositions();

    // The end of the cooldown would unlock the roll button again.
    pupil.EndRollCoolTime();
    TutorialDuel::EnableOnly(PadGroup::Escape);
}

void EscapeWaitStep::Watch(Character& pupil, Character&)
{
    const CharacterBattleController* battle = pupil.BattleController();
    if (battle && battle->CurrentRagePoint() == battle->RagePointMax())
        return OnFail();
    if (!AttackAfter(2) || !TutorialDuel::IsOpponentHitBy(SkillSlotType::EscapeSkill))
        return;
    Complete();
}

// --- Max mode ---

void MaxModeWaitStep::Prepare(Character&, Character&)
{
    TutorialDuel::ResetPositions();
    TutorialDuel::FillRage();
    TutorialDuel::EnableOnly(PadGroup::MaxMode);
}

void MaxModeWaitStep::Watch(Character& pupil, Character&)
{
    if (pupil.CheckMaxMode()) {
        m_maxMode = true;
        TutorialDuel::EnableOnly(PadGroup::All);
    } else if (m_maxMode) {
        Complete();
    }
}
