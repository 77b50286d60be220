// A room's rounds: the relay of inputs, the comparison of the clients' reports, and the decision.
#include "net/realtime/SimpleInputData.h"
#include "peers/World.h"
#include "peers/game/MatchOffice.h"
#include "peers/game/Room.h"

namespace peers {
using RoundReport = c2s::Request::CQ_Round_End;

// An input's three bytes are followed by one that names the side.
static constexpr size_t InputBlockSize = TCPData::SimpleInputData::ByteSize + 1;

static char SideByteOf(size_t side)
{
    return side == 0 ? 1 : 0;
}

// The wire carries only twelve bits of a frame's number. Returns the frame that lies nearest to `lastFrame`.
static int32_t FrameOfBlock(const std::string& block, int32_t lastFrame)
{
    constexpr int32_t period = 4096;
    const TCPData::SimpleInputData input({uint8_t(block[0]), uint8_t(block[1]), uint8_t(block[2])});
    return lastFrame + ((input.SyncFrame() - lastFrame + period / 2) & (period - 1)) - period / 2;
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
        seat.lastInputFrame = 0;
        seat.lastInputTime = m_world.Now();
        seat.report.reset();
    }
    m_isRoundRunning = true;
    m_replay.StartRound();
    c2s::Response message = MessageOf(c2s::ROUND_START);
    message.mutable_sa_round_start();
    SendToBoth(message);
}

// In a single match both sides change their fighter in every round. In a team match the winner stays.
Match::Slot Room::ActiveSlot(size_t side) const
{
    const size_t place = m_match.isTeamMatch ? m_match.sides[1 - side].wins : m_match.rounds.size();
    return m_match.sides[side].LineUp()[std::min(place, Match::TeamSize - 1)];
}

bool Room::IsClientFighting(size_t side) const
{
    return ActiveSlot(side).accountId == m_match.sides[side].AccountId();
}

void Room::Relay(size_t side, const std::string& block)
{
    if (m_phase != Phase::Fighting || block.size() != InputBlockSize || block.back() != SideByteOf(side) ||
        !IsClientFighting(side))
        return;
    Seat& seat = m_seats[side];
    const int32_t frame = FrameOfBlock(block, seat.lastInputFrame);
    if (frame <= seat.lastInputFrame)
        return;
    seat.lastInputFrame = frame;
    seat.lastInputTime = m_world.Now();
    PassOn(side, block);

    // A stand-in answers each input with one of its own for the same frame, and does nothing in it.
    const size_t other = 1 - side;
    if (IsClientFighting(other))
        return;
    const TCPData::SimpleInputData::Bytes idle = TCPData::SimpleInputData({}, -1, frame).m_bytes;
    m_seats[other].lastInputFrame = frame;
    PassOn(other, std::string(idle.begin(), idle.end()) + SideByteOf(other));
}

// Everybody gets an input but the client that made it.
void Room::PassOn(size_t side, const std::string& block)
{
    m_replay.AddInput(block);
    c2s::Response message = MessageOf(c2s::INPUT_KEY_SYNC);
    message.mutable_sn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message(block);
    Send(1 - side, message);
    if (!IsClientFighting(side))
        Send(side, message);
}

// A client that only watches isn't waited for, but its report is compared too, even after the round's end.
void Room::Report(size_t side, const RoundReport& report)
{
    const bool isLate = !m_isRoundRunning;
    if ((isLate && m_match.rounds.empty()) || m_seats[side].report)
        return;
    m_seats[side].report = report;
    const std::optional<RoundReport>& other = m_seats[1 - side].report;
    if (other && !DoReportsAgree(report, *other) && !std::exchange(m_match.isOutOfStep, true))
        m_match.disagreement = Summary(*m_seats[0].report) + "\n" + Summary(*m_seats[1].report);
    if (isLate) {
        ++m_match.rounds.back().reportCount;
        return;
    }

    const auto isAwaited = [&](size_t each) { return IsClientFighting(each) && !m_seats[each].report; };
    if (m_phase == Phase::Forfeiting || isAwaited(0) || isAwaited(1))
        return;
    EndRound();
    GoOnAfterRound();
}

// Of two reports, the one with the smaller frame counts. A client that has left may not have sent one.
void Room::EndRound()
{
    const RoundReport* report = nullptr;
    Match::Round round;
    for (const size_t side : {0, 1}) {
        const auto& given = m_seats[side].report;
        round.reportCount += given.has_value();
        if (given && IsClientFighting(side) && (!report || given->endframe() < report->endframe()))
            report = &*given;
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

// Ends a round that a client has left, at the last frame of which both inputs are known.
void Room::BreakOffRound(std::optional<size_t> winner)
{
    const int32_t endFrame = std::min(m_seats[0].lastInputFrame, m_seats[1].lastInputFrame);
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
    SendToBoth(message);
}

void Room::GoOnAfterRound()
{
    const int32_t left = m_match.sides[0].wins;
    const int32_t right = m_match.sides[1].wins;
    const bool hasEnoughWins = std::max(left, right) >= (m_match.isTeamMatch ? 3 : 2);
    const bool needsExtraRound = hasEnoughWins && left == right && !m_match.hasExtraRound;
    const bool isAnybodyLeft = IsClientFighting(0) || IsClientFighting(1);
    if (!isAnybodyLeft || (hasEnoughWins && !needsExtraRound))
        return Decide(left == right ? std::nullopt : std::optional<size_t>(left > right ? 0 : 1));

    m_match.hasExtraRound = needsExtraRound;
    Begin(Phase::Readying, PatienceSeconds);
    AnnounceNext(false);
}

void Room::AnnounceNext(bool isMatchOver)
{
    c2s::Response message = MessageOf(c2s::ACCEPT_NEXT_ROUND);
    message.mutable_match_accept_next_round_notify()->set_is_round_end(isMatchOver);
    message.mutable_match_accept_next_round_notify()->set_is_extra_round(m_match.hasExtraRound);
    SendToBoth(message);
}

// A client that gets no inputs soon stops sending its own, so only the one that is further behind is to blame.
void Room::CheckSilence()
{
    std::optional<size_t> behind;
    for (const size_t side : {0, 1})
        if (IsClientFighting(side) && !m_seats[side].report &&
            (!behind || m_seats[side].lastInputFrame < m_seats[*behind].lastInputFrame))
            behind = side;
    if (!behind || m_world.Now() < m_seats[*behind].lastInputTime + PatienceSeconds * 1000)
        return;
    Dismiss(*behind);
    DropOut(*behind);
}

// Whoever stays has won the match. The running round is broken off, unless a fighting client has seen its end.
void Room::Forfeit()
{
    std::optional<size_t> winner;
    for (const size_t side : {0, 1})
        if (!m_match.sides[side].hasDroppedOut)
            winner = side;

    const auto hasReported = [&](size_t side) { return IsClientFighting(side) && m_seats[side].report; };
    if (!m_isRoundRunning)
        m_match.hasExtraRound = false;
    else if (hasReported(0) || hasReported(1))
        EndRound();
    else
        BreakOffRound(winner);
    Decide(winner);
}

void Room::Decide(std::optional<size_t> winner)
{
    Begin(Phase::Over, PatienceSeconds);
    for (Seat& seat : m_seats)
        seat.lacksResult = !seat.hasLeft;
    m_match.isDecided = true;
    m_match.winner = winner;
    m_replay.hasExtraRound = m_match.hasExtraRound;
    m_results = m_office.Settle(m_match, m_replay);
    AnnounceNext(true);
}
} // namespace peers
