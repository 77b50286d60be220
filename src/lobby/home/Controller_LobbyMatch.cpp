// The lobby's part in a match: from the game server's first answer to the match lobby.
#include "app/scenes/SceneManager.h"
#include "app/ui/Then.h"
#include "core/ids/scenes.h"
#include "core/ids/tables.h"
#include "data/model/match/BaseRule.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/match/PenaltyManager.h"
#include "economy/seasons/BattleModeScheduleController.h"
#include "lobby/home/BattleReadyController.h"
#include "lobby/home/Controller_Lobby.h"
#include "modes/matching/MatchingController.h"
#include "modes/single/Scene_SingleMatchLobby.h"
#include "modes/team/Scene_TeamMatchLobby.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "platform/RegionSelectorManager.h"

void Controller_Lobby::InitTCP()
{
    BattleReadyController::Instance()->RegistHandler();
    RegionSelectorManager::Instance()->StartSelectedServerLatencyCheck();
    SetTCPCallBack();
}

// The callbacks stay bound on the lobby's other screens, where a search goes on. So they keep the duel's model, and
// don't need the controller.
void Controller_Lobby::SetTCPCallBack()
{
    BattleReadyController& ready = *BattleReadyController::Instance();
    ready.SetClientConnectInfoCallback(
        [model = ModelBattle](c2s::eRESULT_TYPE result) { RecvClientConnect(model, result == c2s::SUCCESS); });

    // The answer to CNetworkManager::RequestReconnect, in any kind of match. That sends nothing so far, so none comes.
    ready.SetReconnectPvpFriendCallback([model = ModelBattle](c2s::eUSER_STATE state) {
        if (state == c2s::USER_STATE_INIT || state == c2s::USER_STATE_PLAY_END)
            NetworkManager::TCP_UDP()->RequestClientInfo();
        else if (state != c2s::USER_STATE_ROOM && model->IsInRoom)
            LeaveRoom(*model);
    });
}

void Controller_Lobby::RecvClientConnect(std::shared_ptr<Multi_DuelModeModel> model, bool isAccepted)
{
    // After a repeated answer the player must not be led to the match lobby again: he may be in the duel by then.
    const bool isOnTheWay = MatchingController::HasRoom();
    MatchingController::ReachRoom();
    if (isAccepted && (isOnTheWay || (MatchingController::HasRoom() && EnterInGame(std::move(model)))))
        return;

    // A match that can't be entered would bar every later search.
    NetworkManager::DisconnectGameserver();
    if (MatchingController::HasRoom())
        MatchingController::CanceledMatching();
}

bool Controller_Lobby::EnterInGame(std::shared_ptr<Multi_DuelModeModel> model)
{
    BattleModeScheduleController::SelectMode(MatchingController::ModeIndex);
    const BattleModeData* mode = BattleModeScheduleController::SelectData();
    if (!mode || PenaltyManager::IsPenaltyTime())
        return false;
    model->IsInRoom = true;
    model->ModeType = mode->ModeType();

    if (model->ModeType == ModeType::Multi_TeamMatch)
        SceneManager::ChangeCurrentScene(SceneType::Multi_TeamMatchLobby, false, LoadingTipType::None,
                                         std::make_shared<Scene_TeamMatchLobby::TeamMatchLobbyParam>(
                                             model, MatchUserList(), std::make_shared<TeamMatchRule>(mode->ModeTable)));
    else if (model->ModeType == ModeType::Multi_SingleMatch)
        SceneManager::ChangeCurrentScene(
            SceneType::Multi_SingleMatchLobby, false, LoadingTipType::None,
            std::make_shared<Scene_SingleMatchLobby::SingleMatchLobbyParam>(
                model, MatchUserList(), std::make_shared<SingleMatchRule>(mode->ModeTable)));
    else
        return false;
    return true;
}

void Controller_Lobby::LeaveRoom(Multi_DuelModeModel& model)
{
    NetworkManager::TCP_UDP()->RequestLeaveRoom(/*reconnect=*/false, {});
    model.IsInRoom = false;
}
