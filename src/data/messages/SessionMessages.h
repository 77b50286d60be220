#pragma once
// session/... and player/withdraw: login, new accounts and their deletion. Sent by SessionCalls and PlayerCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// Who the account is on the servers.
struct Route {
    std::string Pid;
    int64_t Usn = 0;
    int32_t GameDb = 0;
    std::string CertKey, CountryCode, RegionCode, NickName;
    int64_t FirstConnectDatetime = 0, LastConnectDatetime = 0; // ms since 1970
    std::string AccountId;
    FIELDS(Route, Pid, Usn, GameDb, CertKey, CountryCode, RegionCode, NickName, FirstConnectDatetime,
           LastConnectDatetime, AccountId)
};
} // namespace TAV::Vyr::Api::Protocol

namespace TAV::Vyr::Api::Protocol {
// session/start
struct SessionStartRequest : WEBAPI::WEBRequestBase {
    std::string Pid, GameToken;
    int32_t Os = 0;
    std::string RegistrationId, AppVersion, SecureKey, CountryCode, RegionCode;
    int32_t TableVersion = 0, LangVersion = 0;
    std::string Lang, DeviceId, HandSet, OsVersion, CommonLog, Adid;
    FIELDS_OF(SessionStartRequest, WEBRequestBase, Pid, GameToken, Os, RegistrationId, AppVersion, SecureKey,
              CountryCode, RegionCode, TableVersion, LangVersion, Lang, DeviceId, HandSet, OsVersion, CommonLog, Adid)
};

struct SessionStartResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::Route> Route;
    int64_t Unregisted = 0;
    int64_t ServerUtcTime = 0;    // ms since 1970
    int32_t ServerZoneOffset = 0; // hours
    std::optional<TableSecurity> SecurityDataTable;
    std::optional<TableSecurity> SecurityLocalizing;
    int64_t PcSeq = 0;
    int32_t BlockRemainTime = 0, AccountType = 0, DailyResetHour = 0;
    std::string PcBillingData;
    std::optional<PlayerWithdrawWEBData> Withdraw;
    std::string tokenCode, nftTokenCode;
    FIELDS_OF(SessionStartResponse, WEBResponseBase, Route, Unregisted, ServerUtcTime, ServerZoneOffset,
              SecurityDataTable, SecurityLocalizing, PcSeq, BlockRemainTime, AccountType, DailyResetHour, PcBillingData,
              Withdraw, tokenCode, nftTokenCode)
};

// session/create
struct SessionCreateRequest : WEBAPI::WEBRequestBase {
    std::string Pid, GameToken;
    int32_t Os = 0;
    std::string RegistrationId, AppVersion, CountryCode, RegionCode;
    int32_t TableVersion = 0;
    std::string DeviceId, HandSet, OsVersion, NickName;
    int32_t CharacterIndex = 0;
    std::string CommonLog, Lang, Adid, LocaleCode;
    FIELDS_OF(SessionCreateRequest, WEBRequestBase, Pid, GameToken, Os, RegistrationId, AppVersion, CountryCode,
              RegionCode, TableVersion, DeviceId, HandSet, OsVersion, NickName, CharacterIndex, CommonLog, Lang, Adid,
              LocaleCode)
};

struct SessionCreateResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::Route> Route;
    std::optional<Protocol::ProfileCharacter> ProfileCharacter;
    std::optional<Protocol::PlayerAccount> PlayerAccount;
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<TeamDeck> TeamDeckList;
    std::vector<Quest> QuestList;
    std::vector<KeyValueObject> OptionInfoList;
    std::vector<LobbyFighterInfo> LobbyFighterInfoList;
    int32_t tutorial = 0;
    FIELDS_OF(SessionCreateResponse, WEBResponseBase, Route, ProfileCharacter, PlayerAccount, AccountMoney,
              TeamDeckList, QuestList, OptionInfoList, LobbyFighterInfoList, tutorial)
};

// session/info and session/channelInfo
struct SessionInfoRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::string Userpid;
    FIELDS_OF(SessionInfoRequest, WEBRequestBase, BattlePoint, Userpid)
};

struct SessionInfoResponse : WEBAPI::WEBResponseBase {
    std::string NickName;
    int64_t LastConnectDatetime = 0; // ms since 1970
    int32_t AccountLevel = 0, MaxAccountLevel = 0, CharacterIndex = 0;
    std::optional<::profileInfo> profileInfo;
    FIELDS_OF(SessionInfoResponse, WEBResponseBase, NickName, LastConnectDatetime, AccountLevel, MaxAccountLevel,
              CharacterIndex, profileInfo)
};

struct AgreeResponse : WEBAPI::WEBResponseBase {
    int32_t Agree = 0;
    FIELDS_OF(AgreeResponse, WEBResponseBase, Agree)
};
} // namespace TAV::Vyr::Api::Protocol

// player/withdraw
struct PlayerWithdrawRequest : WEBAPI::WEBRequestBase {
    int32_t type = 0;
    std::string accessToken, playerId;
    FIELDS_OF(PlayerWithdrawRequest, WEBRequestBase, type, accessToken, playerId)
};

struct PlayerWithdrawResponse : WEBAPI::WEBResponseBase {
    FIELDS_OF(PlayerWithdrawResponse, WEBResponseBase)
};
