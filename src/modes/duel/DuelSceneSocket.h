#pragma once
// The duel scene's line to the game server. The local sockets answer in the server's place, so that replays and
// practice take the same road as a match. The netcode sends inputs and round ends by itself, through its INetCodeTCP.
#include "core/ids/net.h"
#include "net/realtime/RealtimeFwd.h"

#include <memory>
#include <string_view>

class DuelPacketHandler;
class Scene_Multi_Duel;

class IDuelSceneSocket {
public:
    using LeaveReason = TCPData_ClientLeaveRoomReason;

    virtual ~IDuelSceneSocket() = default;

    // Afterwards no message reaches the scene.
    virtual void Release() = 0;

    // Binds the server's messages to the scene.
    virtual void SetTCPCallback() = 0;

    virtual void NotifyLoadingComplete() = 0;
    virtual void RequestLeaveRoom(bool reconnectEnable, LeaveReason reason) = 0;
    virtual void NotifyRoundReady() = 0;
    virtual bool is_connected(SERVER_GROUP server_group) const = 0;
    virtual void DisconnectGameServer() = 0;
    virtual void ShowNetworkError() = 0;
    virtual bool IsConnectingGameServer() const = 0;
    virtual void ConnectLastTarget(SERVER_GROUP sever) = 0;
    virtual void RequestBattleResultRequest(int32_t roomID) = 0;
    virtual void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw,
                              c2s::eROUND_END_REASON reason, int32_t endFrame) = 0;
    virtual void NotifyGameEnd() = 0;
};

// A socket that is always connected and sends nothing.
class DuelSceneSocket : public IDuelSceneSocket {
public:
    explicit DuelSceneSocket(Scene_Multi_Duel* scene) : scene(scene) {}

    void Release() override { scene = nullptr; }

    void SetTCPCallback() override {}

    void NotifyLoadingComplete() override {}

    void RequestLeaveRoom(bool, LeaveReason) override {}

    void NotifyRoundReady() override {}

    bool is_connected(SERVER_GROUP) const override { return true; }

    void DisconnectGameServer() override {}

    void ShowNetworkError() override {}

    bool IsConnectingGameServer() const override { return true; }

    void ConnectLastTarget(SERVER_GROUP) override {}

    void RequestBattleResultRequest(int32_t) override {}

    void SendRoundEnd(std::string_view, int32_t, bool, c2s::eROUND_END_REASON, int32_t) override {}

    void NotifyGameEnd() override {}

protected:
    Scene_Multi_Duel* scene;
};

// Talks to the game server. Creating it replaces that server's content handler.
class DuelSceneSocket_Player : public DuelSceneSocket {
public:
    explicit DuelSceneSocket_Player(Scene_Multi_Duel* scene);
    ~DuelSceneSocket_Player() override;

    void Release() override;
    void SetTCPCallback() override;
    void NotifyLoadingComplete() override;
    void RequestLeaveRoom(bool reconnectEnable, LeaveReason reason) override;
    void NotifyRoundReady() override;
    bool is_connected(SERVER_GROUP server_group) const override;
    void DisconnectGameServer() override;
    void ShowNetworkError() override;
    bool IsConnectingGameServer() const override;
    void ConnectLastTarget(SERVER_GROUP sever) override;
    void RequestBattleResultRequest(int32_t roomID) override;
    void SendRoundEnd(std::string_view accountID, int32_t loseTeamSide, bool isDraw, c2s::eROUND_END_REASON reason,
                      int32_t endFrame) override;
    void NotifyGameEnd() override;

private:
    std::unique_ptr<DuelPacketHandler> m_TCPPackage;
};

// Starts the battle and each round as soon as the client is ready.
class DuelSceneSocket_Replay : public DuelSceneSocket {
public:
    using DuelSceneSocket::DuelSceneSocket;

    void NotifyLoadingComplete() override;
    void RequestLeaveRoom(bool reconnectEnable, LeaveReason reason) override;
    void NotifyRoundReady() override;
};

// Like the replay's socket, but it goes straight to the first round. No mode uses it.
class DuelSceneSocket_Referee : public DuelSceneSocket_Replay {
public:
    using DuelSceneSocket_Replay::DuelSceneSocket_Replay;

    void NotifyLoadingComplete() override { NotifyRoundReady(); }
};

// No mode uses it.
using DuelSceneSocket_Observer = DuelSceneSocket;
