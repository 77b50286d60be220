#pragma once
// rank/mmrRanking and player/favoriteFighter: the ranking and its players. Sent by RecordCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// A place in the ranking.
struct RankingInfo {
    int32_t season = 0, tierIndex = 0, gradeTier = 0, gradeDivision = 0, rankNo = 0, previousRankNo = 0;
    int64_t usn = 0;
    std::string nickName;
    int32_t mmr = 0, playCount = 0, winCount = 0, loseCount = 0, accountTitleIndex = 0, accountTitleBGIndex = 0;
    int32_t accountTitleColorIndex = 0;
    FIELDS(RankingInfo, season, tierIndex, gradeTier, gradeDivision, rankNo, previousRankNo, usn, nickName, mmr,
           playCount, winCount, loseCount, accountTitleIndex, accountTitleBGIndex, accountTitleColorIndex)
};

// rank/mmrRanking
struct MmrRankingReqeust : WEBAPI::WEBRequestBase {
    int32_t targetSeason = 0, tierIndex = 0, pageNo = 0;
    FIELDS_OF(MmrRankingReqeust, WEBRequestBase, targetSeason, tierIndex, pageNo)
};

struct MmrRankingResponse : WEBAPI::WEBResponseBase {
    std::vector<RankingInfo> currentRankingInfos;
    std::optional<RankingInfo> myCurrentRankingInfo;
    int64_t nextSeasonStartTime = 0; // ms since 1970
    FIELDS_OF(MmrRankingResponse, WEBResponseBase, currentRankingInfos, myCurrentRankingInfo, nextSeasonStartTime)
};

// A fighter that a player likes to choose.
struct FavoriteFighter {
    int32_t season = 0, rankNo = 0, fighterIndex = 0, choiceCnt = 0;
    FIELDS(FavoriteFighter, season, rankNo, fighterIndex, choiceCnt)
};

// player/favoriteFighter
struct FavoriteFighterRequest : WEBAPI::WEBRequestBase {
    int32_t targetSeason = 0;
    int64_t targetUsn = 0;
    int32_t pageNo = 0, tierIndex = 0;
    FIELDS_OF(FavoriteFighterRequest, WEBRequestBase, targetSeason, targetUsn, pageNo, tierIndex)
};

struct FavoriteFighterResponse : WEBAPI::WEBResponseBase {
    std::vector<FavoriteFighter> favoriteFighterList;
    std::optional<::profileInfo> profileInfo;
    FIELDS_OF(FavoriteFighterResponse, WEBResponseBase, favoriteFighterList, profileInfo)
};
