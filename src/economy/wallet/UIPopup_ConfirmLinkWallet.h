#pragma once
#include "app/ui/Then.h"
#include "core/diagnostics/NotBuilt.h"

// Offers to link a wallet, when an action needs one.
struct UIPopup_ConfirmLinkWallet {
    // The callback runs once the player has confirmed the link.
    static void Open(Then<>) { return NotBuilt("UIPopup_ConfirmLinkWallet::Open"); }
};
