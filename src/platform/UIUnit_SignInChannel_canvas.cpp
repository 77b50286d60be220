#include "platform/UIUnit_SignInChannel_canvas.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_SignInChannel_canvas);

void UIUnit_SignInChannel_canvas::Initialize()
{
    return NotBuilt("UIUnit_SignInChannel_canvas::Initialize");
}

void UIUnit_SignInChannel_canvas::SetConnectedState(SNSManager_Channel, bool)
{
    return NotBuilt("UIUnit_SignInChannel_canvas::SetConnectedState");
}

void UIUnit_SignInChannel_canvas::OnClickSignIn()
{
    return NotBuilt("UIUnit_SignInChannel_canvas::OnClickSignIn");
}
