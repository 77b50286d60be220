#pragma once
#include "data/messages/CommonRecords.h"

// Describes the player who sends a request. Every request carries it.
struct CommonParam {
    int32_t accountLevel = 0;
    int32_t accountExp = 0;
    int32_t guildNo = 0;
    int32_t towerPoint = 0;
    std::string riruruza;

    // Returns the present values of the player's account.
    static CommonParam Now();

    FIELDS(CommonParam, accountLevel, accountExp, guildNo, towerPoint, riruruza)
};

namespace WEBAPI {
// The base of all requests. A request takes the account's values when it is constructed, not when it is sent.
struct WEBRequestBase {
    CommonParam commonParam = CommonParam::Now();
    FIELDS(WEBRequestBase, commonParam)
};

// The base of all replies. A ResultCode other than 0 is an error.
struct WEBResponseBase {
    int32_t ResultCode = 0;
    std::string ResultMessage;
    std::string ExtData;
    std::vector<api::Quest> CompleteQuestList;
    FIELDS(WEBResponseBase, (1, ResultCode), (2, ResultMessage), (3, ExtData), (4, CompleteQuestList))

    // Tells whether the reply came with nothing but what every reply may carry. A server answers so when it doesn't
    // know the call, and then the reply's own members mean nothing.
    bool IsBare() const { return m_isBare; }

    void SetBare(bool isBare) { m_isBare = isBare; }

private:
    bool m_isBare = false;
};
} // namespace WEBAPI

namespace TAV::Vyr::Api::Protocol {
// The fields that are read from every reply before its own type is known.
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
} // namespace TAV::Vyr::Api::Protocol
