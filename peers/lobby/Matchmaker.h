#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace peers {
class GameServer;
class LobbyServer;
class World;

// The part of the lobby server that pairs those who search in the same mode, asks both, and opens their room. It
// belongs to the servers' thread.
class Matchmaker {
public:
    // The servers' thread must be stopped before the matchmaker is destroyed.
    Matchmaker(World& world, LobbyServer& lobby, GameServer& game);

    // Returns false for a request that isn't about matching.
    bool OnRequest(const std::string& accountId, const c2s::Request& request);

    // Puts a player whose match fell through at the head of the queue, and tells the client.
    void ResumeSearch(const std::string& accountId, int32_t modeIndex);

    void StopSearch(const std::string& accountId);

private:
    struct Search {
        std::string accountId;
        int32_t modeIndex = 0;
    };

    // A match that waits for both players to accept it. The first of them will fight on the left.
    struct Offer {
        std::array<std::string, 2> accountIds;
        int32_t modeIndex = 0;
        int64_t deadline = 0;
        std::array<bool, 2> hasAccepted = {};
    };

    void StartSearch(const std::string& accountId, int32_t modeIndex);
    void CancelSearch(const std::string& accountId);
    void Answer(const std::string& accountId, bool accepts);
    void Update();
    bool OfferMatch();
    void Complete(const Offer& offer);
    void Withdraw(const Offer& offer, std::array<bool, 2> isToBlame);
    std::vector<Offer>::iterator FindOffer(const std::string& accountId);
    void Send(const std::string& accountId, const c2s::Response& message);

    World& m_world;
    LobbyServer& m_lobby;
    GameServer& m_game;
    std::vector<Search> m_searches;
    std::vector<Offer> m_offers;

    // The server times until which accounts may not search.
    std::map<std::string, int64_t> m_penaltyEnds;
};
} // namespace peers
