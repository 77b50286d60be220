// The rules of the calls that start the game and keep the lobby current.
#include "core/io/BinaryUtil.h"
#include "core/text/Format.h"
#include "data/messages/BattleMessages.h"
#include "data/messages/LobbyMessages.h"
#include "data/messages/PlayerMessages.h"
#include "servers/Backend.h"
#include "servers/web/DodgePenalty.h"
#include "servers/web/Points.h"
#include "servers/web/Seasons.h"
#include "servers/web/WebRule.h"
#include "servers/web/rules/AchievementRules.h"
#include "servers/web/rules/ControllerRules.h"
#include "servers/web/rules/InventoryRules.h"
#include "servers/web/rules/PostRules.h"
#include "servers/web/rules/ShopRules.h"

namespace servers::player_rules {
// A text that the client has stored under a category.
struct StoredText {
    int32_t version = 0;
    std::string text;
    int64_t updateTime = 0;
    FIELDS(StoredText, version, text, updateTime)
};

std::string StorageName(int32_t category)
{
    return fmt::format("storage {}", category);
}

// The client reads the fighters' stamina from any reply, so no message of its own lists it.
template <class Reply>
struct StaminaReply : Reply {
    std::vector<FighterFatigueInfo> CharacterFatigueList;
    FIELDS_OF(StaminaReply, Reply, CharacterFatigueList)
};

StaminaReply<api::AccountProfileResponse> Profile(Call& call, const api::AccountProfileRequest& request)
{
    call.account.language = request.Lang;
    controller_rules::ShortenWaits(call);
    controller_rules::SettleLevelUps(call);
    const Account& account = call.account;
    return {{.ProfileCharacter = api::ProfileCharacter{.CharacterIndex = 1},
             .PlayerAccount = api::PlayerAccount{account.usn, ReportedExp(call.tables, account.exp)},
             .AccountMoney = account.money,
             .AgeInfo = StatedAge(account),
             .AccumulateLogin = account.loginCount,
             .profileInfo = account.look,
             .profileIconList = account.icons,
             .profileIconFrameList = account.frames,
             .accountTitleList = account.titles,
             .accountTitleBGList = account.titleBackgrounds,
             .controllerList = account.controllers,
             .mysteryBoxList = KnownMysteryBoxes(call),
             .controllerBoxList = account.controllerBoxes,
             .controllerJewelList = account.jewels,
             .masteryInfoList = account.mastery,
             .itemList = account.items,
             .accountJewelInfo = account.accountJewel,
             .totalMasteryLevel = account.TotalMasteryLevel(),
             .nickNameFreeCount = account.nicknameChanges,
             .AccountTitleInfo = account.title,
             .LobbyFighterInfoList = account.lobbyCosmetics,
             .tutorial = account.tutorial},
            ReportStamina(call)};
}

// Announces each season once.
std::vector<api::SimplicityNotice> News(Call& call)
{
    const int32_t season = call.account.season.season;
    if (std::exchange(call.account.announcedSeason, season) == season)
        return {};
    Json textByLanguage;
    for (const auto& [language, texts] : call.backend.Content().serverTexts)
        textByLanguage[language] =
            core::FillIn(texts.at("Server.Season"), {season}, core::NumberSeparators::Of(language)).value();
    return {{.Order = 1, .Message = Ombrine::BinaryUtil::ToBase64(textByLanguage.dump())}};
}

StaminaReply<api::LobbyResponse> Lobby(Call& call)
{
    Account& account = call.account;
    account.lastKnownSerial = account.lastSeenSerial;
    const auto& past = account.pastSeasons;
    return {{.NoticeList = News(call),
             .RedDotList = {{"isMasteryReward", HasMasteryEventReward(call) ? "True" : "False"},
                            {"isNewPostGet", HasNewPost(call) ? "True" : "False"}},
             .serverTime = call.now,
             .season = CurrentSeason(call),
             .seasonInfo = account.season,
             .beforeSeasonInfo = past.empty() ? std::nullopt : std::optional(past.front()),
             .accountMoney = account.money,
             .dodgePenaltyTime = DodgePenalty::EndFor(account, call.now),
             .seasonChange = std::exchange(account.isSeasonResultNew, false),
             .consecutivelyWinValue = account.season.recentWinCount},
            ReportStamina(call)};
}

StaminaReply<api::RenewResponse> Renew(Call& call)
{
    StaminaReply<api::RenewResponse> reply{{}, ReportStamina(call)};
    reply.ServerTime = call.now;
    reply.accountMoney = call.account.money;
    return reply;
}

api::DailyRenewResponse DailyRenew(Call& call)
{
    return {.AccountMoney = call.account.money, .AccumulateLogin = ++call.account.loginCount};
}

api::PlayerStorageGetResponse StorageGet(Call& call, const api::PlayerStorageGetRequest& request)
{
    const auto stored = call.account.Load<StoredText>(StorageName(request.Category));
    return {
        .Category = request.Category, .Version = stored.version, .Datas = stored.text, .UpdateTime = stored.updateTime};
}

BareReply StorageSet(Call& call, const api::PlayerStorageSetRequest& request)
{
    call.account.Store(StorageName(request.Category), StoredText{request.Version, request.Datas, call.now});
    return {};
}

ProfileIconInfoResponse Icons(Call& call)
{
    return {.profileIconList = call.account.icons};
}

ProfileIconFrameInfoResponse Frames(Call& call)
{
    return {.profileIconFrameList = call.account.frames};
}

ProfileInfoUpdateResponse ChooseIcon(Call& call, const ProfileInfoUpdateRequest& request)
{
    call.account.look = {request.iconIndex, request.iconItemNo, request.frameIndex, request.frameItemNo};
    return {.iconIndex = request.iconIndex,
            .iconItemNo = request.iconItemNo,
            .frameIndex = request.frameIndex,
            .iconFrameItemNo = request.frameItemNo};
}

BareReply CompleteTutorial(Call& call, const TutorialCompleteRequest& request)
{
    call.account.tutorial = request.value;
    return {};
}

SingleMatchReadResponse MatchRecord(Call& call)
{
    return {.AccountMoney = call.account.money};
}

const bool s_registered = AddWebRules({
    {"player/profile", Profile},
    {"player/lobby", Lobby},
    {"player/renew", Renew},
    {"player/dailyRenew", DailyRenew},
    {"player/storageGet", StorageGet},
    {"player/storageSet", StorageSet},
    {"player/profileIconInfo", Icons},
    {"player/profileIconFrameInfo", Frames},
    {"player/profileInfoUpdate", ChooseIcon},
    {"player/tutorialComplete", CompleteTutorial},
    {"battle/battleSingleBattleRead", MatchRecord},
    {"battle/battleTeamBattleRead", MatchRecord},
});
} // namespace servers::player_rules
