#pragma once
#include "core/ids.h"
#include "core/ids/account.h"

#include <string>
#include <vector>

namespace GameData {
struct BattleHistoryData;
}

// One round of a past battle. A default one is the empty row that fills up a short list.
struct RoundInfo {
    struct Side {
        BattleResultType result = BattleResultType::None;

        // Is 0 when the battle's record lacks the slot.
        int32_t characterIndex = 0;

        // Who played the fighter. Known only in team matches in which the winner stays.
        std::string nickName;
        AccountTierGrade tierGrade = AccountTierGrade::None;
    };

    // For a mode in which both sides send their next fighter after every round.
    static std::vector<RoundInfo> SetRoundMatchInfo(const GameData::BattleHistoryData& battle);

    // For a mode in which the winner of a round stays.
    static std::vector<RoundInfo> SetWinnersMatchInfo(const GameData::BattleHistoryData& battle);

    bool IsEmpty = true;

    // Counts from 1.
    int32_t Order = 0;

    bool IsExtra = false;
    Side Left;
    Side Right;
};
