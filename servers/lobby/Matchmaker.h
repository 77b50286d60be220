#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace servers {
class Backend;
class ComputerPlayers;
class GameServer;
class LobbyServer;

// The part of the lobby server that brings together those who search in the same mode, asks them all, and opens their
// room. Where the backend has players whom the computer plays, it calls them in for people who would wait in vain. It
// belongs to the servers' thread.
class Matchmaker {
public:
    // Without `computers`, people wait for other people only. The servers' thread must be stopped before the matchmaker
    // is destroyed.
    Matchmaker(Backend& backend, LobbyServer& lobby, GameServer& game, ComputerPlayers* computers = nullptr);

    // Returns false for a request that isn't about matching.
    bool OnRequest(const std::string& accountId, const c2s::Request& request);

    // Puts a player whose match fell through at the head of the queue, and tells the client.
    void ResumeSearch(const std::string& accountId, int32_t modeIndex);

    void StopSearch(const std::string& accountId);

private:
    struct Search {
        std::string accountId;
        int32_t modeIndex = 0;
        int64_t startTime = 0; // steady milliseconds
    };

    struct Invitation {
        std::string accountId;
        std::optional<bool> answer;
    };

    // A match that waits until all its players have accepted it.
    struct Offer {
        // Those who have waited longest come first.
        std::vector<Invitation> invitations;
        int32_t modeIndex = 0;
        int64_t deadline = 0;
    };

    // A player whom the computer plays. Each is called for one match and dismissed after it.
    struct ComputerPlayer {
        int32_t modeIndex = 0;
        int64_t callTime = 0;
        bool wasOffered = false;
        bool isDismissed = false;
    };

    void StartSearch(const std::string& accountId, int32_t modeIndex);
    void CancelSearch(const std::string& accountId);
    void Answer(const std::string& accountId, bool accepts);
    void Update();

    // Returns false when there are too few players for a match.
    bool OfferMatch(int32_t modeIndex);
    void Complete(const Offer& offer);

    // Punishes those who have declined, and lets the others search on.
    void Withdraw(const Offer& offer);
    std::vector<Offer>::iterator FindOffer(const std::string& accountId);

    // Returns those who search in this mode and are connected. Those who have waited longest come first.
    std::vector<Search> Searching(int32_t modeIndex, bool areComputers) const;

    // Fills the seats that are left when enough people have waited long enough.
    void AddComputerPlayers(std::vector<Search>& players, size_t playerCount);
    bool IsNeeded(const std::string& accountId, const ComputerPlayer& player);
    void DismissComputerPlayers();

    void Send(const std::string& accountId, const c2s::Response& message);

    Backend& m_backend;
    LobbyServer& m_lobby;
    GameServer& m_game;
    ComputerPlayers* const m_computers;
    std::vector<Search> m_searches;
    std::vector<Offer> m_offers;

    // Everybody who was ever called, by account.
    std::map<std::string, ComputerPlayer> m_called;

    int64_t m_nextCallTime = 0; // steady milliseconds

    // The steady times until which accounts may not search, because they have declined a match.
    std::map<std::string, int64_t> m_penaltyEnds;

    // How many seconds the last match of each mode has kept people waiting.
    std::map<int32_t, int32_t> m_lastWaits;
};
} // namespace servers
