#include "modes/tutorial/DialogueSteps.h"

#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/fighters.h"
#include "core/ids/lobby.h"
#include "core/ids/netcode.h"
#include "engine/ui/Canvas.h"
#include "modes/tutorial/TutorialController.h"
#include "modes/tutorial/TutorialDuel.h"
#include "modes/tutorial/UIPopup_Tutorial.h"

static constexpr float SecondsPerCharacter = 0.06f;

// Handles a touch that may only complete the line. Returns true when the line was complete before, so that the touch
// means "go on".
static bool TouchTypedLine(const ITutorialStep& step)
{
    UIPopup_Tutorial* popup = TutorialDuel::Popup();
    if (step.Status != StepStatus::DOING || !popup)
        return false;
    if (popup->IsEndDesc())
        return true;
    popup->SkipDesc();
    return false;
}

void DialogueStep::Do()
{
    Status = StepStatus::DOING;
    UIPopup_Tutorial* popup = TutorialDuel::Popup();
    if (!popup)
        return;
    m_argIndex = 0;
    popup->EnableBody(true);
    popup->SetDesc(m_arg.at(m_argIndex), SecondsPerCharacter);
    if (m_speaker == Speaker::Left)
        popup->SpineLeft();
    else
        popup->SpineRight();
    TutorialDuel::HoldInput();

    if (const UIView_Controller* pad = TutorialDuel::Pad())
        for (const UIBase* control : Controls(*pad))
            if (control)
                popup->SetHighlight(control->transform);
}

void DialogueStep::OnTouch()
{
    if (!TouchTypedLine(*this))
        return;
    if (m_argIndex + 1 == m_arg.size())
        Status = StepStatus::DONE;
    else
        TutorialDuel::Popup()->SetDesc(m_arg[++m_argIndex], SecondsPerCharacter);
}

void DialogueStep::Done()
{
    if (UIPopup_Tutorial* popup = TutorialDuel::Popup())
        popup->ClearHighlights();
    TutorialDuel::ReleaseInput();
}

// --- The controls that are explained ---

// Only a part of the joystick is in its group, and rests at an opacity of 0.5. So it never looks switched off.
static void SetJoystickOpacity(float opacity)
{
    const UIView_Controller* pad = TutorialDuel::Pad();
    if (!pad || !pad->m_joystick)
        return;
    if (const Ref<CanvasGroup> group = pad->m_joystick->object->FindBelow<CanvasGroup>(Which::All))
        group->alpha = opacity;
}

void JoystickHighlightStep::Do()
{
    TextStep::Do();
    SetJoystickOpacity(1);
}

void JoystickHighlightStep::Done()
{
    SetJoystickOpacity(0.5f);
    TextStep::Done();
}

std::vector<UIBase*> JoystickHighlightStep::Controls(const UIView_Controller& pad) const
{
    return {pad.m_joystick.Get()};
}

std::vector<UIBase*> SkillHighlightStep::Controls(const UIView_Controller& pad) const
{
    using enum SkillSlotType;
    if (m_targetIsGuard)
        return {pad.m_guardButton.Get()};
    switch (m_targetSkill) {
    case None: return {pad.m_comboButton.Get()};
    case ActiveSkill_1:
        return {pad.GetSkillButton(ActiveSkill_1), pad.GetSkillButton(ActiveSkill_2),
                pad.GetSkillButton(ActiveSkill_3)};
    case FinishSKill:
    case UltimateSkill: return {pad.GetSkillButton(m_targetSkill)};
    default: return {};
    }
}

std::vector<UIBase*> EmergencyRollStep::Controls(const UIView_Controller& pad) const
{
    return {pad.m_rollButton.Get()};
}

std::vector<UIBase*> EscapeStep::Controls(const UIView_Controller& pad) const
{
    return {pad.GetSkillButton(SkillSlotType::EscapeSkill)};
}

std::vector<UIBase*> MaxModeStep::Controls(const UIView_Controller& pad) const
{
    return {pad.GetSkillButton(SkillSlotType::MaxModeSkill)};
}

// --- The last choice ---

void FreeBattleWaitStep::Do()
{
    Status = StepStatus::DOING;
    UIPopup_Tutorial* popup = TutorialDuel::Popup();
    if (!popup)
        return;
    popup->SetDesc(m_msg, SecondsPerCharacter);
    popup->SetFreeBattleCallback([this] { OnClickGoToLobby(); }, [this] { OnClickFreeBattle(); });
    popup->ShowFreeBattleAsk();
    popup->EnableSkip(false);
    TutorialDuel::HoldInput();
}

void FreeBattleWaitStep::OnTouch()
{
    TouchTypedLine(*this);
}

void FreeBattleWaitStep::OnClickGoToLobby()
{
    TutorialController::GoToLobbyOnCompleted = true;
    Status = StepStatus::DONE;
}

void FreeBattleWaitStep::OnClickFreeBattle()
{
    if (!TutorialDuel::Pad())
        return;
    TutorialDuel::EnableOnly(PadGroup::All);
    Status = StepStatus::DONE;
}

void FreeBattleWaitStep::Done()
{
    if (UIPopup_Tutorial* popup = TutorialDuel::Popup())
        popup->SetFreeBattleCallback(nullptr, nullptr);
    TutorialDuel::ClearGuide();
    TutorialDuel::SetOpponentBehaviour(NetCodePracticeType::None);
    TutorialDuel::ReleaseInput();
}

// --- The failure message ---

void FailStep::Do()
{
    Status = StepStatus::DOING;
    UIPopup_Tutorial* popup = TutorialDuel::Popup();
    if (!popup)
        return;
    popup->EnableBody(true);
    popup->SetDesc(m_msg, SecondsPerCharacter);
    TutorialDuel::HoldInput();
}

void FailStep::OnTouch()
{
    if (TouchTypedLine(*this))
        TutorialController::SetCurrentStep(m_failRetStep);
}
