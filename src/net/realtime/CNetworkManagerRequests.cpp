// The requests that the client sends to the lobby server and the game server.
#include "app/popups/Notice.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/commands/NetCommandSender.h"
#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/fighters.h"
#include "core/math/FloatCompare.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/fighters/TeamDeck.h"
#include "data/tables/system/ConfigTable.h"
#include "net/NetworkManager.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/FreeMatchManager.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/transport/CMemoryPool.h"
#include "platform/RegionSelectorManager.h"
#include "startup/ProgramSettings.h"

// The connection replaces this with a new key of its own.
static constexpr char KeyPlaceholder[] = "key";

static c2s::Request GetRequest(c2s::MessageType type)
{
    c2s::Request request;
    request.set_type(type);
    return request;
}

static c2s::PlayerInfo GetUserPlayerInfo()
{
    c2s::PlayerInfo info;
    info.set_nickname(MyInfo::Account()->Nickname);
    info.set_img_url("test");
    info.set_is_ip_v4(true);
    return info;
}

// Rounds to four decimal places before it cuts off the fraction, so that 99.99996 counts as 100.
static int32_t ToWirePoints(Fixed64 value)
{
    return static_cast<int32_t>(
        std::min<double>(std::nearbyint(static_cast<double>(value) * 10000) / 10000, INT32_MAX));
}

static int32_t IndexOfCard(const CharacterData::CardPtr& card)
{
    return card ? card->CharacterCardIndex() : 0;
}

std::optional<c2s::Character> FreeMatchManager::ConvertToC2SCharacter(const CharacterData::Character* card)
{
    if (!card)
        return std::nullopt;
    c2s::Character entry;
    entry.set_grade(card->Grade());
    entry.set_hp(ToWirePoints(card->Stats[BattleStat::MaxHP]));
    entry.set_index(card->CharacterCardIndex());
    entry.set_level(card->Level());
    return entry;
}

// The server compares these figures of the two clients.
static void AddUserCheckData(c2s::Request::CQ_Round_End& roundEnd, const Character* fighter)
{
    if (!fighter || !fighter->CharacterData())
        return;
    c2s::User_Check_Data& data = *roundEnd.add_user_check_data_list();
    data.set_account_id(fighter->CharacterData()->OwnerAccountID);
    data.set_hp(std::max(ToWirePoints(fighter->currentHp()), 0));
    data.set_hp_max(ToWirePoints(fighter->MaxHp()));
    if (data.hp() >= 1)
        data.set_rage(ToWirePoints(fighter->BattleController()->CurrentRagePoint()));
}

const std::string& CNetworkManager::OwnAccountID()
{
    return MyInfo::Account()->AccountID;
}

// --- Requests to the lobby server ---

void CNetworkManager::RequestLogin()
{
    PrepareLogin(SERVER_GROUP::LOBBY_SERVER);
    c2s::Request request = GetRequest(c2s::LOGIN);
    auto& part = *request.mutable_cq_login();
    part.set_account_id(OwnAccountID());
    part.set_encrypted_key(KeyPlaceholder);
    *part.mutable_player_info() = GetUserPlayerInfo();
    part.set_cert_key(NetworkManager::szCertKey);
    part.set_protocol_version(c2s::PROTOCOL_VERSION);
    part.set_pid(MyInfo::Account()->PID);
    part.set_os_type(c2s::OS_TYPE_AOS);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::SendReconnectLobbyServer(const std::string& accountId, int64_t sessionId)
{
    c2s::Request request = GetRequest(c2s::RECONNECT_LOBBY);
    auto& part = *request.mutable_cq_reconnect_lobby();
    part.set_account_id(accountId);
    part.set_session_id(sessionId);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMakeRoom(int32_t modeIndex, int32_t stageIndex, const CharacterData::CardList& cards,
                                      bool isPcOnly)
{
    if (CheckNetworkErrorLobby())
        return;
    c2s::Request request = GetRequest(c2s::MAKE_ROOM);
    auto& part = *request.mutable_cq_make_room();
    part.set_game_mode(modeIndex);
    part.set_game_mode_table_index(stageIndex);
    part.set_pcplatformuseronly(isPcOnly);
    for (const CharacterData::CardPtr& card : cards)
        if (auto entry = FreeMatchManager::ConvertToC2SCharacter(card.get()))
            *part.add_characters() = std::move(*entry);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMakeRoom(int32_t modeIndex, int32_t stageIndex, const CharacterData::TeamDeck& deck)
{
    RequestMakeRoom(modeIndex, stageIndex, deck.Iter(), false);
}

void CNetworkManager::RequestMatching(int32_t modeIndex, bool isPcOnly, bool isPc)
{
    c2s::Request request = GetRequest(c2s::MATCH_REQUEST);
    auto& part = *request.mutable_match_request();
    part.set_mode_index(modeIndex);
    part.set_is_pc_user_only(isPcOnly);
    part.set_is_pc_user(isPc);
    if (const auto region = RegionSelectorManager::Instance()->GetCurrenctRegionServerInfo())
        part.set_platform_point(region->LatencyAverage());
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchingCancel()
{
    send(GetRequest(c2s::MATCH_CANCEL_REQUEST), false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchingAccept(bool accept)
{
    c2s::Request request = GetRequest(c2s::MATCH_ACCEPT_REQUEST);
    request.mutable_match_accept_request()->set_is_accept(accept);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

// --- Requests to the game server before the duel ---

void CNetworkManager::RequestClientInfo()
{
    PrepareLogin(SERVER_GROUP::GAME_SERVER);
    c2s::Request request = GetRequest(c2s::CLIENT_CONNECT_INFO);
    auto& part = *request.mutable_cq_client_connect_info();
    part.set_account_id(OwnAccountID());
    part.set_encrypted_key(KeyPlaceholder);
    *part.mutable_player_info() = GetUserPlayerInfo();
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestMatchRoomEnter(int32_t roomId, bool isAutoGuard)
{
    c2s::Request request = GetRequest(c2s::MATCH_ROOM_ENTER_REQUEST);
    auto& part = *request.mutable_match_room_enter_request();
    part.set_room_id(roomId);
    part.set_is_auto_guard(isAutoGuard);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestMatchCharacterChange(const CharacterData::CardPtr& card, int32_t teamSlot)
{
    c2s::Request request = GetRequest(c2s::MATCH_CHARACTER_CHANGE_REQUEST);
    auto& part = *request.mutable_match_character_change_request();
    c2s::MatchCharacterInfo& entry = *part.add_character_info_list();
    entry.set_team_slot_type(static_cast<c2s::eTEAM_SLOT_TYPE>(teamSlot));
    entry.set_index(IndexOfCard(card));
    entry.set_grade(card ? card->Grade() : 0);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestMatchChangeComplete()
{
    send(GetRequest(c2s::MATCH_CHANGE_COMPLETE_REQUEST), false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestMatchSequenceComplete(const CharacterData::CardList& cards,
                                                   std::span<const int32_t> orders)
{
    c2s::Request request = GetRequest(c2s::MATCH_SEQUENCE_COMPLETE_REQUEST);
    auto& part = *request.mutable_match_sequence_complete_request();
    for (size_t i = 0; i < cards.size(); ++i) {
        c2s::MatchSequenceInfo& entry = *part.add_match_sequence_list();
        entry.set_account_id(OwnAccountID());
        entry.set_team_slot_type(static_cast<c2s::eTEAM_SLOT_TYPE>(i + 1));
        entry.set_character_order(i < orders.size() ? orders[i] : 0);
        entry.set_character_index(IndexOfCard(cards[i]));
    }
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestLeaveRoom(bool reconnect, TCPData_ClientLeaveRoomReason /*reason*/)
{
    c2s::Request request = GetRequest(c2s::LEAVE_ROOM);
    request.mutable_cq_leave_room()->set_leave_room_type(c2s::CLIENT_LEAVE_ROOM);
    send(request, false, SERVER_GROUP::GAME_SERVER);
    m_isConnectingGameServer = reconnect;
    SetReconnectEnable(SERVER_GROUP::GAME_SERVER, reconnect);
}

void CNetworkManager::RequestEnterRoomObserverSimEnd(int32_t frame)
{
    c2s::Request request = GetRequest(c2s::OBSERVER_SIM_END);
    request.mutable_cq_observer_sim_end()->set_frame(frame);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

// --- Requests of the duel ---

void CNetworkManager::NotifyLoadingComplete()
{
    send(GetRequest(c2s::LOADING_COMPLETE), false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::NotifyRoundReady()
{
    c2s::Request request = GetRequest(c2s::ROUND_READY);
    request.mutable_cq_round_ready();
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendRoundEnd(std::string_view loseAccountID, int32_t loseTeamSide, bool isDraw,
                                   c2s::eROUND_END_REASON reason, int32_t endFrame)
{
    const NetCodeBase* netCode = NetCodeManager::GetService();
    if (!netCode || netCode->kickInRoom)
        return;
    c2s::Request request = GetRequest(c2s::ROUND_END);
    auto& part = *request.mutable_cq_round_end();
    part.set_reason(reason);
    part.set_draw_state(isDraw);
    part.set_lose_account_id(std::string(loseAccountID));
    part.set_endframe(endFrame);
    part.set_roundnum(netCode->currentRound);
    part.set_loseteamside(loseTeamSide);
    AddUserCheckData(part, netCode->m_myActiveCharacter);
    AddUserCheckData(part, netCode->m_otherActiveCharacter);
    part.set_round_battle_data(NetCodeDebugger_BalanceQALog::GetBattleSlog(true));
    part.set_round_status_data(NetCodeDebugger_BalanceQALog::GetBattleStatusSlog(true));
    send(request, false, SERVER_GROUP::GAME_SERVER);
    NetCodeDebugger_BalanceQALog::ResetRoundEnd();
}

void CNetworkManager::SendInputKey(const NetCommandInputSync& command, bool isUdp)
{
    // This goes out in every frame, so the envelope is used again together with its parts.
    struct InputEnvelope {
        c2s::Request request = GetRequest(c2s::INPUT_KEY_SYNC);
    };

    auto* pool = VoriRid::CBufferPoolManager<InputEnvelope>::Instance();
    if (!pool->isInit())
        pool->initialize(0, [] { return std::make_unique<InputEnvelope>(); }, nullptr);
    std::unique_ptr<InputEnvelope> envelope = pool->pop();
    envelope->request.mutable_cn_input_key_sync()->mutable_byte_arr_message()->set_byte_arr_message(command.ToBytes());
    send(envelope->request, isUdp, SERVER_GROUP::GAME_SERVER);
    pool->push(std::move(envelope));
}

void CNetworkManager::SendStatePacket(const std::string& commandBytes)
{
    if (!is_connected(SERVER_GROUP::GAME_SERVER))
        return;
    c2s::Request request = GetRequest(c2s::PLAYER_STATE);
    auto& part = *request.mutable_cn_player_state();
    part.set_account_id(OwnAccountID());
    part.mutable_byte_arr_message()->set_byte_arr_message(commandBytes);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendStatePacket(const NetCommandBase& command, bool sendDirectly)
{
    if (sendDirectly)
        SendStatePacket(command.ToBytes());
    else if (is_connected(SERVER_GROUP::GAME_SERVER))
        NetCommandSender::Instance()->AddCommand(command);
}

void CNetworkManager::SendAttackPoint(int64_t damage)
{
    c2s::Request request = GetRequest(c2s::ATTACK_POINT);
    request.mutable_cn_attack_point()->set_attack_point(damage);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::NotifyGameEnd()
{
    send(GetRequest(c2s::BATTLE_END), false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestBattleResultRequest(int32_t roomId)
{
    c2s::Request request = GetRequest(c2s::BATTLE_RESULT_REQUEST);
    request.mutable_cq_battle_result_request()->set_account_id(fmt::format("{},{}", OwnAccountID(), roomId));
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendRequestMissingPacket(SERVER_GROUP group, int32_t roomId, const std::string& bytes,
                                               std::span<const std::string> targets)
{
    c2s::Request request = GetRequest(c2s::LOSS_PACKET);
    auto& part = *request.mutable_cn_loss_packet();
    part.mutable_byte_arr_message()->set_byte_arr_message(bytes);
    part.set_room_id(roomId);
    for (const std::string& target : targets)
        part.add_account_id_list(target);
    send(request, false, group);
}

// --- Nothing calls these yet ---

static constexpr int32_t ObserverServerPort = 30000;

void CNetworkManager::RequestCheckJoinRoom(int32_t roomId, int32_t modeIndex, bool /*isPcOnly*/)
{
    if (CheckNetworkErrorLobby())
        return;
    c2s::Request request = GetRequest(c2s::CHECK_JOIN_ROOM_SERVER);
    auto& part = *request.mutable_cq_check_join_room_server();
    part.set_room_id(roomId);
    part.set_game_mode(modeIndex);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestTargetUserRoomID(const std::string& accountId)
{
    if (CheckNetworkErrorLobby())
        return;
    c2s::Request request = GetRequest(c2s::TARGET_USER_ROOM_ID);
    request.mutable_cq_target_user_room_id()->set_account_id(accountId);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestPushHomeButton()
{
    send(GetRequest(c2s::CLIENT_PUSH_HOMEBTN), false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestReturnGameButton()
{
    send(GetRequest(c2s::CLIENT_RETURN_GAMEBTN), false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestSingleMatchingUserInfo(int32_t tableIndex, int32_t rating, int32_t tier,
                                                    int32_t stageIndex)
{
    c2s::Request request = GetRequest(c2s::MATCH_CHAMPIONSHIP);
    auto& part = *request.mutable_cq_match_championship();
    part.set_tier(tier);
    part.set_stage_index(stageIndex);
    part.set_user_mmr(rating);
    part.set_table_index(tableIndex);
    part.set_mmr_scope(TableData::ConfigTable::GetInt(TableData::ConfigType::MmrScope));
    part.set_mmr_scope_calc_tick(TableData::ConfigTable::GetFloat(TableData::ConfigType::MmrScopeCalcTick));
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestSingleMatchingUserInfoCancel(int32_t tableIndex)
{
    c2s::Request request = GetRequest(c2s::MATCH_CHAMPIONSHIP_CANCEL);
    request.mutable_cq_match_championship_cancel()->set_table_index(tableIndex);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchingUserInfo()
{
    c2s::Request request = GetRequest(c2s::MATCH_SINGLE);
    auto& part = *request.mutable_cq_match_single();
    part.set_tier(1);
    part.set_stage_index(1);
    part.set_user_mmr(100);
    part.set_table_index(3);
    part.set_mmr_scope(TableData::ConfigTable::GetInt(TableData::ConfigType::MmrScope));
    part.set_mmr_scope_calc_tick(TableData::ConfigTable::GetFloat(TableData::ConfigType::MmrScopeCalcTick));
    for (int32_t fighter = 101; fighter <= 106; ++fighter)
        part.add_character_index_list(fighter);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchingUserInfoCancel()
{
    c2s::Request request = GetRequest(c2s::MATCH_SINGLE_CANCEL);
    request.mutable_cq_match_single_cancel()->set_table_index(2);
    send(request, false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchDirectNumber()
{
    send(GetRequest(c2s::CHEAT_MATCH_DIRECT_NUMBER_REQUEST), false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestMatchWaitingUser()
{
    send(GetRequest(c2s::CHEAT_MATCH_WAITING_USER_REQUEST), false, SERVER_GROUP::LOBBY_SERVER);
}

void CNetworkManager::RequestEnterRoom(int32_t roomId, int32_t modeIndex, const CharacterData::CardList& cards,
                                       bool isLeft)
{
    c2s::Request request = GetRequest(c2s::ENTER_ROOM_REQUEST);
    auto& part = *request.mutable_cq_enter_room_request();
    part.set_room_id(roomId);
    part.set_game_mode(modeIndex);
    for (const CharacterData::CardPtr& card : cards) {
        auto entry = FreeMatchManager::ConvertToC2SCharacter(card.get());
        if (!entry)
            continue;
        entry->set_side(isLeft ? 0 : 1);
        entry->set_account_id(card->OwnerAccountID);
        *part.add_characters() = std::move(*entry);
    }
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestEnterRoom(int32_t roomId, int32_t modeIndex, const CharacterData::TeamDeck& deck,
                                       bool isLeft)
{
    RequestEnterRoom(roomId, modeIndex, deck.Iter(), isLeft);
}

void CNetworkManager::SendCharacterSequence(std::span<const int32_t> orders, int32_t first, int32_t second,
                                            int32_t third)
{
    c2s::Request request = GetRequest(c2s::CHARACTER_CHANGE_SEQUENCE_LIST);
    auto& part = *request.mutable_cq_character_change_sequence_list();
    part.set_account_id(OwnAccountID());
    const std::array fighters{first, second, third};
    for (size_t i = 0; i < fighters.size(); ++i) {
        c2s::Character_Order_Data& entry = *part.add_characterorderdatalist();
        entry.set_character_index(fighters[i]);
        entry.set_order(i < orders.size() ? orders[i] : 0);
    }
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendCharacterSequence(std::span<const int32_t> orders, const CharacterData::TeamDeck& deck)
{
    SendCharacterSequence(orders, IndexOfCard(deck.GetCard(0)), IndexOfCard(deck.GetCard(1)),
                          IndexOfCard(deck.GetCard(2)));
}

void CNetworkManager::SendCharacterSquenceCancel()
{
    send(GetRequest(c2s::CHARACTER_SEQUENCE_LIST_CANCEL), false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestChampionshipMatched(const std::string& otherAccountId, int32_t roomId,
                                                 std::span<const int32_t> fighters)
{
    c2s::Request request = GetRequest(c2s::MATCHED_CHAMPIONSHIP);
    auto& part = *request.mutable_cn_matched_championship();
    part.set_matched_accountid(otherAccountId);
    part.set_room_id(roomId);
    part.mutable_selected_character_index_list()->Add(fighters.begin(), fighters.end());
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestCoopRoomReady(bool ready)
{
    c2s::Request request = GetRequest(c2s::ROOM_READY);
    request.mutable_cn_room_ready()->set_ready(ready);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestChatIcon(int32_t iconIndex)
{
    c2s::Request request = GetRequest(c2s::ROOM_CHAT);
    request.mutable_cn_room_chat()->set_emoticon_index(iconIndex);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestChangeMyCharacterList(const std::vector<const c2s::Character*>* fighters)
{
    if (!fighters)
        return Notice("System.ClientCode.SystemWarning62.Name", 3);
    c2s::Request request = GetRequest(c2s::CHANGE_PLAYER_CHARACTER);
    auto& part = *request.mutable_cn_change_player_character();
    for (const c2s::Character* fighter : *fighters)
        if (fighter)
            *part.add_characters() = *fighter;
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendUserRoomState(c2s::ePLAYER_WAIT_STATE state)
{
    c2s::Request request = GetRequest(c2s::CHANGE_PLAYER_WAIT_STATE);
    request.mutable_cn_change_player_wait_state()->set_wait_state(state);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendUserKick(const std::string& accountId)
{
    c2s::Request request = GetRequest(c2s::PLAYER_KICK);
    request.mutable_cn_player_kick()->set_account_id(accountId);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendOtherPlayerKick(const std::string& accountId, c2s::eLEAVE_ROOM_TYPE kickType)
{
    c2s::Request request = GetRequest(c2s::CHECK_CLIENT_DISCONNECT);
    auto& part = *request.mutable_cn_check_client_disconnect();
    part.set_account_id(accountId);
    part.set_kick_type(kickType);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::SendApplicationPause(bool isPaused)
{
    send(GetRequest(isPaused ? c2s::CLIENT_PUSH_HOMEBTN : c2s::CLIENT_RETURN_GAMEBTN), false,
         SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestUDPPortNumber()
{
    send(GetRequest(c2s::UDP_CONNECT), false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestEnterRoomReferee(int32_t roomId, int32_t modeIndex)
{
    c2s::Request request = GetRequest(c2s::ENTER_ROOM_REFEREE);
    auto& part = *request.mutable_cq_enterroom_referee();
    part.set_room_id(roomId);
    part.set_game_mode(modeIndex);
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::RequestEnterRoomObserver(int32_t /*roomId*/)
{
    const std::string& address = ProgramSettings::Current().observerServer;
    if (!m_isConnectingGameServer && !address.empty())
        NetworkManager::ConnectGameServer(address, ObserverServerPort, false);
}

void CNetworkManager::RequestEnterRoomObserverReady()
{
    c2s::Request request = GetRequest(c2s::OBSERVER_READY);
    request.mutable_cq_observer_ready();
    send(request, false, SERVER_GROUP::GAME_SERVER);
}

void CNetworkManager::NotifyCharacterLoadingComplete()
{
    send(GetRequest(c2s::CHARACTER_LOAD_COMPLETE), false, SERVER_GROUP::GAME_SERVER);
}
