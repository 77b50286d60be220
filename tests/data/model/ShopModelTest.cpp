#include "StagedWorld.h"
#include "core/ids/goods.h"
#include "data/model/shop/GachaData.h"
#include "data/model/shop/Model_Shop.h"
#include "data/tables/shop/GachaLineUpScheduleTable.h"
#include "data/tables/shop/GachaMainProto.h"
#include "data/tables/shop/GachaNormalGroupTable.h"
#include "data/tables/shop/ShopGoodsProto.h"
#include "economy/currency/CurrencyManager.h"

namespace {
using ShopModel = StagedWorld;

TEST_F(ShopModel, RedDiaIsLimitedToWhatThePlayerCanPay)
{
    struct Case {
        const char* rate;
        int64_t dia;
        int32_t asked, count;
        const char* price;
    };

    const Case cases[] = {
        {"2.5", 12, 7, 4, "10"},
        {"2.5", 10, 4, 4, "10"},
        {"1.2345", 12, 3, 3, "3.703"},
        {"2.5", 12, -5, 0, "0"},
        {"0", 12, 3, 0, "0"},
        {"-1", 12, 3, 0, "0"},
        {"0.0000000000000000000000001", 1'000'000'000, INT32_MAX, INT32_MAX, "0"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.rate);
        CurrencyManager::Instance()->AllDia = c.dia;
        Model_Shop shop(-1, {});
        shop.redDiaPerCount = *core::Decimal::Parse(c.rate);
        shop.SetSelectRedDiaCount(c.asked);
        EXPECT_EQ(shop.selectRedDiaCount, c.count);
        EXPECT_EQ(shop.selectDiaCount.ToString(), c.price);
    }
}

TEST_F(ShopModel, AGoodsCardShowsItsPriceAsAnAmount)
{
    m_texts["System.CurrencyDisplay.Integer.Name"] = "{0}";
    m_texts["System.CurrencyDisplay.DecimalPoint.Name"] = "{0}<small>{1}</small>";
    const std::pair<float, const char*> cases[] = {
        {300, "300"}, {0.7f, "0<small>.7</small>"}, {1.2349f, "1<small>.234</small>"}, {INFINITY, ""}};
    for (const auto& [value, text] : cases) {
        ShopGoodsProto row;
        row.priceType = CurrencyType::DIA;
        row.priceValue = value;
        row.purchaseLimitCount = -1;
        EXPECT_EQ(CorvaneShop::ShopGoods(row).Price, text);
    }
}

TEST_F(ShopModel, AGachaPicksUpFromItsOpenSchedules)
{
    TableData::GachaNormalGroupTable::SetRows({{1, 0, 3, 10, 1, 10021, 300}});
    TableData::GachaLineUpScheduleTable::SetRows(
        {{5, 0, "1,2", "", "", 1, m_now + 1}, {6, 0, "8,9", "", "", 1, m_now}, {7, 0, "3,4,5", "", "", 1, m_now + 1}});
    GachaMainProto row;
    row.gachaGroup = 3;
    row.normalGoodsGroup = "5,x,6,7";
    row.selectPickupCount = 4;
    const GachaData gacha(&row);
    EXPECT_EQ(gacha.GetPickupList(), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(gacha.PriceValue, (std::array{300, 0}));
    EXPECT_TRUE(GachaData().GetPickupList().empty());
}
} // namespace
