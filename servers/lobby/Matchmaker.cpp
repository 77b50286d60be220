#include "servers/lobby/Matchmaker.h"

#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "servers/Backend.h"
#include "servers/game/GameServer.h"
#include "servers/game/MatchOffice.h"
#include "servers/lobby/ComputerPlayers.h"
#include "servers/lobby/LobbyServer.h"
#include "servers/web/DodgePenalty.h"
#include "servers/web/WebApi.h"

#include <set>

namespace servers {
static constexpr int32_t PenaltySeconds = 30;

// An answer of the last moment may be on its way for so long.
static constexpr int32_t AcceptGraceSeconds = 2;

// So long a search goes on for people only. After each call, the next one of any mode waits as long.
static constexpr int32_t CallSeconds = 3;

// A player whom the computer plays has so long to start and to search.
static constexpr int32_t ComputerStartSeconds = 60;

Matchmaker::Matchmaker(Backend& backend, LobbyServer& lobby, GameServer& game, ComputerPlayers* computers)
    : m_backend(backend), m_lobby(lobby), m_game(game), m_computers(computers)
{
    lobby.Thread().Run([this] {
        m_lobby.m_matchmaker = this;
        m_game.onFellThrough = std::bind_front(&Matchmaker::ResumeSearch, this);
    });
    lobby.Thread().Repeat([this] { Update(); });
}

bool Matchmaker::OnRequest(const std::string& accountId, const c2s::Request& request)
{
    switch (request.type()) {
    case c2s::MATCH_REQUEST: StartSearch(accountId, request.match_request().mode_index()); return true;
    case c2s::MATCH_CANCEL_REQUEST: CancelSearch(accountId); return true;
    case c2s::MATCH_ACCEPT_REQUEST: Answer(accountId, request.match_accept_request().is_accept()); return true;
    default: return false;
    }
}

void Matchmaker::StartSearch(const std::string& accountId, int32_t modeIndex)
{
    // One who was called for an earlier match must not meet people as one of them.
    const auto called = m_called.find(accountId);
    if (called != m_called.end() && !IsNeeded(accountId, called->second))
        return m_computers->Dismiss(accountId);

    c2s::Response message = MessageOf(c2s::MATCH_RESPONSE);
    auto& reply = *message.mutable_match_response();
    const auto refuse = [&](c2s::eRESULT_TYPE penalty, int64_t milliseconds) {
        reply.set_result_type(penalty);
        reply.set_penalty_time(static_cast<int32_t>((milliseconds + 999) / 1000));
    };
    const int64_t dodgePenaltyEnd = DodgePenalty::EndFor(m_backend.Web().AccountOf(accountId), m_backend.Now());
    if (dodgePenaltyEnd != 0) {
        refuse(c2s::MATCH_DODGE_PENALTY, dodgePenaltyEnd - m_backend.Now());
    } else if (m_penaltyEnds[accountId] > m_backend.SteadyNow()) {
        refuse(c2s::MATCH_REFUSE_PENALTY, m_penaltyEnds[accountId] - m_backend.SteadyNow());
    } else if (m_game.Office().PlayerCountOf(modeIndex) == 0) {
        reply.set_result_type(c2s::MATCH_NOT_FIND_MODE);
    } else if (FindOffer(accountId) != m_offers.end()) {
        reply.set_result_type(c2s::MATCH_ALREADY_MATCHING);
    } else if (m_game.IsPlaying(accountId)) {
        reply.set_result_type(c2s::MATCH_PREV_GAME_NOT_FINISH);
    } else if (!m_lobby.m_wire.IsRefusing()) {
        const auto lastWait = m_lastWaits.find(modeIndex);
        reply.set_waiting_time(lastWait != m_lastWaits.end()
                                   ? lastWait->second
                                   : m_game.Office().Setting(ConfigType::MatchingEstimatedSec, 30));
        StopSearch(accountId);
        m_searches.push_back({accountId, modeIndex, m_backend.SteadyNow()});
    }
    Send(accountId, message);
}

void Matchmaker::CancelSearch(const std::string& accountId)
{
    c2s::Response message = MessageOf(c2s::MATCH_CANCEL_RESPONSE);
    auto& reply = *message.mutable_match_cancel_response();

    // The offer has crossed this request on the way, and has to be answered.
    if (FindOffer(accountId) != m_offers.end())
        reply.set_result_type(c2s::MATCH_ALREADY_COMPLETE);
    else if (!m_lobby.m_wire.IsRefusing())
        StopSearch(accountId);
    Send(accountId, message);
}

void Matchmaker::StopSearch(const std::string& accountId)
{
    std::erase_if(m_searches, [&](const Search& search) { return search.accountId == accountId; });
}

void Matchmaker::ResumeSearch(const std::string& accountId, int32_t modeIndex)
{
    if (m_called.contains(accountId))
        return;
    StopSearch(accountId);
    m_searches.insert(m_searches.begin(), {accountId, modeIndex, m_backend.SteadyNow()});
    c2s::Response message = MessageOf(c2s::MATCH_ACCEPT_REFUSE_NOTIFY);
    message.mutable_match_accept_refuse_notify()->set_result_type(c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);
    Send(accountId, message);
}

void Matchmaker::Answer(const std::string& accountId, bool accepts)
{
    const auto found = FindOffer(accountId);
    if (found == m_offers.end())
        return;
    std::ranges::find(found->invitations, accountId, &Invitation::accountId)->answer = accepts;

    // A client declines by itself when its countdown ends. All countdowns end in the same moment, so the other answers
    // are on the way.
    const bool isTimeUp = m_backend.SteadyNow() >= found->deadline - (AcceptGraceSeconds + 1) * 1000;
    const auto hasAnswered = [](const Invitation& invitation) { return invitation.answer.has_value(); };
    if ((accepts || isTimeUp) && !std::ranges::all_of(found->invitations, hasAnswered))
        return;

    const Offer offer = *found;
    m_offers.erase(found);
    const auto hasAccepted = [](const Invitation& invitation) { return invitation.answer == true; };
    if (std::ranges::all_of(offer.invitations, hasAccepted))
        Complete(offer);
    else
        Withdraw(offer);
}

void Matchmaker::Update()
{
    // The offers stand in the order of their deadlines.
    while (!m_offers.empty() && m_backend.SteadyNow() >= m_offers.front().deadline) {
        Offer offer = m_offers.front();
        m_offers.erase(m_offers.begin());
        for (Invitation& invitation : offer.invitations)
            invitation.answer = invitation.answer.value_or(false);
        Withdraw(offer);
    }

    std::set<int32_t> modes;
    for (const Search& search : m_searches)
        modes.insert(search.modeIndex);
    for (const int32_t modeIndex : modes)
        while (OfferMatch(modeIndex)) {
        }
    DismissComputerPlayers();
}

// A player whose connection is cut keeps the place in the queue.
std::vector<Matchmaker::Search> Matchmaker::Searching(int32_t modeIndex, bool areComputers) const
{
    std::vector<Search> players;
    for (const Search& search : m_searches)
        if (search.modeIndex == modeIndex && m_called.contains(search.accountId) == areComputers &&
            m_lobby.ConnectionOf(search.accountId))
            players.push_back(search);
    return players;
}

bool Matchmaker::OfferMatch(int32_t modeIndex)
{
    const size_t playerCount = m_game.Office().PlayerCountOf(modeIndex);
    std::vector<Search> players = Searching(modeIndex, /*areComputers=*/false);
    if (m_computers && players.size() < playerCount)
        AddComputerPlayers(players, playerCount);
    if (players.size() < playerCount)
        return false;

    players.resize(playerCount);
    const int64_t now = m_backend.SteadyNow();
    m_lastWaits[modeIndex] = static_cast<int32_t>((now - players[0].startTime) / 1000) + 1;
    const int32_t acceptSeconds = m_game.Office().Setting(ConfigType::MatchingAcceptLimitTime, 5) + AcceptGraceSeconds;
    Offer& offer = m_offers.emplace_back(Offer{.modeIndex = modeIndex, .deadline = now + acceptSeconds * 1000});
    for (const Search& player : players) {
        offer.invitations.push_back({player.accountId, {}});
        if (const auto called = m_called.find(player.accountId); called != m_called.end())
            called->second.wasOffered = true;
        StopSearch(player.accountId);
        Send(player.accountId, MessageOf(c2s::MATCH_READY_NOTIFY));
    }
    return true;
}

void Matchmaker::Complete(const Offer& offer)
{
    std::vector<std::string> accountIds;
    for (const Invitation& invitation : offer.invitations)
        accountIds.push_back(invitation.accountId);

    c2s::Response message = MessageOf(c2s::MATCH_COMPLETE_NOTIFY);
    auto& notice = *message.mutable_match_complete_notify();
    notice.set_connect_ip("127.0.0.1");
    notice.set_connect_port(m_game.Port());
    notice.set_room_id(m_game.OpenRoom(offer.modeIndex, accountIds));
    notice.set_mode_index(offer.modeIndex);
    for (const std::string& accountId : accountIds)
        Send(accountId, message);
}

void Matchmaker::Withdraw(const Offer& offer)
{
    for (const Invitation& invitation : offer.invitations) {
        if (invitation.answer != false) {
            ResumeSearch(invitation.accountId, offer.modeIndex);
            continue;
        }
        m_penaltyEnds[invitation.accountId] = m_backend.SteadyNow() + PenaltySeconds * 1000;
        c2s::Response message = MessageOf(c2s::MATCH_ACCEPT_REFUSE_NOTIFY);
        message.mutable_match_accept_refuse_notify()->set_result_type(c2s::MATCH_REFUSE_PENALTY);
        message.mutable_match_accept_refuse_notify()->set_penalty_time(PenaltySeconds);
        Send(invitation.accountId, message);
    }
}

std::vector<Matchmaker::Offer>::iterator Matchmaker::FindOffer(const std::string& accountId)
{
    return std::ranges::find_if(m_offers, [&](const Offer& offer) {
        return std::ranges::count(offer.invitations, accountId, &Invitation::accountId) > 0;
    });
}

void Matchmaker::AddComputerPlayers(std::vector<Search>& players, size_t playerCount)
{
    if (players.empty() || players.size() < m_backend.fewestPeople)
        return;
    const int32_t modeIndex = players[0].modeIndex;
    const size_t missing = playerCount - players.size();
    const std::vector<Search> ready = Searching(modeIndex, /*areComputers=*/true);
    if (ready.size() >= missing) {
        players.insert(players.end(), ready.begin(), ready.end());
        return;
    }

    const int64_t now = m_backend.SteadyNow();
    const size_t onTheWay = std::ranges::count_if(m_called, [&](const auto& entry) {
        return entry.second.modeIndex == modeIndex && !entry.second.wasOffered && !entry.second.isDismissed;
    });
    if (onTheWay >= missing || now < std::max(players[0].startTime + CallSeconds * 1000, m_nextCallTime))
        return;
    m_nextCallTime = now + CallSeconds * 1000;
    for (const std::string& accountId : m_computers->Call(modeIndex, players[0].accountId, missing - onTheWay))
        m_called[accountId] = {.modeIndex = modeIndex, .callTime = now};
}

bool Matchmaker::IsNeeded(const std::string& accountId, const ComputerPlayer& player)
{
    if (player.isDismissed)
        return false;
    if (player.wasOffered)
        return FindOffer(accountId) != m_offers.end() || m_game.IsPlaying(accountId);
    const bool isReady =
        std::ranges::count(Searching(player.modeIndex, /*areComputers=*/true), accountId, &Search::accountId) > 0;
    const bool isLate = !isReady && m_backend.SteadyNow() > player.callTime + ComputerStartSeconds * 1000;
    return !isLate && !Searching(player.modeIndex, /*areComputers=*/false).empty();
}

void Matchmaker::DismissComputerPlayers()
{
    for (auto& [accountId, player] : m_called) {
        if (player.isDismissed)
            continue;
        const bool isLost = m_computers->IsLost(accountId);
        if (isLost) {
            // The others needn't wait for an answer, or for a client to connect.
            Answer(accountId, false);
            m_game.DropOut(accountId);
        } else if (IsNeeded(accountId, player)) {
            continue;
        }
        player.isDismissed = true;
        StopSearch(accountId);
        m_computers->Dismiss(accountId);
    }
}

void Matchmaker::Send(const std::string& accountId, const c2s::Response& message)
{
    m_lobby.m_wire.Send(m_lobby.ConnectionOf(accountId), message);
}
} // namespace servers
