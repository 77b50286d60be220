#pragma once
#include "app/ui/Then.h"
#include "data/model/match/MatchUserData.h"
#include "lobby/home/Controller_Lobby.h"
#include "modes/matching/MatchLobbyPhase.h"
#include "net/realtime/handlers/BattleReadyPacketHandler.h"

#include <optional>

class FighterPickView;
class MatchLobbyModel;
class Multi_DuelModeModel;
struct MatchLobbyParam;
struct Telegram;

// What the controllers of both match lobbies share: entering the room, the fighter grid, the hand-over to the duel, and
// the ways out. A controller lasts for one visit.
class MatchLobbyController : public std::enable_shared_from_this<MatchLobbyController> {
public:
    virtual ~MatchLobbyController() = default;

    // Starts listening to the game server. Call it once a shared pointer owns the controller.
    void InitilizePacketHandler();

    // These run when the scene's loads are done.
    virtual void Initialize() = 0;
    virtual void InitializeUI() = 0;

    // Gives the match up when the server doesn't end a phase in time.
    virtual void OnUpdate();

    virtual void HandleMessage(const Telegram& telegram);
    virtual void Terminate();

    const std::shared_ptr<Multi_DuelModeModel> ModelBattle;

protected:
    using EnterCause = Controller_Lobby::LobbyParam::EnterCause;

    explicit MatchLobbyController(const MatchLobbyParam& param);

    virtual MatchLobbyModel& Model() = 0;

    // Runs once for each visit, and adds the mode's own handlers of the server's messages.
    virtual void SetTCPCallBack(BattleReadyPacketHandler& handler) = 0;

    // Runs when the server has let the player into the room, with those who are there already.
    virtual void AddMembers(const c2s::Response::MatchRoomEnterResponse& room) = 0;

    // Runs when the player taps a fighter in the grid.
    virtual void FighterSelect(const CharacterData::CardPtr& card, bool isSelect) = 0;
    virtual void RefreshTeamInfo() = 0;

    // Runs when all players are in the room. Returns the seconds that the player has to pick.
    virtual int32_t StartSelectTimer() = 0;

    // Runs two seconds after the countdown of a choice has ended.
    virtual void TimerEnd() = 0;
    virtual std::string NameOfMember(const std::string& accountId) const = 0;

    // The room's state, as the rest of the game knows it.
    virtual MatchRoomState RoomStateIn(MatchLobbyPhase phase) const = 0;

    // Makes a callback that is skipped once the visit is over, and keeps the controller alive while it runs.
    template <class Self, class... Argument>
    std::function<void(Argument...)> Guarded(void (Self::*method)(Argument...))
    {
        return [visit = weak_from_this(), method](Argument... arguments) {
            if (const auto controller = visit.lock())
                (static_cast<Self&>(*controller).*method)(arguments...);
        };
    }

    MatchLobbyPhase Phase() const { return m_phase; }

    // Leads the visit to its next phase, and sets the room's state. Returns false when the event has no meaning in the
    // present phase. The server gets `countdown` seconds more to end the new one.
    bool Advance(MatchLobbyEvent event, int32_t countdown = 0);

    static bool IsMe(std::string_view accountId);
    static MatchUserPtr MakeMember(const c2s::MatchUserInfo& user);

    // Plays the fighter's voice as it joins the team, or the sound of an emptied slot for an index below 1.
    static void PlayVoiceSound(int32_t characterIndex);

    void BeginFighterPick(BGMFileType music);

    // Takes over the view that was just opened, and asks the game server for a place in the room. Leads back to the
    // lobby when the match has fallen through meanwhile, or when the view is missing.
    void EnterRoom(FighterPickView* view);

    // Returns false, and sends nothing, once the picks are final. A null card empties the slot, which counts from 1.
    bool RequestMatchCharacterChange(const CharacterData::CardPtr& card, int32_t slot);

    // Marks the player's picks in the grid, and charges them to the fatigue budget.
    void ShowMyPicks();

    void UpdateFatigueUI();
    void StoreMatchData(const c2s::Response::MatchSequenceCompleteNotify& match);
    void PlayStart();
    void OnLeaveRoom(const std::string& accountId, c2s::eLEAVE_ROOM_TYPE type);

    // Gives up a match that the server won't start, and says so. Does nothing if the match is off already.
    void LeaveFailedMatch();

private:
    void OnUIEnter();
    void OnMatchRoomEnter(const c2s::Response::MatchRoomEnterResponse& room);
    void OnMatchRoomEnterNotify();
    void EnableViewBody();
    void ShowRoom();
    void OnClickFighter(int32_t characterIndex, bool isSelect);
    void RecvUserKick(const c2s::Response::SN_Player_Kick& kick);
    void OnConnectionLost();

    // Leaves the room at once. The player goes to the lobby after reading the text.
    void LeaveWithMessage(std::string text);

    // Gives the match up, and leads back to the lobby.
    void AbandonRoom();

    static void GoToLobby(EnterCause cause, std::string_view noticeTag = {});

    Ref<FighterPickView> m_pickView;
    MatchLobbyPhase m_phase = MatchLobbyPhase::Opening;

    // The real time by which the server has to end the phase, if there is a limit.
    std::optional<double> m_phaseDeadline;

    // All players are in the room. The server may say so before the view is open.
    bool m_matchRoomEnterNotify = false;
};
