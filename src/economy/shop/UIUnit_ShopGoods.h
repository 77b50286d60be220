#pragma once
#include "data/model/shop/ShopGoods.h"
#include "engine/scene/Child.h"
#include "engine/ui/GridCell.h"

#include <memory>

class UIUnit_ShopPrice;

// The card of one kind of goods, with the button that buys it.
class UIUnit_ShopGoods : public GridCell {
public:
    using Entry = std::shared_ptr<CorvaneShop::ShopGoods>;

    virtual void UpdateContent(const Entry& goods);

private:
    void OnClickBuy();

    Entry m_shopGoods;

    Child<Text> m_txtName;
    Child<RawImage> m_icon;
    Child<SceneObject> m_objBest;
    Child<SceneObject> m_objNew;
    Child<SceneObject> m_objPromotion;
    Child<Text> m_txtPromotion;
    Child<Text> m_txtPurchaseLimit;
    Child<UIUnit_ShopPrice> m_unitPrice;
    Child<Text> m_txtRemainTime;
    Child<SceneObject> m_objBuyComplete;

public:
    FIELDS_OF(UIUnit_ShopGoods, GridCell, m_txtName, m_icon, m_objBest, m_objNew, m_objPromotion, m_txtPromotion,
              m_txtPurchaseLimit, m_unitPrice, m_txtRemainTime, m_objBuyComplete)
    METHODS(UIUnit_ShopGoods, OnClickBuy)
};

// The card of a bundle, which also lists what is in it.
class UIUnit_ShopGoods_Multiple : public UIUnit_ShopGoods {
public:
    void UpdateContent(const Entry& goods) override;

private:
    Child<ScrollGrid> m_rewardScroll;
    FIELDS_OF(UIUnit_ShopGoods_Multiple, UIUnit_ShopGoods, m_rewardScroll)
};
