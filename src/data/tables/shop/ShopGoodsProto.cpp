#include "data/tables/shop/ShopGoodsProto.h"

#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/goods/Goods.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/shop/SaleWindow.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "economy/shop/ShopManager.h"

namespace TAV::Table::Protocol {
static std::string PurchaseLimitFormat(CorvaneShop_PurchaseResetType type)
{
    switch (type) {
    case CorvaneShop_PurchaseResetType::NONE: return StringFormatter::ByTag("System.Corvane.ShopGoods_Account");
    case CorvaneShop_PurchaseResetType::DAILY: return StringFormatter::ByTag("System.Corvane.ShopGoods_Daily");
    case CorvaneShop_PurchaseResetType::WEEKLY: return StringFormatter::ByTag("System.Corvane.ShopGoods_Weekly");
    case CorvaneShop_PurchaseResetType::MONTHLY: return StringFormatter::ByTag("System.Corvane.ShopGoods_Monthly");
    }
    return "";
}

std::string ShopGoodsProto::Name() const
{
    return StringFormatter::ByTag(goodsName);
}

CorvaneShop_TagType ShopGoodsProto::TagType() const
{
    const bool isOver = DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(newProductTime));
    return isOver ? CorvaneShop_TagType::NONE : newProductCheck;
}

std::string ShopGoodsProto::PromotionString() const
{
    return promotionString.empty()
               ? ""
               : core::FormatForPlayer(StringFormatter::ByTag(promotionString), promotionPriceValue);
}

std::string ShopGoodsProto::PurchaseLimitString() const
{
    if (IsUnlimited())
        return "";
    const int32_t left = purchaseLimitCount - ShopManager::Instance()->BuyCount(shopIndex, shopGoodsIndex);
    return core::FormatForPlayer(PurchaseLimitFormat(purchaseResetType), left, purchaseLimitCount);
}

bool ShopGoodsProto::BuyComplete() const
{
    if (IsUnlimited())
        return false;
    return ShopManager::Instance()->BuyCount(shopIndex, shopGoodsIndex) >= purchaseLimitCount;
}

bool ShopGoodsProto::CheckSchedule() const
{
    return IsInSaleWindow(useGoodsOpenTime, useGoodsCloseTime);
}

bool ShopGoodsProto::IsOpen() const
{
    if (visible == 0 || !CheckSchedule())
        return false;
    if (postPurchaseProcessing == CorvaneShop_PostPurchaseProcess::DISAPPEAR && BuyComplete())
        return false;
    if (beforeGoodsIndex == 0)
        return true;
    const ShopGoodsProto* before = TableData::ShopGoodsTable::Find(beforeGoodsIndex);
    if (!before)
        return false;
    const int32_t needed = before->IsUnlimited() ? 1 : before->purchaseLimitCount;
    return ShopManager::Instance()->AvailableForPurchase(before->shopIndex, beforeGoodsIndex, needed);
}

std::vector<GameData::Goods> ShopGoodsProto::Rewards() const
{
    std::vector<GameData::Goods> rewards;
    for (const auto& [type, id, value] : Slots()) {
        const GoodsProto* kind = type == GoodsType::None ? nullptr : TableData::GoodsTable::FindByGoodsType(type);
        if (kind)
            rewards.emplace_back(kind, id, value);
    }
    return rewards;
}
} // namespace TAV::Table::Protocol
