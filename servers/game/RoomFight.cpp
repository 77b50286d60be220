// A room's rounds: the relay of inputs, the comparison of the clients' reports, and the decision.
#include "net/realtime/SimpleInputData.h"
#include "servers/Backend.h"
#include "servers/game/MatchOffice.h"
#include "servers/game/Room.h"

namespace servers {
using RoundReport = c2s::Request::CQ_Round_End;

// An input's three bytes are followed by one that names the side.
static constexpr size_t InputBlockSize = TCPData::SimpleInputData::ByteSize + 1;

// No round takes so long, whatever the clients' settings say.
static constexpr int64_t LongestRoundTime = 300'000; // milliseconds

static char SideByteOf(size_t side)
{
    return side == 0 ? 1 : 0;
}

// The wire carries only twelve bits of a frame's number.
static bool IsForFrame(const std::string& block, int32_t frame)
{
    const TCPData::SimpleInputData input({uint8_t(block[0]), uint8_t(block[1]), uint8_t(block[2])});
    return input.SyncFrame() == (frame & 0xfff);
}

static const c2s::User_Check_Data& FiguresOf(const RoundReport& report, const std::string& accountId)
{
    for (const c2s::User_Check_Data& figures : report.user_check_data_list())
        if (figures.account_id() == accountId)
            return figures;
    return c2s::User_Check_Data::default_instance();
}

static bool DoReportsAgree(const RoundReport& a, const RoundReport& b)
{
    const auto isInBoth = [&](const c2s::User_Check_Data& figures) {
        return figures.SerializeAsString() == FiguresOf(b, figures.account_id()).SerializeAsString();
    };
    return a.loseteamside() == b.loseteamside() && a.lose_account_id() == b.lose_account_id() &&
           a.endframe() == b.endframe() && a.reason() == b.reason() &&
           a.user_check_data_list_size() == b.user_check_data_list_size() &&
           std::ranges::all_of(a.user_check_data_list(), isInBoth);
}

static std::string Summary(RoundReport report)
{
    report.clear_round_battle_data();
    report.clear_round_status_data();
    return report.ShortDebugString();
}

void Room::StartRound()
{
    Begin(Phase::Fighting, PatienceSeconds);
    for (Seat& seat : m_seats) {
        seat.report.reset();
        seat.frameOfLeaving.reset();
    }
    m_inputs.fill({.lastPlayerTime = m_backend.SteadyNow()});
    m_isWatcherMissed = false;
    m_isRoundRunning = true;
    m_replay.StartRound();
    c2s::Response message = MessageOf(c2s::ROUND_START);
    message.mutable_sa_round_start();
    SendToAll(message);
}

Match::Slot Room::ActiveSlot(size_t side) const
{
    // The draw before an extra round sends nobody away.
    const size_t defeats = m_match.sides[1 - side].wins - m_match.hasExtraRound;
    const size_t place = m_match.changesFighters ? m_match.rounds.size() : defeats;
    return m_match.sides[side].LineUp()[std::min(place, Match::TeamSize - 1)];
}

size_t Room::FightingSeat(size_t side) const
{
    const auto fighting = std::ranges::find(m_match.players, ActiveSlot(side).accountId, &Match::Player::accountId);
    return static_cast<size_t>(fighting - m_match.players.begin());
}

// Whether the round can't end without this client's report.
bool Room::IsAwaited(size_t seat) const
{
    return !m_seats[seat].hasLeft && !m_seats[seat].report;
}

// Where a setting is too low to play with, the clients take the lowest that works. So must the server.
int32_t Room::InputDelay() const
{
    return std::max(m_office.Setting(ConfigType::RollbackMaxDelayBuffer, 10), 0);
}

// The clients send no inputs for the frames of their delay, and leave out none after them.
int32_t Room::NextFrame(size_t side) const
{
    return std::max(m_inputs[side].lastFrame, InputDelay()) + 1;
}

// A client guesses only so many of the opponent's inputs. The opponent drops an input that comes too early, would wait
// for it in vain, and be taken for the one who is silent.
int32_t Room::FurthestFrame(size_t side) const
{
    const int32_t mostGuesses = std::max(m_office.Setting(ConfigType::RollbackMaxPrediction, 12), 1);
    return NextFrame(1 - side) - 1 + mostGuesses + InputDelay();
}

void Room::Relay(size_t seat, const std::string& block)
{
    const size_t side = SideOf(seat);
    if (m_phase != Phase::Fighting || block.size() != InputBlockSize || block.back() != SideByteOf(side) ||
        seat != FightingSeat(side))
        return;
    const int32_t frame = NextFrame(side);
    if (!IsForFrame(block, frame) || frame > FurthestFrame(side))
        return;
    m_inputs[side].lastPlayerFrame = frame;
    m_inputs[side].lastPlayerTime = m_backend.SteadyNow();
    m_inputs[side].isMissed = false;
    PassOn(side, frame, block);
    StandInForLeavers();
}

// Everybody gets an input but the client that made it.
void Room::PassOn(size_t side, int32_t frame, const std::string& block)
{
    m_inputs[side].lastFrame = frame;
    m_deadline = m_backend.SteadyNow() + PatienceSeconds * 1000;
    m_replay.AddInput(block);
    c2s::Response message = MessageOf(c2s::INPUT_KEY_SYNC);
    message.mutable_sn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message(block);
    SendToOthers(FightingSeat(side), message);
}

// Presses nothing for a fighter whose player has left, up to the frame that the opponent has reached. When both players
// have left, the time sets the pace. After the first report of the round's end, further inputs would have the clients
// fight on.
void Room::StandInForLeavers()
{
    const std::array hasLeft = {m_seats[FightingSeat(0)].hasLeft, m_seats[FightingSeat(1)].hasLeft};
    if ((!hasLeft[0] && !hasLeft[1]) || HasAnyReport())
        return;
    const auto& [left, right] = m_inputs;
    int32_t lastFrame = std::max(left.lastFrame, right.lastFrame);
    if (hasLeft[0] && hasLeft[1]) {
        const int64_t idleTime = m_backend.SteadyNow() - std::max(left.lastPlayerTime, right.lastPlayerTime);
        lastFrame = std::max(left.lastPlayerFrame, right.lastPlayerFrame) +
                    static_cast<int32_t>(std::min(idleTime, LongestRoundTime) * m_match.framesPerSecond / 1000);
    }

    for (const size_t side : {0, 1}) {
        if (!hasLeft[side])
            continue;
        for (int32_t frame = NextFrame(side); frame <= lastFrame; ++frame) {
            const TCPData::SimpleInputData::Bytes idle = TCPData::SimpleInputData({}, -1, frame).m_bytes;
            PassOn(side, frame, std::string(idle.begin(), idle.end()) + SideByteOf(side));
        }
    }
}

void Room::Report(size_t seat, const RoundReport& report)
{
    if (!m_isRoundRunning || m_seats[seat].report)
        return;
    for (const Seat& other : m_seats)
        if (other.report && !DoReportsAgree(report, *other.report) && !std::exchange(m_match.isOutOfStep, true))
            m_match.disagreement = Summary(*other.report) + "\n" + Summary(report);
    m_seats[seat].report = report;
    EndRoundWhenAllHaveReported();
}

bool Room::HasAnyReport() const
{
    return std::ranges::any_of(m_seats, [](const Seat& seat) { return seat.report.has_value(); });
}

void Room::EndRoundWhenAllHaveReported()
{
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        if (IsAwaited(seat))
            return;
    EndRound();
    GoOnAfterRound();
}

// Of several reports, the one with the smallest frame counts.
void Room::EndRound()
{
    const RoundReport* report = nullptr;
    Match::Round round;
    for (const Seat& seat : m_seats) {
        round.reportCount += seat.report.has_value();
        if (seat.report && (!report || seat.report->endframe() < report->endframe()))
            report = &*seat.report;
    }
    round.endFrame = report->endframe();
    for (const size_t side : {0, 1}) {
        round.fighters[side] = ActiveSlot(side).fighter;
        round.hp[side] = FiguresOf(*report, ActiveSlot(side).accountId).hp();
        if (report->loseteamside() == static_cast<int32_t>(1 - side))
            round.winner = side;
    }

    AnnounceRoundEnd(report->reason(), round.endFrame);
    m_match.rounds.push_back(round);
    for (const size_t side : {0, 1})
        m_match.sides[side].wins += round.winner != 1 - side;
}

// Ends a round that the players have left, at the last frame of which both inputs are known.
void Room::BreakOffRound(std::optional<size_t> winner)
{
    const int32_t endFrame = LastCertainFrame();
    AnnounceRoundEnd(c2s::HP_ZERO, endFrame);
    m_match.rounds.push_back(
        {.fighters = {ActiveSlot(0).fighter, ActiveSlot(1).fighter}, .winner = winner, .endFrame = endFrame});
}

void Room::AnnounceRoundEnd(c2s::eROUND_END_REASON reason, int32_t endFrame)
{
    m_isRoundRunning = false;
    m_replay.EndRound(endFrame);
    c2s::Response message = MessageOf(c2s::ROUND_END);
    auto& end = *message.mutable_sn_round_end();
    end.set_player1_account_id(ActiveSlot(0).accountId);
    end.set_player2_account_id(ActiveSlot(1).accountId);
    end.set_reason(reason);
    end.set_roundendframe(endFrame);
    SendToAll(message);
}

void Room::GoOnAfterRound()
{
    const int32_t left = m_match.sides[0].wins;
    const int32_t right = m_match.sides[1].wins;
    const bool hasEnoughWins = std::max(left, right) >= (m_match.isTeamMatch ? 3 : 2);
    const bool needsExtraRound = hasEnoughWins && left == right && !m_match.hasExtraRound;
    if (hasEnoughWins && !needsExtraRound) {
        ForgiveLateLeavers();
        return Decide(left == right ? std::nullopt : std::optional<size_t>(left > right ? 0 : 1));
    }
    if (IsAbandoned())
        return Forfeit();

    m_match.hasExtraRound = needsExtraRound;
    Begin(Phase::Readying, PatienceSeconds);
    AnnounceNext(false);
}

void Room::AnnounceNext(bool isMatchOver)
{
    c2s::Response message = MessageOf(c2s::ACCEPT_NEXT_ROUND);
    message.mutable_match_accept_next_round_notify()->set_is_round_end(isMatchOver);
    message.mutable_match_accept_next_round_notify()->set_is_extra_round(m_match.hasExtraRound);
    SendToAll(message);
}

// Of the two who fight, returns the side for which the round waits. A client that gets no inputs soon stops sending its
// own, so that is the side that is further behind.
std::optional<size_t> Room::AwaitedSide() const
{
    std::optional<size_t> behind;
    for (const size_t side : {0, 1})
        if (IsAwaited(FightingSeat(side)) && (!behind || m_inputs[side].lastFrame < m_inputs[*behind].lastFrame))
            behind = side;
    return behind;
}

// Tells the others why the fight stands still. Their clients take the notice away with the next input, or with the
// round.
void Room::AnnounceDelay()
{
    const int64_t now = m_backend.SteadyNow();
    const std::optional<size_t> side = AwaitedSide();
    if (!side) {
        // Only the reports of those who watch are missing.
        const int64_t lastInputTime = m_deadline - PatienceSeconds * 1000;
        if (now < lastInputTime + 2000 || std::exchange(m_isWatcherMissed, true))
            return;
        for (size_t seat = 0; seat < m_seats.size(); ++seat)
            if (!IsAwaited(seat))
                Send(seat, MessageOf(c2s::PING_DELAY_NOTIFY));
        return;
    }
    Inputs& inputs = m_inputs[*side];

    // Before their first input, the clients spend some seconds on announcing the round.
    const int64_t patience = inputs.lastPlayerFrame > 0 ? 2000 : 6000; // milliseconds
    if (now >= inputs.lastPlayerTime + patience && !std::exchange(inputs.isMissed, true))
        SendToOthers(FightingSeat(*side), MessageOf(c2s::PING_DELAY_NOTIFY));
}

// The reports of those who watch are awaited from the last input on.
void Room::DropOutSilent()
{
    const int64_t now = m_backend.SteadyNow();
    std::vector<size_t> silent;
    const std::optional<size_t> side = AwaitedSide();
    if (side && now >= m_inputs[*side].lastPlayerTime + PatienceSeconds * 1000)
        silent.push_back(FightingSeat(*side));
    if (!side && now >= m_deadline)
        for (size_t seat = 0; seat < m_seats.size(); ++seat)
            if (IsAwaited(seat))
                silent.push_back(seat);

    for (const size_t seat : silent)
        Dismiss(seat);
    DropOut(silent);
}

bool Room::IsAnyPersonLeft() const
{
    return std::ranges::any_of(m_match.players,
                               [](const Match::Player& each) { return !each.isComputer && !each.hasDroppedOut; });
}

bool Room::IsAbandoned() const
{
    const bool isAnybodyMissing = std::ranges::any_of(m_match.players, &Match::Player::hasDroppedOut);
    return !IsAnyPersonLeft() || (!m_match.isTeamMatch && isAnybodyMissing);
}

// The time is over in which whoever stays alone in a single match could report the end of the running round. A report
// of the player who has left is then one-sided. If the other client still runs, it hasn't seen that end, and the report
// counts for nothing. If it has fallen silent, nobody contradicts the report.
void Room::HearWhoeverStays()
{
    const auto stays = std::ranges::find(m_seats, false, &Seat::hasLeft);
    if (m_isRoundRunning && HasAnyReport()) {
        if (!stays->isIn) {
            const size_t seat = stays - m_seats.begin();
            Dismiss(seat);
            return DropOut(seat);
        }
        for (Seat& seat : m_seats)
            seat.report.reset();
    }
    EndAbandonedMatch();
}

// A round whose end was reported counts as fought, and may have decided the match.
void Room::EndAbandonedMatch()
{
    if (!m_isRoundRunning || !HasAnyReport())
        return Forfeit();
    EndRound();
    GoOnAfterRound();
}

// Ends a match that its rounds haven't decided. The side with more players left has won it, and a running round too.
void Room::Forfeit()
{
    std::array<int32_t, 2> present = {};
    for (const Match::Player& player : m_match.players)
        present[player.side] += !player.hasDroppedOut;
    std::optional<size_t> winner;
    if (present[0] != present[1])
        winner = present[0] > present[1] ? 0 : 1;

    if (m_isRoundRunning)
        BreakOffRound(winner);
    else
        m_match.hasExtraRound = false;
    Decide(winner);
}

// Whoever left the last round once its end was certain has played the match to the end.
void Room::ForgiveLateLeavers()
{
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        if (m_seats[seat].frameOfLeaving >= m_match.rounds.back().endFrame)
            m_match.players[seat].hasDroppedOut = false;
}

void Room::Decide(std::optional<size_t> winner)
{
    Begin(Phase::Over, ResultPatienceSeconds);

    // The computer's players end with the match, and need no result.
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        m_seats[seat].lacksResult = !m_seats[seat].hasLeft && !m_match.players[seat].isComputer;
    m_match.isDecided = true;
    m_match.winner = winner;
    m_replay.hasExtraRound = m_match.hasExtraRound;
    m_results = m_office.Settle(m_match, m_replay);
    AnnounceNext(true);
}
} // namespace servers
