#pragma once
// player/...: profile, nickname, icons, stored settings and the like. Sent by PlayerCalls; the lobby's fighter by
// AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/ControllerRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// Whether the player is new or came back.
struct PlayerUserType {
    int32_t UserType = 0;
    int64_t RegDate = 0;
    int32_t ReturnShowFlag = 0, ReturnCharacterIndex = 0;
    FIELDS(PlayerUserType, (1, UserType), (2, RegDate), ReturnShowFlag, ReturnCharacterIndex)
};

// player/profile
struct AccountProfileRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, Os = 0;
    std::string AppVersion, Adid, Lang, LocaleCode;
    FIELDS_OF(AccountProfileRequest, WEBRequestBase, BattlePoint, Os, AppVersion, Adid, Lang, LocaleCode)
};

struct AccountProfileResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::ProfileCharacter> ProfileCharacter;
    std::optional<Protocol::PlayerAccount> PlayerAccount;
    std::optional<Protocol::AccountMoney> AccountMoney;
    std::vector<Gacha> GachaDefaultList;
    std::optional<Protocol::AgeInfo> AgeInfo;
    int32_t AccumulateLogin = 0;
    std::vector<KeyValueObject> OptionInfoList;
    std::vector<InAppPackageMonthReward> InAppPackageMonthRewardList;
    std::optional<PlayerUserType> UserType;
    int32_t InitialCharacterGroupIndex = 0;
    std::optional<::profileInfo> profileInfo;
    std::vector<usedEmoticon> UsedEmoticonList;
    std::vector<profileIcon> profileIconList;
    std::vector<profileIconFrame> profileIconFrameList;
    std::vector<AccountTitleIndexInfo> accountTitleList;
    std::vector<AccountTitleBGIndexInfo> accountTitleBGList;
    std::vector<ControllerItem> controllerList;
    std::vector<MysteryBox> mysteryBoxList;
    std::vector<ControllerBox> controllerBoxList;
    std::vector<ControllerJewel> controllerJewelList;
    std::vector<FighterMasteryInfoProfile> masteryInfoList;
    std::vector<Item> itemList;
    std::optional<AccountJewelInfo> accountJewelInfo;
    int32_t totalMasteryLevel = 0, nickNameFreeCount = 0;
    std::optional<::AccountTitleInfo> AccountTitleInfo;
    std::vector<LobbyFighterInfo> LobbyFighterInfoList;
    int32_t tutorial = 0;
    FIELDS_OF(AccountProfileResponse, WEBResponseBase, ProfileCharacter, PlayerAccount, AccountMoney, GachaDefaultList,
              AgeInfo, AccumulateLogin, OptionInfoList, InAppPackageMonthRewardList, UserType,
              InitialCharacterGroupIndex, profileInfo, UsedEmoticonList, profileIconList, profileIconFrameList,
              accountTitleList, accountTitleBGList, controllerList, mysteryBoxList, controllerBoxList,
              controllerJewelList, masteryInfoList, itemList, accountJewelInfo, totalMasteryLevel, nickNameFreeCount,
              AccountTitleInfo, LobbyFighterInfoList, tutorial)
};

// player/nickNameSet
struct AccountNickNameSetRequest : WEBAPI::WEBRequestBase {
    std::string nickName;
    int32_t useFreeCount = 0;
    FIELDS_OF(AccountNickNameSetRequest, WEBRequestBase, nickName, useFreeCount)
};

struct AccountNickNameSetResponse : WEBAPI::WEBResponseBase {
    std::optional<AccountMoney> accountMoney;
    std::optional<Item> remainItem;
    FIELDS_OF(AccountNickNameSetResponse, WEBResponseBase, accountMoney, remainItem)
};

// player/profileMessageUpdate
// Only functions of PlayerCalls that nothing calls yet use this.
struct AccountProfileMessageUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::string Message;
    FIELDS_OF(AccountProfileMessageUpdateRequest, WEBRequestBase, BattlePoint, Message)
};
} // namespace TAV::Vyr::Api::Protocol

// player/detail
struct ProfileDetailRequest : WEBAPI::WEBRequestBase {
    int64_t targetUsn = 0;
    FIELDS_OF(ProfileDetailRequest, WEBRequestBase, targetUsn)
};

namespace TAV::Vyr::Api::Protocol {
struct AccountDetailResponse : WEBAPI::WEBResponseBase {
    std::vector<seasonInfo> SeasonInfoList;
    std::optional<seasonInfo> BestSeasonInfo;
    std::string nickName;
    std::optional<AccountTitleInfo> accountTitleInfo;
    std::optional<::profileInfo> profileInfo;
    std::optional<PlayerAccount> playerAccount;
    std::vector<LobbyFighterInfo> LobbyFighterInfoList;
    FIELDS_OF(AccountDetailResponse, WEBResponseBase, SeasonInfoList, BestSeasonInfo, nickName, accountTitleInfo,
              profileInfo, playerAccount, LobbyFighterInfoList)
};

// player/ageLevelUpdate
struct AgeLevelUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, AgeLevel = 0;
    FIELDS_OF(AgeLevelUpdateRequest, WEBRequestBase, BattlePoint, AgeLevel)
};
} // namespace TAV::Vyr::Api::Protocol

// player/profileIconInfo
struct ProfileIconInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<profileIcon> profileIconList;
    FIELDS_OF(ProfileIconInfoResponse, WEBResponseBase, profileIconList)
};

// player/profileIconFrameInfo
struct ProfileIconFrameInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<profileIconFrame> profileIconFrameList;
    FIELDS_OF(ProfileIconFrameInfoResponse, WEBResponseBase, profileIconFrameList)
};

// player/profileInfoUpdate
struct ProfileInfoUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t iconIndex = 0, iconItemNo = 0, frameIndex = 0, frameItemNo = 0;
    FIELDS_OF(ProfileInfoUpdateRequest, WEBRequestBase, iconIndex, iconItemNo, frameIndex, frameItemNo)
};

struct ProfileInfoUpdateResponse : WEBAPI::WEBResponseBase {
    int32_t iconIndex = 0, iconItemNo = 0, frameIndex = 0, iconFrameItemNo = 0;
    FIELDS_OF(ProfileInfoUpdateResponse, WEBResponseBase, iconIndex, iconItemNo, frameIndex, iconFrameItemNo)
};

// player/profileCharacterSet
// Only functions of PlayerCalls that nothing calls yet use these, request and reply.
struct RepresentativeTeamDeckSetRequest : WEBAPI::WEBRequestBase {
    int32_t characterIndex = 0, characterIndex2 = 0, characterIndex3 = 0, teamDeck = 0;
    FIELDS_OF(RepresentativeTeamDeckSetRequest, WEBRequestBase, characterIndex, characterIndex2, characterIndex3,
              teamDeck)
};

struct RepresentativeTeamDeckSetResponse : WEBAPI::WEBResponseBase {
    int32_t characterIndex = 0, characterIndex2 = 0, characterIndex3 = 0;
    FIELDS_OF(RepresentativeTeamDeckSetResponse, WEBResponseBase, characterIndex, characterIndex2, characterIndex3)
};

// Also player/profileCharacterSet: the lobby's fighter, background, voice and music.
struct LobbyFighterRequest : WEBAPI::WEBRequestBase {
    int32_t Fighter = 0, FighterNo = 0, Bg = 0, BgNo = 0, Voice = 0, VoiceNo = 0, Bgm = 0, BgmNo = 0;
    FIELDS_OF(LobbyFighterRequest, WEBRequestBase, Fighter, FighterNo, Bg, BgNo, Voice, VoiceNo, Bgm, BgmNo)
};

struct LobbyFighterResponse : WEBAPI::WEBResponseBase {
    std::vector<LobbyFighterInfo> LobbyFighterInfoList;
    FIELDS_OF(LobbyFighterResponse, WEBResponseBase, LobbyFighterInfoList)
};

// player/actionPoint
struct ActionPointRequest : WEBAPI::WEBRequestBase {
    int32_t buyType = 0, itemIndex = 0, itemQty = 0;
    FIELDS_OF(ActionPointRequest, WEBRequestBase, buyType, itemIndex, itemQty)
};

struct ActionPointResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> accountMoney;
    std::optional<api::Item> remainItem;
    FIELDS_OF(ActionPointResponse, WEBResponseBase, accountMoney, remainItem)
};

namespace TAV::Vyr::Api::Protocol {
// Only functions of PlayerCalls that nothing calls yet use this.
struct BuyActivePointResponse : WEBAPI::WEBResponseBase {
    std::optional<Protocol::AccountMoney> AccountMoney;
    FIELDS_OF(BuyActivePointResponse, WEBResponseBase, AccountMoney)
};
} // namespace TAV::Vyr::Api::Protocol

// player/tutorialComplete
struct TutorialCompleteRequest : WEBAPI::WEBRequestBase {
    int32_t value = 0;
    FIELDS_OF(TutorialCompleteRequest, WEBRequestBase, value)
};

// player/blockInfo
// Only functions of PlayerCalls that nothing calls yet use these, request and reply.
struct BlockInfoWebRequest : WEBAPI::WEBRequestBase {
    int32_t modeType = 0, subIndex = 0;
    FIELDS_OF(BlockInfoWebRequest, WEBRequestBase, modeType, subIndex)
};

struct BlockInfoWebResponse : WEBAPI::WEBResponseBase {
    int64_t startTime = 0;
    int64_t endTime = 0; // ms since 1970
    FIELDS_OF(BlockInfoWebResponse, WEBResponseBase, startTime, endTime)
};

// player/commonLogUpdate
struct CommonlogUpdateRequest : WEBAPI::WEBRequestBase {
    std::string commonLog;
    FIELDS_OF(CommonlogUpdateRequest, WEBRequestBase, commonLog)
};

namespace TAV::Vyr::Api::Protocol {
// player/storageGet
struct PlayerStorageGetRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, Category = 0;
    FIELDS_OF(PlayerStorageGetRequest, WEBRequestBase, BattlePoint, Category)
};

struct PlayerStorageGetResponse : WEBAPI::WEBResponseBase {
    int32_t Category = 0, Version = 0;
    std::string Datas;
    int64_t UpdateTime = 0; // ms since 1970
    FIELDS_OF(PlayerStorageGetResponse, WEBResponseBase, Category, Version, Datas, UpdateTime)
};

// player/storageSet
struct PlayerStorageSetRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, Category = 0, Version = 0;
    std::string Datas;
    FIELDS_OF(PlayerStorageSetRequest, WEBRequestBase, BattlePoint, Category, Version, Datas)
};
} // namespace TAV::Vyr::Api::Protocol
