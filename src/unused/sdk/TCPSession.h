#pragma once
#include "unused/sdk/TCPSessionProperty.h"

#include <map>
#include <variant>
#include <vector>

namespace VelquorS {
// The publisher's own TCP channel, which keeps named properties. It is not the game's real-time connection.
// The operations return what the platform returns.
struct TCPSession {
    using Info = std::map<std::string, std::variant<int32_t, std::string, Result, std::vector<TCPSessionProperty>>>;

    using ConnectedDelegate = std::function<void(const MaybeText& sessionID)>;
    using DisconnectedDelegate = std::function<void()>;
    using ReconnectDelegate = std::function<void(int32_t cause)>;
    using ReceivedDelegate = std::function<void(int32_t response, const Info&)>;

    static constexpr const char* WORLD_ID = "worldID";
    static constexpr const char* CHARACTER_ID = "characterID";

    struct Action {
        static constexpr int32_t Connect = 1;
        static constexpr int32_t CONNECT = 1;
        static constexpr int32_t DISCONNECT = 4;
        static constexpr int32_t GET_CONNECT_STATE = 5;
        static constexpr int32_t SET_PROPERTIES = 6;
        static constexpr int32_t REMOVE_PROPERTIES = 7;
        static constexpr int32_t GET_PROPERTIES = 8;
    };

    struct Response {
        static constexpr int32_t CONNECTED = 1;
        static constexpr int32_t DISCONNECTED = 2;
        static constexpr int32_t RECONNECT = 3;
        static constexpr int32_t SET_PROPERTIES = 6;
        static constexpr int32_t REMOVED_PROPERTIES = 7;
        static constexpr int32_t GET_PROPERTIES = 8;
        static constexpr int32_t START_MAINTENANCE = 9;
        static constexpr int32_t END_MAINTENANCE = 10;
    };

    // Hears the state of the connection.
    struct TCPSessionDelegate {
        static TCPSessionDelegate& GetInstance();

        void ResponseConnected(const MaybeText& sessionID) const;
        void ResponseDisconnected() const;
        void ResponseReconnected(int32_t cause) const;

        ConnectedDelegate Connected;
        DisconnectedDelegate Disconnected;
        ReconnectDelegate Reconnected;
    };

    // Hears the answers to Execute.
    struct TCPSessionExecuteDelegate {
        static TCPSessionExecuteDelegate& GetInstance();

        void ReceivedExecute(int32_t response, const Info& info) const;

        ReceivedDelegate Received;
    };

    static int32_t ConnectWithUserData(const nlohmann::ordered_json& userData);
    static bool Disconnect();
    static bool IsConnected();

    // Of `info`, only the texts under WORLD_ID and CHARACTER_ID and the properties under "propertyList" are sent.
    static int32_t Execute(int32_t action, const std::optional<Info>& info);

    // The kit sets both listeners at its first use, and never again.
    static bool RemoveTCPSessionListener();
    static bool RemoveTCPSessionExecuteListener();
};
} // namespace VelquorS
