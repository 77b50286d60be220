#pragma once
#include "core/math/Decimal.h"
#include "data/model/shop/ShopData.h"
#include "data/model/shop/ShopGoods.h"

#include <memory>
#include <vector>

// The state of the shop screen: its tabs, and the panel on which red dia is bought with dia.
class Model_Shop {
public:
    Model_Shop(int32_t selectedShopIndex, CorvaneShop::ShopGoods::BuyAction onClickBuy);

    // Both are -1 when there is no such tab.
    int32_t selectedShopIndex() const { return m_selectedShopIndex; }

    int32_t prevSelectedShopIndex() const { return m_prevSelectedShopIndex; }

    // The current tab becomes the previous one, even when it is selected again.
    void SetSelectedShopIndex(int32_t shopIndex);

    // Forgets the rate and the chosen count, and reads the exchange window again.
    void InitRedDiaExchange();

    // Lists the tabs that are open now.
    void MakeShopData();

    // Returns the next opening for the red-dia tab while its window is closed, and otherwise the zero time.
    DateTime GetRefreshTime(CorvaneShop::GoodsListType goodsListType);

    // Makes the cards of the goods that a tab sells now.
    std::vector<std::shared_ptr<CorvaneShop::ShopGoods>> MakeShopGoods(int32_t shopIndex) const;

    // Limits a count to what the player's dia can pay for. Gives 0 until the rate is known.
    int32_t GetClampRedDiaCount(int32_t tempCount) const;

    static core::Decimal GetTruncateDia(const core::Decimal& value) { return value.Truncate(3); }

    // These choose a count within the player's means, and work out its price.
    void SetSelectRedDiaCount(int32_t count);

    // Nothing calls these yet.
    void SetSelectRedDiaCountMin() { SetSelectRedDiaCount(0); }

    void SetSelectRedDiaCountMax() { SetSelectRedDiaCount(INT32_MAX); }

    std::vector<std::shared_ptr<CorvaneShop::ShopData>> shopDataList;
    CorvaneShop::ShopGoods::BuyAction onClickBuy;

    // When the exchange panel was set up.
    DateTime uiOpenTime;

    // The price of one red dia, in dia.
    core::Decimal redDiaPerCount;

    // How much of the week's red dia is still on offer, and how much that is in per cent.
    int64_t redDiaStock = 0;
    core::Decimal reDiaAbleRatio;

    DateTime redDiaOpenTime;
    DateTime redDiaCloseTime;
    DateTime redDiaNextOpenTime;
    int32_t selectRedDiaCount = 0;

    // The price of the chosen count, in dia.
    core::Decimal selectDiaCount;

private:
    // Updates the three times of the exchange window, and tells whether it is open.
    bool ReadRedDiaSchedule();

    int32_t m_selectedShopIndex = -1;
    int32_t m_prevSelectedShopIndex = -1;
};
