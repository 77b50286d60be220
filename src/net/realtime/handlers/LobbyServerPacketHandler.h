#pragma once
#include "net/realtime/handlers/PacketHandlerBase.h"

// The content handler of the lobby server.
class LobbyServerPacketHandler : public PacketHandlerBase {
public:
    LobbyServerPacketHandler() : PacketHandlerBase(SERVER_GROUP::LOBBY_SERVER) {}

    void Initialize() { BecomeContentHandler(); }

    void HandlePacket(const c2s::Response& response) override;

    Callback<c2s::Response::SA_KeepAlive> Game_Championship_Latency;
    Callback<c2s::Response::SN_Ping_Latency> Game_ChampionShipIng;
    Callback<c2s::Response::SN_Notice_List> Notice_List;
    Callback<> Server_Maintenance;
    Callback<c2s::Response::SA_Make_Room> Game_MakeRoom;
    Callback<c2s::Response::SA_Check_Join_Room_Server> Game_CheckJoinRoom;
    Callback<c2s::Response::SA_Room_Id_Random> Game_RandomJoinRoom;
    Callback<c2s::Response::SA_Tournament_Match_UserInfo> Game_TournamentMatch_UserInfo;
    Callback<c2s::Response::SN_Change_Act_State> User_ChangeStatge;
    Callback<c2s::Response::SN_Friend_online_List> Friend_MemberOnlineList;
    Callback<c2s::Response::SN_Friend_online> Friend_MemberOnline;
    Callback<c2s::Response::SN_Friend_Offline> Friend_MemberOffline;
    Callback<c2s::Response::SN_Friend_Add> Friend_MemberAdd;
    Callback<c2s::Response::SN_Friend_Remove> Friend_MemberRemove;
    Callback<c2s::Response::SN_Guild_Notice> Guild_Notice;
    Callback<c2s::Response::SN_Guild_Item_Request> Guild_Item_Request;
    Callback<c2s::Response::SN_Guild_Item_Trade> Guild_Item_Trade;
    Callback<c2s::Response::SA_Invitation_Room> Room_Invitation;
    Callback<c2s::Response::SN_Invitation_Room_Req> Room_InvitationReq;
    Callback<c2s::Response::SN_Invitation_Room_Reject> Room_Reject;
    Callback<c2s::Response::SN_Chat_Message> Chat_Message;
    Callback<c2s::Response::SN_Chat_History> Chat_History;
    Callback<c2s::Response::SA_ChampionShip_Match_UserInfo> Game_ChampionshipMatch_UserInfo;
    Callback<c2s::Response::SA_Matched_ChampionShip> Game_ChampionshipMatched;
    Callback<> Game_ChampionshipMatchRangeChange;
    Callback<c2s::Response::SA_Reconnect_Lobby> ReconnectLobby;
    Callback<c2s::Response::SA_Target_User_Room_Id> TargetUserRoomID;
    Callback<c2s::Response::SA_KeepAlive> Game_Tournament_Latency;

    // These always get SUCCESS: their replies carry no result.
    Callback<c2s::eRESULT_TYPE> Game_TournamentMatch_UserInfoCancel;
    Callback<c2s::eRESULT_TYPE> Game_ChampionshipMatch_UserInfoCancel;
};
