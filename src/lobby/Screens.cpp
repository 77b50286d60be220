#include "economy/controllers/Controller_ControllerItem.h"
#include "economy/controllers/Controller_ControllerItemInfo.h"
#include "economy/wallet/Controller_BlackDiaExchange.h"
#include "economy/wallet/Scene_TokenExchange.h"
#include "lobby/achievements/Controller_Achievement.h"
#include "lobby/controls/Controller_ControlSetting.h"
#include "lobby/frame/SceneLobby_Screen.h"
#include "lobby/post/Controller_PostBox.h"
#include "lobby/profile/Controller_Profile.h"
#include "lobby/ranking/Controller_Ranking.h"

// Every screen that is reached from the lobby.
static std::vector<LobbyScreen> Screens()
{
    return {
        // Fighters, their mastery and the account's jewels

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
