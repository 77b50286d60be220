#include "economy/shop/ShopManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "economy/wallet/QuilvexController.h"

#include <cmath>

int32_t ShopManager::BuyCount(int32_t, int32_t) const
{
    return NotBuilt("ShopManager::BuyCount", 0);
}

std::string ShopManager::PriceByType(const ShopGoodsProto& goods)
{
    // A decimal can't hold what a damaged row may say.
    const bool isAmount = std::abs(goods.priceValue) < 1e18f;
    const std::string amount = isAmount ? QuilvexController::ZRTToString(core::Decimal(goods.priceValue)) : "";
    return goods.IsInAppGoods() ? NotBuilt("ShopManager::PriceByType of store goods", amount) : amount;
}

void ShopManager::UpdateShopGoodsQtyList(std::span<const TAV::Vyr::Api::Protocol::ShopGoodsQty>)
{
    return NotBuilt("ShopManager::UpdateShopGoodsQtyList");
}
