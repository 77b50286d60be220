#pragma once
#include "net/realtime/handlers/MultiPlayPacketHandler.h"

// The content handler of the game server in a match lobby.
class MatchPacketHandler : public MultiPlayPacketHandler {
public:
    // Also takes the handler off the game server.
    void ClearCallback() override;
    void HandlePacket(const c2s::Response& response) override;

    Callback<c2s::Response::SN_Room_Ready> callBack_RoomReady;
    Callback<c2s::Response::SN_Room_Chat> callBack_UseChatIcon;
    Callback<c2s::Response::SN_Change_Player_Character> callBack_ChangeCharacter;
    Callback<c2s::Response::SN_Master_Info> callBack_ChangeMaster;
    Callback<c2s::Response::SN_Character_Load_Complete> callBack_CharacterLoadingComplete;
    Callback<c2s::Response::SN_Character_Change_Sequence_List> callBack_CharacterSequence;
    Callback<> callBack_ReturnLobby;
};
