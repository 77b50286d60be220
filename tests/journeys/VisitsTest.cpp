#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/shop/ShopManager.h"
#include "economy/wallet/QuilvexController.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/post/PostBoxController.h"
#include "tests/support/Journey.h"

namespace {
// A player who has gone elsewhere, as into a match that was found, isn't led away by the answer to an earlier tap.
struct Visits : Journey {
    void LeaveAndReturn()
    {
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        WaitFor(SceneType::Achievement);
        SceneManager::GotoLobby();
        WaitFor(SceneType::Lobby);
    }

    void ExpectToStay(SceneType scene)
    {
        Settle();
        Frames(30);
        EXPECT_EQ(NameOf(SceneManager::currentSceneType()), NameOf(scene));
        EXPECT_FALSE(IsOpen(eUIType::P_gachaIntro_canvas));
        EXPECT_FALSE(IsOpen(eUIType::P_CommonRewardAlarm_canvas));
        UIManager::Instance->BringToTop();
    }
};

TEST_F(Visits, EndWhatTheirScreenHasAskedFor)
{
    const std::pair<std::string, std::function<void()>> taps[] = {
        {"billing/vqbillVerify", PostBoxController::OpenPostBox},
        {"billing/billrewardVerify", PostBoxController::OpenPostBox},
        {"post/postRead", PostBoxController::OpenPostBox},
        {"shop/shopGoodsQtyList", [] { ShopManager::Instance()->OpenShopView(1); }},
        {"item/summonTicket", [] { MyInfo::ItemInventory()->UseItem(21); }},
        {"item/rewardBox", [] { MyInfo::ItemInventory()->UseItem(23); }},
        {"quilvex/checkWallet", [] { QuilvexController::Instance()->GoTokenExchange(); }},
    };
    StartInLobby([](peers::Call& call) {
        for (api::Item& item : call.account.items)
            item.Qty = 10;
    });
    for (const auto& [path, tap] : taps) {
        SCOPED_TRACE(path);
        const std::string subject = "web " + path;
        for (const bool returns : {false, true}) {
            const size_t seen = world.Seen(subject).size();
            world.On(subject).Hold();
            tap();
            WaitUntil("the request", [&] { return world.Seen(subject).size() > seen; });
            if (returns)
                LeaveAndReturn();
            else
                SceneManager::ChangeCurrentScene(SceneType::Achievement);
            world.Release();
            ExpectToStay(returns ? SceneType::Lobby : SceneType::Achievement);
            SceneManager::GotoLobby();
            WaitFor(SceneType::Lobby);
            Settle();
        }
    }
}

TEST_F(Visits, ThatEndEarlyLoseNoPass)
{
    StartInLobby();
    for (const char* path : {"attendance/list", "pass/passList"}) {
        SCOPED_TRACE(path);
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        WaitFor(SceneType::Achievement);
        EventPageManager::Instance()->Initialize();
        const std::string subject = std::string("web ") + path;
        const size_t seen = world.Seen(subject).size();
        world.On(subject).Hold();
        SceneManager::GotoLobby();
        WaitUntil("the request", [&] { return world.Seen(subject).size() > seen; });
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        Frames(3);
        world.Release();
        Settle();
        EXPECT_TRUE(EventPageManager::Instance()->GetBattlePassData(1));
        EXPECT_TRUE(EventPageManager::Instance()->IsOpenEventPage());
    }
}
} // namespace
