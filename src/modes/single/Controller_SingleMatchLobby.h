#pragma once
#include "data/model/match/Model_SingleMatch.h"
#include "engine/scene/Routine.h"
#include "modes/matching/MatchLobbyController.h"

class CanvasView_SingleMatchLobby;
class CanvasView_SingleMatchReady;
class MatchPacketHandler;
class SceneBase;

// Runs the lobby of a single match: the pick of three fighters, the choice of their order, and the start of the duel.
// The game server ends each phase, and a pick shows only when the server has announced it.
class Controller_SingleMatchLobby : public MatchLobbyController {
public:
    Controller_SingleMatchLobby(const MatchLobbyParam& param, SceneBase& scene);
    ~Controller_SingleMatchLobby() override;

    void Initialize() override;
    void InitializeUI() override;
    void OnUpdate() override;
    void HandleMessage(const Telegram& telegram) override;
    void Terminate() override;

private:
    // The seconds from the moment that both orders are known to the duel.
    static constexpr double IngameStartDelay = 2;

    MatchLobbyModel& Model() override { return ModelSingleMatch; }

    void SetTCPCallBack(BattleReadyPacketHandler& handler) override;
    void AddMembers(const c2s::Response::MatchRoomEnterResponse& room) override;
    void FighterSelect(const CharacterData::CardPtr& card, bool isSelect) override;
    void RefreshTeamInfo() override;
    int32_t StartSelectTimer() override;
    void TimerEnd() override;
    std::string NameOfMember(const std::string& accountId) const override;
    MatchRoomState RoomStateIn(MatchLobbyPhase phase) const override;

    // The pick.
    void OpenPickView();
    void OnMatchCharacterChange(const c2s::Response::MatchCharacterChangeResponse& response);
    void OnMatchCharacterChangeNotify(const c2s::Response::MatchCharacterChangeNotify& change);
    void OnClickRoomReady(const std::string& accountId, bool isReady);
    void OnMatchChangeComplete(const c2s::Response::MatchChangeCompleteResponse& response);
    void OnPickRefused(c2s::eRESULT_TYPE result);
    void OnMatchChangeCompleteNotify(const c2s::Response::MatchChangeCompleteNotify& notify);
    void SelectRandomFighter();

    // The order.
    void OnMatchSelectCompleteNotify();
    Routine OnSequestSelectStart();
    void RefreshDuelMatchUI();
    void OnClickCharacterSequence(int32_t slot, bool isSelected, bool isMyPos);
    void CheckMyCharacterSequence();
    void SendCharacterSequence();
    void EndSelectSeqence();
    void OnMatchSequenceCompleteNotify(const c2s::Response::MatchSequenceCompleteNotify& match);
    void OnIngameStart();

    MatchUserData& Me() const { return *ModelSingleMatch.MyMatchData; }

    MatchUserData& Opponent() const { return *ModelSingleMatch.OtherUserData; }

    SceneBase& m_scene;
    Model_SingleMatch ModelSingleMatch;
    std::unique_ptr<MatchPacketHandler> TCPPackage;
    Ref<CanvasView_SingleMatchLobby> ViewLobby;
    Ref<CanvasView_SingleMatchReady> m_matchView;

    // The real time of the last request for a pick.
    double m_lastPickTime = 0;

    // The countdown of the pick has ended, and with it the player's part in it.
    bool m_isPickTimeUp = false;

    // The real time at which the duel starts, once both orders are known.
    std::optional<double> m_ingameStartTime;
};
