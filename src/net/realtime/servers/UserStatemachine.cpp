#include "net/realtime/servers/UserStatemachine.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/netcode/commands/NetCommandMissing.h"
#include "core/ids/net.h"
#include "engine/system/Clock.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"

namespace TCPPackage::UserState {
using Step = UserStatemachine::Step;
using SceneMessage = TelegramMessage::Scene;
using TCPCommand::Missing::MissingPacketType;
using TCPCommand::Missing::StateSequence;

// A step whose packet can be lost, with the message that asks the screen to repeat it.
struct LosableStep {
    Step step;
    MissingPacketType type;
    SceneMessage repeat;
};

static constexpr LosableStep LosableSteps[] = {
    {Step::BanPickState, MissingPacketType::BanPick, SceneMessage::TCPUserMissingRequestBanPick},
    {Step::CharacterSequenceSelect, MissingPacketType::CharacterSequence,
     SceneMessage::TCPUserMissingRequestCharacterSequence},
    {Step::GameLoading, MissingPacketType::SceneLoading, SceneMessage::TCPUserMissingSceneLoading},
};

template <class Key>
static const LosableStep* FindLosable(Key LosableStep::* member, Key key)
{
    const LosableStep* found = std::ranges::find(LosableSteps, key, member);
    return found == std::end(LosableSteps) ? nullptr : found;
}

static SERVER_GROUP LossPacketServerTarget(Step step)
{
    return step == Step::BanPickState ? SERVER_GROUP::LOBBY_SERVER : SERVER_GROUP::GAME_SERVER;
}

static bool HasEnteredRoom(const c2s::Response& response)
{
    return response.type() == c2s::ENTER_ROOM_REQUEST && response.has_sa_enter_room_request() &&
           response.sa_enter_room_request().result_type() == c2s::SUCCESS;
}

static bool HasFoundRoom(const c2s::Response& response)
{
    if (response.type() == c2s::MAKE_ROOM)
        return response.has_sa_make_room() && response.sa_make_room().result_type() == c2s::SUCCESS;
    return response.type() == c2s::CHECK_JOIN_ROOM_SERVER && response.has_sa_check_join_room_server() &&
           response.sa_check_join_room_server().result_type() == c2s::SUCCESS;
}

static bool HasPicked(const c2s::Response& response)
{
    return response.type() == c2s::MATCHED_CHAMPIONSHIP &&
           (response.sa_matched_championship().selected_character_index_list_size() > 0 ||
            response.sn_matched_championship().selected_character_index_list_size() > 0);
}

ReconnectState UserStatemachine::State() const
{
    if (m_current <= Step::Init)
        return ReconnectState::UserStateInit;
    if (m_current < Step::GameLoading)
        return ReconnectState::UserStateRoom;
    return m_current == Step::GameLoading ? ReconnectState::UserStateLoading : ReconnectState::UserStatePlay;
}

bool UserStatemachine::IsNeedToLobbyConnected() const
{
    return m_current <= Step::BanPickState;
}

void UserStatemachine::HandlePacket(const c2s::Response& response)
{
    CheckSession(response);
    if (response.type() == c2s::LOSS_PACKET) {
        const NetCommandBase* command =
            NetCommandBase::ToCommand(response.sn_loss_packet().byte_arr_message().byte_arr_message());
        if (const auto* answer = dynamic_cast<const MissingResponse*>(command))
            HandleMissingPacketResponse(*answer);
        else if (const auto* question = dynamic_cast<const MissingRequest*>(command))
            HandleMissingPacketRequest(*question);
    }
    Advance(response);
    if (m_current == Step::InitState)
        return;
    if (HasEnteredRoom(response))
        m_roomID = response.sa_enter_room_request().room_id();
    else if (response.type() == c2s::PLAYER_KICK || response.type() == c2s::LEAVE_ROOM)
        InitState();
}

void UserStatemachine::CheckSession(const c2s::Response& response)
{
    if (response.type() == c2s::RECONNECT_PVP_FRIEND && response.has_sa_reconnect_pvp_friend()) {
        if (static_cast<ReconnectState>(response.sa_reconnect_pvp_friend().state()) == State())
            ReconnectSessionLogined();
        else
            Fail(SceneMessage::TCPReconnectStateUnmatched);
    } else if (response.type() == c2s::RECONNECT_LOBBY && IsNeedToLobbyConnected() &&
               response.sa_reconnect_lobby().result_type() != c2s::SUCCESS) {
        Fail(SceneMessage::TCPReconnectLobbySessionFailed);
    }
}

void UserStatemachine::Advance(const c2s::Response& response)
{
    if (m_current == Step::InitState)
        return EnterChampionship(response);
    if (m_current == Step::CharacterLoading && response.type() == c2s::CHARACTER_LOAD_COMPLETE &&
        response.has_sn_character_load_complete()) {
        const bool isOwn = response.sn_character_load_complete().account_id() == CNetworkManager::OwnAccountID();
        (isOwn ? m_hasOwnLoaded : m_hasOtherLoaded) = true;
    }

    // No message ends CharacterSequenceSelect. Only the other player's answer that he is past it does.
    const bool isDone = (m_current == Step::Init && HasFoundRoom(response)) ||
                        (m_current == Step::EnterRoom && HasEnteredRoom(response)) ||
                        (m_current == Step::BanPickState && HasPicked(response)) ||
                        (m_current == Step::CharacterLoading && m_hasOwnLoaded && m_hasOtherLoaded) ||
                        (m_current == Step::GameLoading && response.type() == c2s::BATTLE_START);
    if (isDone)
        ChangeNextState(m_current);
}

void UserStatemachine::EnterChampionship(const c2s::Response& response)
{
    if (response.type() != c2s::MATCH_CHAMPIONSHIP || !response.has_sa_championship_match_userinfo())
        return;
    const auto& match = response.sa_championship_match_userinfo();
    m_playerAccountIDs = {match.first_matching_accountid(), match.second_matching_accountid()};
    std::erase(m_playerAccountIDs, CNetworkManager::OwnAccountID());
    ChangeState(Step::Init);
}

void UserStatemachine::ChangeState(Step step)
{
    if (step == m_current)
        return;
    m_prev = std::exchange(m_current, step);
    m_hasOwnLoaded = false;
    m_hasOtherLoaded = false;
    m_answerTimeLeft.reset();
    if (step != Step::InitState)
        return;
    m_playerAccountIDs.clear();
    m_roomID.reset();
    MessageDispatcher::DispatchMessageToScene(0, SceneMessage::TCPUserStateInit);
}

void UserStatemachine::InitState()
{
    ChangeState(Step::InitState);
    m_prev.reset();
}

void UserStatemachine::Fail(SceneMessage reason)
{
    MessageDispatcher::DispatchMessageToScene(0, reason);
    InitState();
}

void UserStatemachine::Update()
{
    if (!m_answerTimeLeft)
        return;
    *m_answerTimeLeft -= Clock::FixedDelta();
    if (*m_answerTimeLeft <= 0)
        Fail(SceneMessage::TCPUserMissingRequestTimeOut);
}

void UserStatemachine::ReconnectSessionLogined()
{
    const LosableStep* losable = FindLosable(&LosableStep::step, m_current);
    if (!losable || !m_roomID || m_playerAccountIDs.empty())
        return;
    MissingRequest* question = MissingRequest::Instance();
    question->SetData(losable->type, CNetworkManager::OwnAccountID());
    m_send(LossPacketServerTarget(m_current), *m_roomID, question->ToBytes(), m_playerAccountIDs);
    m_answerTimeLeft = TimeOutSeconds;
}

void UserStatemachine::HandleMissingPacketRequest(const MissingRequest& question)
{
    if (!m_roomID)
        return;
    StateSequence sequence = StateSequence::Unknown;
    const LosableStep* losable = FindLosable(&LosableStep::type, question.MissingType);
    if (losable && (losable->step == m_prev || losable->step == m_current)) {
        sequence = losable->step == m_prev ? StateSequence::Prev : StateSequence::Current;
        MessageDispatcher::DispatchMessageToScene(0, losable->repeat);
    }
    MissingResponse* answer = MissingResponse::Instance();
    answer->SetData(question.MissingType, sequence, CNetworkManager::OwnAccountID());
    m_send(LossPacketServerTarget(m_current), *m_roomID, answer->ToBytes(), {&question.SenderAccountID, 1});
}

void UserStatemachine::HandleMissingPacketResponse(const MissingResponse& answer)
{
    if (answer.Sequence == StateSequence::Unknown)
        return Fail(SceneMessage::TCPUserMissingSequenceUnknown);
    m_answerTimeLeft.reset();
    const LosableStep* losable = FindLosable(&LosableStep::type, answer.MissingType);
    if (!losable || (losable->step != m_current && losable->step != m_prev))
        return;
    if (answer.Sequence == StateSequence::Prev)
        ChangeNextState(losable->step);
    else if (answer.Sequence == StateSequence::Current)
        MessageDispatcher::DispatchMessageToScene(0, losable->repeat);
}
} // namespace TCPPackage::UserState
