#pragma once
#include "net/realtime/handlers/PacketHandlerBase.h"

// Hears the game server while the players pick their fighters.
class BattleReadyPacketHandler : public PacketHandlerBase {
public:
    BattleReadyPacketHandler() : PacketHandlerBase(SERVER_GROUP::GAME_SERVER) {}

    using PacketHandlerBase::RegistHandler;
    using PacketHandlerBase::UnregistHandler;

    void HandlePacket(const c2s::Response& response) override;

    Callback<c2s::Response::SN_Player_Kick> onPlayerKick;
    Callback<c2s::Response::SN_LeaveRoom> onLeaveRoom;
    Callback<c2s::Response::SA_Client_Connect_Info> onClientConnectInfo;
    Callback<c2s::Response::SA_Reconnect_PvP_Friend> onReconnectPvpFriend;
    Callback<c2s::Response::MatchRoomEnterResponse> onMatchRoomEnter;
    Callback<> onMatchRoomEnterNotify;
    Callback<c2s::Response::MatchCharacterChangeResponse> onMatchCharacterChange;
    Callback<c2s::Response::MatchCharacterChangeNotify> onMatchCharacterChangeNotify;
    Callback<c2s::Response::MatchChangeCompleteResponse> onMatchChangeComplete;
    Callback<c2s::Response::MatchChangeCompleteNotify> onMatchChangeCompleteNotify;
    Callback<> onMatchSelectCompleteNotify;
    Callback<c2s::Response::MatchSequenceCompleteNotify> onMatchSequenceCompleteNotify;
};
