#pragma once
#include "core/math/Decimal.h"
#include "core/patterns/Singleton.h"

// The client's link to the wallet platform.
class QuilvexController : public Singleton<QuilvexController> {
public:
    // Asks whether a wallet is linked, and shows no popup whatever the answer is.
    void SendCheckWalletWithoutCheck(std::function<void()> onSuccess, std::function<void()> onFailed);

    // Both write an amount of tokens or dia, floored to three decimals. The first uses the number formats of the
    // player's language, the second plain digits.
    static std::string ZRTToString(const core::Decimal& amount);
    static std::string ZRTToStringNoColor(const core::Decimal& amount);
};
