#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/math/Decimal.h"
#include "core/patterns/Singleton.h"

// The client's link to the wallet platform.
class QuilvexController : public Singleton<QuilvexController> {
public:
    void GoTokenExchange() { return NotBuilt("QuilvexController::GoTokenExchange"); }

    // Asks the wallet server for exchanges that an earlier session left open.
    void CheckTransaction();

    // Asks whether a wallet is linked. A refusal gets the common handling before `onFailed` runs.
    void SendCheckWallet(std::function<void()> onSuccess, std::function<void()> onFailed);

    // Asks whether a wallet is linked, and shows no popup whatever the answer is.
    void SendCheckWalletWithoutCheck(std::function<void()> onSuccess, std::function<void()> onFailed);

    // Both write an amount of tokens or dia, floored to three decimals. The first uses the number formats of the
    // player's language, the second plain digits.
    static std::string ZRTToString(const core::Decimal& amount);
    static std::string ZRTToStringNoColor(const core::Decimal& amount);

    // Opens the wallet platform's page on which the player approves the game.
    void OpenApproveWebView();

    // Is true when the last check has found a linked wallet.
    bool ConnectedWallet = false;

    // The wallet platform's codes of the game's token and of its NFT collection. Every session start replaces them.
    static inline std::string ZRT_TOKENCODE = "ZRT";
    static inline std::string NFT_TOKENCODE = "VYRA";
};
