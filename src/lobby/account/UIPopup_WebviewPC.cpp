#include "lobby/account/UIPopup_WebviewPC.h"

REGISTER(UIPopup_WebviewPC);

void UIPopup_WebviewPC::OnClickClose()
{
    Close();
    m_onCloseCallback();
}
