#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/rewards/ShortCutData.h"

// Tells the player that a currency is short.
struct NeedCurrencyController {
    // Opens the popup that leads to where the currency can be had. Without such a place, `message` shows as a notice.
    static void OpenNeedCurrencyPopup(int32_t currencyIndex, std::string message);

    static void OpenNeedCurrencyPopup(CurrencyType currency, std::string message)
    {
        OpenNeedCurrencyPopup(static_cast<int32_t>(currency), std::move(message));
    }
};

// Says that a currency is short, and offers the way to more of it.
class UIPopup_NeedCurrency : public PopupBase {
public:
    void SetTitle(std::string text);
    void SetMsg(std::string text);
    void SetAskMsg(std::string text);
    void SetButtonText(std::string text);

    void SetShortcut(GameData::ShortCutData target) { m_shortcut = std::move(target); }

private:
    void OnClickCharge();

    GameData::ShortCutData m_shortcut;

    Child<Text> m_txtTitle;
    Child<Text> m_txtMsg;
    Child<Text> m_txtAskMsg;
    Child<Text> m_txtButton;
    FIELDS_OF(UIPopup_NeedCurrency, PopupBase, m_txtTitle, m_txtMsg, m_txtAskMsg, m_txtButton)
    METHODS(UIPopup_NeedCurrency, OnClickCharge)
};
