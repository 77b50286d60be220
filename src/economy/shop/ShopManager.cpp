#include "economy/shop/ShopManager.h"

#include "app/services/GameDefine.h"
#include "core/diagnostics/NotBuilt.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "economy/wallet/QuilvexController.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "net/web/messages/ShopMessages.h"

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

void ShopManager::RequestShopGoodsQtyList(int32_t shopIndex, Then<int32_t> withShopIndex)
{
    const auto received = [shopIndex, withShopIndex](const api::ShopGoodsQtyListResponse& reply) {
        if (reply.serverTime != 0)
            GameDefine::UpdateServerTime(reply.serverTime);
        Instance()->UpdateShopGoodsQtyList(reply.ShopGoodsQtyList);
        withShopIndex(shopIndex);
    };
    NetworkManager::WEB()->SendShopGoodsQtyList(shopIndex, {withShopIndex.screen, received});
}
