#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

#include <vector>

struct FavoriteFighterResponse;
struct MmrRanking;

// The calls about past matches: rankings, a profile's histories and the records that the match lobbies show.
class RecordCalls {
public:
    using HistoryList = std::vector<GameData::BattleHistoryData>;

    // The player's season in one match mode.
    struct MatchRecord {
        int32_t point = 0;
        int32_t score = 0;
        int32_t winCount = 0;
    };

    WebCall SendMmrRanking(int32_t season, int32_t tierIndex, int32_t page, Then<MmrRanking> then);

    // ParseFavoriteFighter reads the fighters from the reply.
    WebCall SendFavoriteFighter(int32_t season, int64_t targetUsn, int32_t tierIndex,
                                Then<const FavoriteFighterResponse&> then);

    WebCall SendSingleBattleHistoryInfo(int32_t season, int32_t page, int32_t modeIndex, int64_t targetUsn,
                                        Then<HistoryList> then);
    WebCall SendTeamBattleHistoryInfo(int32_t season, int32_t page, int32_t modeIndex, int64_t targetUsn,
                                      Then<HistoryList> then);

    // Hands over one record for each season from `currentSeason` down to 1, empty where the player didn't play.
    WebCall SendSeasonBattleHistoryInfo(int64_t targetUsn, int32_t currentSeason, Then<std::vector<seasonInfo>> then);

    // Neither ever shows an error, because a countdown runs meanwhile. After a refusal they hand over an empty record.
    WebCall Send_SingleMatchRead(Then<MatchRecord> then);
    WebCall Send_TeamMatchRead(Then<MatchRecord> then);

    static std::vector<int32_t> ParseFavoriteFighter(const FavoriteFighterResponse& reply);
};
