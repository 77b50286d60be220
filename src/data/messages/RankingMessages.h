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

// Nothing in the program uses these yet, neither request nor reply.
struct MmrRankingOtherUserReqeust : WEBAPI::WEBRequestBase {
    int32_t targetSeason = 0;
    int64_t targetUsn = 0;
    FIELDS_OF(MmrRankingOtherUserReqeust, WEBRequestBase, targetSeason, targetUsn)
};

struct MmrRankingOtherUserResponse : WEBAPI::WEBResponseBase {
    std::optional<RankingInfo> currentRankingInfo;
    FIELDS_OF(MmrRankingOtherUserResponse, WEBResponseBase, currentRankingInfo)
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

namespace TAV::Vyr::Api::Protocol {
// Nothing in the program uses these yet, down to the end of the file.

// A place on a board.
struct BoardInfo {
    int64_t Usn = 0;
    std::string NickName, GuildName;
    int32_t RankingValue = 0;
    std::string SubRecord;
    FIELDS(BoardInfo, (1, Usn), (2, NickName), (3, GuildName), (4, RankingValue), (5, SubRecord))
};

struct LeaderBoardRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, BoardId = 0, Page = 0;
    FIELDS_OF(LeaderBoardRequest, WEBRequestBase, BattlePoint, BoardId, Page)
};

struct LeaderBoardResponse : WEBAPI::WEBResponseBase {
    std::vector<BoardInfo> BoardInfoList;
    int32_t TotalRows = 0, TotalPage = 0;
    FIELDS_OF(LeaderBoardResponse, WEBResponseBase, BoardInfoList, TotalRows, TotalPage)
};
} // namespace TAV::Vyr::Api::Protocol
