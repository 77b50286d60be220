#pragma once
#include "app/ui/PopupBase.h"
#include "core/time/DateTime.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Text.h"

// The base of the two popups that sell something for a battle pass. The shop manager opens and fills them.
class BattlePassPurchasePopup : public PopupBase {
public:
    // `confirm` runs when the player decides to buy. It must close the popup itself.
    void SetCallback(Then<> confirm) { m_confirm = std::move(confirm); }

    // Either replaces the other: the first shows a store's price, the second an amount of a currency.
    void SetPrice(std::string price);
    void SetCurrencyPrice(std::string icon, std::string price);

    void SetRemainTime(DateTime closeTime);

protected:
    Then<> m_confirm;
    DateTime m_targetTime;

private:
    Child<Text> m_txtPrice;
    Child<UIUnit_Currency_canvas> m_unitCurrency;
    Child<Text> m_txtRemainTime;
    FIELDS_OF(BattlePassPurchasePopup, PopupBase, m_txtPrice, m_unitCurrency, m_txtRemainTime)
};
