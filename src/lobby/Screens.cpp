// The screens that are reached from the lobby: their scenes, controllers and views. The match lobbies and the duel are
// scenes of their own, in modes/.
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "economy/controllers/Controller_ControllerItem.h"
#include "economy/controllers/Controller_ControllerItemInfo.h"
#include "economy/gacha/Controller_Gacha.h"
#include "economy/gacha/Controller_GachaFighter.h"
#include "economy/gacha/Controller_GachaResult.h"
#include "economy/inventory/Controller_Inventory.h"
#include "economy/shop/Controller_Shop.h"
#include "economy/wallet/Controller_BlackDiaExchange.h"
#include "economy/wallet/Scene_TokenExchange.h"
#include "lobby/achievements/Controller_Achievement.h"
#include "lobby/controls/Controller_ControlSetting.h"
#include "lobby/fighters/Controller_FighterList.h"
#include "lobby/fighters/Controller_SkillPreview.h"
#include "lobby/fighters/FighterInfoController.h"
#include "lobby/frame/SceneLobby_Screen.h"
#include "lobby/jewels/Controller_AccountJewel.h"
#include "lobby/mastery/Controller_FighterMastery.h"
#include "lobby/mastery/Controller_FighterMasteryBoard.h"
#include "lobby/post/Controller_PostBox.h"
#include "lobby/profile/Controller_Profile.h"
#include "lobby/ranking/Controller_Ranking.h"

static std::vector<LobbyScreen> Screens()
{
    return {
        // Fighters, their mastery and the account's jewels
        {SceneType::Lobby_FighterList,
         Make<Controller_FighterList>,
         {.views = {eUIType::V_Fighter_canvas},
          .title = "System.TopMenuText.CorvaneFighterList.Name",
          .help = Controller_FighterList::FIGHTERLIST_HELPINDEX,
          .firstHelp = {Controller_FighterList::FIGHTERLIST_HELPINDEX_ONESHOT, "FighterListWebViewOneShot"},
          .music = BGMFileType::Lobby_FighterList}},
        {SceneType::Lobby_CharacterInfo,
         Make<FighterInfoController>,
         {.views = {eUIType::V_FighterInfo_canvas},
          .title = "System.TopMenuText.CorvaneFighterInfo.Name",
          .help = FighterInfoController::FIGHTERINFO_HELPINDEX,
          .engineScene = "2.LobbyScene",
          .obeysBackMessage = false}},
        {SceneType::Lobby_SkillPreview,
         Make<Controller_SkillPreview>,
         {.views = {eUIType::V_SkillPreview_canvas}, .isInGame = true, .obeysBackMessage = false}},
        {SceneType::Lobby_FighterMastery,
         Make<Controller_FighterMastery>,
         {.views = {eUIType::V_FighterMastery_canvas}, .title = "Game.Mastery.Title", .obeysBackMessage = false}},
        {SceneType::Lobby_FighterMasteryBoard,
         Make<Controller_FighterMasteryBoard>,
         {.views = {eUIType::V_FighterMasteryBoard_canvas},
          .title = "System.TopMenuText.CorvaneMasteryBoard.Name",
          .obeysBackMessage = false}},
        {SceneType::Lobby_AccountJewel,
         Make<Controller_AccountJewel>,
         {.views = {eUIType::V_AccountJewel_canvas},
          .title = "System.TopMenuText.AccountJewel.Name",
          .help = Controller_AccountJewel::ACCOUNTJEWEL_HELPINDEX,
          .music = BGMFileType::Lobby_AccoutJewel}},

        // Profile, ranking and post
        {SceneType::Lobby_Profile,
         Make<Controller_Profile>,
         {.views = {eUIType::V_Profile_canvas},
          .title = "System.Corvane.TopMenu.Profile.Name",
          .help = Controller_Profile::PROFILE_HELPINDEX,
          .music = BGMFileType::Lobby_Profile,
          .engineScene = "2.LobbyScene"}},
        {SceneType::Lobby_Ranking,
         Make<Controller_Ranking>,
         {.views = {eUIType::V_Ranking_canvas},
          .title = "System.TopMenuText.Ranking.Name",
          .help = Controller_Ranking::RANKING_HELPINDEX,
          .firstHelp = {Controller_Ranking::RANKING_HELPINDEX_ONESHOT, "RankingWebviewOneshot"},
          .music = BGMFileType::Lobby_Ranking}},
        {SceneType::PostBox,
         Make<Controller_PostBox>,
         {.views = {eUIType::V_PostBox_canvas},
          .title = "System.TopMenuText.PostBox.Name",
          .help = Controller_PostBox::POSTBOX_HELPINDEX}},
        {SceneType::ControlSetting,
         Make<Controller_ControlSetting>,
         {.views = {eUIType::V_ControlSetting_canvas, eUIType::V_Controller_canvas}}},

        // Achievements
        {SceneType::Achievement,
         Make<Controller_Achievement>,
         {.views = {eUIType::V_Achievement_canvas},
          .title = "System.TopMenuText.Achievement.Name",
          .help = Controller_Achievement::ACHIEVEMENT_HELPINDEX,
          .music = BGMFileType::Lobby_Archivement}},

        // Shop
        {SceneType::Shop,
         Make<Controller_Shop>,
         {.views = {eUIType::V_Shop_canvas},
          .title = "System.TopMenuText.Shop.Name",
          .help = Controller_Shop::SHOP_HELPINDEX,
          .music = BGMFileType::Lobby_Shop,
          .engineScene = "2.LobbyScene"}},

        // Exchanges
        {SceneType::TokenExchange,
         Make<Scene_TokenExchange>,
         {.views = {eUIType::V_TokenExchange_canvas, eUIType::V_LinkWallet_canvas},
          .title = "System.CurrencyExchange_Button00.Name",
          .help = Scene_TokenExchange::EXCHANGE_HELPINDEX,
          .music = BGMFileType::Lobby_TokenExchange,
          .engineScene = "2.LobbyScene"}},
        {SceneType::Lobby_BlackDiaExchange,
         Make<Controller_BlackDiaExchange>,
         {.views = {eUIType::V_BlackDiaExchange_canvas},
          .title = "System.TopMenuText.BlackDiaExchange.Name",
          .help = 10012}},

        // Inventory and gacha
        {SceneType::Lobby_Gacha,
         Make<Controller_Gacha>,
         {.views = {eUIType::V_Gacha_canvas}, .title = "System.TopMenuText.Summons.Name", .help = 10007}},
        {SceneType::Lobby_GachaFighter,
         Make<Controller_GachaFighter>,
         {.views = {eUIType::V_GachaFighter_canvas, eUIType::P_GetFighterAction_canvas}}},
        {SceneType::Lobby_GachaResult, Make<Controller_GachaResult>, {.views = {eUIType::P_GachaResult_canvas}}},
        {SceneType::Lobby_Inventory,
         Make<Controller_Inventory>,
         {.views = {eUIType::V_Inventory_canvas},
          .title = "System.TopMenuText.CorvaneInventory.Name",
          .music = BGMFileType::Lobby_Inventory}},

        // Controllers
        {SceneType::Lobby_ControllerItem,
         Make<Controller_ControllerItem>,
         {.views = {eUIType::V_ControllerItem_canvas},
          .title = "System.TopMenuText.CorvaneControllerMain.Name",
          .help = Controller_ControllerItem::CONTROLLER_HELPINDEX,
          .firstHelp = {Controller_ControllerItem::CONTROLLER_HELPINDEX_ONESHOT, "ControllerWebviewOneshot"},
          .music = BGMFileType::Lobby_ControllerItem}},
        {SceneType::Lobby_ControllerItemInfo,
         Make<Controller_ControllerItemInfo>,
         {.views = {eUIType::V_ControllerItemInfo_canvas}, .title = "System.TopMenuText.CorvaneControllerInfo.Name"}},
    };
}

static const bool s_registersScreens = [] {
    for (const LobbyScreen& screen : Screens())
        SceneLobby_Screen::Register(screen);
    return true;
}();
