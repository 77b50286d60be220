#pragma once
#include "app/scenes/ScreenController.h"
#include "economy/wallet/Model_BlackDiaExchange.h"
#include "net/web/WebCall.h"

class CanvasView_BlackDiaExchange;
struct BlackDiaExchangeRefreshResponse;

// The weekly exchange of FM for black dia.
class Controller_BlackDiaExchange : public ScreenController {
public:
    void OpenUI() override;

private:
    void SendBlackDiaExchangeInfo();
    void RecvBlackDiaExchangeInfo(const BlackDiaExchangeInfoResponse& reply);
    void SendBlackDiaExchangeAbleRefresh();
    void RecvBlackDiaExchangeAbleRefresh(const BlackDiaExchangeRefreshResponse& reply);
    void SendBlackDiaExchange();
    void RecvBlackDiaExchange(int32_t fm, const core::Decimal& blackDia);
    void SetAmount(int64_t fm);

    // Says when the exchange opens again.
    std::string ClosedText() const;

    Model_BlackDiaExchange m_model;
    Ref<CanvasView_BlackDiaExchange> m_viewBlackDiaExchange;
    WebCall m_exchanging;
};
