#pragma once
#include "app/ui/PopupBase.h"

// Opens the wallet platform's link page, and waits until the player comes back and confirms.
class UIPopup_LinkWallet : public PopupBase {
public:
    static void Open(Then<> confirmed);

    // Opens the popup, and checks the wallet after the confirmation. `linked` runs before the result popup opens, and
    // `retry` after the notice of a failure.
    static void OpenAndCheck(Then<> linked, Then<> retry);

private:
    void SetData(Then<> confirmed);
    void OnClickConfirm();

    Then<> m_onClickConfirm;

    FIELDS_OF(UIPopup_LinkWallet, PopupBase)
    METHODS(UIPopup_LinkWallet, OnClickConfirm)
};

// Says that the wallet has been linked.
class UIPopup_LinkWalletResult : public PopupBase {
    void OnClickConfirm() { Close(); }

    FIELDS_OF(UIPopup_LinkWalletResult, PopupBase)
    METHODS(UIPopup_LinkWalletResult, OnClickConfirm)
};
