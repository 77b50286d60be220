#include "core/ids/goods.h"
#include "data/tables/Fwd.h"
#include "data/tables/shop/ShopGoodsProto.h"

#include <gtest/gtest.h>

using namespace std::literals;

TEST(Record, ReadsItsWireBytes)
{
    const auto bytes = "\x10\xAC\x02"                                     // 2: shopGoodsIndex
                       "\x32\x03Hat"                                      // 6: goodsName
                       "\x40\xA5\x4E"                                     // 8: priceType
                       "\x4D\x00\x00\xC0\x3F"                             // 9: priceValue
                       "\xA2\x06\x02??"                                   // 100: unknown
                       "\xE8\x01\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x01" // 29: purchaseLimitCount
                       "\xD8\x02\x80\xD0\x95\xFF\xBC\x31"sv;              // 43: useGoodsOpenTime
    ShopGoodsProto row;
    ASSERT_TRUE(ReadProtobuf(&row, *TypeOf<ShopGoodsProto>(), bytes));
    EXPECT_EQ(row.index(), 300);
    EXPECT_EQ(row.goodsName, "Hat");
    EXPECT_EQ(row.priceType, CurrencyType::DIA);
    EXPECT_EQ(row.priceValue, 1.5f);
    EXPECT_EQ(row.purchaseLimitCount, -1);
    EXPECT_EQ(row.useGoodsOpenTime, 1700000000000);
    EXPECT_EQ(row.goodsIcon, "");
}
