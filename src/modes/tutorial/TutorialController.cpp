#include "modes/tutorial/TutorialController.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "core/ids/fighters.h"
#include "core/ids/lobby.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/match/IGameRuleData.h"
#include "data/tables/texts/StringTable.h"
#include "engine/base/Reset.h"
#include "modes/tutorial/DialogueSteps.h"
#include "modes/tutorial/TutorialDuel.h"
#include "modes/tutorial/UIPopup_Tutorial.h"
#include "modes/tutorial/WaitSteps.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/PlayerCalls.h"

std::vector<std::unique_ptr<ITutorialStep>> TutorialController::m_steps;
std::unique_ptr<FailStep> TutorialController::m_failSteps;
const bool TutorialController::s_resets = OnReset(ResetStatics);

static std::string TutorialText(std::string_view key)
{
    return TableData::StringTable::ByTag("System.Corvane.Tutorial." + std::string(key) + ".Name");
}

static std::vector<std::string> TutorialLines(std::initializer_list<std::string_view> keys)
{
    std::vector<std::string> lines;
    for (const std::string_view key : keys)
        lines.push_back(TutorialText(key));
    return lines;
}

void TutorialController::ResetStatics()
{
    m_steps.clear();
    m_failSteps.reset();
    m_currentStep = 0;
    isStarted = false;
    Processing = false;
    m_isCompleted = false;
    IsSkipped = false;
    GoToLobbyOnCompleted = false;
}

void TutorialController::Enter()
{
    constexpr int32_t pupil = 1;
    constexpr int32_t opponent = 2;
    Processing = true;
    NetCodeController_Practice::OnEnterPracticeMode(pupil, opponent, NetCodeController_Practice::ExitSceneType::Lobby);
}

bool TutorialController::IsCompleted()
{
    return !GameDefine::useTutorial || (m_isCompleted && !IsSkipped);
}

void TutorialController::Init()
{
    isStarted = false;
    m_steps.clear();
    OptionManager::Instance()->KeepSettings();
    OptionManager::Instance()->OptionReset(/*containKeySetting=*/true);
    TutorialDuel::FollowOptions();
    if (!TutorialDuel::Hud())
        return;
    TutorialDuel::ShowPracticeTools(false);
    if (!TutorialDuel::Pad())
        return;
    TutorialDuel::EnableOnly(PadGroup::None);
    MakeStep();
}

void TutorialController::MakeStep()
{
    using enum SkillSlotType;
    constexpr Speaker left = Speaker::Left;
    const auto text = TutorialText;
    const auto lines = TutorialLines;
    const auto add = []<class Step>(Step step) { m_steps.push_back(std::make_unique<Step>(std::move(step))); };

    // A lesson that fails goes back to where it was explained.
    const auto stepsBack = [](int32_t count) { return static_cast<int32_t>(m_steps.size()) - count; };

    m_steps.clear();
    add(TextStep(left, text("Dialogue.01.01")));
    add(TextStep(left, text("Dialogue.01.02")));
    add(TextStep(left, text("Dialogue.01.03")));

    add(JoystickHighlightStep(Speaker::Right, text("Dialogue.02.01.Mobile")));
    add(MoveStep(text("Guide.01")));

    add(SkillHighlightStep(None, left, lines({"Dialogue.03.01.Mobile", "Dialogue.03.02"})));
    add(AttackWaitStep(None, text("Guide.02"), 20, stepsBack(1)));

    add(SkillHighlightStep(ActiveSkill_1, left, lines({"Dialogue.04.01", "Dialogue.04.02.Mobile"})));
    add(AttackWaitStep(ActiveSkill_1, text("Guide.03"), 1, stepsBack(1)));

    add(SkillHighlightStep(FinishSKill, left,
                           lines({"Dialogue.05.01", "Dialogue.05.01.Add", "Dialogue.05.02.Mobile"})));
    add(AttackWaitStep(FinishSKill, text("Guide.04"), 1, stepsBack(1)));

    add(SkillHighlightStep(UltimateSkill, left, lines({"Dialogue.06.01", "Dialogue.06.02", "Dialogue.06.03.Mobile"})));
    add(AttackWaitStep(UltimateSkill, text("Guide.05"), 1, stepsBack(1)));

    add(TextStep(left, text("Dialogue.07.01")));
    add(TextStep(left, text("Dialogue.07.02.Mobile")));
    add(GuardWaitStep(text("Guide.06"), 3, stepsBack(2)));

    add(EmergencyRollStep(left, lines({"Dialogue.08.01", "Dialogue.08.02", "Dialogue.08.03.Mobile"})));
    add(RollWaitStep(text("Guide.07"), stepsBack(1)));

    add(EscapeStep(left, lines({"Dialogue.09.01", "Dialogue.09.02", "Dialogue.09.03.Mobile"})));
    add(EscapeWaitStep(text("Guide.08"), stepsBack(1)));

    if (InGameManager::Instance()->RuleData()->UseSkillMaxMode()) {
        add(MaxModeStep(left, lines({"Dialogue.10.01", "Dialogue.10.02", "Dialogue.10.03.Mobile"})));
        add(MaxModeWaitStep(text("Guide.09")));
    }

    add(TextStep(left, text("Dialogue.11.01")));
    add(TextStep(left, text("Dialogue.11.02")));
    add(FreeBattleWaitStep(text("Dialogue.11.03")));

    m_failSteps = std::make_unique<FailStep>(text("Dialogue.13.01"));
    m_currentStep = 0;
    GoToLobbyOnCompleted = false;
}

ITutorialStep* TutorialController::CurrentStep()
{
    const bool isUnderWay = Processing && !IsCompleted() && m_currentStep < std::ssize(m_steps);
    return isUnderWay ? m_steps[m_currentStep].get() : nullptr;
}

bool TutorialController::IsEscapeWaitStep()
{
    return dynamic_cast<EscapeWaitStep*>(CurrentStep()) != nullptr;
}

void TutorialController::Start()
{
    if (std::exchange(isStarted, true))
        return;
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Tutorial_Start);
    const bool hasLessons = !IsCompleted() && !m_steps.empty();
    auto* popup =
        hasLessons ? UIManager::Instance->OpenBlurOffPopup<UIPopup_Tutorial>(eUIType::P_Tutorial_canvas) : nullptr;
    if (!popup)
        return BecomePractice();
    popup->SetSkipCallback(OnSkip);
    SetCurrentStep(0);
}

// Without lessons the player could neither fight nor leave.
void TutorialController::BecomePractice()
{
    // Only a tutorial can lift the locks that it has put on the buttons.
    TutorialDuel::EnableOnly(PadGroup::All);
    TutorialDuel::ShowPracticeTools(true);
    OptionManager::Instance()->RestoreSettings();
    TutorialDuel::FollowOptions();
    Processing = false;
    isStarted = false;
}

void TutorialController::Update()
{
    ITutorialStep* step = CurrentStep();
    if (!step)
        return;
    if (step->Status != StepStatus::FAIL)
        step->Update();
    DoNext();
}

void TutorialController::DoNext()
{
    ITutorialStep* step = CurrentStep();
    if (!step || !step->IsDone())
        return;
    step->Done();
    if (++m_currentStep == std::ssize(m_steps))
        return TutorialEnd();
    m_steps[m_currentStep]->Do();
}

void TutorialController::OnTouch()
{
    ITutorialStep* step = CurrentStep();
    if (!step || step->IsDone())
        return;
    if (step->Status == StepStatus::FAIL)
        return m_failSteps->OnTouch();
    step->OnTouch();
}

void TutorialController::OnFail(int32_t retIndex)
{
    m_failSteps->SetFailRetStep(retIndex);
    m_failSteps->Do();
}

void TutorialController::SetCurrentStep(int32_t index)
{
    ITutorialStep& step = *m_steps.at(index);
    m_currentStep = index;
    step.Reset();
    step.Do();
}

void TutorialController::OnSkip()
{
    UIManager::Instance->ShowSystemMsg_CustomButton(
        TutorialText("PopUp.Skip.Title"), TutorialText("PopUp.Skip.Desc"), TutorialText("PopUp.Skip.Button.Skip"),
        TutorialText("PopUp.Skip.Button.Cancel"), SystemMsgType::Type_OkCancel, Skip, nullptr);
}

void TutorialController::Skip()
{
    // The pad gets back what the step has lifted out of it.
    if (ITutorialStep* step = CurrentStep())
        step->Done();
    IsSkipped = true;
    Processing = false;
    isStarted = false;
    OptionManager::Instance()->RestoreSettings();
    NetworkManager::WEB<PlayerCalls>()->SendTutorialComplete(SkippedProgress);
    SceneManager::ChangeCurrentScene(SceneType::Lobby);
}

void TutorialController::TutorialEnd()
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::Tutorial_End);
    NetworkManager::WEB<PlayerCalls>()->SendTutorialComplete(m_currentStep);
    m_steps.clear();
    m_isCompleted = true;
    IsSkipped = false;
    Processing = false;
    isStarted = false;
    UIManager::Instance->ClosePopupUI(TutorialDuel::Popup());
    OptionManager::Instance()->RestoreSettings();
    if (GoToLobbyOnCompleted)
        return SceneManager::ChangeCurrentScene(SceneType::Lobby);
    TutorialDuel::FollowOptions();
    TutorialDuel::ShowPracticeTools(true);
}
