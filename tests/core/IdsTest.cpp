#include "core/ids.h"
#include "core/ids/assets.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"

#include <gtest/gtest.h>

TEST(Ids, NamesBothWays)
{
    EXPECT_EQ(NameOf(eUIType::V_Shop_canvas), "V_Shop_canvas");
    EXPECT_EQ(FromName<eUIType>("V_Shop_canvas"), eUIType::V_Shop_canvas);
    EXPECT_EQ(FromName<eUIType>("v_shop_canvas"), std::nullopt);
    EXPECT_EQ(NameOf(eUIType(-12345)), "");

    // Two names of one value: both are read, the first is written.
    EXPECT_EQ(FromName<ShortCutType>("ExpiredItemsPopup"), FromName<ShortCutType>("Gacha"));
    EXPECT_EQ(NameOf(ShortCutType::Gacha), "ExpiredItemsPopup");

    // Above the range of int32_t.
    EXPECT_EQ(NameOf(ErrorCode::ERROR_DISK_FULL), "ERROR_DISK_FULL");
    EXPECT_EQ(FromName<ErrorCode>("ERROR_DISK_FULL"), ErrorCode::ERROR_DISK_FULL);
}
