#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

class UIUnit_Currency_canvas;

// Shows a price: either the store's own text, or a currency's icon with an amount.
class UIUnit_ShopPrice : public UIBase {
public:
    // A price without an icon is one of the store.
    void SetPrice(const std::string& currencyIcon, std::string price);

private:
    Child<Text> m_txtInappPrice;
    Child<UIUnit_Currency_canvas> m_currencyPrice;
    FIELDS_OF(UIUnit_ShopPrice, UIBase, m_txtInappPrice, m_currencyPrice)
};
