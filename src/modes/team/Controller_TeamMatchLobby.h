#pragma once
#include "data/model/match/Model_TeamMatch.h"
#include "modes/matching/MatchLobbyController.h"

class CanvasView_TeamMatch;

// Runs the lobby of a team match. The player picks one fighter for the own team slot, which is confirmed when the
// countdown ends. A side fights in the order of its slots.
class Controller_TeamMatchLobby : public MatchLobbyController {
public:
    explicit Controller_TeamMatchLobby(const MatchLobbyParam& param);

    void Initialize() override;
    void InitializeUI() override;
    void Terminate() override;

private:
    MatchLobbyModel& Model() override { return ModelTeamMatch; }

    void SetTCPCallBack(BattleReadyPacketHandler& handler) override;
    void AddMembers(const c2s::Response::MatchRoomEnterResponse& room) override;
    void FighterSelect(const CharacterData::CardPtr& card, bool isSelect) override;
    void RefreshTeamInfo() override;
    int32_t StartSelectTimer() override;
    void TimerEnd() override;
    std::string NameOfMember(const std::string& accountId) const override;
    MatchRoomState RoomStateIn(MatchLobbyPhase phase) const override;

    void OpenPickView();
    void RecvLeaveRoom(const c2s::Response::SN_LeaveRoom& leave);
    void OnMatchCharacterChangeNotify(const c2s::Response::MatchCharacterChangeNotify& change);
    void SelectRandomFighter();
    void OnMatchChangeComplete(const c2s::Response::MatchChangeCompleteResponse& response);
    void OnMatchSequenceCompleteNotify(const c2s::Response::MatchSequenceCompleteNotify& match);
    void OnIngameStart();

    Model_TeamMatch ModelTeamMatch;
    Ref<CanvasView_TeamMatch> ViewLobby;
    bool m_isPickConfirmed = false;
};
