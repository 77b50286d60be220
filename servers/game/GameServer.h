#pragma once
#include "servers/game/Match.h"
#include "servers/realtime/WireServer.h"

#include <map>

namespace servers {
class Backend;
class MatchOffice;
class Room;

// Plays the game server: it admits those for whom the lobby server has opened a room, and hands their requests to it.
// Tests name its requests as in "game INPUT_KEY_SYNC" (see TestRules). Its time-outs run on Backend::SteadyNow.
class GameServer : private WireServer::Listener {
public:
    // Stop `thread` before the server is destroyed.
    GameServer(Backend& backend, ServerThread& thread);
    ~GameServer() override;

    // --- For other threads than the servers' ---

    int32_t Port() const { return m_wire.Port(); }

    // Returns every match so far, the running ones included, in the order of their rooms.
    std::vector<Match> Matches();

    // Makes inputs arrive late and in bunches, as over a bad line.
    void BunchInputs(int32_t milliseconds, uint32_t seed);

    void CutConnections() { m_wire.CutConnections(); }

    // --- For the matchmaker, on the servers' thread ---

    MatchOffice& Office() { return *m_office; }

    // Whether the account takes part in a match that isn't over.
    bool IsPlaying(const std::string& accountId) const;

    // The account's client is gone. The server notices that by itself once the client has connected.
    void DropOut(const std::string& accountId);

    // The players sit on the left and on the right in turn. Returns the room's id.
    int32_t OpenRoom(int32_t modeIndex, const std::vector<std::string>& accountIds);

    // Receives a player who is to search again, because somebody else has let the match fall through.
    std::function<void(const std::string& accountId, int32_t modeIndex)> onFellThrough;

private:
    bool OnRequest(ConnectionId from, const c2s::Request& request) override;
    bool OnStrangersRequest(ConnectionId from, const c2s::Request& request);
    bool GiveLostResult(ConnectionId connection, const std::string& player);
    void OnClosed(ConnectionId connection) override;
    void Login(ConnectionId from, const std::string& accountId);
    void Update();

    Backend& m_backend;
    ServerThread& m_thread;
    std::unique_ptr<MatchOffice> m_office;
    std::vector<std::unique_ptr<Room>> m_rooms;
    std::vector<Match> m_pastMatches;

    // Clients that ask on a new connection for the result of their match: each player's account and room, as in
    // "P00001,57".
    std::map<ConnectionId, std::string> m_resultSeekers;
    WireServer m_wire;
};
} // namespace servers
