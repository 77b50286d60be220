#include "modes/duel/DuelSceneSocket.h"

#include "battle/netcode/commands/NetCommandBase.h"
#include "data/model/account/MyInfo.h"
#include "modes/duel/Scene_Multi_Duel.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/DuelPacketHandler.h"

DuelSceneSocket_Player::DuelSceneSocket_Player(Scene_Multi_Duel* scene)
    : DuelSceneSocket(scene), m_TCPPackage(std::make_unique<DuelPacketHandler>())
{
    m_TCPPackage->Initialize();
}

DuelSceneSocket_Player::~DuelSceneSocket_Player() = default;

void DuelSceneSocket_Player::Release()
{
    DuelPacketHandler& handler = *m_TCPPackage;
    handler.ClearCallback();
    handler.callBack_PlayStart = nullptr;
    handler.callBack_RoundStart = nullptr;
    handler.callBack_RoundEnd = nullptr;
    handler.callBack_BattleEnd = nullptr;
    handler.callBack_Battle1VS1State = nullptr;
    handler.callBack_AcceptNextRound = nullptr;
    DuelSceneSocket::Release();
}

void DuelSceneSocket_Player::SetTCPCallback()
{
    DuelPacketHandler& handler = *m_TCPPackage;
    handler.callBack_PlayStart = [this] { scene->RecvGameStart(); };
    handler.callBack_RoundStart = [this](const auto& start) { scene->RecvRoundStart(start.isexistreferee()); };
    handler.callBack_RoundEnd = [this](const auto& end) {
        scene->RecvRoundEnd(end.player1_account_id(), end.player2_account_id(), end.reason(), end.roundendframe());
    };
    handler.callBack_AcceptNextRound = [this](const auto& next) {
        scene->RecvAcceptNextRound(next.is_round_end(), next.is_extra_round());
    };
    handler.callBack_BattleEnd = [this](const auto& end) { scene->RecvBattleEnd(end); };
    handler.callBack_Battle1VS1State = [this](const auto& state) {
        scene->RecvState(NetCommandBase::ToCommand(state.byte_arr_message().byte_arr_message(), state.account_id()));
    };
    handler.callBack_LeaveRoom = [this](const auto& left) { scene->RecvLeaveRoom(left.account_id()); };
    handler.callback_UserKick = [this](const auto& kick) { scene->RecvUserKick(kick.account_id()); };
    handler.callBack_UseStamp = [this](const auto& chat) {
        scene->RecvUseStamp(chat.account_id(), chat.emoticon_index());
    };
    handler.callback_Reconnect = [this](const auto&) { scene->RecvReconnect(); };
    handler.callback_SyncOption = nullptr;
}

void DuelSceneSocket_Player::NotifyLoadingComplete()
{
    NetworkManager::TCP_UDP()->NotifyLoadingComplete();
}

void DuelSceneSocket_Player::RequestLeaveRoom(bool reconnectEnable, LeaveReason reason)
{
    NetworkManager::TCP_UDP()->RequestLeaveRoom(reconnectEnable, reason);
}

void DuelSceneSocket_Player::NotifyRoundReady()
{
    NetworkManager::TCP_UDP()->NotifyRoundReady();
}

bool DuelSceneSocket_Player::is_connected(SERVER_GROUP server_group) const
{
    return NetworkManager::TCP_UDP()->is_connected(server_group);
}

void DuelSceneSocket_Player::DisconnectGameServer()
{
    NetworkManager::TCP_UDP()->DisconnectGameServer();
}

void DuelSceneSocket_Player::ShowNetworkError()
{
    NetworkManager::TCP_UDP()->ShowNetworkError();
}

bool DuelSceneSocket_Player::IsConnectingGameServer() const
{
    return NetworkManager::TCP_UDP()->IsConnectingGameServer();
}

void DuelSceneSocket_Player::ConnectLastTarget(SERVER_GROUP sever)
{
    NetworkManager::TCP_UDP()->ConnectLastTarget(sever);
}

void DuelSceneSocket_Player::RequestBattleResultRequest(int32_t roomID)
{
    NetworkManager::TCP_UDP()->RequestBattleResultRequest(roomID);
}

void DuelSceneSocket_Player::SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                                          c2s::eROUND_END_REASON reason, int32_t endFrame)
{
    NetworkManager::TCP_UDP()->SendRoundEnd(accountID, loseTeamSide, isDraw, reason, endFrame);
}

void DuelSceneSocket_Player::NotifyGameEnd()
{
    NetworkManager::TCP_UDP()->NotifyGameEnd();
}

void DuelSceneSocket_Replay::NotifyLoadingComplete()
{
    if (scene)
        scene->RecvGameStart();
}

void DuelSceneSocket_Replay::RequestLeaveRoom(bool, LeaveReason)
{
    if (scene)
        scene->RecvLeaveRoom(MyInfo::Account()->AccountID);
}

void DuelSceneSocket_Replay::NotifyRoundReady()
{
    if (scene)
        scene->RecvRoundStart(false);
}
