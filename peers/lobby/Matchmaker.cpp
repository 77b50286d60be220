#include "peers/lobby/Matchmaker.h"

#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "peers/World.h"
#include "peers/game/GameServer.h"
#include "peers/lobby/LobbyServer.h"

namespace peers {
static constexpr int32_t ExpectedWaitSeconds = 30;
static constexpr int32_t PenaltySeconds = 30;

// The client shows these seconds too (ConfigTable::MatchingAcceptLimitSec).
static constexpr int32_t AcceptSeconds = 5;

// An answer of the last moment may be on its way for so long.
static constexpr int32_t AcceptGraceSeconds = 2;

Matchmaker::Matchmaker(World& world, LobbyServer& lobby, GameServer& game)
    : m_world(world), m_lobby(lobby), m_game(game)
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
    c2s::Response message = MessageOf(c2s::MATCH_RESPONSE);
    auto& reply = *message.mutable_match_response();
    const int64_t penalty = m_penaltyEnds[accountId] - m_world.Now();
    if (penalty > 0) {
        reply.set_result_type(c2s::MATCH_REFUSE_PENALTY);
        reply.set_penalty_time(static_cast<int32_t>((penalty + 999) / 1000));
    } else if (!m_game.HasMode(modeIndex)) {
        reply.set_result_type(c2s::MATCH_NOT_FIND_MODE);
    } else if (FindOffer(accountId) != m_offers.end()) {
        reply.set_result_type(c2s::MATCH_ALREADY_MATCHING);
    } else if (m_game.IsPlaying(accountId)) {
        reply.set_result_type(c2s::MATCH_PREV_GAME_NOT_FINISH);
    } else if (!m_lobby.m_wire.IsRefusing()) {
        reply.set_waiting_time(ExpectedWaitSeconds);
        StopSearch(accountId);
        m_searches.push_back({accountId, modeIndex});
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
    StopSearch(accountId);
    m_searches.insert(m_searches.begin(), {accountId, modeIndex});
    c2s::Response message = MessageOf(c2s::MATCH_ACCEPT_REFUSE_NOTIFY);
    message.mutable_match_accept_refuse_notify()->set_result_type(c2s::MATCH_REFUSE_USER_CONTINUE_MATCH);
    Send(accountId, message);
}

void Matchmaker::Answer(const std::string& accountId, bool accepts)
{
    const auto found = FindOffer(accountId);
    if (found == m_offers.end())
        return;
    const bool isFirst = found->accountIds[0] == accountId;
    found->hasAccepted[isFirst ? 0 : 1] = accepts;
    if (accepts && !(found->hasAccepted[0] && found->hasAccepted[1]))
        return;

    const Offer offer = *found;
    m_offers.erase(found);
    if (accepts)
        Complete(offer);
    else
        Withdraw(offer, {isFirst, !isFirst});
}

void Matchmaker::Update()
{
    // The offers stand in the order of their deadlines.
    while (!m_offers.empty() && m_world.Now() >= m_offers.front().deadline) {
        const Offer offer = m_offers.front();
        m_offers.erase(m_offers.begin());
        Withdraw(offer, {!offer.hasAccepted[0], !offer.hasAccepted[1]});
    }
    while (OfferMatch()) {
    }
}

// Pairs the two who have waited longest in one mode. A player whose connection is cut keeps the place in the queue.
bool Matchmaker::OfferMatch()
{
    std::map<int32_t, std::string> firstByMode;
    for (const Search& search : m_searches) {
        if (!m_lobby.ConnectionOf(search.accountId))
            continue;
        const auto [first, isFirst] = firstByMode.emplace(search.modeIndex, search.accountId);
        if (isFirst)
            continue;
        m_offers.push_back({{first->second, search.accountId},
                            search.modeIndex,
                            m_world.Now() + (AcceptSeconds + AcceptGraceSeconds) * 1000});
        for (const std::string& accountId : m_offers.back().accountIds) {
            StopSearch(accountId);
            Send(accountId, MessageOf(c2s::MATCH_READY_NOTIFY));
        }
        return true;
    }
    return false;
}

void Matchmaker::Complete(const Offer& offer)
{
    c2s::Response message = MessageOf(c2s::MATCH_COMPLETE_NOTIFY);
    auto& notice = *message.mutable_match_complete_notify();
    notice.set_connect_ip("127.0.0.1");
    notice.set_connect_port(m_game.Port());
    notice.set_room_id(m_game.OpenRoom(offer.modeIndex, offer.accountIds));
    notice.set_mode_index(offer.modeIndex);
    for (const std::string& accountId : offer.accountIds)
        Send(accountId, message);
}

void Matchmaker::Withdraw(const Offer& offer, std::array<bool, 2> isToBlame)
{
    for (size_t i = 0; i < offer.accountIds.size(); ++i) {
        const std::string& accountId = offer.accountIds[i];
        if (!isToBlame[i]) {
            ResumeSearch(accountId, offer.modeIndex);
            continue;
        }
        m_penaltyEnds[accountId] = m_world.Now() + PenaltySeconds * 1000;
        c2s::Response message = MessageOf(c2s::MATCH_ACCEPT_REFUSE_NOTIFY);
        message.mutable_match_accept_refuse_notify()->set_result_type(c2s::MATCH_REFUSE_PENALTY);
        message.mutable_match_accept_refuse_notify()->set_penalty_time(PenaltySeconds);
        Send(accountId, message);
    }
}

std::vector<Matchmaker::Offer>::iterator Matchmaker::FindOffer(const std::string& accountId)
{
    return std::ranges::find_if(
        m_offers, [&](const Offer& offer) { return std::ranges::count(offer.accountIds, accountId) > 0; });
}

void Matchmaker::Send(const std::string& accountId, const c2s::Response& message)
{
    m_lobby.m_wire.Send(m_lobby.ConnectionOf(accountId), message);
}
} // namespace peers
