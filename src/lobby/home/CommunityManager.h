#pragma once
#include <cstdint>
#include <memory>

class LobbyServerPacketHandler;

// Receives the lobby server's messages that belong to no single screen, and passes them on as telegrams: notices,
// maintenance, reconnection, latency and the championship's matching. MyInfo owns it.
class CommunityManager {
public:
    // Becomes the content handler of the lobby connection.
    CommunityManager();
    ~CommunityManager();

    void LoadedTable() { InitCallBack(); }

    // The last latency that the lobby server reported.
    int32_t ChampionShipLobbyPing = 0; // milliseconds

private:
    void InitCallBack();

    std::unique_ptr<LobbyServerPacketHandler> m_packetHandler;
};
