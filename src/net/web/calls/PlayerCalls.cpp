#include "net/web/calls/PlayerCalls.h"

#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/net.h"
#include "core/ids/scenes.h"
#include "core/text/Global.h"
#include "core/text/MonthName.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/CheatMessages.h"
#include "data/messages/LobbyMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/messages/SessionMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/StorageData.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/model/match/PenaltyManager.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/fighters/FighterMasteryManager.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/AccountJewelManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/purchase/AgeLimitController.h"
#include "economy/seasons/SeasonManager.h"
#include "lobby/account/AccountLevelController.h"
#include "lobby/account/UserNicknameController.h"
#include "lobby/profile/AccountTitleManager.h"
#include "lobby/profile/LobbyFighterManager.h"
#include "net/web/Post.h"
#include "net/web/ServerConfig.h"
#include "platform/AdvertisingIdentifier.h"
#include "platform/MarketingSDK.h"

namespace {
void TakeProfileEquipment(const api::AccountProfileResponse& reply)
{
    ControllerJewelManager::Instance()->SetControllerJewelDatas(
        ReplyAppliers::TakeControllerJewelDatas(reply.controllerJewelList));
    ControllerItemManager* controllers = ControllerItemManager::Instance();
    controllers->SetControllerItemDatas(ReplyAppliers::TakeControllerItemDatas(reply.controllerList),
                                        /*checkLevelUp=*/true);
    controllers->UpdateEquipControllerItemData();
    controllers->SetMysetryBoxDatas(ReplyAppliers::TakeMysteryBoxDatas(reply.mysteryBoxList));
    ControllerBoxManager::Instance()->SetControllerBoxDatas(
        ReplyAppliers::TakeControllerBoxDatas(reply.controllerBoxList));
}

void TakeProfileMastery(const api::AccountProfileResponse& reply)
{
    FighterMasteryManager::SetProfileData(reply.masteryInfoList);
    AccountJewelManager::Instance()->SetAccountJewelInfo(reply.accountJewelInfo);
    AccountJewelManager::Instance()->CheckOpenAccountJewel(reply.totalMasteryLevel);
}

void TakeProfileAppliedLook(const api::AccountProfileResponse& reply)
{
    if (const auto& look = reply.profileInfo)
        MyInfo::Instance()->SetAccountIconInfo(look->iconIndex, look->iconItemNo, look->iconFrameIndex,
                                               look->iconFrameItemNo);
    else
        MyInfo::Instance()->SetDefaultAccountIconInfo();
    if (reply.AccountTitleInfo)
        AccountTitleManager::Instance()->SetApplyData(*reply.AccountTitleInfo);
}

void TakeProfileCosmetics(const api::AccountProfileResponse& reply)
{
    LobbyFighterManager::UpdateData(reply.LobbyFighterInfoList);
    AccountIconManager::Instance()->UpdateData(reply.profileIconList, DataRefreshType::Update);
    AccountIconManager::Instance()->UpdateData(reply.profileIconFrameList, DataRefreshType::Update);
    AccountTitleManager::Instance()->UpdateAccountTitleList(reply.accountTitleList, DataRefreshType::Update);
    AccountTitleManager::Instance()->UpdateAccountTitleBGList(reply.accountTitleBGList, DataRefreshType::Update);
}

// An absent record of the lobby reply counts as one of zeros.
void TakeSeasons(const api::LobbyResponse& reply)
{
    SeasonManager::SetSeason(reply.season.value_or(api::CorvaneSeason{}));
    SeasonManager::SetSeasonInfo(reply.seasonInfo.value_or(api::CorvaneSeasonInfo{}), reply.consecutivelyWinValue);
    SeasonManager::SetPrevSeasonInfo(reply.beforeSeasonInfo.value_or(api::CorvaneSeasonInfo{}));

    // The server tells it once, and the player may have left the lobby before he is told.
    SeasonManager::SetChangeSeasonFlag(reply.seasonChange == 1 || SeasonManager::IsChangeSeason());
}

void Parse_PlayerLobby(const api::LobbyResponse& reply)
{
    GameDefine::UpdateServerTime(reply.serverTime);
    ReplyAppliers::TakeAndSetReddotList(reply.RedDotList);
    ReplyAppliers::TakeNotice(reply.NoticeList);
    TakeSeasons(reply);

    const DateTime penaltyEnd = DateTimeExts::ToDateTime(reply.dodgePenaltyTime);
    const bool hasPenalty = reply.dodgePenaltyTime >= 1 && !DateTimeExts::IsTimePassed(penaltyEnd);
    PenaltyManager::SetPenaltyData(penaltyEnd, hasPenalty ? PenaltyType::Dodge : PenaltyType::None);
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
}

std::map<std::string, int32_t> Parse_PlayerCdnVersion(const api::CdnVersionResponse& reply)
{
    std::map<std::string, int32_t> versions;
    for (auto [name, text] : reply.VersionList) {
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        if (int32_t version = 0; Ombrine::Global::TryParseInt(text, version))
            versions[name] = version;
    }
    return versions;
}

GameData::StorageData TakePlayerStorageGet(const api::PlayerStorageGetResponse& reply)
{
    return {static_cast<PlayerStorageType>(reply.Category), reply.Version, reply.Datas,
            DateTimeExts::ToDateTime(reply.UpdateTime)};
}

void EscapeCurrentScene()
{
    if (SceneBase* scene = SceneManager::currentScene())
        scene->EscapeEvent();
}

void Parse_BlockInfo(const BlockInfoWebResponse& reply)
{
    if (!UIManager::Instance)
        return;
    const DateTime end = DateTimeExts::ToDeviceTime(DateTimeExts::ToDateTime(reply.endTime));
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Abusing.Message01.Name"),
                                       FormatTag("System.Abusing.Message02.Name", end.Year(), end.Month(), end.Day(),
                                                 end.Hour(), end.Minute(), MonthName(end.Month())),
                                       SystemMsgType::Type_OKONLY, EscapeCurrentScene, nullptr);
}

void Parse_CharacterTeamDeckUpdate(const RepresentativeTeamDeckSetResponse& reply)
{
    MyInfo::Account()->SetProfileCharacterIndex(reply.characterIndex);
    MyInfo::Instance()->AddOrUpdateTeamDeck(ReplyAppliers::TakeTeamDeck(
        {reply.characterIndex, reply.characterIndex2, reply.characterIndex3}, TeamDeckType::RepresentativeTeamDeck));
}

void ParseProfileIconInfo(const ProfileIconInfoResponse& reply)
{
    AccountIconManager::Instance()->UpdateData(reply.profileIconList, DataRefreshType::Update);
}

void ParseProfileIconFrameInfo(const ProfileIconFrameInfoResponse& reply)
{
    AccountIconManager::Instance()->UpdateData(reply.profileIconFrameList, DataRefreshType::Update);
}

void ParseProfileInfoUpdate(const ProfileInfoUpdateResponse& reply)
{
    MyInfo::Instance()->SetAccountIconInfo(reply.iconIndex, reply.iconItemNo, reply.frameIndex, reply.iconFrameItemNo);
}

// Returns the points before the refill. A renewal may have changed them since the request was sent.
int32_t ParseActionPoint(const ActionPointResponse& reply)
{
    const int32_t pointsBefore = CurrencyManager::Instance()->AP();
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
    MyInfo::ItemInventory()->SetItem(reply.remainItem);
    return pointsBefore;
}
} // namespace

static WebCall PostProfileRequest(WebResponseCallback callback, WebOptions options)
{
    const api::AccountProfileRequest request{.Os = MyInfo::Account()->OS,
                                             .AppVersion = ServerConfig::AppVersion(),
                                             .Adid = AdvertisingIdentifier::GetADID(),
                                             .Lang = LanguageManager::ELanguage(),
                                             .LocaleCode = LanguageManager::ELanguage()};
    return Post("player/profile", request, std::move(callback), std::move(options));
}

WebCall PlayerCalls::Send_PlayerProfile(Then<> then)
{
    MarketingSDK::SendAppEvent(MarketingSDK::Event::login);

    // Even a bare profile brings the fighters, whom everybody has.
    return PostProfileRequest(Apply(Parse_PlayerProfile, std::move(then), BareReplies::Parse), {});
}

WebCall PlayerCalls::RefreshProfile()
{
    return PostProfileRequest(Apply(Parse_PlayerProfile, Then<>()), {.showIndicator = false});
}

WebCall PlayerCalls::Send_PlayerLobby(Then<const api::LobbyResponse&> then)
{
    // A bare reply tells that there are no seasons, and the lobby needn't ask again.
    return Post("player/lobby", BareRequest{}, Apply(Parse_PlayerLobby, std::move(then), BareReplies::Parse));
}

WebCall PlayerCalls::Send_PlayerNickNameSet(std::string nickname, bool isFree,
                                            Then<const api::AccountNickNameSetResponse&> then)
{
    const auto rename = [nickname](const api::AccountNickNameSetResponse& reply) {
        MyInfo::Account()->Nickname = nickname;
        ReplyAppliers::TakeAccountMoney(reply.accountMoney);
        MyInfo::ItemInventory()->SetItem(reply.remainItem);
        int32_t& changes = UserNicknameController::Instance()->NickNameFreeCount;
        changes += changes < INT32_MAX;
    };
    return Post("player/nickNameSet", api::AccountNickNameSetRequest{.nickName = nickname, .useFreeCount = isFree},
                ApplySilently(rename, std::move(then)));
}

WebCall PlayerCalls::Send_PlayerDetail(int64_t targetUsn, Then<const api::AccountDetailResponse&> then)
{
    return Post("player/detail", ProfileDetailRequest{.targetUsn = targetUsn}, HandOver(std::move(then)));
}

WebCall PlayerCalls::Send_PlayerAgeLevelUpdate(int32_t ageLevel, Then<> then)
{
    return Post("player/ageLevelUpdate", api::AgeLevelUpdateRequest{.AgeLevel = ageLevel}, OnSuccess(std::move(then)));
}

WebCall PlayerCalls::Send_PlayerCdnVersion(Then<std::map<std::string, int32_t>> then)
{
    return Post("player/cdnVersion", BareRequest{}, Apply(Parse_PlayerCdnVersion, std::move(then)));
}

WebCall PlayerCalls::Send_PlayerStorageGet(PlayerStorageType type, Then<const GameData::StorageData&> then)
{
    const auto receive = [then = std::move(then)](const api::PlayerStorageGetResponse& reply) {
        if (reply.ResultCode == 0 && !reply.IsBare())
            then(TakePlayerStorageGet(reply));
    };
    return Post("player/storageGet", api::PlayerStorageGetRequest{.Category = static_cast<int32_t>(type)},
                OnAnyReply<api::PlayerStorageGetResponse>(receive), {.showRetryPopup = false});
}

WebCall PlayerCalls::SendPlayerStorageGetWithRetry(PlayerStorageType type, Then<const GameData::StorageData&> then)
{
    return Post("player/storageGet", api::PlayerStorageGetRequest{.Category = static_cast<int32_t>(type)},
                Apply(TakePlayerStorageGet, std::move(then)));
}

WebCall PlayerCalls::Send_PlayerStorageSet(PlayerStorageType type, std::string text, Then<> then)
{
    const bool isLayout = type == PlayerStorageType::ControlSetting || type == PlayerStorageType::ControlSetting_PC;
    const api::PlayerStorageSetRequest request{.Category = static_cast<int32_t>(type),
                                               .Version = isLayout ? ControlSettingStorage::StorageVersion : 1,
                                               .Datas = std::move(text)};
    return Post("player/storageSet", request, OnSuccess(std::move(then)));
}

WebCall PlayerCalls::Send_PlayerStorageSet(PlayerStorageType type, int32_t value, Then<> then)
{
    return Send_PlayerStorageSet(type, std::to_string(value), std::move(then));
}

WebCall PlayerCalls::Send_CommonLogUpdate(std::string commonLog)
{
    return Post("player/commonLogUpdate", CommonlogUpdateRequest{.commonLog = std::move(commonLog)}, {},
                {.showIndicator = false, .showRetryPopup = false});
}

WebCall PlayerCalls::SendProfileIconInfo(Then<> then)
{
    return Post("player/profileIconInfo", BareRequest{}, Apply(ParseProfileIconInfo, std::move(then)));
}

WebCall PlayerCalls::SendProfileIconFrameInfo(Then<> then)
{
    return Post("player/profileIconFrameInfo", BareRequest{}, Apply(ParseProfileIconFrameInfo, std::move(then)));
}

WebCall PlayerCalls::SendProfileInfoUpdate(const profileInfo& look, Then<> then)
{
    const ProfileInfoUpdateRequest request{.iconIndex = look.iconIndex,
                                           .iconItemNo = look.iconItemNo,
                                           .frameIndex = look.iconFrameIndex,
                                           .frameItemNo = look.iconFrameItemNo};
    return Post("player/profileInfoUpdate", request, Apply(ParseProfileInfoUpdate, std::move(then)));
}

WebCall PlayerCalls::SendActionPoint(int32_t buyType, int32_t itemIndex, int32_t itemQty, Then<int32_t> then)
{
    return Post("player/actionPoint",
                ActionPointRequest{.buyType = buyType, .itemIndex = itemIndex, .itemQty = itemQty},
                Apply(ParseActionPoint, std::move(then)));
}

WebCall PlayerCalls::SendAccountDeleting(bool isRegister, std::string accessToken, std::string playerId,
                                         Then<const PlayerWithdrawResponse&> then)
{
    const PlayerWithdrawRequest request{
        .type = isRegister ? 1 : 2, .accessToken = std::move(accessToken), .playerId = std::move(playerId)};
    return Post("player/withdraw", request, OnAnyReply<PlayerWithdrawResponse>(std::move(then)));
}

WebCall PlayerCalls::SendTutorialComplete(int32_t step)
{
    return Post("player/tutorialComplete", TutorialCompleteRequest{.value = step});
}

void PlayerCalls::Parse_PlayerProfile(const api::AccountProfileResponse& reply)
{
    ReplyAppliers::TakeProfileCharacter(reply.ProfileCharacter);
    ReplyAppliers::TakePlayerAccount(reply.PlayerAccount);
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    MyInfo::Account()->SetLoginCount(reply.AccumulateLogin);
    UserNicknameController::Instance()->NickNameFreeCount = reply.nickNameFreeCount;
    ReplyAppliers::RefreshCharactersFirstTime();
    if (reply.UserType)
        MyInfo::Account()->SetUserType(static_cast<ProfileUserType>(reply.UserType->UserType));
    TakeProfileEquipment(reply);
    TakeProfileMastery(reply);
    for (const api::Item& item : reply.itemList)
        MyInfo::ItemInventory()->FirstAddItem(item);
    TakeProfileAppliedLook(reply);
    AgeLimitController::Instance()->UpdateAgeLevel(reply.AgeInfo);
    TakeProfileCosmetics(reply);
    ReplyAppliers::TakeTutorial(reply.tutorial);
}

// --- Nothing calls these yet ---

WebCall PlayerCalls::Send_PlayerProfileMessageUpdate(std::string message, Then<> then)
{
    return Post("player/profileMessageUpdate", api::AccountProfileMessageUpdateRequest{.Message = std::move(message)},
                OnSuccess(std::move(then)));
}

WebCall PlayerCalls::Send_BlockInfo(int32_t modeType, int32_t subIndex)
{
    return Post("player/blockInfo", BlockInfoWebRequest{.modeType = modeType, .subIndex = subIndex},
                OnReply<BlockInfoWebResponse>(Parse_BlockInfo));
}

WebCall PlayerCalls::Send_RepresentativeTeamDeckSet(std::array<int32_t, 3> fighters, Then<> then)
{
    const RepresentativeTeamDeckSetRequest request{.characterIndex = fighters[0],
                                                   .characterIndex2 = fighters[1],
                                                   .characterIndex3 = fighters[2],
                                                   .teamDeck =
                                                       static_cast<int32_t>(TeamDeckType::RepresentativeTeamDeck)};
    return Post("player/profileCharacterSet", request, Apply(Parse_CharacterTeamDeckUpdate, std::move(then)));
}

WebCall PlayerCalls::Send_TestGetCheat(int32_t cheatType, int32_t index, int32_t value, int32_t subValue,
                                       Then<const api::AccountProfileResponse&> then)
{
    api::TestGetCheatRequest request;
    request.CheatType = cheatType;
    request.IndexString = std::to_string(index);
    request.Value = value;
    request.SubValue = subValue;
    return Send_Cheat(request, std::move(then));
}

WebCall PlayerCalls::Send_Cheat(const api::TestGetCheatRequest& request, Then<const api::AccountProfileResponse&> then)
{
    return Post("test/getCheat", request, HandOver(std::move(then)));
}

void PlayerCalls::Parse_PlayerBuyActivePoint(const api::BuyActivePointResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
}

void PlayerCalls::Parse_CheatCurrencyRefresh(const api::AccountProfileResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
}

void PlayerCalls::Parse_CheatAccountRefresh(const api::AccountProfileResponse& reply)
{
    ReplyAppliers::TakePlayerAccount(reply.PlayerAccount);
}

void PlayerCalls::Parse_PlayerProfile_Cheat(const api::AccountProfileResponse& reply)
{
    const int32_t previousExp = MyInfo::Account()->Exp;
    ReplyAppliers::TakeProfileCharacter(reply.ProfileCharacter);
    ReplyAppliers::TakePlayerAccount(reply.PlayerAccount);
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ReplyAppliers::RefreshCharactersFirstTime();
    TakeProfileMastery(reply);
    ReplyAppliers::TakeItemList(reply.itemList);
    AccountLevelController::Instance()->SetExp(previousExp, MyInfo::Account()->Exp);
    AccountLevelController::Instance()->OpenLevelUpPopup({});
}
