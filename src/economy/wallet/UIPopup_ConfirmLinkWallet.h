#pragma once
#include "app/ui/PopupBase.h"

// Asks a player without a wallet to link one, before an action that needs it.
class UIPopup_ConfirmLinkWallet : public PopupBase {
public:
    // `proceed` runs when the player comes back from the link page and confirms. The wallet isn't checked again.
    static void Open(Then<> proceed);

private:
    void SetOnClickConfirmCallback(Then<> proceed) { m_onClickConfirm = std::move(proceed); }

    void OnClickConfirm();

    Then<> m_onClickConfirm;

    FIELDS_OF(UIPopup_ConfirmLinkWallet, PopupBase)
    METHODS(UIPopup_ConfirmLinkWallet, OnClickConfirm)
};
