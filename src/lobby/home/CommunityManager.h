#pragma once
#include <cstdint>
#include <memory>

class LobbyServerPacketHandler;

// Answers the lobby server's messages that belong to no single screen, such as notices, maintenance and reconnection.
// The telegrams that it makes of latency and of the championship reach nobody yet. MyInfo owns it.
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
