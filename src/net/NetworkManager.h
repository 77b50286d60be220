#pragma once
#include "core/ids.h"
#include "core/io/SecureKey.h"

#include <functional>

class CNetworkManager;
class NetworkManagerWEB;

// The way to the servers, with what the session hands out. A restart of the game clears all of it.
struct NetworkManager {
    static constexpr int32_t DefaultServerPort = 20000;

    // The web client and the real-time client. Each is created on first use, and is never null.
    static NetworkManagerWEB* WEB();
    static CNetworkManager* TCP_UDP();

    // Tells whether the web client exists, without creating it.
    static bool HasWEB();

    // Returns the web client as one of its base classes, such as ControllerCalls. The caller includes only that class's
    // header, so a new call in another family doesn't rebuild it. WEB<Component>() owns the callbacks of callers that
    // are no engine objects.
    template <class Part>
    static Part* WEB();

    // The keys of the design tables and of their language files. Both are empty until the session has started.
    static const SecureKey& DataTable();
    static const SecureKey& LocalizingTable();

    static void SetDataTable(SecureKey key);
    static void SetLocalizingTable(SecureKey key);

    // These tests don't create the real-time client. IsConnect asks about the lobby server.
    static bool IsConnect();
    static bool IsConnectGameServer();

    static void ConnectLobbyServer();

    // Leaves reconnecting switched on, so the connection comes back by itself.
    static void DisconnectLobbyServer();

    static void ConnectGameServer(const std::string& ip, int32_t port, bool enableReconnect);
    static void DisconnectGameserver();

    // Always throws.
    static void ConnectGameServer_UDP(const std::string& ip, int32_t port);

    // Queues what the OK of the network error popup does. `owner` is only a name by which RemoveRetry finds the entry.
    static void AddRetry(std::function<void()> retry, const void* owner = nullptr);

    // Removes the first entry of this owner, if there is one.
    static void RemoveRetry(const void* owner);

    // Empties the list, and then runs what it held, the last first.
    static void SendRetryListAll();

    static void ClearRetryList();

    // Tells whether retries are queued.
    static bool IsResponseWaiting();

    static void SetUserKick() { IsReceivedUserKick = true; }

    static void SetUserKickReservation(bool allUsers);

    // Tells the player that the connection is lost, and offers a restart. Shows once, and not before the first lobby.
    static void ShowDisconnectPopup();

    // Nothing calls these yet.

    // These tests don't create the real-time client either. IsConnectUDP asks about the lobby server.
    static bool IsSocketConnected(VoriRid_SERVER_GROUP group);
    static bool IsConnectUDP();

    // Proves the web session to the lobby server.
    static inline std::string szCertKey;

    // The address of the lobby server.
    static inline std::string SockServerIP;
    static inline int32_t nServerPort = DefaultServerPort;

    // The server has given back what the match had cost. The next disconnect popup says so.
    static inline bool matchResourceReturn = false;

    static inline bool IsReceivedUserKick = false;

    // A kick waits for the next change of scene.
    static inline bool IsReceivedUserKickReservation = false;
    static inline bool IsAllUserKicked = false;

    // The disconnect popup has been shown.
    static inline bool IsDisconnectState = false;
};
