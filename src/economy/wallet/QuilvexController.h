#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/purchase.h"
#include "core/math/Decimal.h"
#include "core/patterns/Singleton.h"
#include "data/messages/MessageFwd.h"

#include <map>

namespace VYRQuilvex {
struct CheckWalletResponse;
struct ExchangeResponse;
} // namespace VYRQuilvex

// The client's link to the wallet platform: whether a wallet is linked, the platform's web pages, the payment that
// turns tokens into FM, and the texts of token amounts.
class QuilvexController : public Singleton<QuilvexController> {
public:
    using QuilvxBlock = QuilvexController_QuilvxBlock;

    // How an exchange has ended. The amounts count only when the code is 0.
    struct ExchangeEnd {
        int32_t resultCode = NoResult;
        int32_t changedFm = 0;
        core::Decimal changedZrt;
    };

    // The result codes of a wallet check.
    static constexpr int32_t CheckWallet_Parameter_Error = 502;
    static constexpr int32_t CheckWallet_NotExist_Wallet = 1032;
    static constexpr int32_t CheckWallet_NotExist_Account = 1103;
    static constexpr int32_t CheckWallet_Maintenance = 1399;

    // Stands for the code of a payment or a reply that lacks what a success must have.
    static constexpr int32_t NoResult = -1;
    static constexpr int32_t ExchangeRateChanged = 580007;

    // Asks whether a wallet is linked. A failure gets the common handling before `onFailed` runs.
    void SendCheckWallet(Then<> onSuccess, Then<> onFailed);

    // Asks whether a wallet is linked, and shows no popup whatever the answer is.
    void SendCheckWalletWithoutCheck(std::function<void()> onSuccess, std::function<void()> onFailed);

    // Has the wallet server settle the exchanges that an earlier session left open.
    static void CheckTransaction();

    // Checks the wallet and enters the token exchange, which offers the link to a player without a wallet.
    void GoTokenExchange();

    static void ChangeTokenExchangeScene(bool block);

    static const std::string& QVXWebviewURL();

    void OpenLinkWalletPage();

    // Opens the wallet platform's page on which the player approves the game.
    void OpenApproveWebView();

    // Opens the page on which the player pays for a registered exchange, and executes the exchange when the page
    // returns. Only the latest page counts, and only its first return. A link that names another transaction is none.
    void OpenTokenExchangePage(int32_t exchangeIndex, std::string_view transactionID, Then<ExchangeEnd> onExchangeEnd);

    // Reads the reply of either exchange. A success that doesn't say what was exchanged counts as a failure.
    static ExchangeEnd EndOf(const VYRQuilvex::ExchangeResponse& reply);

    // The platform writes an amount as its whole part and its fraction in 18 digits. A whole part that is no number
    // gives 0, and such a fraction is ignored.
    static core::Decimal ToDecimal(std::string_view major, std::string_view minor);

    // Both write an amount of tokens or dia, floored to three decimals. The first uses the number formats of the
    // player's language, the second only their decimal separator.
    static std::string ZRTToString(const core::Decimal& amount);
    static std::string ZRTToStringNoColor(const core::Decimal& amount);

    // Nothing calls these yet.

    static const std::string& QVXExternalURL();

    // Splits a number into the parts that ToDecimal takes.
    static std::pair<std::string, std::string> SplitDecimal(std::string_view value);

    // The wallet platform's codes of the game's token and of its NFT collection. Every session start replaces them.
    static inline std::string ZRT_TOKENCODE = "ZRT";
    static inline std::string NFT_TOKENCODE = "VYRA";

    // The last check has found a wallet.
    bool ConnectedWallet = false;

    // The last check found the platform in maintenance.
    bool WalletCheckUnknown = false;

private:
    struct PendingExchange {
        int32_t exchangeIndex = 0;
        std::string transactionID;
        Then<ExchangeEnd> onExchangeEnd;
    };

    // Returns ConnectedWallet.
    bool OnCheckWallet(int32_t resultCode);
    void OnCheckWalletForChangeScene(const VYRQuilvex::CheckWalletResponse& reply);
    void OnTokenExchanged(const std::map<std::string, std::string>& query);

    // The exchange that waits for its payment page.
    std::optional<PendingExchange> m_pending;
};
