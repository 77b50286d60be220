#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"

// Stands in for the token exchange until a wallet is linked.
class UIView_LinkWallet : public UIBase {
public:
    Then<> m_onClickLinkWallet;

private:
    void OnClickLinkWallet() { m_onClickLinkWallet(); }

    FIELDS_OF(UIView_LinkWallet, UIBase)
    METHODS(UIView_LinkWallet, OnClickLinkWallet)
};

// Leads the player through the link, and then tells the scene to open the exchange.
class Controller_LinkWallet : public Component {
public:
    void InitializeView();

private:
    void OnClickLinkWallet();
};
