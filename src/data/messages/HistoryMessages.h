#pragma once
// player/...HistoryInfo: the past matches and seasons of a profile. Sent by RecordCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// Fights of the past.
struct BattleHistoryWEBData {
    struct RoundData {
        int32_t MyRoundResult = 0, TargetRoundResult = 0, RoundPlayTime = 0;
        FIELDS(RoundData, MyRoundResult, TargetRoundResult, RoundPlayTime)
    };

    struct SingleBattleHistory {
        int32_t modeIndex = 0;
        std::string NickName, AccountID;
        int32_t myTier = 0;
        int64_t TargeUsn = 0;
        std::string TargetNickName, TargetAccountID;
        int32_t targetTier = 0, Season = 0, Position = 0, BattleResult = 0, fm = 0, CharacterIndex1 = 0,
                CharacterIndex2 = 0;
        int32_t CharacterIndex3 = 0, CharacterLevel1 = 0, CharacterLevel2 = 0, CharacterLevel3 = 0,
                TargetCharacterIndex1 = 0;
        int32_t TargetCharacterIndex2 = 0, TargetCharacterIndex3 = 0, TargetCharacterLevel1 = 0,
                TargetCharacterLevel2 = 0;
        int32_t TargetCharacterLevel3 = 0;
        std::vector<BattleHistoryWEBData::RoundData> RoundData;
        int64_t CreateTime = 0; // ms since 1970
        std::string ReplayFileName;
        FIELDS(SingleBattleHistory, modeIndex, NickName, AccountID, myTier, TargeUsn, TargetNickName, TargetAccountID,
               targetTier, Season, Position, BattleResult, fm, CharacterIndex1, CharacterIndex2, CharacterIndex3,
               CharacterLevel1, CharacterLevel2, CharacterLevel3, TargetCharacterIndex1, TargetCharacterIndex2,
               TargetCharacterIndex3, TargetCharacterLevel1, TargetCharacterLevel2, TargetCharacterLevel3, RoundData,
               CreateTime, ReplayFileName)
    };

    struct TeamInfo {
        int32_t PlayInfo = 0;
        std::string AccountId;
        int32_t CharacterIndex = 0, CharacterLevel = 0, Tier = 0;
        int64_t Usn = 0;
        std::string NickName;
        FIELDS(TeamInfo, PlayInfo, AccountId, CharacterIndex, CharacterLevel, Tier, Usn, NickName)
    };

    struct TeamBattleHistory {
        int32_t modeIndex = 0, Season = 0, Position = 0, BattleResult = 0;
        std::vector<TeamInfo> MyTeamInfo;
        std::vector<TeamInfo> TargetTeamInfo;
        std::vector<BattleHistoryWEBData::RoundData> RoundData;
        int64_t CreateTime = 0; // ms since 1970
        std::string ReplayFileName;
        int32_t fm = 0;
        FIELDS(TeamBattleHistory, modeIndex, Season, Position, BattleResult, MyTeamInfo, TargetTeamInfo, RoundData,
               CreateTime, ReplayFileName, fm)
    };
};

// player/singleBattleHistoryInfo
struct SingleBattleHistoryRequest : WEBAPI::WEBRequestBase {
    int32_t season = 0, pageNo = 0, modeIndex = 0;
    int64_t targetUsn = 0;
    FIELDS_OF(SingleBattleHistoryRequest, WEBRequestBase, season, pageNo, modeIndex, targetUsn)
};

struct SingleBattleHistoryResponse : WEBAPI::WEBResponseBase {
    std::vector<BattleHistoryWEBData::SingleBattleHistory> SingleBattleHistoryList;
    FIELDS_OF(SingleBattleHistoryResponse, WEBResponseBase, SingleBattleHistoryList)
};

// player/teamBattleHistoryInfo
struct TeamBattleHistoryRequest : WEBAPI::WEBRequestBase {
    int32_t season = 0, pageNo = 0, modeIndex = 0;
    int64_t targetUsn = 0;
    FIELDS_OF(TeamBattleHistoryRequest, WEBRequestBase, season, pageNo, modeIndex, targetUsn)
};

struct TeamBattleHistoryResponse : WEBAPI::WEBResponseBase {
    std::vector<BattleHistoryWEBData::TeamBattleHistory> TeamBattleHistoryList;
    FIELDS_OF(TeamBattleHistoryResponse, WEBResponseBase, TeamBattleHistoryList)
};

// player/seasonHistoryInfo
struct SeasonBattleHistoryInfoRequest : WEBAPI::WEBRequestBase {
    int64_t targetUsn = 0;
    FIELDS_OF(SeasonBattleHistoryInfoRequest, WEBRequestBase, targetUsn)
};

struct SeasonBattleHistoryResponse : WEBAPI::WEBResponseBase {
    std::vector<seasonInfo> SeasonInfoList;
    FIELDS_OF(SeasonBattleHistoryResponse, WEBResponseBase, SeasonInfoList)
};
