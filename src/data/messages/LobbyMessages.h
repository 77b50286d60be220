#pragma once
// player/lobby, player/renew, player/dailyRenew and player/cdnVersion. Sent by PlayerCalls and RenewCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// A notice in the lobby; the message is a JSON object of texts by language, in Base64.
struct SimplicityNotice {
    int32_t Order = 0;
    std::string Message;
    FIELDS(SimplicityNotice, Order, Message)
};

// The season that is running. The dates are in ms since 1970; without an end, `endDate` is 0.
struct CorvaneSeason {
    int32_t season = 0;
    int64_t startDate = 0, endDate = 0;
    int32_t block = 0, seasonIndex = 0;
    FIELDS(CorvaneSeason, season, startDate, endDate, block, seasonIndex)

    // The index doesn't count.
    bool operator==(const CorvaneSeason& other) const
    {
        return season == other.season && startDate == other.startDate && endDate == other.endDate &&
               block == other.block;
    }
};

// player/lobby
struct LobbyResponse : WEBAPI::WEBResponseBase {
    std::vector<SimplicityNotice> NoticeList;
    std::vector<KeyValueObject> RedDotList;
    int64_t serverTime = 0; // ms since 1970
    std::optional<CorvaneSeason> season;
    std::optional<CorvaneSeasonInfo> seasonInfo;
    std::optional<CorvaneSeasonInfo> beforeSeasonInfo;
    std::optional<AccountMoney> accountMoney;
    int64_t dodgePenaltyTime = 0; // ms since 1970
    int32_t seasonChange = 0, consecutivelyWinValue = 0;
    FIELDS_OF(LobbyResponse, WEBResponseBase, NoticeList, RedDotList, serverTime, season, seasonInfo, beforeSeasonInfo,
              accountMoney, dodgePenaltyTime, seasonChange, consecutivelyWinValue)
};

// player/renew
struct AccountRenewRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<KeyValueObject> PowerList;
    FIELDS_OF(AccountRenewRequest, WEBRequestBase, BattlePoint, PowerList)
};

struct RenewResponse : WEBAPI::WEBResponseBase {
    int64_t ServerTime = 0; // ms since 1970
    std::vector<KeyValueObject> RedDotList;
    std::vector<KeyValueObject> FestivalCompleteList;
    std::vector<int32_t> PassReddotList;
    std::optional<AccountMoney> accountMoney;
    FIELDS_OF(RenewResponse, WEBResponseBase, ServerTime, RedDotList, FestivalCompleteList, PassReddotList,
              accountMoney)
};
} // namespace TAV::Vyr::Api::Protocol

// How often the player let the game play by itself.
struct AccountGamePlay {
    int32_t autoPlayCount = 0;
    FIELDS(AccountGamePlay, autoPlayCount)
};

namespace TAV::Vyr::Api::Protocol {
struct DailyRenewResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::optional<RewardContents> AffectionDailyRewardDisplay;
    int32_t AccumulateLogin = 0;
    std::vector<InAppPackageMonthReward> InAppPackageMonthRewardList;
    std::optional<AccountGamePlay> accountGamePlay;
    std::vector<AccountExtra> AccountExtraList;
    FIELDS_OF(DailyRenewResponse, WEBResponseBase, AccountMoney, AffectionDailyRewardDisplay, AccumulateLogin,
              InAppPackageMonthRewardList, accountGamePlay, AccountExtraList)
};

// player/cdnVersion
struct CdnVersionResponse : WEBAPI::WEBResponseBase {
    std::vector<KeyValueObject> VersionList;
    FIELDS_OF(CdnVersionResponse, WEBResponseBase, VersionList)
};
} // namespace TAV::Vyr::Api::Protocol
