#include "economy/currency/CurrencyManager.h"
#include "servers/web/Points.h"
#include "tests/support/Journey.h"

namespace {
// The servers restore points at each full five minutes of their clock, which a test moves.
struct Recovery : Journey {
    static constexpr int64_t Step = 300'000; // milliseconds

    Recovery() : Journey({.clock = [] { return int64_t{1'741'176'000'000}; }}) {}

    // Sets the servers' clock, and the client's with it, to one second before the next recovery.
    void Approach()
    {
        backend.Advance(static_cast<double>(Step - backend.Now() % Step) / 1000 - 1);
        NetworkManager::WEB()->SendLobbyRenew();
        Settle();
        m_renewals = backend.Seen("web player/renew").size();
    }

    // Counts the renewals since Approach.
    size_t Renewals() { return backend.Seen("web player/renew").size() - m_renewals; }

private:
    size_t m_renewals = 0;
};
} // namespace

TEST_F(Recovery, IsAskedForOnceAndNotForAFullFighter)
{
    StartInLobby([](servers::Call& call) { servers::TireFighters(call, {1}, 30); });
    Tap("Fighters");
    WaitFor(eUIType::V_Fighter_canvas);
    Tap("Ash");
    WaitFor(eUIType::V_FighterInfo_canvas);
    WaitForText("70 / 100");
    Approach();
    backend.Advance(2);
    Wait(10);
    EXPECT_TRUE(Sees("80 / 100"));
    EXPECT_EQ(Renewals(), 1u);

    backend.Web().Change(MyInfo::Account()->AccountID, servers::GivePlentyOfPoints);
    Approach();
    backend.Advance(2);
    Wait(10);
    EXPECT_TRUE(Sees("200 / 200"));
    EXPECT_EQ(Renewals(), 0u);
}

TEST_F(Recovery, IsAskedForAgainWhileTheServerIsNotThereYet)
{
    StartInLobby([](servers::Call& call) { call.account.money.actionPoint = 10; });
    Tap("AP");
    Approach();
    EXPECT_TRUE(PlaceOf("AP/m_objRefill"));
    Wait(4);
    EXPECT_EQ(Renewals(), 1u);
    EXPECT_TRUE(PlaceOf("AP/m_objRefill"));

    backend.Advance(2);
    Wait(6);
    EXPECT_EQ(Renewals(), 2u);
    EXPECT_FALSE(PlaceOf("AP/m_objRefill"));
    EXPECT_EQ(CurrencyManager::Instance()->AP(), 15);
}

// No countdown runs there, and the lobby's own renewal may be minutes away.
TEST_F(Recovery, IsAskedForWhereThePlayerChoosesAMode)
{
    StartInLobby([](servers::Call& call) { servers::TireFighters(call, {1, 2, 3, 4, 5, 6}, 100); });
    Approach();
    Tap("V_Lobby_canvas/Fight");
    WaitFor(eUIType::P_BattleModeSelect_canvas);
    backend.Advance(2);
    Wait(2);
    Tap("Single Match");
    WaitFor(eUIType::P_MatchingConfirm_canvas);
}
