#pragma once
#include "app/ui/PopupBase.h"
#include "core/ids.h"

class UIUnit_Currency_canvas;

// What the player gives and gets in an exchange.
struct ExchangeAmounts {
    struct Side {
        CurrencyType currency{};
        std::string amount;
    };

    Side from;
    Side to;
};

// The base of the popups that show both sides of an exchange.
class ExchangePopupBase : public PopupBase {
protected:
    void SetAmounts(ExchangeAmounts amounts);

    // The OK button closes the popup unless this is overridden.
    virtual void OnClickOk() { Close(); }

private:
    Child<UIUnit_Currency_canvas> m_unitFrom;
    Child<UIUnit_Currency_canvas> m_unitTo;
    FIELDS_OF(ExchangePopupBase, PopupBase, m_unitFrom, m_unitTo)
    METHODS(ExchangePopupBase, OnClickOk)
};

// The result of an exchange between FM and tokens.
class UIPopup_TokenExchangeResult : public ExchangePopupBase {
public:
    static void Open(ExchangeAmounts amounts);

private:
    void SetData(ExchangeAmounts amounts) { SetAmounts(std::move(amounts)); }

    FIELDS_OF(UIPopup_TokenExchangeResult, ExchangePopupBase)
};

// The result of an exchange for black dia or red dia.
class UIPopup_RedDiaStorageResult : public ExchangePopupBase {
public:
    static void Open(std::string message, ExchangeAmounts amounts);

private:
    void SetData(std::string message, ExchangeAmounts amounts);

    Child<Text> m_msg;
    FIELDS_OF(UIPopup_RedDiaStorageResult, ExchangePopupBase, m_msg)
};

// Asks before an exchange. OK leaves the popup open: the caller closes it when the exchange is done.
class UIPopup_TokenExchangeConfirm : public ExchangePopupBase {
public:
    struct Task {
        std::string title;
        std::string message;
        std::string okText;
        std::string cancelText;
        ExchangeAmounts amounts;
        Then<> ok;
    };

    static void Open(Task task);
    static void CloseIfOpen();

private:
    void SetData(Task task);

    void OnClickOk() override { ok(); }

    void OnClickCancel() { Close(); }

    Then<> ok;

    Child<Text> m_title;
    Child<Text> m_msg;
    Child<Text> m_okBtnMsg;
    Child<Text> m_cancelBtnMsg;
    FIELDS_OF(UIPopup_TokenExchangeConfirm, ExchangePopupBase, m_title, m_msg, m_okBtnMsg, m_cancelBtnMsg)
    METHODS(UIPopup_TokenExchangeConfirm, OnClickCancel)
};
