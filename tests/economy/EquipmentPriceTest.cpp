#include "economy/controllers/RepairPrice.h"
#include "economy/controllers/UIPopup_ControllerItemLevelUp.h"

#include <gtest/gtest.h>

TEST(EquipmentPrice, RepairsRoundHalvesToEvenAndAreNeverFree)
{
    EXPECT_EQ(RepairPrice(1, 5, 2), 2);
    EXPECT_EQ(RepairPrice(1, 7, 2), 4);
    EXPECT_EQ(RepairPrice(1, 1, 5), 1);
    EXPECT_EQ(RepairPrice(2, 3, 0), 6);
}

TEST(EquipmentPrice, EveryBegunMinuteOfALevelUpCounts)
{
    const std::pair<double, int64_t> cases[] = {{300, 5}, {300.5, 5}, {301, 6}, {59, 1}};
    for (const auto& [seconds, minutes] : cases)
        EXPECT_EQ(UIPopup_ControllerItemLevelUp::MinutesToPay(TimeSpan::OfSeconds(seconds)), minutes) << seconds;
}
