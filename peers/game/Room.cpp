// A room's requests and time-outs, and its phases up to the fight.
#include "peers/game/Room.h"

#include "peers/World.h"
#include "peers/game/MatchOffice.h"

namespace peers {
// So long a client stays alone in the fight before it has won.
static constexpr int32_t ForfeitSeconds = 10;

static c2s::eTEAM_SLOT_TYPE SlotTypeOf(size_t slot)
{
    return static_cast<c2s::eTEAM_SLOT_TYPE>(slot + 1);
}

// Fills a message that has an account id and a list of fighters.
template <class Picks>
static void ListPicks(const Match::Side& side, const std::string& accountId, Picks& picks)
{
    picks.set_account_id(accountId);
    for (size_t i = 0; i < side.slots.size(); ++i) {
        if (side.slots[i].accountId != accountId)
            continue;
        c2s::MatchCharacterInfo& entry = *picks.add_character_info_list();
        entry.set_team_slot_type(SlotTypeOf(i));
        entry.set_index(side.slots[i].fighter);
        entry.set_grade(side.slots[i].fighterGrade);
    }
}

Room::Room(World& world, WireServer& wire, MatchOffice& office, Match match)
    : m_world(world), m_wire(wire), m_office(office), m_match(std::move(match))
{
    Begin(Phase::Entering, PatienceSeconds);
}

std::optional<size_t> Room::SideOf(const std::string& accountId) const
{
    for (const size_t side : {0, 1})
        if (!m_seats[side].hasLeft && m_match.sides[side].AccountId() == accountId)
            return side;
    return {};
}

std::optional<size_t> Room::SideOf(ConnectionId connection) const
{
    for (const size_t side : {0, 1})
        if (m_seats[side].connection == connection)
            return side;
    return {};
}

bool Room::Connect(size_t side, ConnectionId connection)
{
    if (m_seats[side].connection != 0 && m_seats[side].connection != connection)
        return false;
    m_seats[side].connection = connection;
    return true;
}

bool Room::OnRequest(size_t side, const c2s::Request& request)
{
    switch (request.type()) {
    case c2s::MATCH_ROOM_ENTER_REQUEST: Enter(side, request.match_room_enter_request()); break;
    case c2s::MATCH_CHARACTER_CHANGE_REQUEST: Pick(side, request.match_character_change_request()); break;
    case c2s::MATCH_CHANGE_COMPLETE_REQUEST: Confirm(side); break;
    case c2s::MATCH_SEQUENCE_COMPLETE_REQUEST: SetOrder(side, request.match_sequence_complete_request()); break;
    case c2s::LOADING_COMPLETE:
        if (Arrive(side, Phase::Loading)) {
            Begin(Phase::Readying, PatienceSeconds);
            SendToBoth(MessageOf(c2s::BATTLE_START));
        }
        break;
    case c2s::ROUND_READY:
        if (Arrive(side, Phase::Readying))
            StartRound();
        break;
    case c2s::INPUT_KEY_SYNC: Relay(side, request.cn_input_key_sync().byte_arr_message().byte_arr_message()); break;
    case c2s::ROUND_END: Report(side, request.cq_round_end()); break;
    case c2s::BATTLE_END: SendResult(side); break;
    case c2s::LEAVE_ROOM: DropOut(side); break;
    default: return false;
    }
    return true;
}

void Room::Begin(Phase phase, int32_t seconds)
{
    m_phase = phase;
    m_deadline = m_world.Now() + seconds * 1000;
    for (Seat& seat : m_seats)
        seat.isIn = false;
}

bool Room::Arrive(size_t side, Phase phase)
{
    if (m_phase != phase)
        return false;
    m_seats[side].isIn = true;
    return m_seats[1 - side].isIn;
}

void Room::CheckTimeOuts()
{
    if (m_phase == Phase::Fighting)
        return CheckSilence();
    if (m_world.Now() < m_deadline)
        return;
    if (IsOver()) {
        for (Seat& seat : m_seats)
            seat.hasLeft |= seat.connection == 0;
        return;
    }
    if (m_phase == Phase::Picking)
        return EndPicking();
    if (m_phase == Phase::Forfeiting)
        return Forfeit();

    const std::array isLate = {!m_seats[0].isIn, !m_seats[1].isIn};
    for (const size_t side : {0, 1})
        if (isLate[side])
            Dismiss(side);
    for (const size_t side : {0, 1})
        if (isLate[side])
            DropOut(side);
}

void Room::DropOut(size_t side)
{
    m_seats[side].connection = 0;
    m_seats[side].hasLeft = true;
    if (IsOver())
        return;
    m_match.sides[side].hasDroppedOut = true;
    if (m_phase == Phase::Forfeiting)
        return;
    if (m_match.rounds.empty() && !m_isRoundRunning)
        return FallThrough({side == 0, side == 1});

    Begin(Phase::Forfeiting, ForfeitSeconds);
    c2s::Response notice = MessageOf(c2s::USER_DISCONNECT_NOTIFY);
    notice.mutable_user_disconnect_notify()->set_account_id(m_match.sides[side].AccountId());
    Send(1 - side, notice);
}

void Room::LoseConnection(size_t side)
{
    if (IsOver() && m_seats[side].lacksResult)
        m_seats[side].connection = 0;
    else
        DropOut(side);
}

bool Room::GiveLostResult(ConnectionId connection)
{
    std::optional<size_t> missing;
    for (const size_t side : {0, 1}) {
        if (m_seats[side].connection != 0 || m_seats[side].hasLeft || !m_seats[side].lacksResult)
            continue;
        if (missing)
            return false;
        missing = side;
    }
    if (!missing)
        return false;
    m_seats[*missing].connection = connection;
    SendResult(*missing);
    return true;
}

void Room::SendResult(size_t side)
{
    if (!m_match.isDecided)
        return;
    m_seats[side].lacksResult = false;
    Send(side, m_results[side]);
}

// The clients don't close their connections after a kick, so the server does.
void Room::FallThrough(std::array<bool, 2> isToBlame)
{
    // A client that has entered the duel has forgotten its search, and couldn't answer the next offer.
    const bool isSearchOpen = m_phase < Phase::Loading;
    m_phase = Phase::Over;
    for (const size_t side : {0, 1}) {
        if (m_seats[side].hasLeft)
            continue;
        const std::string& accountId = m_match.sides[side].AccountId();
        c2s::Response kick = MessageOf(c2s::PLAYER_KICK);
        kick.mutable_sn_player_kick()->set_account_id(accountId);
        kick.mutable_sn_player_kick()->set_kick_type(isToBlame[side] ? c2s::KICK_MATCH_DODGE_PENALTY
                                                                     : c2s::KICK_MATCH_RETRY);
        Send(side, kick);
        Dismiss(side);
        if (!isToBlame[side] && isSearchOpen)
            onFellThrough(accountId);
    }
}

void Room::Dismiss(size_t side)
{
    m_wire.Close(std::exchange(m_seats[side].connection, 0));
    m_seats[side].hasLeft = true;
}

void Room::Enter(size_t side, const c2s::Request::MatchRoomEnterRequest& request)
{
    c2s::Response message = MessageOf(c2s::MATCH_ROOM_ENTER_RESPONSE);
    auto& reply = *message.mutable_match_room_enter_response();
    if (request.room_id() != m_match.roomId)
        reply.set_result_type(c2s::MATCH_NOT_FIND_ROOM);
    else if (m_phase != Phase::Entering || m_seats[side].isIn)
        reply.set_result_type(c2s::MATCH_NOT_ROOM_ENTER_TIME);
    if (reply.result_type() != c2s::SUCCESS || m_wire.IsRefusing())
        return Send(side, message);

    m_match.sides[side].usesAutoGuard = request.is_auto_guard();
    for (const size_t each : {0, 1}) {
        for (size_t i = 0; i < (m_match.isTeamMatch ? Match::TeamSize : 1); ++i) {
            const Match::Slot& slot = m_match.sides[each].slots[i];
            c2s::MatchUserInfo& user = *reply.add_user_info_list();
            user.set_account_id(slot.accountId);
            user.set_team_type(each == 0 ? c2s::TEAM_LEFT : c2s::TEAM_RIGHT);
            user.set_team_slot_type(SlotTypeOf(i));
            user.set_nick_name(slot.nickname);
            user.set_tier(slot.tierGrade);
        }
    }
    Send(side, message);
    if (Arrive(side, Phase::Entering)) {
        Begin(Phase::Picking, PatienceSeconds);
        SendToBoth(MessageOf(c2s::MATCH_ROOM_ENTER_NOTIFY));
    }
}

c2s::eRESULT_TYPE Room::CheckPick(size_t side, const c2s::MatchCharacterInfo& pick) const
{
    if (m_phase != Phase::Picking || m_seats[side].isIn)
        return c2s::MATCH_NOT_SELECT_TIME;
    const Match::Side& team = m_match.sides[side];
    const size_t slot = static_cast<size_t>(pick.team_slot_type()) - 1;
    if (slot >= team.slots.size() || team.slots[slot].accountId != team.AccountId())
        return c2s::MATCH_INVALID_TEAM_SLOT_TYPE;
    if (pick.index() == 0)
        return c2s::SUCCESS;
    if (std::ranges::count(m_office.Fighters(), pick.index()) == 0)
        return c2s::MATCH_INVALID_SELECT_CHAR;

    // Stand-ins give way to the client.
    for (size_t i = 0; i < team.slots.size(); ++i)
        if (!m_match.isTeamMatch && i != slot && team.slots[i].fighter == pick.index())
            return c2s::MATCH_ALREADY_SELECT_CHAR;
    return c2s::SUCCESS;
}

void Room::Pick(size_t side, const c2s::Request::MatchCharacterChangeRequest& request)
{
    for (const c2s::MatchCharacterInfo& pick : request.character_info_list()) {
        const c2s::eRESULT_TYPE result = CheckPick(side, pick);
        c2s::Response message = MessageOf(c2s::MATCH_CHARACTER_CHANGE_RESPONSE);
        message.mutable_match_character_change_response()->set_result_type(result);
        Send(side, message);
        if (result != c2s::SUCCESS || m_wire.IsRefusing())
            return;

        Match::Slot& slot = m_match.sides[side].slots[pick.team_slot_type() - 1];
        slot.fighter = pick.index();
        slot.fighterGrade = pick.grade();
        AnnouncePicks(side, slot.accountId);
        PickForStandIns(side);
    }
}

// Takes the first fighter that no earlier slot of the side has.
void Room::PickFirstFree(size_t side, size_t slot)
{
    auto& slots = m_match.sides[side].slots;
    const auto free = std::ranges::find_if(m_office.Fighters(), [&](int32_t fighter) {
        return std::ranges::count(std::span(slots).first(slot), fighter, &Match::Slot::fighter) == 0;
    });
    if (free == m_office.Fighters().end() || *free == slots[slot].fighter)
        return;
    slots[slot].fighter = *free;
    AnnouncePicks(side, slots[slot].accountId);
}

void Room::PickForStandIns(size_t side)
{
    if (!m_match.isTeamMatch || !HasPicked(side))
        return;
    for (size_t slot = 1; slot < Match::TeamSize; ++slot)
        PickFirstFree(side, slot);
}

void Room::AnnouncePicks(size_t side, const std::string& accountId)
{
    c2s::Response message = MessageOf(c2s::MATCH_CHARACTER_CHANGE_NOTIFY);
    ListPicks(m_match.sides[side], accountId, *message.mutable_match_character_change_notify());
    SendToBoth(message);
}

// Whether every slot that the client owns has a fighter.
bool Room::HasPicked(size_t side) const
{
    const Match::Side& team = m_match.sides[side];
    return std::ranges::none_of(team.slots,
                                [&](const auto& slot) { return slot.accountId == team.AccountId() && !slot.fighter; });
}

void Room::Confirm(size_t side)
{
    c2s::Response message = MessageOf(c2s::MATCH_CHANGE_COMPLETE_RESPONSE);
    auto& reply = *message.mutable_match_change_complete_response();
    if ((m_phase != Phase::Picking && m_phase != Phase::Confirming) || m_seats[side].isIn)
        reply.set_result_type(c2s::MATCH_NOT_SELECT_TIME);
    else if (!HasPicked(side))
        reply.set_result_type(c2s::MATCH_NOT_SELECT_CHARACTER);
    Send(side, message);
    if (reply.result_type() != c2s::SUCCESS || m_wire.IsRefusing())
        return;

    c2s::Response notice = MessageOf(c2s::MATCH_CHANGE_COMPLETE_NOTIFY);
    notice.mutable_match_change_complete_notify()->set_account_id(m_match.sides[side].AccountId());
    Send(1 - side, notice);
    if (!Arrive(side, m_phase))
        return;
    if (m_match.isTeamMatch)
        StartLoading();
    else
        AskForOrders();
}

// The time to pick is over. The confirmations that are still missing get their own time.
void Room::EndPicking()
{
    if (!m_match.isTeamMatch && !(HasPicked(0) && HasPicked(1)))
        return FallThrough({!HasPicked(0), !HasPicked(1)});
    for (const size_t side : {0, 1}) {
        if (HasPicked(side))
            continue;
        PickFirstFree(side, 0);
        PickForStandIns(side);
    }
    m_phase = Phase::Confirming;
    m_deadline = m_world.Now() + PatienceSeconds * 1000;
}

void Room::AskForOrders()
{
    Begin(Phase::Ordering, PatienceSeconds);
    c2s::Response message = MessageOf(c2s::MATCH_SELECT_COMPLETE_NOTIFY);
    for (const Match::Side& side : m_match.sides)
        ListPicks(side, side.AccountId(), *message.mutable_match_select_complete_notify()->add_select_complete_list());
    SendToBoth(message);
}

// An order that doesn't give each place to one fighter leaves the fighters in the order of their slots.
void Room::SetOrder(size_t side, const c2s::Request::MatchSequenceCompleteRequest& request)
{
    if (m_phase != Phase::Ordering || m_seats[side].isIn)
        return;
    std::vector<int32_t> orders;
    for (const c2s::MatchSequenceInfo& entry : request.match_sequence_list())
        orders.push_back(entry.character_order());
    if (std::ranges::is_permutation(orders, std::array{1, 2, 3}))
        for (size_t i = 0; i < orders.size(); ++i)
            m_match.sides[side].slots[i].order = orders[i];
    if (Arrive(side, Phase::Ordering))
        StartLoading();
}

void Room::StartLoading()
{
    Begin(Phase::Loading, PatienceSeconds);
    const c2s::Response setUp = m_office.SetUp(m_match);
    m_office.Describe(setUp, m_replay);
    SendToBoth(setUp);
}

void Room::Send(size_t side, const c2s::Response& message)
{
    m_wire.Send(m_seats[side].connection, message);
}

void Room::SendToBoth(const c2s::Response& message)
{
    Send(0, message);
    Send(1, message);
}
} // namespace peers
