#include "net/realtime/handlers/MatchPacketHandler.h"

#include "net/realtime/CNetworkManager.h"

void MatchPacketHandler::HandlePacket(const c2s::Response& response)
{
    const std::weak_ptr<void> life = Life();
    MultiPlayPacketHandler::HandlePacket(response);
    if (life.expired())
        return;
    switch (response.type()) {
    case c2s::ROOM_READY: return Pass(callBack_RoomReady, response.has_sn_room_ready(), response.sn_room_ready());
    case c2s::ROOM_CHAT: return Pass(callBack_UseChatIcon, response.has_sn_room_chat(), response.sn_room_chat());
    case c2s::CHANGE_PLAYER_CHARACTER:
        return Pass(callBack_ChangeCharacter, response.has_sn_change_player_character(),
                    response.sn_change_player_character());
    case c2s::CHANGE_MASTER:
        return Pass(callBack_ChangeMaster, response.has_sn_master_info(), response.sn_master_info());
    case c2s::CHARACTER_LOAD_COMPLETE:
        return Pass(callBack_CharacterLoadingComplete, response.has_sn_character_load_complete(),
                    response.sn_character_load_complete());
    case c2s::CHARACTER_CHANGE_SEQUENCE_LIST:
        return Pass(callBack_CharacterSequence, response.has_sn_character_change_sequence_list(),
                    response.sn_character_change_sequence_list());
    case c2s::SPECIALMATCH_RETURN_LOBBY: return Pass(callBack_ReturnLobby);
    default: return;
    }
}

void MatchPacketHandler::ClearCallback()
{
    MultiPlayPacketHandler::ClearCallback();
    callBack_RoomReady = nullptr;
    callBack_UseChatIcon = nullptr;
    callBack_ChangeCharacter = nullptr;
    callBack_ChangeMaster = nullptr;
    callBack_CharacterLoadingComplete = nullptr;
    callBack_CharacterSequence = nullptr;
    callBack_ReturnLobby = nullptr;
    if (CNetworkManager::Instance()->GetPacketHandler(SERVER_GROUP::GAME_SERVER) == this)
        CNetworkManager::Instance()->ClearGameServerHandler();
}
