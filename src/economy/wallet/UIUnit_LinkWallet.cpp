#include "economy/wallet/UIUnit_LinkWallet.h"

#include "app/popups/Notice.h"
#include "app/services/GameDefine.h"
#include "economy/wallet/QuilvexController.h"
#include "economy/wallet/UIPopup_LinkWallet.h"
#include "net/web/GameSession.h"

REGISTER(UIUnit_LinkWallet);

void UIUnit_LinkWallet::OnCreated()
{
    UIBase::OnCreated();
    if (!GameDefine::UseWalletCountry(GameSession::GetJoinedCountryCode()))
        SetActive(false);
}

void UIUnit_LinkWallet::ShowState()
{
    const QuilvexController& wallet = *QuilvexController::Instance();
    m_objConnected->SetActive(wallet.ConnectedWallet);
    m_objUnknown->SetActive(!wallet.ConnectedWallet && wallet.WalletCheckUnknown);
    m_objDisconnected->SetActive(!wallet.ConnectedWallet && !wallet.WalletCheckUnknown);
}

void UIUnit_LinkWallet::OnClickWalletLink()
{
    const auto alreadyLinked = [this] {
        ShowState();
        Notice("System.Corvane.Wallet.TimeNotice.AlreadyLinked.Name");
    };
    QuilvexController::Instance()->SendCheckWallet({this, alreadyLinked}, {this, [this] { OpenLinkWallet(); }});
}

void UIUnit_LinkWallet::OpenLinkWallet()
{
    UIPopup_LinkWallet::OpenAndCheck({this, [this] { ShowState(); }}, {this, [this] { OnClickWalletLink(); }});
}
