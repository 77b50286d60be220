// A room's requests and time-outs, and its phases up to the fight.
#include "servers/game/Room.h"

#include "servers/Backend.h"
#include "servers/game/MatchOffice.h"

namespace servers {
// So long a client stays alone in a single match before it has won. The fight stands still meanwhile, under the notice
// that the other has left. Its time is a setting of the clients with the same default, `InGameMessageDurationTime`.
static constexpr int32_t ForfeitSeconds = 5;

static constexpr int32_t LatencyReportSeconds = 1;

// After so long without a keep-alive, a connection counts as cut.
static constexpr int32_t SilenceSeconds = 3;

static c2s::eTEAM_SLOT_TYPE SlotTypeOf(size_t slot)
{
    return static_cast<c2s::eTEAM_SLOT_TYPE>(slot + 1);
}

static void DescribePick(const Match::Side& side, size_t slot, c2s::MatchCharacterInfo& pick)
{
    pick.set_team_slot_type(SlotTypeOf(slot));
    pick.set_index(side.slots[slot].fighter);
    pick.set_grade(side.slots[slot].fighterGrade);
}

Room::Room(Backend& backend, WireServer& wire, MatchOffice& office, Match match)
    : m_backend(backend), m_wire(wire), m_office(office), m_match(std::move(match)), m_seats(m_match.players.size()),
      m_nextLatencyTime(backend.SteadyNow() + LatencyReportSeconds * 1000)
{
    Begin(Phase::Entering, PatienceSeconds);
}

std::optional<size_t> Room::SeatOf(const std::string& accountId) const
{
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        if (!m_seats[seat].hasLeft && m_match.players[seat].accountId == accountId)
            return seat;
    return {};
}

std::optional<size_t> Room::SeatOf(ConnectionId connection) const
{
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        if (m_seats[seat].connection == connection)
            return seat;
    return {};
}

bool Room::Connect(size_t seat, ConnectionId connection)
{
    if (m_seats[seat].connection != 0 && m_seats[seat].connection != connection)
        return false;
    m_seats[seat].connection = connection;
    return true;
}

bool Room::IsDeserted() const
{
    return IsOver() && std::ranges::all_of(m_seats, &Seat::hasLeft);
}

bool Room::OnRequest(size_t seat, const c2s::Request& request)
{
    m_seats[seat].isIn |= m_phase == Phase::Forfeiting;
    m_seats[seat].lastRequestTime = m_backend.SteadyNow();
    switch (request.type()) {
    case c2s::MATCH_ROOM_ENTER_REQUEST: Enter(seat, request.match_room_enter_request()); break;
    case c2s::MATCH_CHARACTER_CHANGE_REQUEST: Pick(seat, request.match_character_change_request()); break;
    case c2s::MATCH_CHANGE_COMPLETE_REQUEST: Confirm(seat); break;
    case c2s::MATCH_SEQUENCE_COMPLETE_REQUEST: SetOrder(seat, request.match_sequence_complete_request()); break;
    case c2s::LOADING_COMPLETE: Arrive(seat, Phase::Loading); break;
    case c2s::ROUND_READY: Arrive(seat, Phase::Readying); break;
    case c2s::INPUT_KEY_SYNC: Relay(seat, request.cn_input_key_sync().byte_arr_message().byte_arr_message()); break;
    case c2s::ROUND_END: Report(seat, request.cq_round_end()); break;
    case c2s::BATTLE_END: SendResult(seat); break;
    case c2s::PING_CHECK: m_seats[seat].lacksResult = false; break;
    case c2s::LEAVE_ROOM: DropOut(seat); break;
    default: return false;
    }
    return true;
}

void Room::Begin(Phase phase, int32_t seconds)
{
    m_phase = phase;
    m_deadline = m_backend.SteadyNow() + seconds * 1000;
    for (Seat& seat : m_seats)
        seat.isIn = false;
}

// The clients' countdown, and a little more for their answers.
int32_t Room::SecondsToPick() const
{
    constexpr int32_t grace = 5;
    const ConfigType setting =
        m_match.isTeamMatch ? ConfigType::TeamMatchFighterSelectTime : ConfigType::SingleMatchFighterSelectTime;
    return m_office.Setting(setting, 25) + grace;
}

void Room::Arrive(size_t seat, Phase phase)
{
    if (m_phase != phase)
        return;
    m_seats[seat].isIn = true;
    GoOnWhenAllAreIn();
}

void Room::GoOnWhenAllAreIn()
{
    if (!std::ranges::all_of(m_seats, [](const Seat& seat) { return seat.isIn || seat.hasLeft; }))
        return;
    switch (m_phase) {
    case Phase::Entering:
        Begin(Phase::Picking, SecondsToPick());
        SendToAll(MessageOf(c2s::MATCH_ROOM_ENTER_NOTIFY));
        break;
    case Phase::Picking:
    case Phase::Confirming:
        if (m_match.isTeamMatch)
            StartLoading();
        else
            AskForOrders();
        break;
    case Phase::Ordering: StartLoading(); break;
    case Phase::Loading:
        Begin(Phase::Readying, PatienceSeconds);
        SendToAll(MessageOf(c2s::BATTLE_START));
        break;
    case Phase::Readying: StartRound(); break;
    default: break;
    }
}

void Room::Update()
{
    if (m_backend.SteadyNow() >= m_nextLatencyTime)
        ReportLatencies();
    if (m_phase == Phase::Fighting) {
        StandInForLeavers();
        AnnounceDelay();
        return DropOutSilent();
    }
    if (m_backend.SteadyNow() < m_deadline)
        return;
    if (IsOver()) {
        for (Seat& seat : m_seats)
            seat.hasLeft |= seat.connection == 0;
        return;
    }
    if (m_phase == Phase::Picking)
        return EndPicking();
    if (m_phase == Phase::Forfeiting)
        return HearWhoeverStays();

    std::vector<size_t> late;
    for (size_t seat = 0; seat < m_seats.size(); ++seat)
        if (!m_seats[seat].isIn && !m_seats[seat].hasLeft)
            late.push_back(seat);
    for (const size_t seat : late)
        Dismiss(seat);
    DropOut(late);
}

void Room::DropOut(std::span<const size_t> seats)
{
    for (const size_t seat : seats) {
        m_seats[seat].connection = 0;
        m_seats[seat].hasLeft = true;
    }
    if (IsOver() || seats.empty())
        return;
    for (const size_t seat : seats) {
        m_match.players[seat].hasDroppedOut = true;
        if (m_phase < Phase::Loading)
            m_office.PunishLeaver(m_match.players[seat]);
        if (m_isRoundRunning)
            m_seats[seat].frameOfLeaving = LastCertainFrame();
    }
    if (m_match.rounds.empty() && !m_isRoundRunning)
        return FallThrough();
    if (!m_match.isTeamMatch)
        Begin(Phase::Forfeiting, ForfeitSeconds);

    for (const size_t seat : seats) {
        c2s::Response notice = MessageOf(c2s::USER_DISCONNECT_NOTIFY);
        notice.mutable_user_disconnect_notify()->set_account_id(m_match.players[seat].accountId);
        SendToAll(notice);
    }

    if (!IsAnyPersonLeft())
        return EndAbandonedMatch();
    if (!m_isRoundRunning)
        return GoOnWhenAllAreIn();
    if (m_phase == Phase::Fighting)
        StandInForLeavers();
    EndRoundWhenAllHaveReported();
}

void Room::LoseConnection(size_t seat)
{
    if (IsOver() && m_seats[seat].lacksResult)
        m_seats[seat].connection = 0;
    else
        DropOut(seat);
}

bool Room::GiveLostResult(const std::string& accountId, ConnectionId connection)
{
    const std::optional<size_t> seat = SeatOf(accountId);
    if (!seat || !m_seats[*seat].lacksResult)
        return false;
    const bool isHeard = m_backend.SteadyNow() < m_seats[*seat].lastRequestTime + SilenceSeconds * 1000;
    if (m_seats[*seat].connection != 0 && isHeard)
        return false;
    m_wire.Close(std::exchange(m_seats[*seat].connection, connection));
    SendResult(*seat);
    return true;
}

void Room::SendResult(size_t seat)
{
    if (!m_match.isDecided)
        return;
    Send(seat, m_results[seat]);

    // The client echoes the ping as soon as it has read the result.
    Send(seat, MessageOf(c2s::PING_CHECK));
}

// Sends back to the search whoever is still here.
void Room::FallThrough()
{
    // A client that has entered the duel has forgotten its search, and couldn't answer the next offer. After a kick for
    // a retry it would wait for one in vain.
    const bool isSearchOpen = m_phase < Phase::Loading;
    m_phase = Phase::Over;
    for (size_t seat = 0; seat < m_seats.size(); ++seat) {
        if (m_seats[seat].hasLeft)
            continue;
        Kick(seat, isSearchOpen ? c2s::KICK_MATCH_RETRY : c2s::KICK_LOADING_TIMEOUT);
        if (isSearchOpen)
            onFellThrough(m_match.players[seat].accountId);
    }
}

// The clients don't close their connections after a kick, so the server does.
void Room::Kick(size_t seat, c2s::eLEAVE_ROOM_TYPE reason)
{
    c2s::Response kick = MessageOf(c2s::PLAYER_KICK);
    kick.mutable_sn_player_kick()->set_account_id(m_match.players[seat].accountId);
    kick.mutable_sn_player_kick()->set_kick_type(reason);
    Send(seat, kick);
    Dismiss(seat);
}

void Room::Dismiss(size_t seat)
{
    m_wire.Close(std::exchange(m_seats[seat].connection, 0));
    m_seats[seat].hasLeft = true;
}

void Room::Enter(size_t seat, const c2s::Request::MatchRoomEnterRequest& request)
{
    c2s::Response message = MessageOf(c2s::MATCH_ROOM_ENTER_RESPONSE);
    auto& reply = *message.mutable_match_room_enter_response();
    if (request.room_id() != m_match.roomId)
        reply.set_result_type(c2s::MATCH_NOT_FIND_ROOM);
    else if (m_phase != Phase::Entering || m_seats[seat].isIn)
        reply.set_result_type(c2s::MATCH_NOT_ROOM_ENTER_TIME);
    if (reply.result_type() != c2s::SUCCESS || m_wire.IsRefusing())
        return Send(seat, message);

    m_match.players[seat].usesAutoGuard = request.is_auto_guard();
    for (const size_t side : {0, 1}) {
        for (size_t i = 0; i < (m_match.isTeamMatch ? Match::TeamSize : 1); ++i) {
            const Match::Slot& slot = m_match.sides[side].slots[i];
            c2s::MatchUserInfo& user = *reply.add_user_info_list();
            user.set_account_id(slot.accountId);
            user.set_team_type(side == 0 ? c2s::TEAM_LEFT : c2s::TEAM_RIGHT);
            user.set_team_slot_type(SlotTypeOf(i));
            user.set_nick_name(slot.nickname);
            user.set_tier(slot.tierGrade);
        }
    }
    Send(seat, message);
    Arrive(seat, Phase::Entering);
}

c2s::eRESULT_TYPE Room::CheckPick(size_t seat, const c2s::MatchCharacterInfo& pick) const
{
    if (m_phase != Phase::Picking || m_seats[seat].isIn)
        return c2s::MATCH_NOT_SELECT_TIME;
    const auto& slots = m_match.sides[SideOf(seat)].slots;
    const size_t slot = static_cast<size_t>(pick.team_slot_type()) - 1;
    if (slot >= slots.size() || slots[slot].accountId != m_match.players[seat].accountId)
        return c2s::MATCH_INVALID_TEAM_SLOT_TYPE;
    if (pick.index() == 0)
        return c2s::SUCCESS;
    if (std::ranges::count(m_office.Fighters(), pick.index()) == 0)
        return c2s::MATCH_INVALID_SELECT_CHAR;

    // Two players of a team may choose the same fighter.
    for (size_t i = 0; i < slots.size(); ++i)
        if (!m_match.isTeamMatch && i != slot && slots[i].fighter == pick.index())
            return c2s::MATCH_ALREADY_SELECT_CHAR;
    return c2s::SUCCESS;
}

void Room::Pick(size_t seat, const c2s::Request::MatchCharacterChangeRequest& request)
{
    for (const c2s::MatchCharacterInfo& pick : request.character_info_list()) {
        const c2s::eRESULT_TYPE result = CheckPick(seat, pick);
        c2s::Response message = MessageOf(c2s::MATCH_CHARACTER_CHANGE_RESPONSE);
        message.mutable_match_character_change_response()->set_result_type(result);
        Send(seat, message);
        if (result != c2s::SUCCESS || m_wire.IsRefusing())
            return;

        const size_t place = pick.team_slot_type() - 1;
        Match::Slot& slot = m_match.sides[SideOf(seat)].slots[place];
        slot.fighter = pick.index();
        slot.fighterGrade = pick.grade();
        AnnouncePick(seat, place);
    }
}

// Takes the player's most rested fighter that nobody else of the team has. There are more fighters than slots.
void Room::PickForLatecomer(size_t seat)
{
    auto& slots = m_match.sides[SideOf(seat)].slots;
    const auto isFree = [&](int32_t fighter) { return std::ranges::count(slots, fighter, &Match::Slot::fighter) == 0; };
    const auto own = std::ranges::find(slots, m_match.players[seat].accountId, &Match::Slot::accountId);
    const std::vector<int32_t> fighters = m_office.MostRestedFirst(own->accountId);
    own->fighter = *std::ranges::find_if(fighters, isFree);
    AnnouncePick(seat, own - slots.begin());
}

// The client greets a fighter only when the notice holds no other.
void Room::AnnouncePick(size_t seat, size_t slot)
{
    c2s::Response message = MessageOf(c2s::MATCH_CHARACTER_CHANGE_NOTIFY);
    auto& change = *message.mutable_match_character_change_notify();
    change.set_account_id(m_match.players[seat].accountId);
    DescribePick(m_match.sides[SideOf(seat)], slot, *change.add_character_info_list());
    SendToAll(message);
}

// Whether every slot that the player owns has a fighter.
bool Room::HasPicked(size_t seat) const
{
    return std::ranges::none_of(m_match.sides[SideOf(seat)].slots, [&](const Match::Slot& slot) {
        return slot.accountId == m_match.players[seat].accountId && !slot.fighter;
    });
}

void Room::Confirm(size_t seat)
{
    c2s::Response message = MessageOf(c2s::MATCH_CHANGE_COMPLETE_RESPONSE);
    auto& reply = *message.mutable_match_change_complete_response();
    if ((m_phase != Phase::Picking && m_phase != Phase::Confirming) || m_seats[seat].isIn)
        reply.set_result_type(c2s::MATCH_NOT_SELECT_TIME);
    else if (!HasPicked(seat))
        reply.set_result_type(c2s::MATCH_NOT_SELECT_CHARACTER);
    Send(seat, message);
    if (reply.result_type() != c2s::SUCCESS || m_wire.IsRefusing())
        return;

    c2s::Response notice = MessageOf(c2s::MATCH_CHANGE_COMPLETE_NOTIFY);
    notice.mutable_match_change_complete_notify()->set_account_id(m_match.players[seat].accountId);
    SendToOthers(seat, notice);
    Arrive(seat, m_phase);
}

// The time to pick is over. The confirmations that are still missing get their own time.
void Room::EndPicking()
{
    bool isIncomplete = false;
    for (size_t seat = 0; seat < m_seats.size(); ++seat) {
        if (HasPicked(seat))
            continue;
        if (m_match.isTeamMatch) {
            PickForLatecomer(seat);
        } else {
            m_office.PunishLeaver(m_match.players[seat]);
            Kick(seat, c2s::KICK_MATCH_DODGE_PENALTY);
            isIncomplete = true;
        }
    }
    if (isIncomplete)
        return FallThrough();
    m_phase = Phase::Confirming;
    m_deadline = m_backend.SteadyNow() + PatienceSeconds * 1000;
}

void Room::AskForOrders()
{
    // The clients' countdown begins some seconds after the notice, and their orders come some seconds after its end.
    constexpr int32_t grace = 20;
    Begin(Phase::Ordering, m_office.Setting(ConfigType::SingleMatchOrderCountTime, 10) + grace);
    c2s::Response message = MessageOf(c2s::MATCH_SELECT_COMPLETE_NOTIFY);
    for (const Match::Player& player : m_match.players) {
        auto& picks = *message.mutable_match_select_complete_notify()->add_select_complete_list();
        picks.set_account_id(player.accountId);
        const Match::Side& side = m_match.sides[player.side];
        for (size_t slot = 0; slot < side.slots.size(); ++slot)
            if (side.slots[slot].accountId == player.accountId)
                DescribePick(side, slot, *picks.add_character_info_list());
    }
    SendToAll(message);
}

// An order that doesn't give each place to one fighter leaves the fighters in the order of their slots.
void Room::SetOrder(size_t seat, const c2s::Request::MatchSequenceCompleteRequest& request)
{
    if (m_phase != Phase::Ordering || m_seats[seat].isIn)
        return;
    std::vector<int32_t> orders;
    for (const c2s::MatchSequenceInfo& entry : request.match_sequence_list())
        orders.push_back(entry.character_order());
    if (std::ranges::is_permutation(orders, std::array{1, 2, 3}))
        for (size_t i = 0; i < orders.size(); ++i)
            m_match.sides[SideOf(seat)].slots[i].order = orders[i];
    Arrive(seat, Phase::Ordering);
}

void Room::StartLoading()
{
    Begin(Phase::Loading, PatienceSeconds);
    const c2s::Response setUp = m_office.SetUp(m_match);
    m_office.Describe(setUp, m_replay);
    SendToAll(setUp);
}

// Tells everybody how good each connection is.
void Room::ReportLatencies()
{
    // The client's setting PVPDuel_NetworkBadLatencyLimit has the same default. No screen shows how long a latency has
    // been bad.
    constexpr int32_t BadLatency = 300; // milliseconds

    const int64_t now = m_backend.SteadyNow();
    m_nextLatencyTime = now + LatencyReportSeconds * 1000;
    if (m_phase != Phase::Readying && m_phase != Phase::Fighting)
        return;
    for (size_t seat = 0; seat < m_seats.size(); ++seat) {
        if (m_seats[seat].hasLeft)
            continue;
        c2s::Response message = MessageOf(c2s::PING_LATENCY);
        auto& notice = *message.mutable_sn_ping_latency();
        notice.set_account_id(m_match.players[seat].accountId);
        notice.set_latency(m_wire.LatencyOf(m_seats[seat].connection));
        if (notice.latency() <= BadLatency || m_seats[seat].goodLatencyTime == 0)
            m_seats[seat].goodLatencyTime = now;
        notice.set_badlatency_duration_time(now - m_seats[seat].goodLatencyTime);
        SendToAll(message);
    }
}

void Room::Send(size_t seat, const c2s::Response& message)
{
    if (m_seats[seat].connection != 0)
        m_wire.Send(m_seats[seat].connection, message);
}

void Room::SendToAll(const c2s::Response& message)
{
    SendToOthers(m_seats.size(), message);
}

void Room::SendToOthers(size_t seat, const c2s::Response& message)
{
    for (size_t other = 0; other < m_seats.size(); ++other)
        if (other != seat)
            Send(other, message);
}
} // namespace servers
