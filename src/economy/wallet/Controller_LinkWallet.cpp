#include "economy/wallet/Controller_LinkWallet.h"

#include "app/messages/MessageDispatcher.h"
#include "economy/wallet/UIPopup_LinkWallet.h"

REGISTER(UIView_LinkWallet, "V_LinkWallet_canvas");

void Controller_LinkWallet::InitializeView()
{
    if (const Ref<UIView_LinkWallet> view = OpenView<UIView_LinkWallet>())
        view->m_onClickLinkWallet = {this, [this] { OnClickLinkWallet(); }};
}

void Controller_LinkWallet::OnClickLinkWallet()
{
    const auto linked = [] { MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::UI::UIOpen_TokenExchange); };
    UIPopup_LinkWallet::OpenAndCheck({this, linked}, {this, [this] { OnClickLinkWallet(); }});
}
