#include "economy/wallet/UIUnit_LinkWallet.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(UIUnit_LinkWallet);

void UIUnit_LinkWallet::OnClickWalletLink()
{
    return NotBuilt("UIUnit_LinkWallet::OnClickWalletLink");
}
