#pragma once
#include "net/realtime/RealtimeFwd.h"
#include "servers/game/Match.h"
#include "servers/web/Settings.h"

namespace servers {
class Backend;
class ReplayWriter;

// The game server's paperwork: it knows the tables, looks the players up before a match, and afterwards pays them,
// enters the match in their history and publishes the replay.
class MatchOffice {
public:
    // Publishes the replays that an earlier backend has left beside the accounts file, and deletes those that no
    // player's history lists any more.
    explicit MatchOffice(Backend& backend);

    // Returns how many players a match in this mode has, or 0 when there is no such mode.
    size_t PlayerCountOf(int32_t modeIndex);

    int32_t Setting(ConfigType key, int32_t fallback) { return IntSetting(m_tables, key, fallback); }

    // The indexes of all fighters, in the order of their table.
    const std::vector<int32_t>& Fighters() const { return m_fighters; }

    // The same, ordered by the player's stamina.
    std::vector<int32_t> MostRestedFirst(const std::string& accountId) const;

    // Gives the match a room id that no history lists. The players take seats on the left and on the right in turn.
    Match NewMatch(int32_t modeIndex, const std::vector<std::string>& accountIds);

    // Returns MATCH_SEQUENCE_COMPLETE_NOTIFY: all that the clients need to set up the same fight.
    c2s::Response SetUp(const Match& match);

    // Writes the same set-up into the head of a replay.
    void Describe(const c2s::Response& setUp, ReplayWriter& replay);

    // Returns each player's answer to BATTLE_END.
    std::vector<c2s::Response> Settle(const Match& match, const ReplayWriter& replay);

    // The player has let a match fall through, and may not search for a while.
    void PunishLeaver(const Match::Player& player);

private:
    void PublishReplay(const std::string& fileName, int64_t time, const std::string& bytes);
    int32_t GradeOfTier(int32_t tierIndex);

    Backend& m_backend;
    ServerTables m_tables;
    std::vector<int32_t> m_fighters;

    // Is empty when the accounts live in memory.
    std::string m_replayFolder;
    int32_t m_lastRoomId = 0;
};
} // namespace servers
