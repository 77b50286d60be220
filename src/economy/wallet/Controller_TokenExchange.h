#pragma once
#include "data/tables/Fwd.h"
#include "economy/wallet/QuilvexController.h"
#include "engine/scene/Component.h"

class UIView_TokenExchange;
struct TokenQuote;

namespace VYRQuilvex {
struct ExchangePriceResponse;
struct ExchangeRegistrationResponse;
struct QuilvexBalanceResponse;
} // namespace VYRQuilvex

// Trades FM and tokens in both directions, and keeps the rate fresh for as long as the player stays.
class Controller_TokenExchange : public Component {
public:
    // Opens the view, and asks for what it shows. `isBlocked` adds the notice of a sanction.
    void InitializeView(bool isBlocked);

    void OnFrame() override;

private:
    using Row = CurrencyExchangeProto;

    void RequestMarketPrice();
    void OnUSDMarketPriceRefresh(const VYRQuilvex::ExchangePriceResponse& reply);
    void ShowRows();

    void RequestBalance();
    void OnQuilvexBalance(const VYRQuilvex::QuilvexBalanceResponse& reply);
    std::string DailyLimitText() const;

    void OnClickExchange(int32_t exchangeIndex);
    void OnFM2ZRTConfirm(const Row* row, const TokenQuote& quote);
    void OnFM2ZRTExchangeEnd(const Row* row, const VYRQuilvex::ExchangeResponse& reply);
    void OnZRT2FMConfirm(const Row* row, const TokenQuote& quote);
    void OnExchangeRegistration(const Row* row, const VYRQuilvex::ExchangeRegistrationResponse& reply);
    void OnZRT2FMExchangeEnd(const Row* row, const QuilvexController::ExchangeEnd& end);

    Ref<UIView_TokenExchange> m_view;

    // The real time of the next request for the price. There is none while a request is under way or has failed.
    std::optional<double> m_refreshAt;

    // Today's exchanges of FM to tokens.
    int32_t m_dailyExCount = 0;

    // The notice of a sanction is due, and comes with the first rate.
    bool m_isBlockMsg = false;
};
