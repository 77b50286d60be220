#include "data/messages/WalletMessages.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/wallet/Model_BlackDiaExchange.h"
#include "economy/wallet/QuilvexController.h"
#include "economy/wallet/TokenRate.h"

#include <gtest/gtest.h>

namespace {
struct WalletAmounts : testing::Test {
    void TearDown() override { Application::Reset(); }
};

TEST_F(WalletAmounts, TravelAsTwoTexts)
{
    for (const char* amount : {"12.5", "7", "0.000000000000000001"}) {
        const auto [major, minor] = QuilvexController::SplitDecimal(amount);
        EXPECT_EQ(QuilvexController::ToDecimal(major, minor).ToString(), amount);
    }
    EXPECT_EQ(QuilvexController::SplitDecimal("12.5").second, "500000000000000000");
    EXPECT_EQ(QuilvexController::SplitDecimal("1.2.3").first, "0");
    EXPECT_EQ(QuilvexController::ToDecimal("many", "5"), 0);
    EXPECT_EQ(QuilvexController::ToDecimal("7", ""), 7);
}

TEST_F(WalletAmounts, TheMostTokensFollowBothBalances)
{
    struct Case {
        const char* what;
        int32_t ratio;
        const char* price;
        int64_t fm;
        int32_t blackDia;
        int32_t tokens;
        const char* fee;
        bool isAffordable;
    };

    const Case cases[] = {
        {"FM are the limit", 1000, "0.5", 1'000'999, 5000, 1000, "2000", true},
        {"black dia are the limit", 1000, "0.5", 1'000'000, 301, 150, "300", true},
        {"no black dia", 1000, "0.5", 1'000'000, 0, 100, "200", false},
        {"too few FM", 1000, "0.5", 99'999, 5000, 100, "200", false},
        {"a ratio without an exact inverse", 3, "0.5", 300, 5000, 100, "200", true},
        {"more FM than a request holds", 1000, "0", INT64_MAX, 1, 2'147'483, "0.001", true},
        {"a ratio of 0 and no price", 0, "soon", 200'000, 1, 200, "0.001", true},
        {"an absurd price", 1000, "1e28", 200'000, 1, 100, "400000000000", false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        CurrencyManager::Instance()->FM = c.fm;
        CurrencyManager::Instance()->AllBlackDia = c.blackDia;
        TokenRate rate;
        rate.Update({.exchangeRatio = c.ratio, .price = c.price});
        EXPECT_EQ(rate.MostAffordable(), c.tokens);
        EXPECT_EQ(rate.FM2ZRTFee(c.tokens).ToString(), c.fee);
        EXPECT_EQ(rate.IsAffordable(c.tokens), c.isAffordable);
    }
}

TEST_F(WalletAmounts, TheBlackDiaSelectionKeepsToItsLimits)
{
    CurrencyManager::Instance()->FM = 300;
    Model_BlackDiaExchange model{.blackDiaRatio = core::Decimal::Scaled(333, 4),
                                 .ableFMCount = 500,
                                 .dailyFMCount = 800,
                                 .dailyFMMaxCount = 1000};
    model.SetSelectFMCount(7);
    EXPECT_EQ(model.selectBlackDiaCount.ToString(), "0.234");
    EXPECT_EQ(model.GetClampFMCount(INT32_MAX), 200);
    EXPECT_EQ(model.GetClampFMCount(-1), 0);
    model.dailyFMCount = 1001;
    EXPECT_EQ(model.GetClampFMCount(7), 0);
}
} // namespace
