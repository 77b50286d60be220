#include "app/ui/UIManager.h"
#include "bots/PracticeTour.h"
#include "core/ids/account.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/purchase/ItemRegInfo.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/ShopPopups.h"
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
    StartInLobby([](servers::Call& call) {
        for (api::Item& item : call.account.items)
            item.Qty = 10;
    });
    for (const auto& [path, tap] : taps) {
        SCOPED_TRACE(path);
        const std::string subject = "web " + path;
        for (const bool returns : {false, true}) {
            const size_t seen = backend.Seen(subject).size();
            backend.On(subject).Hold();
            tap();
            WaitUntil("the request", [&] { return backend.Seen(subject).size() > seen; });
            if (returns)
                LeaveAndReturn();
            else
                SceneManager::ChangeCurrentScene(SceneType::Achievement);
            backend.Release();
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
        const size_t seen = backend.Seen(subject).size();
        backend.On(subject).Hold();
        SceneManager::GotoLobby();
        WaitUntil("the request", [&] { return backend.Seen(subject).size() > seen; });
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        Frames(3);
        backend.Release();
        Settle();
        EXPECT_TRUE(EventPageManager::Instance()->GetBattlePassData(1));
        EXPECT_TRUE(EventPageManager::Instance()->IsOpenEventPage());
    }
}

TEST_F(Visits, AreNotLeftForAShopThatWasTappedBefore)
{
    StartInLobby();
    const std::string subject = "web shop/shopGoodsQtyList";
    const size_t seen = backend.Seen(subject).size();
    backend.On(subject).Hold();
    Tap("V_Lobby_canvas/Shop");
    WaitUntil("the request", [&] { return backend.Seen(subject).size() > seen; });

    // Like a match that has been found, this scene waits for the check of the tables. So does the shop, behind it.
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Gacha);
    backend.Release();
    WaitFor(SceneType::Lobby_Gacha);
    ExpectToStay(SceneType::Lobby_Gacha);
}

TEST_F(Visits, OfALobbyEndTheNoticesThatLeadBack)
{
    constexpr int32_t UnknownUser = 2004;
    StartInLobby();
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Ranking);
    WaitFor(SceneType::Lobby_Ranking);
    Settle();
    backend.On("web player/profile").Code(UnknownUser);
    NetworkManager::WEB()->Send_PlayerProfile({});
    Settle();
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    Wait(2);
    ExpectToStay(SceneType::Achievement);
}

// A purchase in the lobby, as in its small store.
struct StoreVisits : Visits {
    void BuyUntil(const std::string& step)
    {
        OpenPopup(&UIPopup_StorekitBuying::Set, VYRIAP::ItemRegInfo{1, 1, "dev.pack1", "100 Diamonds"}, "$0.99");
        WaitFor(eUIType::P_StorekitBuying_canvas);
        Tap("P_StorekitBuying_canvas/m_btnBuy");
        WaitUntil(step, [&] { return !backend.Seen(step).empty(); });
    }

    // The store is slow, and a fight begins before it answers.
    void TapAndFight(const std::string& door, const std::function<void()>& fight)
    {
        const size_t asked = backend.Seen("host getRemainTransactions").size();
        backend.On("host getRemainTransactions").Hold();
        Tap("V_Lobby_canvas/" + door);
        WaitUntil("the store", [&] { return backend.Seen("host getRemainTransactions").size() > asked; });
        bots::PlayPractice(*this, [&] {
            Settle();
            fight();
        });
    }
};

TEST_F(StoreVisits, OpenNoPaymentAfterTheirEnd)
{
    StartInLobby();
    backend.On("web billing/vqbillInitialize").Hold();
    BuyUntil("web billing/vqbillInitialize");
    LeaveAndReturn();
    backend.Release();
    ExpectToStay(SceneType::Lobby);
    EXPECT_TRUE(backend.Seen("host purchase").empty());
}

TEST_F(StoreVisits, AskForNothingInAFight)
{
    StartInLobby();
    for (const char* door : {"Shop", "Mail"}) {
        SCOPED_TRACE(door);
        TapAndFight(door, [&] {
            const size_t seen = backend.Seen("web *").size();
            backend.Release();
            Wait(0.5);
            EXPECT_EQ(backend.Seen("web *").size(), seen);
        });
    }
}

TEST_F(StoreVisits, SettleAnOldPurchaseWithoutCoveringAFight)
{
    StartInLobby();
    backend.On("host consumeItems").Never();
    BuyUntil("host consumeItems");
    Relaunch();
    ReturnToLobby();
    TapAndFight("Mail", [&] {
        const size_t verified = backend.Seen("web billing/vqbillVerify").size();
        backend.On("web billing/vqbillVerify").Hold();
        backend.Release();
        WaitUntil("the receipt", [&] { return backend.Seen("web billing/vqbillVerify").size() > verified; });
        Frames(3);
        EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
        backend.Release();
        WaitUntil("the store", [&] { return backend.Seen("host consumeItems").size() == 2; });
        Wait(0.5);
        EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
    });
}
} // namespace
