#pragma once
#include "core/diagnostics/NotBuilt.h"

#include <functional>
#include <string>

namespace VYRIAP {
// Buys goods in the platform's store. MyInfo owns it. None of its operations is built yet.
class VyrIAPManager {
public:
    // Keeps what the session start says about purchases on a PC. An empty text is ignored.
    void SetPCBillingData(const std::string&) { return NotBuilt("VyrIAPManager::SetPCBillingData"); }

    bool IsPCBillingProcess() const { return NotBuilt("VyrIAPManager::IsPCBillingProcess", false); }

    void PCBillingStart() { return NotBuilt("VyrIAPManager::PCBillingStart"); }

    // Starts the store's backend after the sign-in.
    void VyrCreateIAP() { return NotBuilt("VyrIAPManager::VyrCreateIAP"); }

    void InitializeOnGameLobby() { return NotBuilt("VyrIAPManager::InitializeOnGameLobby"); }

    // Settles the purchases that the store still holds open, and then runs `ended`.
    void RequestRemainTransactions(std::function<void()> ended)
    {
        NotBuilt("VyrIAPManager::RequestRemainTransactions");
        ended();
    }

    // Has the server verify the store's rewards, and applies the reply. `ended` hears whether its result was 0.
    void RequestVerifyRM(std::function<void(bool isVerified)> ended = {})
    {
        NotBuilt("VyrIAPManager::RequestVerifyRM");
        if (ended)
            ended(false);
    }
};
} // namespace VYRIAP
