#include "economy/wallet/UIPopup_LinkWallet.h"

#include "app/popups/UIPopup_TimeNotice.h"
#include "core/text/StringFormatter.h"
#include "economy/wallet/QuilvexController.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "platform/MarketingSDK.h"

REGISTER(UIPopup_LinkWallet, "P_LinkWallet_canvas");
REGISTER(UIPopup_LinkWalletResult, "P_LinkWalletResult_canvas");

static void OnLinkWallet(const Then<>& linked)
{
    MarketingSDK::SendAppEvent(MarketingSDK::Event::connect_wallet);
    NetworkManager::WEB<LogCalls>()->Send_VSL_WalletConnect();
    linked();
    OpenPopup(ClassOf<UIPopup_LinkWalletResult>(), {});
}

static void OnFailLinkWallet(const Then<>& retry)
{
    UIPopup_TimeNotice::Open(FormatTag("System.CurrencyExchange_QVXLinkFail.Name"), 5, retry);
}

void UIPopup_LinkWallet::Open(Then<> confirmed)
{
    OpenPopup(&UIPopup_LinkWallet::SetData, std::move(confirmed));
}

void UIPopup_LinkWallet::OpenAndCheck(Then<> linked, Then<> retry)
{
    const Then<> onSuccess{linked.screen, [linked] { OnLinkWallet(linked); }};
    const Then<> onFailed{retry.screen, [retry] { OnFailLinkWallet(retry); }};
    Open({linked.screen, [=] { QuilvexController::Instance()->SendCheckWallet(onSuccess, onFailed); }});
}

void UIPopup_LinkWallet::SetData(Then<> confirmed)
{
    m_onClickConfirm = std::move(confirmed);
    QuilvexController::Instance()->OpenLinkWalletPage();
}

void UIPopup_LinkWallet::OnClickConfirm()
{
    Close();
    m_onClickConfirm();
}
