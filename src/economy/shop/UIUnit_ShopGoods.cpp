#include "economy/shop/UIUnit_ShopGoods.h"

#include "app/widgets/RemotePicture.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/UIUnit_ShopPrice.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "lobby/rewards/UIUnit_Reward.h"

REGISTER(UIUnit_ShopGoods);
REGISTER(UIUnit_ShopGoods_Multiple);

void UIUnit_ShopGoods::UpdateContent(const Entry& goods)
{
    m_shopGoods = goods;
    m_txtName->text = goods->Name;
    RemotePicture(m_icon, goods->Icon);
    m_txtPurchaseLimit->text = goods->PurchaseLimitString;
    m_objPromotion->SetActive(!goods->PromotionString.empty());
    m_txtPromotion->text = goods->PromotionString;
    m_unitPrice->SetPrice(goods->CurrencyIcon, goods->Price);
    m_objBest->SetActive(goods->TagType == CorvaneShop::TagType::BEST);
    m_objNew->SetActive(goods->TagType == CorvaneShop::TagType::NEW);
    m_txtRemainTime->text = goods->EndTime != 0 ? ShopManager::ShopRemainTime(goods->EndTime) : "";
    m_objBuyComplete->SetActive(goods->BuyComplete);
}

void UIUnit_ShopGoods::OnClickBuy()
{
    // A purchase fills this card anew.
    const Entry goods = m_shopGoods;
    if (goods && goods->OnClickBuy)
        goods->OnClickBuy(goods->Index);
}

void UIUnit_ShopGoods_Multiple::UpdateContent(const Entry& goods)
{
    UIUnit_ShopGoods::UpdateContent(goods);
    m_rewardScroll->SetContents<UIUnit_Reward>(goods->Rewards);
    m_rewardScroll->JumpTo(0);
}
