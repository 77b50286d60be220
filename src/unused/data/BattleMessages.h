#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/BattleMessages.h.
#include "data/messages/BattleMessages.h"
#include "data/messages/CommonRecords.h"
#include "data/messages/LogMessages.h"
#include "data/messages/MessageBase.h"
#include "unused/data/CommonRecords.h"
#include "unused/data/PlayFighterInfo.h"

namespace TAV::Vyr::Api::Protocol {
// A player and the guild.
struct PlayerBaseSimple {
    std::string NickName, GuildName;
    int32_t GuildNo = 0;
    FIELDS(PlayerBaseSimple, (1, NickName), (2, GuildName), (3, GuildNo))
};

// A fighter that a player has.
struct Character {
    int32_t CharacterIndex = 0, seq = 0, level = 0, miningCountMax = 0, miningCountDaily = 0, miningCount = 0;
    int32_t miningCountToday = 0;
    int64_t miningCountRefreshTime = 0;
    FIELDS(Character, CharacterIndex, seq, level, miningCountMax, miningCountDaily, miningCount, miningCountToday,
           miningCountRefreshTime)
};

// How the player stands in friendly matches.
struct FriendlyMatch {
    int32_t FriendlyPointCount = 0, FriendlyMatchScore = 0, WinCount = 0;
    FIELDS(FriendlyMatch, (1, FriendlyPointCount), (2, FriendlyMatchScore), (3, WinCount))
};

struct MatchUserInfoRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    int64_t TargetUsn = 0;
    std::string TargetAccountId;
    int32_t TargetGameDb = 0, ModeIndex = 0;
    std::vector<int32_t> CharacterList;
    int32_t EventIndex = 0;
    FIELDS_OF(MatchUserInfoRequest, WEBRequestBase, BattlePoint, TargetUsn, TargetAccountId, TargetGameDb, ModeIndex,
              CharacterList, EventIndex)
};

struct MatchUserInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<MatchUserInfoRequest> Request;
    std::optional<PlayerBaseSimple> Player;
    std::vector<Character> CharacterList;
    std::vector<TeamDeck> TeamDeckList;
    std::vector<BattleCard> BattleCardList;
    std::optional<Protocol::PlayerAccount> PlayerAccount;
    int32_t TeamPower = 0;
    std::vector<KeyValueObject> ListBuff;
    std::vector<KeyValueObject> TeamRelationList;
    std::vector<AccountStat> AccountGrowthStatList;
    std::vector<AccountExtra> AccountExtraList;
    FIELDS_OF(MatchUserInfoResponse, WEBResponseBase, Request, Player, CharacterList, TeamDeckList, BattleCardList,
              PlayerAccount, TeamPower, ListBuff, TeamRelationList, AccountGrowthStatList, AccountExtraList)
};

struct BattleFriendlyMatchStartRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    int64_t TargetUsn = 0;
    std::string TargetAccountId;
    int32_t TargetGameDb = 0;
    int64_t FriendlyMatchPlayToken = 0;
    std::optional<VelquorSLogSendRequest> VelquorSlog;
    FIELDS_OF(BattleFriendlyMatchStartRequest, WEBRequestBase, BattlePoint, TargetUsn, TargetAccountId, TargetGameDb,
              FriendlyMatchPlayToken, VelquorSlog)
};

struct BattleFriendlyMatchStartResponse : WEBAPI::WEBResponseBase {
    int32_t FirstMatchFlag = 0;
    FIELDS_OF(BattleFriendlyMatchStartResponse, WEBResponseBase, FirstMatchFlag)
};

struct BattleFriendlyMatchEndRequest : WEBAPI::WEBRequestBase {
    int64_t TargetUsn = 0;
    std::string TargetAccountId;
    int32_t TargetGameDb = 0;
    int64_t FriendlyMatchPlayToken = 0;
    int32_t BattleResult = 0;
    std::optional<VelquorSLogSendRequest> VelquorSlog;
    PlayFighterInfo playFighterInfo;
    FIELDS_OF(BattleFriendlyMatchEndRequest, WEBRequestBase, TargetUsn, TargetAccountId, TargetGameDb,
              FriendlyMatchPlayToken, BattleResult, VelquorSlog, playFighterInfo)
};

struct BattleFriendlyMatchEndResponse : WEBAPI::WEBResponseBase {
    int32_t FriendlyMatchPlayCount = 0, AddFriendlyMatchScore = 0, FriendlyMatchScore = 0, WinCount = 0;
    FIELDS_OF(BattleFriendlyMatchEndResponse, WEBResponseBase, FriendlyMatchPlayCount, AddFriendlyMatchScore,
              FriendlyMatchScore, WinCount)
};

struct BattleFriendlyMatchReadResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::FriendlyMatch> FriendlyMatch;
    FIELDS_OF(BattleFriendlyMatchReadResponse, WEBResponseBase, FriendlyMatch)
};
} // namespace TAV::Vyr::Api::Protocol

struct FreeMatchPlayInfoRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(FreeMatchPlayInfoRequest, WEBRequestBase)
};

struct FreeMatchInfoResponse : WEBAPI::WEBResponseBase {
    int32_t winCount = 0;
    FIELDS_OF(FreeMatchInfoResponse, WEBResponseBase, winCount)
};

// A rule of a free match.
struct FreeMatchGameRule {
    std::string key, value;
    FIELDS(FreeMatchGameRule, key, value)
};

struct FreeMatchPlayStartRequest : WEBAPI::WEBRequestBase {
    std::optional<api::VelquorSLogSendRequest> VelquorSlog;
    std::string targetAccountId;
    int32_t roomId = 0;
    int64_t playToken = 0;
    std::vector<int32_t> characterList;
    std::vector<int32_t> banCharacterList;
    std::vector<int32_t> targetCharacterList;
    int32_t gameTcpServerId = 0;
    std::string gameTcpServerIp;
    std::vector<FreeMatchGameRule> gameRule;
    FIELDS_OF(FreeMatchPlayStartRequest, WEBRequestBase, VelquorSlog, targetAccountId, roomId, playToken, characterList,
              banCharacterList, targetCharacterList, gameTcpServerId, gameTcpServerIp, gameRule)
};

struct FreeMatchPlayStartResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(FreeMatchPlayStartResponse, WEBResponseBase)
};

struct FreeMatchPlayEndRequest : WEBAPI::WEBRequestBase {
    int32_t battleResult = 0, playTime = 0;
    std::optional<api::VelquorSLogSendRequest> VelquorSlog;
    int64_t playToken = 0;
    int32_t gameTcpServerId = 0;
    std::string gameTcpServerIp;
    FIELDS_OF(FreeMatchPlayEndRequest, WEBRequestBase, battleResult, playTime, VelquorSlog, playToken, gameTcpServerId,
              gameTcpServerIp)
};

struct FreeMatchPlayEndResponse : WEBAPI::WEBResponseBase {
    int32_t winCount = 0;
    FIELDS_OF(FreeMatchPlayEndResponse, WEBResponseBase, winCount)
};

struct DeclarationRequest : WEBAPI::WEBRequestBase {
    int32_t modeType = 0;
    int64_t targetUsn = 0;
    int32_t declarationType = 0;
    std::string declarationContent;
    FIELDS_OF(DeclarationRequest, WEBRequestBase, modeType, targetUsn, declarationType, declarationContent)
};
