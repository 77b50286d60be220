#include "startup/Controller_Title.h"

#include "app/messages/MessageDispatcher.h"
#include "engine/system/Clock.h"

void Controller_Title::StartTCPConnectWait()
{
    m_TCPwaitStartTime = Clock::RealTime();
}

void Controller_Title::Update()
{
    if (!m_TCPwaitStartTime || Clock::RealTime() - *m_TCPwaitStartTime <= TimeOutSeconds)
        return;
    EndTCPConnectWait();
    MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIChange_CommunityServerLoginTimeOut);
}
