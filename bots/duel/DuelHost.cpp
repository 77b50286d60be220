#include "bots/duel/DuelHost.h"

#include "bots/ClientProcess.h"
#include "bots/Unattended.h"
#include "bots/duel/FightRecorder.h"
#include "bots/opponents/OpponentHost.h"
#include "core/text/Format.h"
#include "engine/base/Files.h"
#include "servers/Backend.h"
#include "servers/game/GameServer.h"

#include <chrono>
#include <deque>
#include <thread>

#include <fmt/ranges.h>

namespace bots {
namespace duel_host {
constexpr int32_t LongestLag = 150; // milliseconds

// All clients have reported every round, and have reported the same.
bool IsAgreed(const servers::Match& match)
{
    const auto isReported = [&](const servers::Match::Round& round) {
        return round.reportCount == match.players.size();
    };
    return !match.isOutOfStep && std::ranges::all_of(match.rounds, isReported);
}

bool IsPlayedOut(const servers::Match& match)
{
    return match.isDecided && std::ranges::none_of(match.players, &servers::Match::Player::hasDroppedOut);
}

std::string DataOf(const DuelOptions& options, const std::string& client)
{
    return options.data + "/" + client;
}

// Two people play, and as many clients by themselves as the mode has players.
std::span<const char* const> ClientsOf(const DuelOptions& options)
{
    return std::span(Duellists).first(!options.isAttended && options.mode == MatchMode::Team ? 6 : 2);
}

// Prints what has happened in the rooms since the last call.
class Commentator {
public:
    Commentator(const builder::BuiltContent& content, const DuelOptions& options)
        : m_names(content.fighterNames), m_options(options)
    {}

    void Follow(const std::vector<servers::Match>& matches)
    {
        for (const servers::Match& match : matches) {
            const std::vector<std::string> lines = LinesOf(match);
            for (size_t& printed = m_printed[match.roomId]; printed < lines.size(); ++printed)
                fmt::print("{}\n", lines[printed]);
            if (match.isDecided && match.isOutOfStep && m_compared.insert(match.roomId).second)
                fmt::print("{}\n", FirstDifferenceIn(match));
        }
    }

private:
    std::vector<std::string> LinesOf(const servers::Match& match)
    {
        if (match.rounds.empty())
            return {};
        std::vector lines = {
            fmt::format("room {:<4} {}  -  {}", match.roomId, TeamOf(match.sides[0]), TeamOf(match.sides[1]))};
        for (const servers::Match::Round& round : match.rounds)
            lines.push_back(fmt::format("round {:<3} {:<20} {:4.1f} s   {}", lines.size(), OutcomeOf(round),
                                        static_cast<double>(round.endFrame) / match.framesPerSecond,
                                        core::FormatInvariant("HP {0:n0} - {1:n0}", round.hp[0], round.hp[1])));
        if (match.isDecided)
            lines.push_back(fmt::format("result    {:<20} {}", ResultOf(match), VerdictOn(match)));
        if (match.isDecided && match.isOutOfStep)
            lines.push_back(match.disagreement);
        return lines;
    }

    std::string FirstDifferenceIn(const servers::Match& match)
    {
        // Only clients of people record their fights. The other folders still hold the records of an earlier match.
        if (std::ranges::count(match.players, false, &servers::Match::Player::isComputer) < 2)
            return "the computer keeps no state to compare";
        for (const char* other : ClientsOf(m_options)) {
            const std::string difference = FirstDifference(DataOf(m_options, "one"), DataOf(m_options, other),
                                                           static_cast<int32_t>(match.rounds.size()));
            if (!difference.empty())
                return fmt::format("clients one and {}: {}", other, difference);
        }
        return "no state of the clients differs";
    }

    // For example "Player1 (Ash, Brine, Cobalt)", or "Player1 (Ash), Player3 (Brine), Player5 (Cobalt)".
    std::string TeamOf(const servers::Match::Side& side)
    {
        std::vector<std::string> players;
        std::string fighters;
        const auto team = side.LineUp();
        for (size_t i = 0; i < team.size(); ++i) {
            fighters += (fighters.empty() ? "" : ", ") + m_names[team[i].fighter];
            if (i + 1 < team.size() && team[i + 1].accountId == team[i].accountId)
                continue;
            players.push_back(fmt::format("{} ({})", team[i].nickname, std::exchange(fighters, {})));
        }
        return fmt::format("{}", fmt::join(players, ", "));
    }

    std::string OutcomeOf(const servers::Match::Round& round)
    {
        const size_t first = round.winner.value_or(0);
        return fmt::format("{} {} {}", m_names[round.fighters[first]], round.winner ? "beats" : "draws with",
                           m_names[round.fighters[1 - first]]);
    }

    static std::string ResultOf(const servers::Match& match)
    {
        if (!match.winner)
            return "nobody wins";
        const servers::Match::Side& winner = match.sides[*match.winner];
        return fmt::format("{}{} wins {}:{}", winner.slots[0].nickname, match.isTeamMatch ? "'s team" : "", winner.wins,
                           match.sides[1 - *match.winner].wins);
    }

    static const char* VerdictOn(const servers::Match& match)
    {
        if (!IsPlayedOut(match))
            return "a client has dropped out";
        return IsAgreed(match) ? "all clients agree on every round" : "THE CLIENTS ARE OUT OF STEP";
    }

    std::map<int32_t, std::string> m_names;
    const DuelOptions& m_options;
    std::map<int32_t, size_t> m_printed;
    std::set<int32_t> m_compared;
};

// Prints how many blows each side has guarded in the match. Returns whether both have guarded some, and whether all
// clients have seen the same.
bool ReportGuards(const DuelOptions& options, const servers::Match& match)
{
    std::array<int32_t, 2> total = {};
    for (int32_t round = 1; round <= std::ssize(match.rounds); ++round) {
        const auto countOf = [&](const char* client) {
            return CountGuardedBlows(DataOf(options, client), round, match.rounds[round - 1].endFrame);
        };
        const std::span<const char* const> clients = ClientsOf(options);
        const std::array<int32_t, 2> blows = countOf(clients[0]);
        for (const char* client : clients.subspan(1)) {
            if (countOf(client) == blows)
                continue;
            fmt::print("failure   clients one and {} disagree on the blows guarded in round {}\n", client, round);
            return false;
        }
        total[0] += blows[0];
        total[1] += blows[1];
    }
    fmt::print("guarded   {} blows on the left, {} on the right\n", total[0], total[1]);
    if (total[0] > 0 && total[1] > 0)
        return true;
    fmt::print("failure   one side has guarded no blow\n");
    return false;
}

std::vector<std::string> CommandOf(const servers::Backend& backend, const DuelOptions& options, const std::string& name)
{
    const std::string settings = fmt::format("{}/settings-{}.json", options.data, name);
    if (!backend.SettingsFor(name).Save(settings))
        throw std::runtime_error(settings + " can't be written");
    std::vector<std::string> words = {options.program, "--settings",          settings,
                                      "--data",        DataOf(options, name), "--record-fights"};
    if (options.isAttended)
        words.insert(words.end(), {"--side", name == "one" ? "left" : "right"});
    else
        words.insert(words.end(), {"--headless", "--duellist", name});
    if (options.mode == MatchMode::Team)
        words.push_back("--team");
    return words;
}

// The computer's players take the seats that people leave. The clock of scripted clients' servers stands still, so that
// no time-out ends a match on a busy machine.
servers::BackendOptions BackendOptionsFor(const DuelOptions& options)
{
    if (options.isAttended)
        return {.accountsFile = options.data + "/accounts.json", .makeComputerPlayers = [](servers::Backend& backend) {
                    return HostOpponents(backend, OpponentPace::RealTime);
                }};
    using namespace std::chrono;
    const int64_t now = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    return {.clock = [now] { return now; }};
}
} // namespace duel_host

bool HostDuel(const DuelOptions& options)
{
    using namespace duel_host;
    const std::span<const char* const> names = ClientsOf(options);
    if (!options.isAttended)
        for (const char* name : names)
            engine::Files::Delete(DataOf(options, name));
    servers::Backend backend(BackendOptionsFor(options));
    if (options.isAttended)
        backend.rules.StopRecording();
    fmt::print("servers   {}\n", backend.Addresses());
    if (options.lagSeed) {
        backend.Game().BunchInputs(LongestLag, *options.lagSeed);
        fmt::print("line      inputs come in bunches, up to {} ms late (seed {})\n", LongestLag, *options.lagSeed);
    }

    const auto pause = [] { std::this_thread::sleep_for(std::chrono::milliseconds(50)); };
    std::deque<ClientProcess> clients;
    clients.emplace_back(CommandOf(backend, options, names[0]));

    // So "one" is the first player, and fights on the left.
    while (!options.isAttended && clients[0].IsRunning() && backend.Seen("lobby MATCH_REQUEST").empty())
        pause();
    for (const char* name : names.subspan(1))
        clients.emplace_back(CommandOf(backend, options, name));

    Commentator commentator(backend.Content(), options);
    const auto hasFailed = [](ClientProcess& client) { return client.HasFailed(); };
    const auto isGoingOn = [&] {
        return std::ranges::any_of(clients, &ClientProcess::IsRunning) &&
               (options.isAttended || std::ranges::none_of(clients, hasFailed));
    };
    while (isGoingOn()) {
        // Two people wait for each other. Whoever is left alone meets the computer's players.
        backend.fewestPeople = std::ranges::count_if(clients, &ClientProcess::IsRunning);
        pause();
        commentator.Follow(backend.Game().Matches());
    }

    const std::vector<servers::Match> matches = backend.Game().Matches();
    commentator.Follow(matches);
    const auto failed = std::ranges::find_if(clients, hasFailed);
    const auto played = std::ranges::find_if(matches, IsPlayedOut);
    if (failed != clients.end())
        fmt::print("failure   client {} has failed\n", names[failed - clients.begin()]);
    else if (!options.isAttended && played == matches.end())
        fmt::print("failure   no match was played to its end\n");
    else if (options.isAttended || ReportGuards(options, *played))
        return std::ranges::none_of(matches,
                                    [](const servers::Match& match) { return IsPlayedOut(match) && !IsAgreed(match); });
    return false;
}
} // namespace bots
