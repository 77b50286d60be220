#include "core/time/DateTimeExts.h"
#include "economy/controllers/RepairPrice.h"
#include "economy/controllers/WaitingPrice.h"

#include <gtest/gtest.h>

TEST(EquipmentPrice, RepairsRoundHalvesToEvenAndAreNeverFree)
{
    EXPECT_EQ(RepairPrice(1, 5, 2), 2);
    EXPECT_EQ(RepairPrice(1, 7, 2), 4);
    EXPECT_EQ(RepairPrice(1, 1, 5), 1);
    EXPECT_EQ(RepairPrice(2, 3, 0), 6);
}

TEST(EquipmentPrice, EveryBegunMinuteOfWaitingCountsExactly)
{
    const std::pair<double, double> cases[] = {{300, 0.5}, {300.5, 0.5}, {301, 0.6}, {59, 0.1}, {780, 1.3}, {-90, 0}};
    for (const auto& [seconds, price] : cases)
        EXPECT_EQ((WaitingPrice{10021, 0.1f, DateTimeExts::ServerTimeNow() + TimeSpan::OfSeconds(seconds)}.Amount()),
                  price)
            << seconds;
}
