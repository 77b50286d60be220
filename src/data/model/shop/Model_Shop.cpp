#include "data/model/shop/Model_Shop.h"

#include "data/tables/shop/ShopGoodsTable.h"
#include "data/tables/shop/ShopTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/shop/ShopManager.h"

#include <algorithm>

Model_Shop::Model_Shop(int32_t selectedShopIndex, CorvaneShop::ShopGoods::BuyAction onClickBuy)
    : onClickBuy(std::move(onClickBuy)), m_selectedShopIndex(selectedShopIndex)
{
    InitRedDiaExchange();
    MakeShopData();
}

void Model_Shop::SetSelectedShopIndex(int32_t shopIndex)
{
    m_prevSelectedShopIndex = m_selectedShopIndex;
    m_selectedShopIndex = shopIndex;
}

void Model_Shop::InitRedDiaExchange()
{
    uiOpenTime = DateTimeExts::ServerTimeNow();
    redDiaPerCount = 0;
    reDiaAbleRatio = 0;
    selectRedDiaCount = 0;
    selectDiaCount = 0;
    ReadRedDiaSchedule();
}

bool Model_Shop::ReadRedDiaSchedule()
{
    return ShopManager::GetRedDiaSchedule(redDiaOpenTime, redDiaCloseTime, redDiaNextOpenTime) ==
           ShopManager::ScheduleStatus::Opened;
}

void Model_Shop::MakeShopData()
{
    shopDataList.clear();
    for (const ShopProto* row : TableData::ShopTable::ShopListWithoutPopupStore()) {
        const CorvaneShop::GoodsListType type = row->GoodsListType();
        shopDataList.push_back(
            std::make_shared<CorvaneShop::ShopData>(row->index(), type, row->Name(), GetRefreshTime(type)));
    }
}

DateTime Model_Shop::GetRefreshTime(CorvaneShop::GoodsListType goodsListType)
{
    if (goodsListType != CorvaneShop::GoodsListType::REDDIA_STORAGE || ReadRedDiaSchedule())
        return DateTimeExts::kZeroTime;
    return redDiaNextOpenTime;
}

std::vector<std::shared_ptr<CorvaneShop::ShopGoods>> Model_Shop::MakeShopGoods(int32_t shopIndex) const
{
    std::vector<std::shared_ptr<CorvaneShop::ShopGoods>> cards;
    for (const ShopGoodsProto* row : TableData::ShopGoodsTable::ShopGoods(shopIndex)) {
        cards.push_back(std::make_shared<CorvaneShop::ShopGoods>(*row));
        cards.back()->SetOnClickBuyCallback(onClickBuy);
    }
    return cards;
}

int32_t Model_Shop::GetClampRedDiaCount(int32_t tempCount) const
{
    const core::Decimal dia = CurrencyManager::Instance()->AllDia;
    if (tempCount <= 0 || redDiaPerCount <= 0 || dia <= 0)
        return 0;

    // The dia is divided by the count first, because a tiny rate would make the other quotient overflow.
    if (dia / tempCount > redDiaPerCount)
        return tempCount;
    return std::min(tempCount, static_cast<int32_t>(dia / redDiaPerCount));
}

void Model_Shop::SetSelectRedDiaCount(int32_t count)
{
    selectRedDiaCount = GetClampRedDiaCount(count);
    selectDiaCount = GetTruncateDia(selectRedDiaCount * redDiaPerCount);
}
