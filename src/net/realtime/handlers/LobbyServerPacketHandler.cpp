#include "net/realtime/handlers/LobbyServerPacketHandler.h"

#include "app/popups/UIPopup_TimeNotice.h"

void LobbyServerPacketHandler::HandlePacket(const c2s::Response& response)
{
    switch (response.type()) {
    case c2s::KEEP_ALIVE:
        Pass(Game_Tournament_Latency, response.has_sa_keep_alive(), response.sa_keep_alive());
        return Pass(Game_Championship_Latency, response.has_sa_keep_alive(), response.sa_keep_alive());
    case c2s::PING_LATENCY:
        return Pass(Game_ChampionShipIng, response.has_sn_ping_latency(), response.sn_ping_latency());
    case c2s::SERVER_NOTICE: return Pass(Notice_List, response.has_sn_notice_list(), response.sn_notice_list());
    case c2s::SERVER_MAINTENANCE: return Pass(Server_Maintenance);
    case c2s::MAKE_ROOM: return Pass(Game_MakeRoom, response.has_sa_make_room(), response.sa_make_room());
    case c2s::CHECK_JOIN_ROOM_SERVER:
        return Pass(Game_CheckJoinRoom, response.has_sa_check_join_room_server(), response.sa_check_join_room_server());
    case c2s::ROOM_ID_RANDOM:
        return Pass(Game_RandomJoinRoom, response.has_sa_room_id_random(), response.sa_room_id_random());
    case c2s::MATCH_TOURNAMENT:
        return Pass(Game_TournamentMatch_UserInfo, response.has_sa_tournament_match_userinfo(),
                    response.sa_tournament_match_userinfo());
    case c2s::MATCH_TOURNAMENT_CANCEL: return Pass(Game_TournamentMatch_UserInfoCancel, true, c2s::SUCCESS);
    case c2s::CHANGE_USER_ACT_STATE:
        return Pass(User_ChangeStatge, response.has_sn_change_act_state(), response.sn_change_act_state());
    case c2s::FRIEND_ONLINE_LIST:
        return Pass(Friend_MemberOnlineList, response.has_sn_friend_online_list(), response.sn_friend_online_list());
    case c2s::FRIEND_ONLINE:
        return Pass(Friend_MemberOnline, response.has_sn_friend_online(), response.sn_friend_online());
    case c2s::FRIEND_OFFLINE:
        return Pass(Friend_MemberOffline, response.has_sn_friend_offline(), response.sn_friend_offline());
    case c2s::FRIEND_ADD: return Pass(Friend_MemberAdd, response.has_sn_friend_add(), response.sn_friend_add());
    case c2s::FRIEND_REMOVE:
        return Pass(Friend_MemberRemove, response.has_sn_friend_remove(), response.sn_friend_remove());
    case c2s::GUILD_NOTICE: return Pass(Guild_Notice, response.has_sn_guild_notice(), response.sn_guild_notice());
    case c2s::GUILD_ITEM_REQUEST:
        return Pass(Guild_Item_Request, response.has_sn_guild_item_request(), response.sn_guild_item_request());
    case c2s::GUILD_ITEM_TRADE:
        return Pass(Guild_Item_Trade, response.has_sn_guild_item_trade(), response.sn_guild_item_trade());
    case c2s::INVITATION_ROOM:
        return Pass(Room_Invitation, response.has_sa_invitation_room(), response.sa_invitation_room());
    case c2s::INVITATION_ROOM_REQ:
        return Pass(Room_InvitationReq, response.has_sn_invitation_room_req(), response.sn_invitation_room_req());
    case c2s::INVITATION_ROOM_REJECT:
        return Pass(Room_Reject, response.has_sn_invitation_room_reject(), response.sn_invitation_room_reject());
    case c2s::CHAT_MESSAGE: return Pass(Chat_Message, response.has_sn_chat_message(), response.sn_chat_message());
    case c2s::CHAT_HISTORY: return Pass(Chat_History, response.has_sn_chat_history(), response.sn_chat_history());
    case c2s::MATCH_CHAMPIONSHIP:
        Log::Error("MatchChampionship");
        return Pass(Game_ChampionshipMatch_UserInfo, response.has_sa_championship_match_userinfo(),
                    response.sa_championship_match_userinfo());
    case c2s::MATCH_CHAMPIONSHIP_CANCEL:
        Log::Error("MatchChampionshipCancel");
        return Pass(Game_ChampionshipMatch_UserInfoCancel, true, c2s::SUCCESS);
    case c2s::MATCHED_CHAMPIONSHIP:
        Log::Error("MatchedChampionship");
        return Pass(Game_ChampionshipMatched, response.has_sa_matched_championship(),
                    response.sa_matched_championship());
    case c2s::MATCH_RANGE_CHANGE_CHAMPIONSHIP: return Pass(Game_ChampionshipMatchRangeChange);
    case c2s::RECONNECT_LOBBY:
        return Pass(ReconnectLobby, response.has_sa_reconnect_lobby(), response.sa_reconnect_lobby());
    case c2s::TARGET_USER_ROOM_ID:
        return Pass(TargetUserRoomID, response.has_sa_target_user_room_id(), response.sa_target_user_room_id());
    case c2s::CANT_USE_CONTENTS_FOR_NOW:
        if (IsPublicOpenRefused(response))
            UIPopup_TimeNotice::Open("333 (테스트)방 오픈상태 변경에 실패하였습니다.", 3);
        return;
    default: return;
    }
}
