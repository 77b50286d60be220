#pragma once
#include "core/ids.h"
#include "core/patterns/ComponentSingleton.h"

class NetCommandInputSync;

using SERVER_GROUP = ids::VoriRid_SERVER_GROUP;

namespace TAV::C2S::Protocol {
enum eROUND_END_REASON : int;
}

// Builds and sends the requests of the real-time connections.
class CNetworkManager : public ComponentSingleton<CNetworkManager> {
public:
    bool is_connected(SERVER_GROUP group) const;
    bool is_socketConnected(SERVER_GROUP group) const;
    bool is_connectedUDP(SERVER_GROUP group) const;
    void connect(const std::string& ip, int32_t port, SERVER_GROUP group);
    bool disconnect(SERVER_GROUP group);
    void ConnectGameServer(const std::string& ip, int32_t port);
    void ConnectGameServer_UDP(const std::string& ip, int32_t port);
    void DisconnectGameServer();
    void SetReconnectEnable(SERVER_GROUP group, bool enable);
    bool IsConnectingGameServer() const;

    void SendInputKey(const NetCommandInputSync& command, bool isUdp);

    // `loseAccountID` is empty for a draw.
    void SendRoundEnd(std::string_view loseAccountID, int32_t loseTeamSide, bool isDraw,
                      TAV::C2S::Protocol::eROUND_END_REASON reason, int32_t endFrame);
};
