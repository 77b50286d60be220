#include "economy/shop/UIUnit_ShopPrice.h"

#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_ShopPrice);

void UIUnit_ShopPrice::SetPrice(const std::string& currencyIcon, std::string price)
{
    const bool isOfStore = currencyIcon.empty();
    m_txtInappPrice->object->SetActive(isOfStore);
    m_currencyPrice->SetActive(!isOfStore);
    if (isOfStore) {
        m_txtInappPrice->text = std::move(price);
        return;
    }
    m_currencyPrice->SetIcon(currencyIcon);
    m_currencyPrice->SetAmount(std::move(price));
}
