#include "net/realtime/handlers/MultiPlayPacketHandler.h"

#include "app/popups/Notice.h"
#include "core/ids/scenes.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"

static constexpr float CoopCashRoomNoticeTime = 2; // seconds

void MultiPlayPacketHandler::HandlePacket(const c2s::Response& response)
{
    switch (response.type()) {
    case c2s::USER_STATE_ERROR: return CNetworkManager::ShowIndicator(false, IndicatorCall::TCP);
    case c2s::UDP_CONNECT:
        if (response.has_sa_udp_info())
            NetworkManager::ConnectGameServer_UDP(response.sa_udp_info().udp_addr(), response.sa_udp_info().udp_port());
        return;
    case c2s::ENTER_ROOM_REQUEST:
        if (response.sa_enter_room_request().is_cash_room())
            Notice("System.ModeCoop.Key.Notice.Name", CoopCashRoomNoticeTime);
        if (const auto callback = callBack_EnterRoom; callback && response.has_sa_enter_room_request())
            callback(response.sa_enter_room_request(),
                     response.sn_room_state_sequence_info().room_state_sequence_number());
        return;
    case c2s::ROOM_PLAYER_CHARACTER:
        return Pass(callBack_RoomPlayer, response.has_sn_room_player_character(), response.sn_room_player_character());
    case c2s::ROOM_PLAYER_CHARACTER_LIST:
        return Pass(callBack_RoomPlayerList, response.has_sn_room_player_character_list(),
                    response.sn_room_player_character_list());
    case c2s::PLAYER_KICK: return Pass(callback_UserKick, response.has_sn_player_kick(), response.sn_player_kick());
    case c2s::LEAVE_ROOM: return Pass(callBack_LeaveRoom, response.has_sn_leave_room(), response.sn_leave_room());
    case c2s::CLIENT_CONNECT_INFO:
        return Pass(callBack_ClientConnect, response.has_sa_client_connect_info(), response.sa_client_connect_info());
    case c2s::ROOM_CHAT: return Pass(callBack_UseStamp, response.has_sn_room_chat(), response.sn_room_chat());
    case c2s::SYNC_OPTION: return Pass(callback_SyncOption, response.has_sn_sync_option(), response.sn_sync_option());
    case c2s::RECONNECT_PVP_FRIEND:
        return Pass(callback_Reconnect, response.has_sa_reconnect_pvp_friend(), response.sa_reconnect_pvp_friend());
    case c2s::CANT_USE_CONTENTS_FOR_NOW:
        if (IsPublicOpenRefused(response))
            Notice("System.Network.ChatSendError.Name", 3);
        return;
    case c2s::SERVER_RESULT_NOTIFY:
        if (response.server_result_notify().result_type() == c2s::MATCH_RESOURCE_RETURN)
            NetworkManager::matchResourceReturn = true;
        return;
    default: return;
    }
}

void MultiPlayPacketHandler::ClearCallback()
{
    callBack_RoomPlayer = nullptr;
    callBack_RoomPlayerList = nullptr;
    callback_UserKick = nullptr;
    callBack_LeaveRoom = nullptr;
    callBack_ClientConnect = nullptr;
    callBack_UseStamp = nullptr;
    callback_SyncOption = nullptr;
    callback_Reconnect = nullptr;
    callBack_EnterRoom = nullptr;
    callBack_SceneLoading = nullptr;
}
