#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "data/tables/Fwd.h"
#include "engine/scene/Child.h"

class UIUnit_Currency_canvas;

// One direction of the token exchange.
class UIUnit_TokenExchange : public UIBase {
public:
    // `onClickExchange` gets the row's index.
    void SetData(const CurrencyExchangeProto& row, int32_t exchangeRatio, Then<int32_t> onClickExchange);

private:
    void OnClickExchange() { m_onClickExchange(m_exchangeIndex); }

    int32_t m_exchangeIndex = 0;
    Then<int32_t> m_onClickExchange;

    Child<Text> m_txtName;
    Child<UIUnit_Currency_canvas> m_currencyFrom;
    Child<UIUnit_Currency_canvas> m_currencyTo;
    Child<Text> m_txtExRatio;
    FIELDS_OF(UIUnit_TokenExchange, UIBase, m_txtName, m_currencyFrom, m_currencyTo, m_txtExRatio)
    METHODS(UIUnit_TokenExchange, OnClickExchange)
};

// Tells how many of today's exchanges are used up.
class UIUnit_ExchangeLimit : public UIBase {
public:
    void SetLimitCount(std::string text);

private:
    Child<Text> m_txtLimitCount;
    FIELDS_OF(UIUnit_ExchangeLimit, UIBase, m_txtLimitCount)
};

// Offers the exchanges between FM and tokens.
class UIView_TokenExchange : public UIBase {
public:
    // Hides what the server has yet to tell: the rows with their rate, and the wallet's balance.
    void Initialize() override;

    // Units without a row are hidden.
    void SetRows(const std::vector<const CurrencyExchangeProto*>& rows, int32_t exchangeRatio,
                 const Then<int32_t>& onClickExchange);

    // Shows the balance too, which comes with the limit.
    void SetLimit(std::string text);

    void EnableFM2ZRTDailyExLimit(bool isReached);

private:
    std::vector<Ref<UIUnit_TokenExchange>> m_unitExchange;
    Child<SceneObject> m_objWallet;
    Child<UIUnit_ExchangeLimit> m_unitLimit;
    Child<Button> m_fm2zrtExchangeBtn;
    Child<SceneObject> m_fm2zrtExchangeBtnText;
    Child<SceneObject> m_fm2zrtDailyExLimit;
    FIELDS_OF(UIView_TokenExchange, UIBase, m_unitExchange, m_objWallet, m_unitLimit, m_fm2zrtExchangeBtn,
              m_fm2zrtExchangeBtnText, m_fm2zrtDailyExLimit)
};
