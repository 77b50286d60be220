#include "core/ids/goods.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "peers/web/Trade.h"
#include "tests/support/WebSession.h"

namespace {
const TestFolder s_accountsFolder;

struct WebApi : WebSession {
    WebApi() : WebSession({.built = &TestContent(), .accountsFile = s_accountsFolder.path + "/accounts.json"}) {}

    ~WebApi() override { Files::Delete(world.options.accountsFile); }
};

TEST_F(WebApi, TradesAllOrNothingAndKeepsItsAccounts)
{
    LogIn();
    world.Web().Change("P00001", [](peers::Call& call) {
        Give(call, CurrencyType::DIA_notFree, 50);
        Pay(call, CurrencyType::DIA, core::Decimal::Scaled(1205, 1));
        call.account.jewels.clear();
        Give(call, GoodsType::Jewel, 1, 2);
        PayItem(call, 21, 1);
        EXPECT_EQ(call.changedItems.at(0).Qty, 0);
    });
    const auto overspend = [](peers::Call& call) {
        Give(call, GoodsType::Item, 21, 5);
        Pay(call, CurrencyType::DIA, 30);
    };
    EXPECT_THROW(world.Web().Change("P00001", overspend), peers::Refusal);
    EXPECT_THROW(world.Web().Change("P00001", [](peers::Call& call) { Pay(call, CurrencyType::FM, -1); }),
                 peers::Refusal);

    Web()->Send_PlayerProfile({});
    Settle();
    EXPECT_EQ(CurrencyManager::Instance()->FreeDia, 0);
    EXPECT_EQ(CurrencyManager::Instance()->AllDia, core::Decimal::Scaled(295, 1));
    EXPECT_EQ(ControllerJewelManager::Instance()->ControllerJewelDatas().size(), 2u);
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(21), 0);

    peers::World later(world.options);
    EXPECT_EQ(Difference(later.Web().AccountOf("P00001"), world.Web().AccountOf("P00001")), "");
}

TEST_F(WebApi, ChangesNothingForAFailedRequestOrWithoutTheSession)
{
    LogIn();
    world.On("web player/tutorialComplete").Code(1106);
    Web()->SendTutorialComplete(99);
    Settle();
    Web()->SetSessionID(nullptr);
    Web()->SendTutorialComplete(99);
    Settle();
    EXPECT_EQ(world.Web().AccountOf("P00001").tutorial, 1);

    StartSession();
    Web()->SendTutorialComplete(99);
    Settle();
    EXPECT_EQ(world.Web().AccountOf("P00001").tutorial, 99);
}
} // namespace
