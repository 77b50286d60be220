#pragma once
#include "net/web/messages/CommonRecords.h"

// What every request tells about the player who sends it.
struct CommonParam {
    int32_t accountLevel = 0, accountExp = 0, guildNo = 0, towerPoint = 0;
    std::string riruruza;
    static CommonParam Now(); // of the player's account
    FIELDS(CommonParam, accountLevel, accountExp, guildNo, towerPoint, riruruza)
};

namespace WEBAPI {
// Base of all requests.
struct WEBRequestBase {
    CommonParam commonParam = CommonParam::Now();
    FIELDS(WEBRequestBase, commonParam)
};

// Base of all replies. A result code other than 0 is an error.
struct WEBResponseBase {
    int32_t ResultCode = 0;
    std::string ResultMessage;
    std::string ExtData;
    std::vector<api::Quest> CompleteQuestList;
    FIELDS(WEBResponseBase, ResultCode, ResultMessage, ExtData, CompleteQuestList)
};
} // namespace WEBAPI

namespace TAV::Vyr::Api::Protocol {
// What is read of every reply before its own type is known.
struct BaseResponse {
    int32_t ResultCode = 0;
    std::string ResultMessage;
    std::string ExtData;
    std::vector<Quest> CompleteQuestList;
    std::vector<FighterFatigueInfo> CharacterFatigueList;
    std::vector<AchievementInfo> AchievementList;
    std::vector<AchievementInfo> CompleteAchievementList;
    FIELDS(BaseResponse, (1, ResultCode), (2, ResultMessage), (3, ExtData), (4, CompleteQuestList),
           CharacterFatigueList, AchievementList, CompleteAchievementList)
};

// The content of a request that has none.
struct BaseRequest {
    int32_t BattlePoint = 0, Dummy = 0;
    FIELDS(BaseRequest, (1, BattlePoint), (2, Dummy))
};
} // namespace TAV::Vyr::Api::Protocol
