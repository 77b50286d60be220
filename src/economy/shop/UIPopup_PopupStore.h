#pragma once
#include "app/ui/PopupBase.h"
#include "data/model/shop/ShopGoods.h"

class UIUnit_HelpButton;
class UIUnit_ShopPrice;

// Offers the goods of the popup store. It stays open after a purchase, so that the player can buy again.
class UIPopup_PopupStore : public PopupBase {
public:
    static constexpr int32_t CONTROLLERBOX_HELPINDEX = 1001;

    // What is left of the offer.
    struct Stock {
        std::string count;

        // Is empty for an offer without an end.
        std::string time;
        bool isSoldOut = false;
    };

    struct Offer {
        CorvaneShop::ShopGoods goods;
        Stock stock;
        Then<> closed;
    };

    static void Open(Offer offer) { OpenPopup(&UIPopup_PopupStore::SetData, std::move(offer)); }

    void SetStock(const Stock& stock);
    void OnClickClose() override;

private:
    void SetData(Offer offer);
    void OnClickBuy();
    void OnClickHelp();

    int32_t m_shopGoodsIndex = 0;
    Then<> m_onClose;

    Child<Text> m_txtShopName;
    Child<Text> m_txtRemain;
    Child<UIUnit_ShopPrice> m_unitPrice;
    Child<Text> m_txtRemainTime;
    Child<SceneObject> m_objRemainTime;
    Child<RawImage> m_rawBanner;
    Child<SceneObject> m_objSoldOut;
    Child<SceneObject> m_objBuyButton;
    Child<Text> m_txtSimpleDesc;
    Child<SceneObject> m_objDesc;
    Child<SceneObject> m_objTwOnly;
    Child<UIUnit_HelpButton> m_helpBtn;
    FIELDS_OF(UIPopup_PopupStore, PopupBase, m_txtShopName, m_txtRemain, m_unitPrice, m_txtRemainTime, m_objRemainTime,
              m_rawBanner, m_objSoldOut, m_objBuyButton, m_txtSimpleDesc, m_objDesc, m_objTwOnly, m_helpBtn)
    METHODS(UIPopup_PopupStore, OnClickBuy, OnClickHelp)
};
