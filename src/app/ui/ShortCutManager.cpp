#include "app/ui/ShortCutManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "assets/DownloadManager.h"
#include "battle/ui/options/OptionSettingController.h"
#include "core/ids/account.h"
#include "core/ids/lobby.h"
#include "core/ids/messages.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementData.h"
#include "data/model/achievements/AchievementGroupData.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/rewards/ShortCutData.h"
#include "data/tables/fighters/AccountJewelLevelTable.h"
#include "data/tables/system/ConfigTable.h"
#include "data/tables/system/InvisibleTable.h"
#include "economy/controllers/ControllerItemShortcut.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/inventory/InventoryShortcut.h"
#include "economy/jewels/AccountJewelManager.h"
#include "economy/purchase/AgeLimitController.h"
#include "economy/purchase/VyrIAPManager.h"
#include "economy/shop/ShopManager.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/base/Reset.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/SceneParamAchievement.h"
#include "lobby/fighters/CharacterInfoShortcut.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/mastery/SceneLobby_FighterMastery.h"
#include "lobby/mastery/SceneLobby_FighterMasteryBoard.h"
#include "lobby/mastery/UIPopup_FighterMasteryOpenNoti.h"
#include "lobby/post/PostBoxController.h"
#include "lobby/profile/ProfileShortcut.h"
#include "modes/matching/MatchingController.h"
#include "sdk/views/ExternalViews.h"

namespace shortcuts {
using Views = Ombrine::ExternalViews;

// Whether the coupon page has reported a reward since it was last opened.
static bool bCouponRewarded = false;
static const bool s_resets = OnReset([] { bCouponRewarded = false; });

static void GoTo(SceneType scene, SceneParamPtr argument = nullptr)
{
    SceneManager::ChangeCurrentScene(scene, false, LoadingTipType::None, std::move(argument));
}

static void GoToLobby()
{
    if (SceneManager::IsCurrentScene(SceneType::Lobby))
        UIManager::Instance->BringToTop();
    else
        GoTo(SceneType::Lobby);
}

static void GoToFighters()
{
    if (!SceneManager::IsCurrentScene(SceneType::Lobby_FighterList))
        return GoTo(SceneType::Lobby_FighterList);
    UIManager::Instance->BringToTop();
    SceneManager::UpdateCurrentScene(SceneType::Lobby_FighterList);
}

static void GoToAchievements(AchievementCategory category, int32_t group, int32_t achievement)
{
    if (SceneManager::IsInGameSceneCurrent())
        return;
    const auto target = std::make_shared<SceneParamAchievement>(category, group, achievement);
    if (!SceneManager::IsCurrentScene(SceneType::Achievement))
        return GoTo(SceneType::Achievement, target);
    UIManager::Instance->BringToTop();
    SceneManager::UpdateCurrentScene(SceneType::Achievement, false, LoadingTipType::None, target);
}

static void GoToAchievementCategory(int32_t category)
{
    GoToAchievements(category < 1 ? AchievementManager::Instance()->DefaultCategory() : AchievementCategory{category},
                     0, 0);
}

static void GoToAchievementGroup(int32_t index)
{
    if (const auto group = AchievementManager::Instance()->GetGroupDataByIndex(index))
        GoToAchievements(group->Category(), group->Index(), 0);
}

static void GoToAchievement(int32_t index)
{
    const auto achievement = AchievementManager::Instance()->GetDataByIndex(index);
    if (achievement && achievement->GroupData)
        GoToAchievements(achievement->GroupData->Category(), achievement->GroupData->Index(), achievement->Index());
}

static void ExplainClosedMastery(const CharacterData::Character& card)
{
    if (SceneManager::IsCurrentScene(SceneType::Lobby_CharacterInfo))
        UIPopup_FighterMasteryOpenNoti::Open(card.MasteryData,
                                             FormatTag("System.Mastery_TotalLv1.Name", card.ShortName()));
    else
        CharacterInfoShortcut::ShortCut({ShortCutType::FighterStatus, card.CharacterCardIndex()});
}

static void GoToMastery(const GameData::ShortCutData& target)
{
    using BoardParam = SceneLobby_FighterMasteryBoard::FighterMasteryBoardParam;
    const auto card = MyInfo::CharacterCardManager()->FindCharacterCard(target.SubIndex());
    if (!card)
        return;
    if (!card->MasteryData || !card->MasteryData->IsOpen)
        ExplainClosedMastery(*card);
    else if (target.Type() == ShortCutType::FighterMastery)
        GoTo(SceneType::Lobby_FighterMastery, std::make_shared<SceneLobby_FighterMastery::FighterMasteryParam>(card));
    else
        GoTo(SceneType::Lobby_FighterMasteryBoard, std::make_shared<BoardParam>(card, AccountTierGrade::Bronze));
}

static void GoToAccountJewel()
{
    if (AccountJewelManager::Instance()->IsOpenAccountJewel)
        return GoTo(SceneType::Lobby_AccountJewel);
    const int32_t level = TableData::AccountJewelLevelTable::GetUnlockMainJewelMasteryLevel(0);
    UIManager::Instance->OpenSystemTimeNotice(FormatTag("System.ContentsUnlock_Type01_long.Name", level), 2);
}

static void GoToGacha()
{
    if (MatchingController::Matching())
        MatchingController::ShowUnableMenuOnMatching();
    else
        GoTo(SceneType::Lobby_Gacha);
}

static void GoToBlackDiaExchange()
{
    DateTime openTime;
    DateTime calcTime;
    DateTime closeTime;
    DateTime nextOpenTime;
    const auto status = ShopManager::GetBlackDiaSchedule(openTime, calcTime, closeTime, nextOpenTime);
    if (status == ShopManager::ScheduleStatus::Opened)
        return GoTo(SceneType::Lobby_BlackDiaExchange);
    const std::string_view tag = status == ShopManager::ScheduleStatus::Calc
                                     ? "System.Corvane.CurrencyExchange.TimeNotice.Closed.03.Name"
                                     : "System.Corvane.CurrencyExchange.TimeNotice.Closed.01.Name";
    UIManager::Instance->OpenSystemTimeNotice(FormatTag(tag), 2, [] {
        if (!SceneManager::IsCurrentScene(SceneType::Lobby))
            GoTo(SceneType::Lobby);
    });
}

static void OpenNotices()
{
    DownloadManager::Instance()->CheckTableVersion(
        [] { Views::VQSNoticeView(Views::NoticeLocationId::INGAME, {}, AskedBy::Player); });
}

static void FetchCouponRewards()
{
    MyInfo::IAPManager()->RequestVerifyRM([](bool isVerified) {
        if (!isVerified)
            return;
        NewMarkManager::Instance()->Register(NewMarkUIType::Post, true);
        UIManager::Instance->ShowSystemMsg({.title = StringDefine::SystemWarning02(),
                                            .text = FormatTag("System.ErrorMessage.DescCompleteReward.Name"),
                                            .duration = 3});
    });
}

static void Jump(const GameData::ShortCutData& target)
{
    switch (target.Type()) {
    case ShortCutType::Lobby: return GoToLobby();
    case ShortCutType::Forum: return Views::VQSForumView();
    case ShortCutType::Porfile: return GoTo(SceneType::Lobby_Profile);
    case ShortCutType::PostBox: return PostBoxController::OpenPostBox();
    case ShortCutType::AchievementCategory: return GoToAchievementCategory(target.SubIndex());
    case ShortCutType::AchievementGroup: return GoToAchievementGroup(target.SubIndex());
    case ShortCutType::Achievement: return GoToAchievement(target.SubIndex());
    case ShortCutType::Fighter: return GoToFighters();
    case ShortCutType::FighterStatus:
    case ShortCutType::FighterSkill:
    case ShortCutType::FighterProfile: return CharacterInfoShortcut::ShortCut(target);
    case ShortCutType::Profile:
    case ShortCutType::ProfileBattleHistory:
    case ShortCutType::ProfileStatistics:
    case ShortCutType::ProfileSeason:
    case ShortCutType::ProfileEmoticon:
    case ShortCutType::PorfileRepFighter:
    case ShortCutType::ProfileNickName:
    case ShortCutType::ProfileIcon: return ProfileShortcut::ShortCut(target);
    case ShortCutType::Shop: return ShopManager::Instance()->OpenShopView(target.SubIndex());
    case ShortCutType::InGameNoticeView: return OpenNotices();
    case ShortCutType::Inventory: return InventoryShortcut::ShortCut(target);
    case ShortCutType::FighterMastery:
    case ShortCutType::FighterMasteryBoard: return GoToMastery(target);
    case ShortCutType::AccountJewel: return GoToAccountJewel();
    case ShortCutType::OptionSetting: return OptionSettingController::OpenPopup();
    case ShortCutType::Support: return UIManager::OpenPopupUIAsync(eUIType::P_Support_canvas);
    case ShortCutType::Gacha: return GoToGacha();
    case ShortCutType::Community: return ShortCutManager::Event_Community();
    case ShortCutType::MachineChange: return UIManager::OpenPopupUIAsync(eUIType::P_SignInChannelMenu_canvas);
    case ShortCutType::Coupon: return ShortCutManager::Event_Coupon();
    case ShortCutType::Ranking: return GoTo(SceneType::Lobby_Ranking);
    case ShortCutType::TokenExchange: return QuilvexController::Instance()->GoTokenExchange();
    case ShortCutType::BlackDiaExchange: return GoToBlackDiaExchange();
    case ShortCutType::ControllerItem: return ControllerItemShortcut::ShortCut(target);
    case ShortCutType::ControlSetting: return GoTo(SceneType::ControlSetting);
    case ShortCutType::FAQ: return Views::VQSCustomerSupportView(Views::CustomerSupportLocationId::FAQ);
    case ShortCutType::TermsOfService:
        return Views::CommonWebView(GameDefine::TermsOfServiceURL(), {}, AskedBy::Player);
    case ShortCutType::PrivacyPolicy: return Views::CommonWebView(GameDefine::PrivacyPolicyURL(), {}, AskedBy::Player);
    case ShortCutType::GameGuide: return Views::VQSGameGuideMainView();
    case ShortCutType::OperationPolicy:
        return Views::CommonWebView(GameDefine::operationalPolicyUrl, {}, AskedBy::Player);
    case ShortCutType::AgeBuyLimit: return AgeLimitController::Instance()->OpenAgeBuyLimitPopup();
    case ShortCutType::OwnCurrency: return UIManager::OpenPopupUIAsync(eUIType::P_PossesionCash_canvas);
    default: return;
    }
}
} // namespace shortcuts

void ShortCutManager::ShortCut(const GameData::ShortCutData& target)
{
    if (target.Type() == ShortCutType::None || TableData::InvisibleTable::IsBlockShortCut(target.Type()))
        return;
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage_UI::SaveScene);
    shortcuts::Jump(target);
}

void ShortCutManager::ShortCut(ShortCutType type, int32_t subIndex)
{
    ShortCut(GameData::ShortCutData(type, subIndex));
}

void ShortCutManager::Event_Community()
{
    if (TableData::ConfigTable::BlockFunctionCommunity())
        UIManager::Instance->OpenSystemTimeNotice(StringDefine::NoticeBlock(), 3);
}

void ShortCutManager::Event_Coupon()
{
    using State = VelquorS::WebView::UIViewState;
    Ombrine::ExternalViews::VQSCouponView([](State state, int32_t, const auto&, const auto&) {
        if (state == State::OPENED || state == State::REWARDED)
            shortcuts::bCouponRewarded = state == State::REWARDED;
        else if (shortcuts::bCouponRewarded)
            shortcuts::FetchCouponRewards();
    });
}
