#pragma once
#include "net/realtime/handlers/PacketHandlerBase.h"

// What the content handlers of the game server have in common.
class MultiPlayPacketHandler : public PacketHandlerBase {
public:
    MultiPlayPacketHandler() : PacketHandlerBase(SERVER_GROUP::GAME_SERVER) {}

    void Initialize() { BecomeContentHandler(); }

    virtual void ClearCallback();
    void HandlePacket(const c2s::Response& response) override;

    Callback<c2s::Response::SN_Room_Player_Character> callBack_RoomPlayer;
    Callback<c2s::Response::SN_Room_Player_Character_List> callBack_RoomPlayerList;
    Callback<c2s::Response::SN_Player_Kick> callback_UserKick;
    Callback<c2s::Response::SN_LeaveRoom> callBack_LeaveRoom;
    Callback<c2s::Response::SA_Client_Connect_Info> callBack_ClientConnect;
    Callback<c2s::Response::SN_Room_Chat> callBack_UseStamp;
    Callback<c2s::Response::SN_Sync_Option> callback_SyncOption;
    Callback<c2s::Response::SA_Reconnect_PvP_Friend> callback_Reconnect;

    // No message calls this.
    Callback<> callBack_SceneLoading;

    // Also gets the sequence number of the room's state, which is 0 when the server sends none.
    Callback<c2s::Response::SA_EnterRoom, int32_t> callBack_EnterRoom;
};
