#pragma once
#include "net/realtime/handlers/PacketHandlerBase.h"

// Hears the lobby server during the search for a match.
class MatchingPacketHandler : public PacketHandlerBase {
public:
    MatchingPacketHandler() : PacketHandlerBase(SERVER_GROUP::LOBBY_SERVER) {}

    using PacketHandlerBase::RegistHandler;
    using PacketHandlerBase::UnregistHandler;

    // The seconds that the last accepted search was expected to take.
    static inline int32_t m_matchingEstimatedTime = 0;

    void HandlePacket(const c2s::Response& response) override;

    Callback<c2s::Response::MatchResponse> onMatchResponse;
    Callback<c2s::Response::MatchCancelResponse> onMatchCancelResponse;
    Callback<> onMatchReadyNotify;
    Callback<c2s::Response::MatchAcceptRefuseNotify> onMatchAcceptRefuseNotify;
    Callback<c2s::Response::MatchCompleteNotify> onMatchCompleteNotify;
};
