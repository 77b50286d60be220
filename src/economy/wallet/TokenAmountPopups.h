#pragma once
#include "app/ui/PopupBase.h"
#include "data/tables/Fwd.h"
#include "economy/wallet/TokenRate.h"
#include "engine/math/Math.h"

class AmountField;
class UIUnit_Currency_canvas;
class UIUnit_CurrencyByType;

// The base of the popups in which the player chooses a number of tokens and sees their worth in FM.
class TokenAmountPopup : public PopupBase {
protected:
    void OnCreated() override;

    void ShowAmounts(int32_t zrt);

    // Only changes the button's look. It stays usable, so that a tap can say what is missing.
    void EnableConfirmButton(bool isEnabled);

    TokenRate m_rate;
    TokenQuote m_shown;

    Color m_disableButtonColor{0.5f, 0.5f, 0.6f, 1};
    Child<Text> m_txtExchangeName;
    Child<Text> m_txtExRatio;
    Child<AmountField> m_amountInput;
    Child<UIUnit_Currency_canvas> m_unitFM;
    Child<Button> m_btnConfirm;
    FIELDS_OF(TokenAmountPopup, PopupBase, m_disableButtonColor, m_txtExchangeName, m_txtExRatio, m_amountInput,
              m_unitFM, m_btnConfirm)
};

// Buys tokens with FM and a fee in black dia.
class UIPopup_ExchangeFM2ZRT : public TokenAmountPopup {
public:
    struct Task {
        const CurrencyExchangeProto* row = nullptr;
        TokenRate rate;
        std::string dailyLimit;
        Then<TokenQuote> confirmed;
    };

    static void Open(Task task);

    // Updates price and fee, and ignores a tap that was meant for another fee. The FM stay as they are until the player
    // changes the amount.
    void SetRate(const TokenRate& rate);

    void SetUSDRefreshTime(int32_t seconds);

private:
    void SetData(Task task);
    void ShowRate(const TokenRate& rate);
    void Show(int32_t zrt);
    void ShowFee();

    // An amount that the player can't pay becomes the highest possible one.
    void SetZRTExchangeFee(int32_t zrt);

    void OnZRTChanged(int32_t typed);
    void OnClickMin();
    void OnClickMax();
    void OnClickPlus();
    void OnClickMinus();
    void OnClickConfirm();
    void OnCreated() override;

    Then<TokenQuote> m_onClickExchange;
    int32_t m_shownSeconds = -1;

    Child<UIUnit_CurrencyByType> m_unitFee;
    Child<Text> m_txtZRT2USD;
    Child<Text> m_txtFeeNoti;
    Child<Text> m_txtRatioRefreshNoti;
    Child<Text> m_txtRemainTime;
    Child<Text> m_txtDailyExLimit;
    FIELDS_OF(UIPopup_ExchangeFM2ZRT, TokenAmountPopup, m_unitFee, m_txtZRT2USD, m_txtFeeNoti, m_txtRatioRefreshNoti,
              m_txtRemainTime, m_txtDailyExLimit)
    METHODS(UIPopup_ExchangeFM2ZRT, OnClickMin, OnClickMax, OnClickPlus, OnClickMinus, OnClickConfirm)
};

// Sells tokens for FM.
class UIPopup_ExchangeZRT2FM : public TokenAmountPopup {
public:
    struct Task {
        const CurrencyExchangeProto* row = nullptr;
        TokenRate rate;
        Then<TokenQuote> confirmed;
    };

    static void Open(Task task);

private:
    void SetData(Task task);

    // Takes tokens. Keeps their number within what the player has, and never below the minimum of an exchange.
    void SetResultFM(int64_t wanted);

    void OnFMAmountChanged(int32_t typed) { SetResultFM(typed); }

    void OnClickMin() { SetResultFM(0); }

    void OnClickMax() { SetResultFM(INT32_MAX); }

    void OnClickPlus() { SetResultFM(int64_t{m_shown.zrt} + 1); }

    void OnClickMinus() { SetResultFM(int64_t{m_shown.zrt} - 1); }

    void OnClickConfirm();
    void OnCreated() override;

    Then<TokenQuote> m_onConfirm;

    FIELDS_OF(UIPopup_ExchangeZRT2FM, TokenAmountPopup)
    METHODS(UIPopup_ExchangeZRT2FM, OnClickMin, OnClickMax, OnClickPlus, OnClickMinus, OnClickConfirm)
};
