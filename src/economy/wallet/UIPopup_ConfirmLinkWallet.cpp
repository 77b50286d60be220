#include "economy/wallet/UIPopup_ConfirmLinkWallet.h"

#include "economy/wallet/UIPopup_LinkWallet.h"

REGISTER(UIPopup_ConfirmLinkWallet, "P_ConfirmLinkWallet_canvas");

void UIPopup_ConfirmLinkWallet::Open(Then<> proceed)
{
    OpenPopup(&UIPopup_ConfirmLinkWallet::SetOnClickConfirmCallback, std::move(proceed));
}

void UIPopup_ConfirmLinkWallet::OnClickConfirm()
{
    Close();
    UIPopup_LinkWallet::Open(m_onClickConfirm);
}
