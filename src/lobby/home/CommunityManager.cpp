#include "lobby/home/CommunityManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/LobbyServerPacketHandler.h"

namespace community {
using SceneMessage = TelegramMessage::Scene;
using UIMessage = TelegramMessage::UI;

void Game_Championship_Ping(const c2s::Response::SN_Ping_Latency& ping, int32_t& lastLatency)
{
    if (std::exchange(lastLatency, ping.latency()) == ping.latency())
        return;
    Telegram telegram(0, 0, UIMessage::UIUpdate_Latency_Lobby, ping.latency());
    telegram.dataString = ping.account_id();
    MessageDispatcher::DispatchMessageToCenter(telegram);
}

void Notice_List(const c2s::Response::SN_Notice_List& notices)
{
    if (UIManager::Instance)
        UIManager::Instance->UpdateServerNotice(notices);
}

void Server_Maintenance()
{
    SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/true);
}

void Game_ChampionshipMatch_UserInfo(const c2s::Response::SA_ChampionShip_Match_UserInfo& match)
{
    const std::vector<int32_t> fighters(match.character_index_list().begin(), match.character_index_list().end());
    Telegram telegram(0, 0, SceneMessage::TCPChampionshipSuccess, match.game_mode());
    telegram.dataArgs =
        TelegramArgs(match.first_matching_accountid(), match.second_matching_accountid(), match.first_matching_gamedb(),
                     match.second_matching_gamedb(), fighters, match.tier(), match.stage_index(), match.target_mmr());
    MessageDispatcher::DispatchMessageToScene(telegram);
}

void Game_ChampionshipMatch_UserInfoCancel(c2s::eRESULT_TYPE)
{
    MessageDispatcher::DispatchMessageToScene(0, SceneMessage::TCPChampionshipMatchCancel);
}

void Game_ChampionshipMatched(const c2s::Response::SA_Matched_ChampionShip& match)
{
    if (match.result_type() != 0) {
        MessageDispatcher::DispatchMessageToScene(0, SceneMessage::TCPChampionshipMatchedEmptyOtherUser,
                                                  match.result_type() != c2s::SERVER_INTERNAL_ERROR);
        return;
    }
    const auto& selected = match.selected_character_index_list();
    MessageDispatcher::DispatchMessageToScene(0, SceneMessage::TCPChampionshipMatched,
                                              TelegramArgs(std::vector<int32_t>(selected.begin(), selected.end())));
}

void Game_ChampionshipMatchRangeChange()
{
    MessageDispatcher::DispatchMessageToCenter(0, UIMessage::UIUpdate_MatchRangeChange);
}

void LobbyReconnect(const c2s::Response::SA_Reconnect_Lobby& reply)
{
    if (reply.result_type() == 0) {
        MessageDispatcher::DispatchMessageToScene(0, UIMessage::LobbyServerLoginSuccess);
        return;
    }
    MessageDispatcher::DispatchMessageToScene(0, UIMessage::LobbyServerReconnectFailed);
    NetworkManager::TCP_UDP()->RequestLogin();
}
} // namespace community

CommunityManager::CommunityManager() : m_packetHandler(std::make_unique<LobbyServerPacketHandler>())
{
    m_packetHandler->Initialize();
    InitCallBack();
}

CommunityManager::~CommunityManager() = default;

void CommunityManager::InitCallBack()
{
    LobbyServerPacketHandler& handler = *m_packetHandler;
    handler.Game_ChampionShipIng = [this](const c2s::Response::SN_Ping_Latency& ping) {
        community::Game_Championship_Ping(ping, ChampionShipLobbyPing);
    };
    handler.Notice_List = community::Notice_List;
    handler.Server_Maintenance = community::Server_Maintenance;
    handler.Game_ChampionshipMatch_UserInfo = community::Game_ChampionshipMatch_UserInfo;
    handler.Game_ChampionshipMatch_UserInfoCancel = community::Game_ChampionshipMatch_UserInfoCancel;
    handler.Game_ChampionshipMatched = community::Game_ChampionshipMatched;
    handler.Game_ChampionshipMatchRangeChange = community::Game_ChampionshipMatchRangeChange;
    handler.ReconnectLobby = community::LobbyReconnect;
    handler.Game_Tournament_Latency = nullptr;
    handler.Game_Championship_Latency = nullptr;
}
