#include "lobby/pass/BattlePassPurchasePopup.h"

#include "lobby/events/EventWidgets.h"

REGISTER(BattlePassPurchasePopup);

void BattlePassPurchasePopup::SetPrice(std::string price)
{
    m_unitCurrency->SetActive(false);
    m_txtPrice->object->SetActive(true);
    m_txtPrice->text = std::move(price);
}

void BattlePassPurchasePopup::SetCurrencyPrice(std::string icon, std::string price)
{
    m_txtPrice->object->SetActive(false);
    m_unitCurrency->SetActive(true);
    m_unitCurrency->SetIcon(std::move(icon));
    m_unitCurrency->SetAmount(std::move(price));
}

void BattlePassPurchasePopup::SetRemainTime(DateTime closeTime)
{
    m_targetTime = closeTime;
    EventWidgets::CountDown(m_txtRemainTime, closeTime);
}
