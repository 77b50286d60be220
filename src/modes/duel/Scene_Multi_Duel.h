#pragma once
#include "app/scenes/SceneBase.h"
#include "core/ids/net.h"
#include "core/ids/netcode.h"
#include "data/model/match/DuelPhase.h"
#include "net/realtime/RealtimeFwd.h"

#include <functional>
#include <memory>

class Controller_Multi_Duel;
class Multi_DuelModeModel;
class NetCommandBase;

namespace TAV::C2S::Protocol {
class Response_SA_Battle_End;
}

// The screen in which every duel runs: matches, replays, practice and the tutorial. Its argument is a
// Multi_DuelModeModel. It picks the strategies of the model's role, loads the battle, and turns the server's messages
// into calls of its controller.
class Scene_Multi_Duel : public SceneBase {
public:
    using LeaveReason = TCPData_ClientLeaveRoomReason;
    using NetCodeType = SyncSimulation_NetCodeType;

    ~Scene_Multi_Duel() override;

    // Is null until a duel has been entered. The controller of a finished duel stays until the next one.
    Controller_Multi_Duel* Controller() const { return controller.get(); }

    void Enter(SceneParamPtr args) override;
    void OnTransitionEnd() override;
    void UpdateScene() override;
    void Exit() override;
    void HandleMessage(const Telegram& telegram) override;
    void EscapeEvent() override;

    bool IsInGameScene() const override { return true; }

    // Steps the moving wall, once per simulated frame: after the fighters' late update and before the snapshot.
    void LocalLateUpdate();

    // What the game server reports, or the local socket in its place.

    void RecvGameStart();
    void RecvRoundStart(bool isExistReferee);
    void RecvRoundEnd(std::string_view player1AccountId, std::string_view player2AccountID,
                      c2s::eROUND_END_REASON reason, int32_t endFrame);

    // `isRoundEnd` says that the whole battle is decided.
    void RecvAcceptNextRound(bool isRoundEnd, bool isExtraRound);

    void RecvBattleEnd(const c2s::Response_SA_Battle_End& battleEnd);
    void RecvState(NetCommandBase* command);

    // Both ignore every account but the player's own.
    void RecvLeaveRoom(std::string_view accountID);

    void RecvUserKick(std::string_view accountID) { RecvLeaveRoom(accountID); }

    void RecvUseStamp(std::string_view accountID, int32_t stampIndex);

    // A reconnected duel simply goes on.
    void RecvReconnect() {}

    // Ends the duel as lost. During a round's intro this waits in m_gameEndAction.
    void SetInGameEnd(LeaveReason reason);

    // The role's action runs and clears this when the round's intro is over.
    std::function<void(LeaveReason)> m_gameEndAction;

protected:
    void LoadingProcess() override;
    void Initialize() override;
    void InitializeUI() override;
    void Terminate() override;

private:
    Multi_DuelModeModel& Model() const;

    // Makes a callback that does nothing once this duel is over.
    std::function<void()> WhileRunning(std::function<void()> call) const;

    // Returns false for a replay that can't be read.
    bool InitializeBehaviour();

    void SetTCPCallBack();
    void QueueFighters();
    void QueueBattleAssets();
    void LoadedShaderList();
    void LoadingEnd();
    void PreLoadUI();

    void HandleSceneMessage(const Telegram& telegram);
    void HandleHudMessage(const Telegram& telegram);
    void HandleInterfaceMessage(const Telegram& telegram);
    Routine AcceptNextRoundInStep(bool isRoundEnd, bool isExtraRound);
    void AcceptNextRound(bool isRoundEnd, bool isExtraRound);

    void ShowMatchEndedPopup(std::string_view titleTag, std::function<void()> ok) const;

    // Ends the match for the player, without a result.
    void Dismiss();

    void OnReconnected(bool success);
    void WatchServer();
    void CountResume();
    void AskToLeaveReplay();
    void AskToLeavePractice();

    void ProcessSetInGameEnd(LeaveReason reason);
    void OnClickGameLose();
    void SocketReconnectFail();
    void RequestBattleResultRequest();

    std::shared_ptr<Controller_Multi_Duel> controller;

    // Since when the server has been silent, not counting how long this program itself has hung, and how far the duel
    // had got: its phase, and in a fight the last frame with real inputs.
    double m_silenceStart = 0;
    std::pair<DuelPhase, int32_t> m_progress;
};
