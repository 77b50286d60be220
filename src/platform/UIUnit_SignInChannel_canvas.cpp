#include "platform/UIUnit_SignInChannel_canvas.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "core/ids/platform.h"
#include "engine/system/Application.h"
#include "net/Controller_NetworkError.h"
#include "platform/SNSManager.h"

REGISTER(UIUnit_SignInChannel_canvas);

void UIUnit_SignInChannel_canvas::Initialize()
{
    const bool isGuest = m_channel == SNSManager_Channel::Guest;
    SetActive(!isGuest || GameDefine::guestChannel);
    SetConnectedState(m_channel, !isGuest && SNSManager::IsLinked(SNSManager::GetChannelCode(m_channel)));
}

void UIUnit_SignInChannel_canvas::SetConnectedState(SNSManager_Channel channel, bool connected)
{
    if (channel != m_channel)
        return;
    m_objConnected->SetActive(connected);
    m_objNotConnected->SetActive(!connected);
    if (m_objEmailSetting)
        m_objEmailSetting->SetActive(connected && m_channel == SNSManager_Channel::Mail);
}

void UIUnit_SignInChannel_canvas::OnClickSignIn()
{
    if (Application::Machine().network == Reachability::None) {
        const Then<> again{this, [this] { OnClickSignIn(); }};
        return Controller_NetworkError::OnErrorDeviceNetworkError_WEB("", again, SceneManager::RestartGame);
    }
    if (m_onClickSignIn)
        m_onClickSignIn(m_channel);
}

void UIUnit_SignInChannel_canvas::OnClickEmailSetting()
{
    SNSManager::OpenEmailSetting(m_channel);
}
