#include "economy/shop/UIPopup_PopupStore.h"

#include "app/widgets/RemotePicture.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/UIUnit_ShopPrice.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/UIUnit_HelpButton.h"
#include "net/web/GameSession.h"

REGISTER(UIPopup_PopupStore, "P_PopupStore_canvas");

void UIPopup_PopupStore::SetData(Offer offer)
{
    const CorvaneShop::ShopGoods& goods = offer.goods;
    m_shopGoodsIndex = goods.Index;
    m_onClose = std::move(offer.closed);

    m_objDesc->SetActive(false);
    m_objTwOnly->SetActive(GameSession::JoinedCountryCodeIsTaiwan());
    m_helpBtn->SetData(CONTROLLERBOX_HELPINDEX);
    m_txtShopName->text = goods.Name;
    m_txtSimpleDesc->text = goods.PromotionString;
    m_unitPrice->SetPrice(goods.CurrencyIcon, goods.Price);
    RemotePicture(m_rawBanner, goods.Icon);
    SetStock(offer.stock);
}

void UIPopup_PopupStore::SetStock(const Stock& stock)
{
    m_txtRemain->text = stock.count;
    m_txtRemainTime->text = stock.time;
    m_objRemainTime->SetActive(!stock.time.empty());
    m_objSoldOut->SetActive(stock.isSoldOut);
    m_objBuyButton->SetActive(!stock.isSoldOut);
}

void UIPopup_PopupStore::OnClickBuy()
{
    ShopManager::Instance()->OnClickPopupStoreBuy(m_shopGoodsIndex);
}

void UIPopup_PopupStore::OnClickHelp()
{
    m_objDesc->SetActive(!m_objDesc->IsActive());
}

void UIPopup_PopupStore::OnClickClose()
{
    Close();
    std::exchange(m_onClose, {})();
}
