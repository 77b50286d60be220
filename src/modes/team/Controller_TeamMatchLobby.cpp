#include "modes/team/Controller_TeamMatchLobby.h"

#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/netcode.h"
#include "core/ids/settings.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/tables/system/ConfigTable.h"
#include "modes/matching/MatchLobbyScene.h"
#include "modes/team/CanvasView_TeamMatch.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/web/calls/RecordCalls.h"

Controller_TeamMatchLobby::Controller_TeamMatchLobby(const MatchLobbyParam& param)
    : MatchLobbyController(param), ModelTeamMatch(param.UserDataList)
{}

void Controller_TeamMatchLobby::SetTCPCallBack(BattleReadyPacketHandler& handler)
{
    using Self = Controller_TeamMatchLobby;
    handler.onLeaveRoom = Guarded(&Self::RecvLeaveRoom);
    handler.onMatchCharacterChangeNotify = Guarded(&Self::OnMatchCharacterChangeNotify);
    handler.onMatchChangeComplete = Guarded(&Self::OnMatchChangeComplete);
    handler.onMatchSequenceCompleteNotify = Guarded(&Self::OnMatchSequenceCompleteNotify);
}

void Controller_TeamMatchLobby::Initialize()
{
    BeginFighterPick(BGMFileType::Lobby_BattleMode);
    ModelBattle->netCodeType = SyncSimulation_NetCodeType::TeamPlayer;
}

void Controller_TeamMatchLobby::InitializeUI()
{
    // The reply brings the account's money up to date. The room doesn't wait for it.
    NetworkManager::WEB<RecordCalls>()->Send_TeamMatchRead({});
    OpenPickView();
}

void Controller_TeamMatchLobby::Terminate()
{
    if (ViewLobby)
        ViewLobby->StopSelectTimer();
    MatchLobbyController::Terminate();
}

void Controller_TeamMatchLobby::OpenPickView()
{
    ViewLobby = OpenView<CanvasView_TeamMatch>();
    EnterRoom(ViewLobby);
}

// The server's list replaces the members that were known before.
void Controller_TeamMatchLobby::AddMembers(const c2s::Response::MatchRoomEnterResponse& room)
{
    ModelTeamMatch.LeftTeamMatchInfoList.clear();
    ModelTeamMatch.RightTeamMatchInfoList.clear();
    ModelTeamMatch.AllTeamMatchInfoList.clear();
    for (const c2s::MatchUserInfo& user : room.user_info_list())
        ModelTeamMatch.AddUser(MakeMember(user));
}

std::string Controller_TeamMatchLobby::NameOfMember(const std::string& accountId) const
{
    const MatchUserPtr member = ModelTeamMatch.FindUser(accountId);
    return member ? member->Name : "";
}

void Controller_TeamMatchLobby::RecvLeaveRoom(const c2s::Response::SN_LeaveRoom& leave)
{
    OnLeaveRoom(leave.account_id(), leave.leave_room_type());
}

void Controller_TeamMatchLobby::RefreshTeamInfo()
{
    if (ViewLobby)
        ViewLobby->SetUserData(ModelTeamMatch.LeftTeamMatchInfoList, ModelTeamMatch.RightTeamMatchInfoList,
                               ModelTeamMatch.IsMyTeamLeft);
}

int32_t Controller_TeamMatchLobby::StartSelectTimer()
{
    const int32_t seconds = TableData::ConfigTable::GetInt(TableData::ConfigType::TeamMatchFighterSelectTime, 25);
    if (ViewLobby)
        ViewLobby->StartSelectTimer(seconds);
    return seconds;
}

MatchRoomState Controller_TeamMatchLobby::RoomStateIn(MatchLobbyPhase phase) const
{
    if (phase == MatchLobbyPhase::LeftToServer || phase == MatchLobbyPhase::Starting)
        return MatchRoomState::InGame;
    return phase == MatchLobbyPhase::Ready ? MatchRoomState::SelectSequence : MatchRoomState::SelectFighter;
}

void Controller_TeamMatchLobby::FighterSelect(const CharacterData::CardPtr& card, bool isSelect)
{
    if (isSelect && !ModelTeamMatch.CheckFatigue(card->FatigueData ? card->FatigueData->TotalValue() : 0))
        return;
    RequestMatchCharacterChange(isSelect ? card : nullptr, ModelBattle->MyTeamSlotType);
}

void Controller_TeamMatchLobby::OnMatchCharacterChangeNotify(const c2s::Response::MatchCharacterChangeNotify& change)
{
    if (change.character_info_list().empty())
        return;
    ModelTeamMatch.UpdateCharacter(change.account_id(), change.character_info_list());
    RefreshTeamInfo();
    if (!IsMe(change.account_id()))
        return;

    ShowMyPicks();
    const CharacterData::CardPtr pick = ModelTeamMatch.MyEntryCharacter();
    PlayVoiceSound(pick ? pick->CharacterCardIndex() : 0);

    // This is the pick that the server has made for a player who let the time run out.
    if (Phase() == MatchLobbyPhase::LeftToServer)
        NetworkManager::TCP_UDP()->RequestMatchChangeComplete();
}

void Controller_TeamMatchLobby::TimerEnd()
{
    if (Phase() == MatchLobbyPhase::Picking)
        SelectRandomFighter();
}

// Confirms the pick, or else leaves it to the server.
void Controller_TeamMatchLobby::SelectRandomFighter()
{
    const bool hasPicked = ModelTeamMatch.IsSelectedCharacter();
    if (Advance(hasPicked ? MatchLobbyEvent::PickConfirmed : MatchLobbyEvent::PickMissed) && hasPicked)
        NetworkManager::TCP_UDP()->RequestMatchChangeComplete();
}

// The pick is confirmed when the time is up, so the player can't change it any more. It means nothing that a second
// confirmation is refused, or one that comes after the server has closed the pick.
void Controller_TeamMatchLobby::OnMatchChangeComplete(const c2s::Response::MatchChangeCompleteResponse& response)
{
    if (response.result_type() == c2s::SUCCESS)
        m_isPickConfirmed = true;
    else if (!m_isPickConfirmed && response.result_type() != c2s::MATCH_NOT_SELECT_TIME)
        LeaveFailedMatch();
}

void Controller_TeamMatchLobby::OnMatchSequenceCompleteNotify(const c2s::Response::MatchSequenceCompleteNotify& match)
{
    if (!Advance(MatchLobbyEvent::DuelReady))
        return;
    StoreMatchData(match);
    OnIngameStart();
}

void Controller_TeamMatchLobby::OnIngameStart()
{
    ModelTeamMatch.UpdateCharacterPresetIndex();
    ModelTeamMatch.SetUserTeamDeck();
    ModelTeamMatch.SetOtherUserInfo();
    if (const MatchUserPtr leader = ModelTeamMatch.GetTeamLeaderUser(/*isMyTeam=*/false)) {
        if (leader->OtherUser)
            ModelBattle->SetOtherMatchInfo(*leader->OtherUser);
        ModelBattle->SetOtherData(leader->AccountID, leader->Name);
    }
    ModelBattle->SetMatchUseData(ModelTeamMatch.LeftTeamMatchInfoList, ModelTeamMatch.RightTeamMatchInfoList);
    ModelBattle->ApplyAccountData();
    ModelBattle->m_myCharacterSequence = {1, 2, 3};
    ModelBattle->m_otherCharacterSequence = {1, 2, 3};
    PlayStart();
}
