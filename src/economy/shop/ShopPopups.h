#pragma once
#include "app/ui/PopupBase.h"
#include "economy/purchase/ItemRegInfo.h"

class UIUnit_Currency_canvas;
class UIUnit_ShopPrice;

// Shows the paid and the free part of the account's dia and black dia.
class UIPopup_PossesionCash : public PopupBase {
public:
    void Initialize() override;

private:
    Child<UIUnit_Currency_canvas> m_dia;
    Child<UIUnit_Currency_canvas> m_freeDia;
    Child<UIUnit_Currency_canvas> m_blackDia;
    Child<UIUnit_Currency_canvas> m_freeBlackDia;
    FIELDS_OF(UIPopup_PossesionCash, PopupBase, m_dia, m_freeDia, m_blackDia, m_freeBlackDia)
};

// Offers a controller box for a limited real time, and closes when that is over. Nothing opens this yet.
class UIPopup_ControllerBuy : public PopupBase {
public:
    struct Offer {
        // Is empty for a price of the store.
        std::string currencyIcon;
        std::string price;
        Then<> buy;
    };

    static void Open(Offer offer) { OpenPopup(&UIPopup_ControllerBuy::SetData, std::move(offer)); }

    void OnFrame() override;

private:
    void SetData(Offer offer);
    void OnTimerEnd();
    void OnClickBuy();

    Then<> m_onClickBuy;
    double m_secondsLeft = 0;

    Child<Text> m_remainTime;
    Child<UIUnit_ShopPrice> m_unitPrice;
    FIELDS_OF(UIPopup_ControllerBuy, PopupBase, m_remainTime, m_unitPrice)
    METHODS(UIPopup_ControllerBuy, OnClickBuy)
};

// Has the player confirm a purchase for real money, and then starts it. Nothing opens this yet: a tap on a price buys
// without a question, through ShopManager::BuyGoods.
class UIPopup_StorekitBuying : public PopupBase {
public:
    void Set(VYRIAP::ItemRegInfo info, std::string dispAmount);

private:
    void OnClickBuy();

    void OnClickCancel() { Close(); }

    VYRIAP::ItemRegInfo m_ItemRegInfo;

    Child<Text> m_txtItemName;
    Child<Text> m_txtPriceValue;
    FIELDS_OF(UIPopup_StorekitBuying, PopupBase, m_txtItemName, m_txtPriceValue)
    METHODS(UIPopup_StorekitBuying, OnClickBuy, OnClickCancel)
};
