#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/RankingMessages.h.
#include "data/messages/MessageBase.h"
#include "data/messages/RankingMessages.h"

struct MmrRankingOtherUserReqeust : WEBAPI::WEBRequestBase {
    int32_t targetSeason = 0;
    int64_t targetUsn = 0;
    FIELDS_OF(MmrRankingOtherUserReqeust, WEBRequestBase, targetSeason, targetUsn)
};

struct MmrRankingOtherUserResponse : WEBAPI::WEBResponseBase {
    std::optional<RankingInfo> currentRankingInfo;
    FIELDS_OF(MmrRankingOtherUserResponse, WEBResponseBase, currentRankingInfo)
};

namespace TAV::Vyr::Api::Protocol {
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
