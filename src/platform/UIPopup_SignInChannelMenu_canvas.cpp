#include "platform/UIPopup_SignInChannelMenu_canvas.h"

#include "app/popups/Notice.h"
#include "core/ids/platform.h"
#include "platform/SNSManager.h"
#include "platform/UIUnit_SignInChannel_canvas.h"

REGISTER(UIPopup_SignInChannelMenu_canvas, "P_SignInChannelMenu_canvas");

void UIPopup_SignInChannelMenu_canvas::Initialize()
{
    PopupBase::Initialize();
    m_unitSignInChannel.clear();
    for (UIUnit_SignInChannel_canvas* unit : object->FindAllBelow<UIUnit_SignInChannel_canvas>(Which::All)) {
        unit->Initialize();
        unit->m_onClickSignIn = SNSManager::OnClickSignIn;
        m_unitSignInChannel.push_back(unit);
    }
    SetGoogleUnitFirst();
}

void UIPopup_SignInChannelMenu_canvas::SetConnectedState(SNSManager_Channel channel, bool connected)
{
    for (UIUnit_SignInChannel_canvas* unit : m_unitSignInChannel)
        unit->SetConnectedState(channel, connected);
}

void UIPopup_SignInChannelMenu_canvas::SetGoogleUnitFirst()
{
    using enum SNSManager_Channel;
    MoveToEnd({Mail, GoogleSignIn, SigninWithApple, Guest});
}

void UIPopup_SignInChannelMenu_canvas::MoveToEnd(std::initializer_list<SNSManager_Channel> order)
{
    for (const SNSManager_Channel channel : order)
        for (UIUnit_SignInChannel_canvas* unit : m_unitSignInChannel)
            if (unit->m_channel == channel)
                unit->transform->SetSiblingIndex(static_cast<int32_t>(unit->transform->Parent()->Children().size()) -
                                                 1);
}

void UIPopup_SignInChannelMenu_canvas::OnClickClose()
{
    Close();
    std::exchange(onCloseCallback, {})();
}

bool UIPopup_SignInChannelMenu_canvas::EscapeEvent()
{
    Notice("BuildSystem.Tutorial.CantUseFuntion.Name");
    return true;
}

// --- Nothing calls these yet ---

void UIPopup_SignInChannelMenu_canvas::SetSIWAUnitFirst()
{
    using enum SNSManager_Channel;
    MoveToEnd({Mail, SigninWithApple, GoogleSignIn, Guest});
}
