#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <functional>
#include <memory>
#include <string>

namespace servers {
class TestRules;
class ServerThread;

// Names a connection for as long as the server lives. No connection has the number 0.
using ConnectionId = int64_t;

// The key with which a connection starts, as by default in the client's ProgramSettings::realtimeKey.
inline constexpr char StartKey[] = "lanthormizquebvo";

// Scrambles bytes, or unscrambles them.
std::string Scramble(std::string bytes, std::string_view key);

// What the lobby server and the game server share: the connections on 127.0.0.1, their frames, the exchange of keys,
// the echoes of keep-alives and pings, and misbehaviour.
//
// A test's rule is named by a request, as in "game ROUND_READY", and applies to all that the server sends because of
// that request, to whomever. Body, a serialised response, replaces only the first of these messages. Cut closes the
// connection before the request is handled.
//
// Unless a member says otherwise, it belongs to the server's thread.
class WireServer {
public:
    // Receives what happens on the connections.
    struct Listener {
        virtual ~Listener() = default;

        virtual void OnOpened(ConnectionId) {}

        // Returns false for a request that this server doesn't know. Keep-alives come here too, but need no answer.
        virtual bool OnRequest(ConnectionId from, const c2s::Request& request) = 0;

        // Never runs inside a call of Send or Close.
        virtual void OnClosed(ConnectionId connection) = 0;
    };

    // Any thread may construct it. With port 0 it takes a free one. Stop `thread` before the server is destroyed.
    WireServer(ServerThread& thread, TestRules& rules, std::string party, int32_t port, Listener& listener);
    ~WireServer();

    int32_t Port() const;

    // Does nothing when the connection is closed. The answer to a login gets the server's half of the key here.
    void Send(ConnectionId to, c2s::Response response);

    // Sends a message that answers no request, under the rule that bears the message's name.
    void Greet(ConnectionId to, const c2s::Response& greeting);

    void Close(ConnectionId connection);

    // Returns the time in milliseconds that a message takes to this client and back, with the delay of BunchInputs. It
    // is 0 when the connection is closed.
    int32_t LatencyOf(ConnectionId connection) const;

    // Whether a rule makes the server refuse the request that it is handling.
    bool IsRefusing() const;

    // From now on inputs leave in bunches, each held back for a random time of up to `milliseconds`. Messages never
    // overtake one another.
    void BunchInputs(int32_t milliseconds, uint32_t seed);

    // Any thread may call these two.
    void CutConnections();
    void SendBytes(std::string bytes);

private:
    struct State;

    std::shared_ptr<State> m_state;
};

// Returns an envelope of this type, without a part.
c2s::Response MessageOf(c2s::MessageType type);
} // namespace servers
