#pragma once
#include "battle/Fwd.h"
#include "core/ids/netcode.h"
#include "core/math/Fixed64.h"
#include "data/model/match/FighterOrder.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "engine/scene/Routine.h"
#include "lobby/home/Controller_Lobby.h"
#include "net/realtime/RealtimeFwd.h"

class CanvasUIView_Result;
class CharacterMarker;
class IDuelSceneAction;
class IDuelSceneSocket;
class InGameCameraVS;
class RoundHandOver;
class TransformFollower;
class UIView_IngameInfoDisplay;

// Runs one duel: it builds the teams, the camera and the HUD, presents the start and the end of each round, sends in
// the next fighters and closes the battle. What differs between roles is left to its socket and its action.
class Controller_Multi_Duel : public std::enable_shared_from_this<Controller_Multi_Duel> {
public:
    using Action = std::function<void()>;
    using BattleEndMessage = Multi_DuelModeModel::BattleEndMessage;
    using NetCodeType = SyncSimulation_NetCodeType;

    static constexpr std::string_view MarkerPath = "Prefabs/Effect/Common/CharacterMarker";

    Controller_Multi_Duel();
    ~Controller_Multi_Duel();

    // A copy of who the player is, for teams and fighters to keep.
    static std::shared_ptr<DBData::User> LocalUser();

    // --- Set-up, in the order in which the scene calls it ---

    void WallInitialize();
    void CreateTeams();
    void CameraInitialize();

    // Counts a round and sets its length.
    void GameInitialize();

    void Initialize_UI();
    void UpdateDuelInterface();
    void Initialize_BGM();

    void OnUpdate();
    void LocalLateUpdate();
    void Terminate();

    bool IsTerminated() const { return model->Phase() == DuelPhase::Left; }

    // Runs the routine on the current scene. The controller lives at least as long as the routine.
    RoutineHandle StartRoutine(Routine routine);

    // Makes a callback that does nothing once the duel has been terminated.
    Action WhileRunning(Action call);

    // --- Views and pad. A view that isn't loaded is null. ---

    UIView_DuelInterface* uiDuelInterface();
    UIView_Controller* uiController();
    CanvasUIView_Result* ViewResult();

    void PlayCharacterBGM(const Character& fighter);

    // Lets the pad, the keyboard and the game pad steer the local active fighter.
    void InitController();

    void RefereshController();

    // The pad shows only while the player's own fighter is active.
    void ShowController(bool isShow);

    void ShowUI(bool isShow);
    void ReadyNextGameUI();

    void UpdateActorHP(Character* fighter);
    void UpdateUserDisconnect(const std::string& accountID);

    // --- One round ---

    // Resets the netcode, which puts both fighters on their marks.
    void ResetRound();

    // Presents the round, and then runs GameStartActionImpl. The callback may be empty.
    Routine GameStartAction(Action endCallback);

    void GameStartActionImpl(const Action& endCallback);

    // The netcode calls this in the round's last frame, which is the last one that both clients share.
    void KeepEndFrame();

    // The referee's verdict has changed the fighter's points. They hold from now on, also over those of the end frame.
    void KeepVerdict(const Character& fighter);

    void RoundEnd(std::string_view player1AccountID, std::string_view player2AccountID, c2s::eROUND_END_REASON reason);

    // Waits until the local simulation has reached the round's end too, but for three seconds at most.
    Routine IEnumRoundEnd(c2s::eROUND_END_REASON reason);

    void RoundEndDuel(c2s::eROUND_END_REASON reason);

    // Slows a blow that has knocked out, and draws the camera near. It begins before the skills have run out, because
    // by then the loser lies still already.
    Routine ShowLastBlow();

    // Enters the end of the running round in the model's account, from which everything that follows reads it.
    void JudgeRound(bool timeOut);

    void OnExecuteRoundEnd();
    Routine ShowRoundEndUI();
    void OnExecuteNextRound();

    // Sends in the next fighters, applies what carries over, and reports that the round may start.
    void ReadyNextCharacter();

    // Returns the deck slot of the fighter with this turn, or -1.
    static int32_t GetSequenceIndex(FighterOrder sequence, int32_t turn) { return sequence.SlotOf(turn); }

    // --- The end of the battle ---

    // Ends a battle that has been given up, without the server. Does nothing in any other phase.
    void ForceGameEnd(eGameResult eResult);

    // Waits for the server's results, for 30 s at most. Then it shows who has won the battle, and leads to the results.
    Routine ShowBattleEndUI();

    // Reports the achievements that only the client counts. The callback runs whatever the outcome, and may be empty.
    void CheckAchievementUpdate(Action callback);

    void OnChangeLobby() { GoToLobby(Controller_Lobby::LobbyParam::EnterCause::BattleExit); }

    void GoToLobby(Controller_Lobby::LobbyParam::EnterCause enterCause);

    // None of these three is null while the duel runs.
    std::shared_ptr<Multi_DuelModeModel> model;
    std::unique_ptr<IDuelSceneSocket> socket;
    std::unique_ptr<IDuelSceneAction> action;

    // Why the client is ending the duel.
    TCPData_ClientLeaveRoomReason LeaveRoomReaseon{};

    // A round's intro is running.
    bool m_isRoundReadyProcess() const
    {
        return model->Phase() == DuelPhase::Intro || model->Phase() == DuelPhase::LastIntro;
    }

    // A marker that follows the local fighter. Nothing sets it: the CharacterMarker does this work.
    Ref<TransformFollower> m_currentCharacterEffect;

    // --- Nothing calls these yet ---

    // Either is null while it isn't loaded.
    UIView_IngameInfoDisplay* UiInfoDisplay();
    MovingWallCenterPosition* MovingWall() const;

    // These are hooks for the displays of developer builds.
    void SetCheatUI() {}

    void RefreshHitDamageDisplay() {}

    void RefreshActorStatusDisplay() {}

    // The server has started the battle.
    bool m_isPlayStart() const { return model->Phase() > DuelPhase::Loaded; }

    // A round's end is being presented.
    bool m_roundEndAction() const { return model->RoundEnd(); }

private:
    // The active fighters. Either is null when its team is empty.
    static Character* MyFighter();
    static Character* OtherFighter();

    // Returns the account that owns the fighter's card, or an empty string.
    static std::string OwnerOf(const Character* fighter);

    // Makes the fighter with this turn active. Returns false, and changes nothing, when there is none.
    static bool SendIn(Team& team, FighterOrder sequence, int32_t turn);

    bool HasRole(NetCodeType role) const { return model->netCodeType == role; }

    bool IsNextRoundDue() const { return model->Phase() == DuelPhase::RoundEnd; }

    void CreateChracter();
    void PrepareFighters(Team& team);
    void ApplyAwayTeamColor();
    void SetPracticeUI();

    float PlayIntros();
    Routine ShowRoundNumber();
    void SetRoundResult();
    void SetInGameData(Character& winner, Character& loser);
    void MarkDuelOutcome();
    Routine ShowKnockOut();
    Routine ShowResultMotions(bool timeOut);
    Routine ShowMatchWinner();
    Routine ShowOutcome(eGameResult result);
    Routine ShowWinner();
    Routine ShowInterview();
    void UncoverWait();

    // Puts the ground marker below the controlled fighter. It has left the last one at the knock-out.
    void ShowMarker();

    void ChooseNextFighters();
    void ResetCharacter(Team* myTeam, Team* otherTeam);
    void CreateRoundData(Character& mine, Character& other);
    void SetCameraTarget();
    void InitCharacter();
    void ResetProperty();
    void ApplyHp(Character& fighter, Fixed64 hp);
    void ApplyRoundCharacterRuleData(Character& fighter);

    // Returns the fighter to whom this result of the local side gives the victory, or null for a draw.
    static Character* WinnerOf(eGameResult result);

    void SetMatchResult();
    void CallOffNextRound();
    Routine AwaitBattleEnd();
    void TakeResultData();
    void RefreshAccountMoney(const BattleEndMessage& reply);
    void RefreshAccountExp(const BattleEndMessage& reply);
    void TakeRewards(const BattleEndMessage& reply);
    void SendWebBattleEnd();
    void GameEndProgress();
    Routine GameEndAction();
    Routine ShowDecision();
    void HideBattleUI();
    void ShowResult(Action callback);
    void OnResultReward();
    void ShowRewards();
    void OnEndIncrement();

    Ref<UIView_DuelInterface> m_uiDuelInterface;
    Ref<UIView_Controller> m_uiController;
    Ref<UIView_IngameInfoDisplay> m_uiInfoDisplay;
    Ref<CanvasUIView_Result> m_resultView;
    Ref<InGameCameraVS> m_vsCamera;
    Ref<CharacterMarker> m_marker;
    Ref<MovingWallCenterPosition> m_movingWall;
    Ref<SceneObject> m_practicePanel;
    std::unique_ptr<RoundHandOver> m_handOver;

    // Each side's list has one entry for every fighter that has left the fight. Only the lengths are read.
    std::vector<int32_t> m_myDeadCharacterIndexes;
    std::vector<int32_t> m_otherDeadCharacterIndexes;

    // This battle has opened the winner's interview.
    bool m_hasInterview = false;
};
