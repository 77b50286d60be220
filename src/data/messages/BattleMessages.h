#pragma once
// battle/...: matches and their results. Sent by RecordCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// The player's matches so far.
struct SingleMatchWebData {
    struct SingleMatchMatch {
        int32_t SinglePointCount = 0, SingleMatchScore = 0, WinCount = 0;
        FIELDS(SingleMatchMatch, SinglePointCount, SingleMatchScore, WinCount)
    };
};

// battle/battleSingleBattleRead and battle/battleTeamBattleRead
struct SingleMatchReadResponse : WEBAPI::WEBResponseBase {
    SingleMatchWebData::SingleMatchMatch SingleMatch;
    std::optional<api::AccountMoney> AccountMoney;
    FIELDS_OF(SingleMatchReadResponse, WEBResponseBase, SingleMatch, AccountMoney)
};
