#include "servers/game/GameServer.h"

#include "core/io/SecureRandom.h"
#include "servers/Backend.h"
#include "servers/game/MatchOffice.h"
#include "servers/game/Room.h"
#include "servers/realtime/ServerThread.h"

namespace servers {
GameServer::GameServer(Backend& backend, ServerThread& thread)
    : m_backend(backend), m_thread(thread), m_office(std::make_unique<MatchOffice>(backend)),
      m_wire(thread, backend.rules, "game", backend.options.gamePort, *this)
{
    thread.Repeat([this] { Update(); });
}

GameServer::~GameServer() = default;

std::vector<Match> GameServer::Matches()
{
    std::vector<Match> matches;
    m_thread.Run([&] {
        matches = m_pastMatches;
        for (const auto& room : m_rooms)
            matches.push_back(room->State());
    });
    std::ranges::sort(matches, {}, &Match::roomId);
    return matches;
}

void GameServer::BunchInputs(int32_t milliseconds, uint32_t seed)
{
    m_thread.Run([&] { m_wire.BunchInputs(milliseconds, seed); });
}

bool GameServer::IsPlaying(const std::string& accountId) const
{
    return std::ranges::any_of(m_rooms, [&](const auto& room) { return !room->IsOver() && room->SeatOf(accountId); });
}

void GameServer::DropOut(const std::string& accountId)
{
    for (const auto& room : m_rooms)
        if (const auto seat = room->SeatOf(accountId))
            room->DropOut(*seat);
}

int32_t GameServer::OpenRoom(int32_t modeIndex, const std::vector<std::string>& accountIds)
{
    Room& room = *m_rooms.emplace_back(
        std::make_unique<Room>(m_backend, m_wire, *m_office, m_office->NewMatch(modeIndex, accountIds)));
    room.onFellThrough = [this, modeIndex](const std::string& accountId) { onFellThrough(accountId, modeIndex); };
    return room.State().roomId;
}

bool GameServer::OnRequest(ConnectionId from, const c2s::Request& request)
{
    if (request.type() == c2s::CLIENT_CONNECT_INFO) {
        Login(from, request.cq_client_connect_info().account_id());
        return true;
    }
    for (const auto& room : m_rooms)
        if (const auto seat = room->SeatOf(from))
            return room->OnRequest(*seat, request);
    return OnStrangersRequest(from, request);
}

// A client that has connected again doesn't log in a second time. It only says whose result it lacks, and may have to
// wait for it.
bool GameServer::OnStrangersRequest(ConnectionId from, const c2s::Request& request)
{
    if (request.type() == c2s::BATTLE_RESULT_REQUEST) {
        m_resultSeekers[from] = request.cq_battle_result_request().account_id();
        return true;
    }
    if (request.type() != c2s::MATCH_ROOM_ENTER_REQUEST)
        return false;
    c2s::Response refusal = MessageOf(c2s::MATCH_ROOM_ENTER_RESPONSE);
    refusal.mutable_match_room_enter_response()->set_result_type(c2s::MATCH_NOT_FIND_ROOM);
    m_wire.Send(from, refusal);
    return true;
}

bool GameServer::GiveLostResult(ConnectionId connection, const std::string& player)
{
    for (const auto& room : m_rooms)
        for (const Match::Player& each : room->State().players)
            if (fmt::format("{},{}", each.accountId, room->State().roomId) == player)
                return room->GiveLostResult(each.accountId, connection);
    return false;
}

void GameServer::OnClosed(ConnectionId connection)
{
    m_resultSeekers.erase(connection);
    for (const auto& room : m_rooms)
        if (const auto seat = room->SeatOf(connection))
            room->LoseConnection(*seat);
}

// The request carries no secret. So only an account that a room expects gets in, and only once.
void GameServer::Login(ConnectionId from, const std::string& accountId)
{
    m_resultSeekers.erase(from);

    // A connection serves one room at a time.
    for (const auto& room : m_rooms)
        if (const auto seat = room->SeatOf(from); seat && (room->IsOver() || seat != room->SeatOf(accountId)))
            room->DropOut(*seat);

    c2s::Response message = MessageOf(c2s::CLIENT_CONNECT_INFO);
    auto& reply = *message.mutable_sa_client_connect_info();
    reply.set_result_type(c2s::NOTHING_BATTLE_RESULT);
    for (const auto& room : m_rooms) {
        const auto seat = room->SeatOf(accountId);
        if (room->IsOver() || !seat || m_wire.IsRefusing() || !room->Connect(*seat, from))
            continue;
        reply.set_result_type(c2s::SUCCESS);
        reply.set_session_id(SecureRandom::Id());
    }
    m_wire.Send(from, std::move(message));
}

void GameServer::Update()
{
    for (const auto& room : m_rooms) {
        room->Update();
        if (room->IsDeserted())
            m_pastMatches.push_back(room->State());
    }
    std::erase_if(m_rooms, [](const auto& room) { return room->IsDeserted(); });
    std::erase_if(m_resultSeekers, [this](const auto& seeker) { return GiveLostResult(seeker.first, seeker.second); });
}
} // namespace servers
