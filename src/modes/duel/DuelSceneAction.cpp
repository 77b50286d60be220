#include "modes/duel/DuelSceneAction.h"

#include "app/ui/UIManager.h"
#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/managers/TeamManager.h"
#include "battle/entities/base/CharacterInitializer.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/replay/NetCodeModel.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/OtherInfo.h"
#include "data/model/account/OtherUser.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "net/realtime/records.pb.h"

static void FillControlledTeam(TeamManager::User user, TeamManager::Deck deck, int32_t revision)
{
    TeamManager::Instance()->AddCharacters<CharacterInitializer_My_Duel_IKS>(
        InGameManager::Instance()->currentControlTeam(), std::move(user), std::move(deck), {}, revision);
}

Controller_Multi_Duel& DuelSceneAction::Controller() const
{
    return *scene->Controller();
}

void DuelSceneAction::StartPresented()
{
    Controller().StartRoutine(Controller().GameStartAction([this] { OnRoundStarted(); }));
}

void DuelSceneAction::StartAtOnce()
{
    if (UIView_DuelInterface* hud = Controller().uiDuelInterface())
        hud->SetActive(true);
    Controller().ResetRound();
    Controller().GameStartActionImpl([this] { OnRoundStarted(); });
}

void DuelSceneAction::OnRoundStarted()
{
    Controller().model->Advance(DuelEvent::IntroEnd);
    if (const auto endGame = std::exchange(scene->m_gameEndAction, nullptr))
        endGame(Controller().LeaveRoomReaseon);
}

void DuelSceneAction::ExecuteRoundEnd(std::string_view, std::string_view, c2s::eROUND_END_REASON reason)
{
    Controller().StartRoutine(Controller().IEnumRoundEnd(reason));
}

void DuelSceneAction::EndPresented(bool timeOut)
{
    // The battle may be decided or given up while the end of a round is shown. That display then leads to the result.
    const Multi_DuelModeModel& model = *Controller().model;
    if (m_endDisplay.IsRunning() || !model.RoundEnd())
        return;
    if (!model.Ending.IsRoundRunning()) {
        m_endDisplay = Controller().StartRoutine(Controller().ShowBattleEndUI());
        return;
    }
    Controller().JudgeRound(timeOut);
    m_endDisplay = Controller().StartRoutine(RoundEndActionImpl(&Controller()));
}

Routine DuelSceneAction::RoundEndActionImpl(Controller_Multi_Duel* controller)
{
    // The wait also keeps the winner from going on with another skill, so it begins at once.
    const RoutineHandle lastBlow = controller->StartRoutine(controller->ShowLastBlow());
    co_await InGameManager::Instance()->PVPWaitSkillEnd();
    while (lastBlow.IsRunning())
        co_await NextFrame();
    controller->OnExecuteRoundEnd();
    co_await controller->ShowRoundEndUI();
    controller->OnExecuteNextRound();
}

void DuelSceneAction::EndAtOnce(bool timeOut)
{
    Controller().JudgeRound(timeOut);
    Controller().OnExecuteRoundEnd();
    Controller().OnExecuteNextRound();
}

void DuelSceneAction_Player::LoadMyTeam()
{
    MyInfo::Instance()->AddLoadTeamDeck(false);
}

void DuelSceneAction_Player::CreateCharacter()
{
    FillControlledTeam(Controller_Multi_Duel::LocalUser(), MyInfo::Instance()->GetSelectedTeamDeck(), INT32_MAX);
}

void DuelSceneAction_Player::OnRoundStarted()
{
    DuelSceneAction::OnRoundStarted();
    UIManager::Instance->CloseSystemTimeNotice();
}

DuelSceneAction_LeftSide::DuelSceneAction_LeftSide(Scene_Multi_Duel* scene) : DuelSceneAction(scene)
{
    Controller().model->MyTeamType = c2s::TEAM_LEFT;
}

void DuelSceneAction_LeftSide::LoadMyTeam()
{
    CharacterManager::Instance()->LoadCharacterOtherInfo(OtherInfo::Instance()->leftSideUser.get(), false, Revision());
}

void DuelSceneAction_LeftSide::CreateCharacter()
{
    if (const OtherInfo::UserPtr user = OtherInfo::Instance()->leftSideUser)
        FillControlledTeam(user, user->GetTeamDeck(MyInfo::Instance()->SelectedTeamDeckType()), Revision());
}

int32_t DuelSceneAction_Replay::Revision() const
{
    return Controller().model->m_replayRevisionIndex;
}

// --- Nothing calls these yet ---

void DuelSceneAction_Observer::ExecuteRoundStart()
{
    m_isPresented = NetCodeManager::GetService()->model->fastFowardFrame;
    if (m_isPresented)
        StartPresented();
    else
        StartAtOnce();
}

void DuelSceneAction_Observer::OnRoundStarted()
{
    DuelSceneAction::OnRoundStarted();
    if (m_isPresented)
        UIManager::Instance->ShowLoadingScreen(false);
}
