#include "data/model/shop/ShopGoods.h"

#include "data/tables/items/CurrencyTable.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "economy/shop/ShopManager.h"

namespace CorvaneShop {
ShopGoods::ShopGoods(const ShopGoodsProto& row)
    : Index(row.shopGoodsIndex), Name(row.Name()), IsInAppGoods(row.IsInAppGoods()), InAppCode(row.priceIndex),
      Icon(row.goodsIcon), Price(ShopManager::PriceByType(row)), CurrencyType(row.priceType),
      BuyComplete(row.BuyComplete()), PurchaseLimitString(row.PurchaseLimitString()), TagType(row.TagType()),
      PromotionString(row.PromotionString()), EndTime(row.useGoodsCloseTime)
{
    if (!IsInAppGoods)
        CurrencyIcon = TableData::CurrencyTable::GetIcon(static_cast<int32_t>(row.priceType));
    SetRewards(row);
}

void ShopGoods::SetRewards(const ShopGoodsProto& row)
{
    Rewards = row.Rewards();
}
} // namespace CorvaneShop
