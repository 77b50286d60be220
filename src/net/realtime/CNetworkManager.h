#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "data/model/fighters/Cards.h"
#include "net/realtime/RealtimeFwd.h"

class NetCommandBase;
class NetCommandInputSync;

namespace CharacterData {
class TeamDeck;
}

namespace Net {
class GameServerPackage;
struct IBasePacketHandler;
} // namespace Net

namespace TCPPackage::UserState {
class UserStatemachine;
}

// Owns the connections to the lobby server and to a game server. It builds and sends their requests, and hands their
// messages to the registered handlers. Reach it through NetworkManager::TCP_UDP.
class CNetworkManager : public ComponentSingleton<CNetworkManager> {
public:
    // Runs after the connections' services, and before the fight.
    static constexpr int32_t StepOrder = -100;

    CNetworkManager();
    ~CNetworkManager() override;

    static const std::string& OwnAccountID();

    // Does nothing before the interface exists.
    static void ShowIndicator(bool show, IndicatorCall caller);

    // --- Connections ---

    // Starts a new session. Does nothing while the group is connected.
    void connect(const std::string& ip, int32_t port, SERVER_GROUP group);
    void ConnectGameServer(const std::string& ip, int32_t port);

    // Connects to the last address, and keeps the session.
    void ConnectLastTarget(SERVER_GROUP group);

    // Sets the address of the next lobby connection. An open one stays.
    void ForceReconnectLobbyServer(const std::string& ip, int32_t port);

    // Returns whether a connection was open. The connection comes back if reconnecting is on.
    bool disconnect(SERVER_GROUP group);

    // Held messages wait for the next screen in their queues. The time-outs of replies and echoes rest meanwhile.
    void HoldMessages(bool hold);

    // These switch reconnecting off first.
    void DisconnectGameServer();
    void DisconnectLobbyServer();

    void SetReconnectEnable(SERVER_GROUP group, bool enable);

    // The client has no UDP path: both of these throw.
    void udp_connect(const std::string& ip, int32_t port, SERVER_GROUP group);

    void ConnectGameServer_UDP(const std::string& ip, int32_t port)
    {
        udp_connect(ip, port, SERVER_GROUP::GAME_SERVER);
    }

    bool is_connectedUDP(SERVER_GROUP) const { return false; }

    bool is_connected(SERVER_GROUP group) const;

    // Tells whether a connection to a game server is wanted, be it up or not.
    bool IsConnectingGameServer() const { return m_isConnectingGameServer; }

    bool IsResponseWait() const { return m_isResponseWait; }

    // Sends a keep-alive, and disconnects unless its echo comes within five seconds. Runs after every pause.
    void StartSocketDeadCheck(SERVER_GROUP group);
    void StopSocketDeadCheck(SERVER_GROUP group);

    // Returns for how many seconds nothing has come from the lobby server, which echoes a keep-alive every three.
    float LobbySilence() const { return m_lobbySilence; }

    // These do nothing: a game server takes nobody back into a fight, and the keep-alives keep their pace.
    void RequestReconnect(int64_t /*sessionId*/) {}

    void SendKeepAliveTimeIncrease() {}

    void SendKeepAliveTimeReduce() {}

    // --- Packet handlers. None is owned, and one that is destroyed drops out by itself. ---

    void AddPacketHandler(Net::IBasePacketHandler* handler, SERVER_GROUP group);
    void RemovePacketHandler(const Net::IBasePacketHandler* handler, SERVER_GROUP group);

    // Replaces the group's one content handler.
    void SetContentsPacketHandler(Net::IBasePacketHandler* handler, SERVER_GROUP group);
    Net::IBasePacketHandler* GetPacketHandler(SERVER_GROUP group) const;

    void ClearGameServerHandler() { SetContentsPacketHandler(nullptr, SERVER_GROUP::GAME_SERVER); }

    // --- Errors ---

    // Returns true, and shows the error popup, when the lobby server is not connected.
    bool CheckNetworkErrorLobby();
    void ShowNetworkError();
    void OnClickSendRetry();
    void OnClickGameRestart();

    // Without a connection the scene gets TCPSendFailed. Requests to the game server are dropped silently while a
    // reply is awaited, and so are all UDP requests.
    void send(const c2s::Request& request, bool isUdp, SERVER_GROUP group);

    // --- Requests to the lobby server ---

    void RequestLogin();
    void SendReconnectLobbyServer(const std::string& accountId, int64_t sessionId);
    void RequestMakeRoom(int32_t modeIndex, int32_t stageIndex, const CharacterData::CardList& cards, bool isPcOnly);
    void RequestMakeRoom(int32_t modeIndex, int32_t stageIndex, const CharacterData::TeamDeck& deck);

    void RequestMatching(int32_t modeIndex, bool isPcOnly, bool isPc);
    void RequestMatchingCancel();
    void RequestMatchingAccept(bool accept);

    // --- Requests to the game server before the duel ---

    void RequestClientInfo();

    void RequestMatchRoomEnter(int32_t roomId, bool isAutoGuard);
    void RequestMatchCharacterChange(const CharacterData::CardPtr& card, int32_t teamSlot);
    void RequestMatchChangeComplete();
    void RequestMatchSequenceComplete(const CharacterData::CardList& cards, std::span<const int32_t> orders);

    // The server is not told the reason.
    void RequestLeaveRoom(bool reconnect, TCPData_ClientLeaveRoomReason reason);

    void RequestEnterRoomObserverSimEnd(int32_t frame);

    // --- Requests of the duel ---

    void NotifyLoadingComplete();
    void NotifyRoundReady();

    // `loseAccountID` is empty for a draw.
    void SendRoundEnd(std::string_view loseAccountID, int32_t loseTeamSide, bool isDraw, c2s::eROUND_END_REASON reason,
                      int32_t endFrame);

    void SendInputKey(const NetCommandInputSync& command, bool isUdp);

    // NetCommandSender sends these, from here to SendAttackPoint. Nothing gives it anything to send yet.

    void SendStatePacket(const std::string& commandBytes);

    // Sends the command by itself, or leaves it to the NetCommandSender's next packet.
    void SendStatePacket(const NetCommandBase& command, bool sendDirectly);

    void SendAttackPoint(int64_t damage);
    void NotifyGameEnd();
    void RequestBattleResultRequest(int32_t roomId);

    // The UserStatemachine sends its questions and answers with this.
    void SendRequestMissingPacket(SERVER_GROUP group, int32_t roomId, const std::string& bytes,
                                  std::span<const std::string> targets);

    void OnCreated() override;
    void OnFixedStep() override;
    void OnDestroyed() override;

    // --- Nothing calls these yet ---

    bool is_socketConnected(SERVER_GROUP group) const;
    std::string tcp_localEndPoint(SERVER_GROUP group) const;
    std::string tcp_remoteEndPoint(SERVER_GROUP group) const;
    void ShowConnectFailGameServer();

    // Returns a way to send on the group's present connection that any thread may use, for as long as that lasts.
    std::function<void(const c2s::Request&)> DirectSender(SERVER_GROUP group) const;

    // These go to the lobby server, and all that follow to the game server.
    void RequestCheckJoinRoom(int32_t roomId, int32_t modeIndex, bool isPcOnly);
    void RequestTargetUserRoomID(const std::string& accountId);
    void RequestPushHomeButton();
    void RequestReturnGameButton();
    void RequestSingleMatchingUserInfo(int32_t tableIndex, int32_t rating, int32_t tier, int32_t stageIndex);
    void RequestSingleMatchingUserInfoCancel(int32_t tableIndex);
    void RequestMatchingUserInfo();
    void RequestMatchingUserInfoCancel();
    void RequestMatchDirectNumber();
    void RequestMatchWaitingUser();

    // The room of a match is entered with RequestMatchRoomEnter instead.
    void RequestEnterRoom(int32_t roomId, int32_t modeIndex, const CharacterData::CardList& cards, bool isLeft);
    void RequestEnterRoom(int32_t roomId, int32_t modeIndex, const CharacterData::TeamDeck& deck, bool isLeft);

    void SendCharacterSequence(std::span<const int32_t> orders, int32_t first, int32_t second, int32_t third);
    void SendCharacterSequence(std::span<const int32_t> orders, const CharacterData::TeamDeck& deck);
    void SendCharacterSquenceCancel();
    void RequestChampionshipMatched(const std::string& otherAccountId, int32_t roomId,
                                    std::span<const int32_t> fighters);
    void RequestCoopRoomReady(bool ready);
    void RequestChatIcon(int32_t iconIndex);

    // Shows a warning instead when there is no list.
    void RequestChangeMyCharacterList(const std::vector<const c2s::Character*>* fighters);

    void SendUserRoomState(c2s::ePLAYER_WAIT_STATE state);
    void SendUserKick(const std::string& accountId);
    void SendOtherPlayerKick(const std::string& accountId, c2s::eLEAVE_ROOM_TYPE kickType);
    void SendApplicationPause(bool isPaused);
    void RequestUDPPortNumber();
    void RequestEnterRoomReferee(int32_t roomId, int32_t modeIndex);

    // Only connects to the observer server, if the settings name one.
    void RequestEnterRoomObserver(int32_t roomId);

    void RequestEnterRoomObserverReady();
    void NotifyCharacterLoadingComplete();

    // Returns the ticks that the last pause took, and 0 when asked again.
    int64_t ElapsedBackgroundTime() { return std::exchange(m_elapsedBackgroundTime, 0); }

    FIELDS_OF(CNetworkManager, Component)

private:
    struct Server;

    static constexpr int32_t GameServerMaxReconnectRound = 3;
    static constexpr int32_t LobbyServerMaxReconnectRound = INT32_MAX;

    // All in seconds.
    static constexpr float KeepAliveTimeGamesever = 1;
    static constexpr float KeepAliveTimeLobbyserver = 3;
    static constexpr float ResponseLateTime = 2;
    static constexpr float ResponseWaitTime = 10;
    static constexpr float SocketDeadTime = 5;

    template <class Package>
    std::unique_ptr<Server> MakeServer(SERVER_GROUP group, float keepAliveTime, int32_t maxReconnectRound,
                                       void (CNetworkManager::*onMessage)(const c2s::Response&));
    Server& ServerOf(SERVER_GROUP group) const;
    Net::GameServerPackage& GamePackage() const;

    void on_status_changed(NETWORK_EVENT status, SERVER_GROUP group);
    void on_message_gameserver(const c2s::Response& response);
    void on_message_lobbyserver(const c2s::Response& response);

    void PrepareLogin(SERVER_GROUP group);
    void SendResponseWaitCheck(const c2s::Request& request);
    void ReceiveResponseWaitCheck(const c2s::Response& response);
    void EndResponseWait();
    void CheckServerResponseWait();
    void OfferRetry();
    void ReleaseLastSendPacket();

    void OnApplicationPause(bool isPaused);
    void ReceiveKeepAlive(SERVER_GROUP group, const c2s::Response& response);
    void UpdateSocketDead(SERVER_GROUP group);

    std::unique_ptr<Server> m_lobby;
    std::unique_ptr<Server> m_game;
    std::unique_ptr<TCPPackage::UserState::UserStatemachine> m_userState;
    bool m_isConnectingGameServer = false;

    // The request whose reply is awaited. After a time-out it is kept for the retry.
    std::unique_ptr<c2s::Request> m_lastSendRequest;
    bool m_isResponseWait = false;
    float m_waitTime = 0; // seconds

    bool m_holdsMessages = false;
    float m_lobbySilence = 0; // seconds

    std::optional<int64_t> m_pausedStartTime; // local ticks
    int64_t m_elapsedBackgroundTime = 0;      // ticks
};
