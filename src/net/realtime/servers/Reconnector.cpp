#include "net/realtime/servers/Reconnector.h"

#include "app/messages/MessageDispatcher.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/responses.pb.h"

namespace Net {
void Reconnector::HandlePacket(const c2s::Response& response)
{
    if (response.type() != c2s::PLAYER_KICK || !response.has_sn_player_kick())
        return;
    if (response.sn_player_kick().account_id() != CNetworkManager::OwnAccountID())
        return;
    m_isKicked = true;
    Enable = false;
}

void Reconnector::OnFail()
{
    if (m_reconnectRound >= MaxReconnectRound)
        End(false);
    else
        m_needToStart = true;
}

void Reconnector::Update()
{
    if (!m_isWaitingRoundTime)
        return;
    if (!Enable)
        return Stop();
    m_elapsedTime += Clock::FixedDelta();
    if (Application::Machine().network == Reachability::None || m_elapsedTime <= m_currentRetryDelayTime)
        return;
    Log::Info("Reconnect Called");
    m_isWaitingRoundTime = false;
    m_connect();
}

void Reconnector::LateUpdate()
{
    if (m_needToStart && !m_isKicked)
        StartRound();
    m_needToStart = false;
    m_isKicked = false;
}

void Reconnector::StartRound()
{
    if (!Enable || m_isWaitingRoundTime)
        return;
    Log::Info("{} Reconnect Start Called. ReconnectRound :{}", NameOf(m_serverGroup), m_reconnectRound);
    ++m_reconnectRound;
    m_isWaitingRoundTime = true;
    m_elapsedTime = 0;
    m_currentRetryDelayTime = std::min(m_currentRetryDelayTime + DefaultDelayTime * m_reconnectRound, MaxDelayTime);
}

void Reconnector::ForgetFailures()
{
    m_reconnectRound = 0;
    m_currentRetryDelayTime = 0;
}

void Reconnector::Stop()
{
    m_isWaitingRoundTime = false;
    ForgetFailures();
}

void Reconnector::End(bool success)
{
    Log::Info("{} Reconnect Ended {}", NameOf(m_serverGroup), success ? "True" : "False");
    Stop();
    Telegram telegram(0, 0, TelegramMessage::UI::ReconnectResult, static_cast<int32_t>(m_serverGroup));
    telegram.dataBool = success;
    MessageDispatcher::DispatchMessageToScene(telegram);
    MessageDispatcher::DispatchMessageToCenter(telegram);
}
} // namespace Net
