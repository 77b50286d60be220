#include "net/realtime/handlers/BattleReadyPacketHandler.h"

void BattleReadyPacketHandler::HandlePacket(const c2s::Response& response)
{
    switch (response.type()) {
    case c2s::PLAYER_KICK: return Pass(onPlayerKick, response.has_sn_player_kick(), response.sn_player_kick());
    case c2s::LEAVE_ROOM: return Pass(onLeaveRoom, response.has_sn_leave_room(), response.sn_leave_room());
    case c2s::CLIENT_CONNECT_INFO:
        return Pass(onClientConnectInfo, response.has_sa_client_connect_info(), response.sa_client_connect_info());
    case c2s::RECONNECT_PVP_FRIEND:
        return Pass(onReconnectPvpFriend, response.has_sa_reconnect_pvp_friend(), response.sa_reconnect_pvp_friend());
    case c2s::MATCH_ROOM_ENTER_RESPONSE:
        return Pass(onMatchRoomEnter, response.has_match_room_enter_response(), response.match_room_enter_response());
    case c2s::MATCH_ROOM_ENTER_NOTIFY: return Pass(onMatchRoomEnterNotify);
    case c2s::MATCH_CHARACTER_CHANGE_RESPONSE:
        return Pass(onMatchCharacterChange, response.has_match_character_change_response(),
                    response.match_character_change_response());
    case c2s::MATCH_CHARACTER_CHANGE_NOTIFY:
        return Pass(onMatchCharacterChangeNotify, response.has_match_character_change_notify(),
                    response.match_character_change_notify());
    case c2s::MATCH_CHANGE_COMPLETE_RESPONSE:
        return Pass(onMatchChangeComplete, response.has_match_change_complete_response(),
                    response.match_change_complete_response());
    case c2s::MATCH_CHANGE_COMPLETE_NOTIFY:
        return Pass(onMatchChangeCompleteNotify, response.has_match_change_complete_notify(),
                    response.match_change_complete_notify());
    case c2s::MATCH_SELECT_COMPLETE_NOTIFY: return Pass(onMatchSelectCompleteNotify);
    case c2s::MATCH_SEQUENCE_COMPLETE_NOTIFY:
        return Pass(onMatchSequenceCompleteNotify, response.has_match_sequence_complete_notify(),
                    response.match_sequence_complete_notify());
    default: return;
    }
}
