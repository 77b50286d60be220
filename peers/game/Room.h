#pragma once
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "peers/ReplayWriter.h"
#include "peers/game/Match.h"
#include "peers/realtime/WireServer.h"

namespace peers {
class MatchOffice;
class World;

// Leads two clients through one match, from their entry to the result. A side is 0 for left and 1 for right. Requests
// that don't fit the room's phase, such as those that come twice or late, change nothing.
class Room {
public:
    Room(World& world, WireServer& wire, MatchOffice& office, Match match);

    // Returns the side on which this account is still expected or present.
    std::optional<size_t> SideOf(const std::string& accountId) const;
    std::optional<size_t> SideOf(ConnectionId connection) const;

    // Returns false when the side has a connection already.
    bool Connect(size_t side, ConnectionId connection);

    // Returns false for a request that no room knows.
    bool OnRequest(size_t side, const c2s::Request& request);

    // The side's client has left.
    void DropOut(size_t side);

    // The side's connection is closed. Once the match is decided, the seat is kept for a client that still lacks its
    // result.
    void LoseConnection(size_t side);

    // Gives the result to a client that has come back on a new connection. It doesn't say who it is, so this returns
    // false unless exactly one client is missing.
    bool GiveLostResult(ConnectionId connection);

    void CheckTimeOuts();

    const Match& State() const { return m_match; }

    bool IsOver() const { return m_phase == Phase::Over; }

    // The room is over, and both clients are gone.
    bool IsDeserted() const { return IsOver() && m_seats[0].hasLeft && m_seats[1].hasLeft; }

    // Receives the account of a player who is sent back to the search through no fault of their own.
    std::function<void(const std::string& accountId)> onFellThrough;

private:
    enum class Phase { Entering, Picking, Confirming, Ordering, Loading, Readying, Fighting, Forfeiting, Over };

    struct Seat {
        ConnectionId connection = 0;
        bool hasLeft = false;

        // The match is decided, and the client has yet to get the result.
        bool lacksResult = false;

        // The client has done what the phase waits for.
        bool isIn = false;

        // These are about the latest round.
        int32_t lastInputFrame = 0;
        int64_t lastInputTime = 0;
        std::optional<c2s::Request::CQ_Round_End> report;
    };

    // --- Up to the fight (Room.cpp) ---

    void Begin(Phase phase, int32_t seconds);

    // Marks the side as in. Returns true when this completes the phase.
    bool Arrive(size_t side, Phase phase);

    void Enter(size_t side, const c2s::Request::MatchRoomEnterRequest& request);
    void Pick(size_t side, const c2s::Request::MatchCharacterChangeRequest& request);
    c2s::eRESULT_TYPE CheckPick(size_t side, const c2s::MatchCharacterInfo& pick) const;
    void PickFirstFree(size_t side, size_t slot);
    void PickForStandIns(size_t side);
    void AnnouncePicks(size_t side, const std::string& accountId);
    bool HasPicked(size_t side) const;
    void Confirm(size_t side);
    void EndPicking();
    void AskForOrders();
    void SetOrder(size_t side, const c2s::Request::MatchSequenceCompleteRequest& request);
    void StartLoading();
    void FallThrough(std::array<bool, 2> isToBlame);
    void Dismiss(size_t side);
    void SendResult(size_t side);
    void Send(size_t side, const c2s::Response& message);
    void SendToBoth(const c2s::Response& message);

    // --- The fight (RoomFight.cpp) ---

    void StartRound();
    Match::Slot ActiveSlot(size_t side) const;
    bool IsClientFighting(size_t side) const;
    void Relay(size_t side, const std::string& block);
    void PassOn(size_t side, const std::string& block);
    void Report(size_t side, const c2s::Request::CQ_Round_End& report);
    void EndRound();
    void BreakOffRound(std::optional<size_t> winner);
    void AnnounceRoundEnd(c2s::eROUND_END_REASON reason, int32_t endFrame);
    void GoOnAfterRound();
    void AnnounceNext(bool isMatchOver);
    void CheckSilence();
    void Forfeit();
    void Decide(std::optional<size_t> winner);

    World& m_world;
    WireServer& m_wire;
    MatchOffice& m_office;
    Match m_match;
    std::array<Seat, 2> m_seats;
    Phase m_phase = Phase::Entering;
    int64_t m_deadline = 0; // server milliseconds
    bool m_isRoundRunning = false;
    ReplayWriter m_replay;

    // Each side's answer to BATTLE_END, once the match is decided.
    std::array<c2s::Response, 2> m_results;

    // So long the room waits for a client.
    static constexpr int32_t PatienceSeconds = 30;
};
} // namespace peers
