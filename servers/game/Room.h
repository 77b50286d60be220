#pragma once
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "servers/game/Match.h"
#include "servers/game/ReplayWriter.h"
#include "servers/realtime/WireServer.h"

namespace servers {
class Backend;
class MatchOffice;

// Leads the clients of one match from their entry to the result. A seat is the place of a player in Match::players, and
// a side is 0 for left and 1 for right. Requests that don't fit the room's phase, such as those that come twice or
// late, change nothing.
class Room {
public:
    Room(Backend& backend, WireServer& wire, MatchOffice& office, Match match);

    // Returns the seat in which this account is still expected or present.
    std::optional<size_t> SeatOf(const std::string& accountId) const;
    std::optional<size_t> SeatOf(ConnectionId connection) const;

    // Returns false when the seat has a connection already.
    bool Connect(size_t seat, ConnectionId connection);

    // Returns false for a request that no room knows.
    bool OnRequest(size_t seat, const c2s::Request& request);

    // The seat's client has left.
    void DropOut(size_t seat) { DropOut(std::span(&seat, 1)); }

    // The seat's connection is closed. Once the match is decided, the seat is kept for a client that still lacks its
    // result.
    void LoseConnection(size_t seat);

    // Gives a player's result to the client that has come back for it on a new connection. Returns false when the
    // player doesn't lack one, and while the old connection may still be alive.
    bool GiveLostResult(const std::string& accountId, ConnectionId connection);

    // Does what is due by the clock: time-outs, the inputs of players who have left, and reports of latencies.
    void Update();

    const Match& State() const { return m_match; }

    bool IsOver() const { return m_phase == Phase::Over; }

    // The room is over, and all clients are gone.
    bool IsDeserted() const;

    // Receives the account of a player who is sent back to the search through no fault of their own.
    std::function<void(const std::string& accountId)> onFellThrough;

private:
    enum class Phase { Entering, Picking, Confirming, Ordering, Loading, Readying, Fighting, Forfeiting, Over };

    struct Seat {
        ConnectionId connection = 0;
        bool hasLeft = false;

        // The match is decided, and the client has yet to confirm that it has got the result.
        bool lacksResult = false;

        // Clients send keep-alives. One whose line was cut connects anew, and the old connection stays open in silence.
        int64_t lastRequestTime = 0;

        // The client has done what the phase waits for. While a match is being forfeited, anything that it sends will
        // do.
        bool isIn = false;

        // How the client says that the latest round has ended.
        std::optional<c2s::Request::CQ_Round_End> report;

        // The last time at which the connection was no bad one.
        int64_t goodLatencyTime = 0;

        // How far the running round was decided when the client left it.
        std::optional<int32_t> frameOfLeaving;
    };

    // The inputs of a side's fighter in the latest round.
    struct Inputs {
        int32_t lastFrame = 0;

        // The last one that the player has sent. Those of the server's stand-in don't count.
        int32_t lastPlayerFrame = 0;
        int64_t lastPlayerTime = 0;

        // The other players have been told that they wait for the next input.
        bool isMissed = false;
    };

    // --- Up to the fight (Room.cpp) ---

    void Begin(Phase phase, int32_t seconds);
    int32_t SecondsToPick() const;

    // These clients have left together. The room goes on once, without any of them.
    void DropOut(std::span<const size_t> seats);

    // Marks the seat as in, and goes on to the next phase when that was the last one.
    void Arrive(size_t seat, Phase phase);
    void GoOnWhenAllAreIn();

    void Enter(size_t seat, const c2s::Request::MatchRoomEnterRequest& request);
    void Pick(size_t seat, const c2s::Request::MatchCharacterChangeRequest& request);
    c2s::eRESULT_TYPE CheckPick(size_t seat, const c2s::MatchCharacterInfo& pick) const;
    void PickForLatecomer(size_t seat);
    void AnnouncePick(size_t seat, size_t slot);
    bool HasPicked(size_t seat) const;
    void Confirm(size_t seat);
    void EndPicking();
    void AskForOrders();
    void SetOrder(size_t seat, const c2s::Request::MatchSequenceCompleteRequest& request);
    void StartLoading();
    void FallThrough();
    void Kick(size_t seat, c2s::eLEAVE_ROOM_TYPE reason);
    void Dismiss(size_t seat);
    void SendResult(size_t seat);
    void Send(size_t seat, const c2s::Response& message);
    void SendToAll(const c2s::Response& message);
    void SendToOthers(size_t seat, const c2s::Response& message);
    void ReportLatencies();

    size_t SideOf(size_t seat) const { return m_match.players[seat].side; }

    // --- The fight (RoomFight.cpp) ---

    void StartRound();
    Match::Slot ActiveSlot(size_t side) const;

    // Returns the seat of the player whose fighter is up, even when that player has left.
    size_t FightingSeat(size_t side) const;

    bool IsAwaited(size_t seat) const;

    // The frames from a press to its effect.
    int32_t InputDelay() const;

    // The frame of a side's next input, and the last one for which it can come now.
    int32_t NextFrame(size_t side) const;
    int32_t FurthestFrame(size_t side) const;

    void Relay(size_t seat, const std::string& block);
    void PassOn(size_t side, int32_t frame, const std::string& block);
    void StandInForLeavers();
    void Report(size_t seat, const c2s::Request::CQ_Round_End& report);
    bool HasAnyReport() const;
    void EndRoundWhenAllHaveReported();
    void EndRound();

    // The last frame of the running round for which both inputs are known.
    int32_t LastCertainFrame() const { return std::min(m_inputs[0].lastFrame, m_inputs[1].lastFrame); }

    void BreakOffRound(std::optional<size_t> winner);
    void AnnounceRoundEnd(c2s::eROUND_END_REASON reason, int32_t endFrame);
    void GoOnAfterRound();
    void AnnounceNext(bool isMatchOver);
    std::optional<size_t> AwaitedSide() const;
    void AnnounceDelay();
    void DropOutSilent();

    // Whether so many have left that no further round can be fought.
    bool IsAbandoned() const;
    bool IsAnyPersonLeft() const;
    void HearWhoeverStays();
    void EndAbandonedMatch();
    void Forfeit();
    void ForgiveLateLeavers();
    void Decide(std::optional<size_t> winner);

    Backend& m_backend;
    WireServer& m_wire;
    MatchOffice& m_office;
    Match m_match;
    std::vector<Seat> m_seats;
    Phase m_phase = Phase::Entering;
    int64_t m_deadline = 0;        // steady milliseconds
    int64_t m_nextLatencyTime = 0; // steady milliseconds
    bool m_isRoundRunning = false;
    std::array<Inputs, 2> m_inputs;

    // The others have been told that the round waits for the report of somebody who watches.
    bool m_isWatcherMissed = false;

    ReplayWriter m_replay;

    // Each seat's answer to BATTLE_END, once the match is decided.
    std::vector<c2s::Response> m_results;

    // How long the room waits for a client.
    static constexpr int32_t PatienceSeconds = 30;

    // How long the room of a decided match waits for clients that lack the result. They give up 30 s after they have
    // shown the last round's end.
    static constexpr int32_t ResultPatienceSeconds = 60;
};
} // namespace servers
