#include "app/rendering/CustomBlurEffect.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/tables/shop/ShopGoodsTable.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/shop/ShopManager.h"
#include "economy/shop/ShopPopups.h"
#include "economy/shop/UIUnit_RedDiaBuy.h"
#include "economy/shop/UIView_Shop.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UiInternal.h"
#include "servers/web/Trade.h"
#include "startup/VelquorSLogic.h"
#include "tests/support/Journey.h"

namespace {
struct Shop : Journey {
    // The clock starts on a Friday noon, when red dia is on sale.
    explicit Shop(std::string country = "US") : Shop({.country = std::move(country), .clock = FridayClock()}) {}

    explicit Shop(servers::BackendOptions options) : Journey(std::move(options)) {}

    static std::function<int64_t()> FridayClock()
    {
        return [] { return int64_t{1'791'547'200'000}; };
    }

    void EnterShop()
    {
        Tap("V_Lobby_canvas/Shop");
        WaitForText("550 Diamonds");
        Wait(0.3);
    }

    void OpenTab(std::string_view name)
    {
        Tap(name);
        Settle();
        Frames(10);
    }

    UIView_Shop* View() { return UIManager::Instance->FindComponent<UIView_Shop>(eUIType::V_Shop_canvas); }

    // Returns the button on the card of these goods.
    const SceneObject* BuyButtonOf(std::string_view goods)
    {
        for (const Ref<UIUnit_ShopGoods>& card : View()->object->FindAllBelow<UIUnit_ShopGoods>())
            if (card->transform->Find("Label")->object->Get<Text>()->text == goods)
                return card->transform->Find("Buy")->object;
        throw Stuck("no card shows " + std::string(goods));
    }

    void Buy(std::string_view goods)
    {
        Tap(BuyButtonOf(goods));
        ExpectNotice("Bought: " + std::string(goods));
    }

    // Pays in the store for the goods that cost $0.99. That step of the purchase is never answered.
    void PayAndBeCutOffAt(std::string_view step)
    {
        const size_t seen = backend.Seen(step).size();
        backend.On(std::string(step)).Never();
        Tap("$0.99");
        WaitUntil("the step", [&] { return backend.Seen(step).size() > seen; });
    }

    void ExpectNotice(std::string_view text)
    {
        WaitForText(text);
        EXPECT_TRUE(UIManager::Instance->UICamera()->object->Get<CustomBlurEffect>()->IsEnabled());
        WaitUntil("the notice to end", [&] { return !Sees(text); });
    }

    // The taps come while a request without a busy indicator holds up the queue.
    void TapTwiceBehindASilentRequest(std::string_view button)
    {
        Settle();
        WaitUntil("the button", [&] { return PlaceOf(button).has_value(); });
        Wait(0.3);
        const Vec2 place = PlaceOf(button).value();
        const size_t seen = backend.Seen("web player/commonLogUpdate").size();
        backend.On("web player/commonLogUpdate").Hold();
        NetworkManager::WEB()->Send_CommonLogUpdate("");
        WaitUntil("the held call", [&] { return backend.Seen("web player/commonLogUpdate").size() > seen; });
        TapAt(place);
        TapAt(place);
        backend.Release();
        Settle();
    }

    void ExpectBalancesOfServer()
    {
        const servers::Account account = ServerAccount();
        const CurrencyManager& money = *CurrencyManager::Instance();
        EXPECT_EQ(money.FM, account.money.fm);
        EXPECT_EQ(money.AllDia, account.money.allDia);
        EXPECT_EQ(money.AllBlackDia, account.money.allBlackDia);
        EXPECT_EQ(money.RedDia, account.money.redDia);
        for (const api::Item& item : account.items)
            EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(item.ItemIndex), item.Qty) << item.ItemIndex;
    }

    // Collects everything from the first page of the mailbox.
    void CollectMail()
    {
        Tap("V_Lobby_canvas/Mail");
        WaitFor(eUIType::V_PostBox_canvas);
        Wait(0.3);
        Picture("MailPurchases");
        Tap("m_btnRecvAll");
        WaitFor(eUIType::P_Reward_canvas);
        Tap("P_Reward_canvas/m_btnConfirm");
        Back();
        WaitFor(eUIType::V_Lobby_canvas);
    }

    int32_t PurchasesInMail() { return MailedAmount(PostData::PostType::ShopPurchase); }

    static core::Decimal Dia() { return CurrencyManager::Instance()->AllDia; }
};

TEST_F(Shop, SellsForEveryCurrencyWithinItsLimits)
{
    StartInLobby();
    EnterShop();
    Buy("3 Summon Tickets");
    EXPECT_EQ(Dia(), 80);
    EXPECT_TRUE(Sees("SOLD OUT"));
    Picture("ShopFeatured");

    OpenTab("Supplies");
    Buy("Choice Ticket");
    Buy("10,000 Fight Money");
    for (int32_t box = 0; box < 3; ++box) {
        EXPECT_FALSE(Sees("Pile of Scrap"));
        Buy("Reward Box");
    }
    EXPECT_TRUE(Sees("Pile of Scrap"));
    const auto boxes = static_cast<int64_t>(3 * TableData::ShopGoodsTable::Find(6)->priceValue);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000 - boxes);
    Picture("ShopSupplies");
    ExpectBalancesOfServer();

    // The daily limit ends with the day, and so does the offer that only its end brings.
    backend.Advance(24 * 3600);
    Tap(BuyButtonOf("Pile of Scrap"));
    ExpectNotice("This offer is sold out.");
    OpenTab("Bundles");
    Picture("ShopBundles");
    Tap(BuyButtonOf("Collector's Pack"));
    ExpectNotice("You can't afford that.");
    EXPECT_EQ(backend.Seen("web shop/shopGoodsBuy").size(), 7u);
    OpenTab("Supplies");
    EXPECT_TRUE(Sees("3 of 3 left today"));

    // The mail also brings the 5,000 Fight Money that welcome a new player.
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    CollectMail();
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000 - boxes + 10'000 + 5'000);
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(21), 1 + 3);
    ExpectBalancesOfServer();
}

TEST_F(Shop, SendsOnceAndTellsOnlyOfRealPurchases)
{
    StartInLobby();
    EnterShop();
    backend.On("web shop/shopGoodsBuy").Code(20001).Hold();
    Tap(BuyButtonOf("Summon Ticket"));
    WaitFor(eUIType::P_SystemPopup);
    EXPECT_FALSE(Sees("Bought:"));
    EXPECT_EQ(Dia(), 100);
    UIManager::Instance->CloseCurrentUI();
    Wait(0.3);

    // The second tap comes before the answer, and the answer after the shop was left.
    const Vec2 button = *PlaceOf("$0.99");
    Tap(BuyButtonOf("Summon Ticket"));
    TapAt(button);
    SceneManager::GotoLobby();
    WaitUntil("the held call", [&] { return backend.Seen("web shop/shopGoodsBuy").size() == 2; });
    backend.Release();
    WaitFor(eUIType::V_Lobby_canvas);
    Settle();
    EXPECT_TRUE(backend.Seen("web billing/vqbillInitialize").empty());
    EXPECT_EQ(Dia(), 90);
    ExpectBalancesOfServer();
}

// The server answers between the two clicks, even if the player is slow with his second one.
TEST_F(Shop, ADoubleClickBuysOnce)
{
    StartInLobby();
    EnterShop();
    const Vec2 price = *PlaceOf("10");
    for (const size_t bought : {1u, 2u}) {
        TapAt(price);
        WaitUntil("the answer", [&] { return Dia() == 100 - 10 * static_cast<int32_t>(bought); });
        Wait(0.7);
        TapAt(price);
        Wait(0.5);
        EXPECT_EQ(backend.Seen("web shop/shopGoodsBuy").size(), bought);
    }

    // This pack leaves its place to one that costs diamonds.
    OpenTab("Bundles");
    const Vec2 pack = *PlaceOf("$2.99");
    TapAt(pack);
    WaitForText("Bought: Starter Pack");
    Wait(0.1);
    TapAt(pack);
    Wait(0.5);
    EXPECT_EQ(backend.Seen("web shop/shopGoodsBuy").size(), 2u);
}

// A tap on a price buys, and the second click of a slow double click may come when the shop has long opened.
TEST_F(Shop, HasNoPriceWhereTheLobbyHasItsButton)
{
    using Toolkit = engine::internal::Ui;
    StartInLobby();
    const SceneObject* lobbyButton = Toolkit::Hit(PlaceOf("V_Lobby_canvas/Shop").value())->object;
    const Rect button = Toolkit::AreaOf(*lobbyButton->FindAbove<Button>()->object->Get<RectTransform>());
    EnterShop();
    for (const char* tab : {"Featured", "Supplies", "Bundles"}) {
        OpenTab(tab);
        for (const Ref<UIUnit_ShopGoods>& card : View()->object->FindAllBelow<UIUnit_ShopGoods>()) {
            const Ref<RectTransform> price = card->transform->Find("Buy")->object->Get<RectTransform>();
            const Rect common = engine::internal::Intersection(Toolkit::AreaOf(*price), button);
            EXPECT_FALSE(common.width > 0 && common.height > 0)
                << tab << ": " << card->transform->Find("Label")->object->Get<Text>()->text;
        }
    }
}

TEST_F(Shop, TwoTapsBuyOnceWhileThePurchaseIsQueued)
{
    StartInLobby();
    EnterShop();
    TapTwiceBehindASilentRequest("10");
    EXPECT_EQ(backend.Seen("web shop/shopGoodsBuy").size(), 1u);
    ExpectNotice("Bought:");

    OpenTab("Red Diamonds");
    WaitForText("2.5");
    Tap("m_btnAddOne");
    Tap("m_btnExchange");
    WaitFor(eUIType::P_TokenExchangeConfirm_canvas);
    TapTwiceBehindASilentRequest("P_TokenExchangeConfirm_canvas/m_btnOk");
    EXPECT_EQ(backend.Seen("web redDiaStorage/buyExecute").size(), 1u);
    ExpectBalancesOfServer();
}

TEST_F(Shop, GuestCanBuyAfterAQuestionThatWasDeclinedOrLost)
{
    StartInLobby();
    while (VelquorSLogic::IsConnectedChannel())
        VelquorSLogic::RemoveChannelCode(VelquorSLogic::ChannelCodeList().front());
    EnterShop();
    Tap("$0.99");
    WaitForText("Guest account");
    Tap("P_SystemPopup/m_objCancelBtn");

    Tap("$0.99");
    WaitForText("Guest account");
    UIManager::Instance->CloseAndShowSystemMsg({.text = "Other news", .type = SystemMsgType::Type_OkClose});
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_TRUE(backend.Seen("web billing/vqbillInitialize").empty());

    Tap("$0.99");
    WaitForText("Guest account");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitForText("Bought: 100 Diamonds");
    ExpectBalancesOfServer();
}

TEST_F(Shop, ReceiptIsKeptUntilTheServerAcceptsIt)
{
    StartInLobby();
    EnterShop();
    backend.On("web billing/vqbillVerify").Body(R"({"VerifyResult": "{\"results\": [{\"result\": 1}]}"})");
    Tap("$0.99");
    WaitForText("The purchase could not be verified.");
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_FALSE(Sees("Bought:"));
    EXPECT_TRUE(backend.Seen("host consumeItems").empty());

    // The post box settles a web payment first, and then the receipt.
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    Settle();
    backend.On("web billing/vqbillVerify").Body(R"({"VerifyResult": "{\"results\": [{\"result\": 0}]}"})");
    Tap("Mail");
    for (const size_t consumed : {0u, 1u}) {
        WaitForText("Purchase delivered");
        EXPECT_EQ(backend.Seen("host consumeItems").size(), consumed);
        Tap("P_SystemPopup/m_objOkBtn");
    }
    WaitFor(eUIType::V_PostBox_canvas);
    EXPECT_EQ(Dia(), 100);
    EXPECT_TRUE(Sees("Your purchase: 100 Diamonds"));

    // What real money has bought counts as paid.
    Tap("m_btnRecvAll");
    WaitFor(eUIType::P_Reward_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->Dia, 100);
    ExpectBalancesOfServer();
}

TEST_F(Shop, PaysAtTheTitleForGoodsThatWereChosenOnAPc)
{
    StartInLobby();
    EnterShop();
    PayAndBeCutOffAt("web billing/vqbillVerify");

    // The purchase that was cut off is settled first.
    const char* order = R"({"PcBillingData": "buy?shopIndex=1&shopGoodsIndex=1&itemId=dev.pack1"})";
    backend.On("web session/start").Body(order);
    Relaunch();
    WaitForText("Purchase delivered", 60);
    Tap("P_SystemPopup/m_objCancelBtn");
    WaitForText("Your purchase is complete.", 60);
    Settle();
    EXPECT_EQ(PurchasesInMail(), 200);
    EXPECT_EQ(backend.Seen("host consumeItems").size(), 2u);

    // Elsewhere a notice tells of this refusal. The title would have no way on behind it.
    constexpr int32_t NotForSale = 593003;
    backend.On("web session/start").Body(order);
    backend.On("web billing/vqbillInitialize").Code(NotForSale);
    Relaunch();
    WaitFor(eUIType::P_SystemPopup, 60);
    EXPECT_TRUE(Sees("This offer is sold out."));
}

TEST_F(Shop, ASlowStoreEndsThePurchaseAndOpensNothingLater)
{
    StartInLobby();
    EnterShop();
    const auto isCovered = [] { return UIManager::Instance->bShowLoadingIndicator(); };
    backend.On("host getRemainTransactions").Hold();
    Tap("$0.99");
    EXPECT_TRUE(isCovered());
    WaitForText("The purchase failed.", 35);
    Tap("P_SystemPopup/m_objOkBtn");
    backend.Release();
    Wait(0.5);
    EXPECT_TRUE(backend.Seen("web billing/vqbillInitialize").empty());
    Buy("100 Diamonds");

    // The answer comes after a match, for example, has taken the player elsewhere.
    backend.On("host getRemainTransactions").Hold();
    Tap("$0.99");
    SceneManager::GotoLobby();
    WaitFor(eUIType::V_Lobby_canvas);
    backend.Release();
    Wait(0.5);
    Settle();
    EXPECT_EQ(backend.Seen("web billing/vqbillInitialize").size(), 1u);
    EXPECT_FALSE(isCovered());

    // The goods have been given before the receipt is consumed.
    EnterShop();
    backend.On("host consumeItems").Never();
    Tap("$0.99");
    WaitForText("The game will try again later.", 35);
    EXPECT_FALSE(isCovered());
    ExpectBalancesOfServer();
}

TEST_F(Shop, StorePurchaseFailsCleanlyAndThenSucceeds)
{
    StartInLobby();
    EnterShop();
    backend.On("web billing/vqbillInitialize").Code(120105);
    Tap("$0.99");
    WaitForText("The store is under maintenance.");
    Tap("P_SystemPopup/m_objOkBtn");

    backend.On("host purchase").Code(6);
    Tap("$0.99");
    WaitForText("The purchase failed.");
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_EQ(Dia(), 100);

    Buy("100 Diamonds");
    EXPECT_EQ(PurchasesInMail(), 100);
    EXPECT_EQ(backend.Seen("host consumeItems").size(), 1u);
    ExpectBalancesOfServer();
}

TEST_F(Shop, StorePurchaseThatIsCutOffIsSettledOnce)
{
    StartInLobby();
    EnterShop();
    int32_t expected = 0;
    for (const char* step : {"web billing/vqbillVerify", "host consumeItems"}) {
        SCOPED_TRACE(step);
        PayAndBeCutOffAt(step);
        Relaunch();
        ReturnToLobby();

        Tap("V_Lobby_canvas/Shop");
        WaitForText("Purchase delivered");
        Tap("P_SystemPopup/m_objOkBtn");
        WaitForText("550 Diamonds");
        expected += 100;
        EXPECT_EQ(PurchasesInMail(), expected);
        ExpectBalancesOfServer();
        Wait(0.3);
    }
    Back();
    EnterShop();
    EXPECT_EQ(PurchasesInMail(), expected);
}

TEST_F(Shop, APaidPurchaseArrivesAlsoWhenItsGoodsHaveLeftTheStore)
{
    StartInLobby();
    EnterShop();
    PayAndBeCutOffAt("web billing/vqbillVerify");

    // No goods have this number.
    backend.Web().Change(ServerAccount().accountId, [](servers::Call& call) {
        std::string& saved = std::ranges::find(call.account.features, "shop", &api::KeyValueObject::Key)->Value;
        Json shop = ParseJson(saved);
        Json& order = shop.at("orders").at(0);
        order["goodsIndex"] = order["goods"]["shopGoodsIndex"] = 999;
        saved = shop.dump();
    });
    Relaunch();
    ReturnToLobby();
    Tap("V_Lobby_canvas/Mail");
    WaitForText("Purchase delivered");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(eUIType::V_PostBox_canvas);
    Wait(0.3);
    Tap("m_btnRecvAll");
    WaitFor(eUIType::P_Reward_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->Dia, 100);
    Tap("P_Reward_canvas/m_btnConfirm");
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    EnterShop();
    ExpectBalancesOfServer();
}

// The servers know the purchase only for the account that has made it.
TEST_F(Shop, AnotherPlayerOfThisDeviceUsesUpOnlyHisOwnPurchases)
{
    StartInLobby();
    EnterShop();
    PayAndBeCutOffAt("web billing/vqbillVerify");
    SceneManager::ResetSessionAndRestartGame();
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00002");
    Tap("V_Lobby_canvas/Mail");
    WaitFor(eUIType::V_PostBox_canvas);
    EXPECT_TRUE(backend.Seen("host consumeItems").empty());

    Back();
    EnterShop();
    Buy("100 Diamonds");

    // The device's store would take equal numbers for one purchase.
    const auto numberOfOrder = [this](const char* accountId) {
        const auto features = backend.Web().AccountOf(accountId).features;
        const std::string& shop = std::ranges::find(features, "shop", &api::KeyValueObject::Key)->Value;
        return ParseJson(shop).at("orders").at(0).at("transactionId");
    };
    EXPECT_NE(numberOfOrder("P00001"), numberOfOrder("P00002"));
}

TEST_F(Shop, SellsRedDiaInItsWindow)
{
    StartInLobby();
    EnterShop();
    OpenTab("Red Diamonds");
    WaitForText("2.5");

    const Ref<TextField> field = View()->RedDiaPanel()->object->FindBelow<TextField>();
    const std::pair<const char*, const char*> typings[] = {
        {"7", "7"}, {"\b", "7"}, {"1,5", "7"}, {"99999999999", "7"}, {"-3", "0"}, {"2147483647", "40"}, {"4", "4"},
    };
    for (const auto& [typed, shown] : typings) {
        Tap("m_redDiaSelectInput");
        Type(typed);
        Press(Key::Return);
        Wait(0.5);
        EXPECT_EQ(field->Current(), shown) << typed;
    }
    Tap("m_redDiaSelectInput");
    Type("41");
    Tap("m_btnExchange");
    EXPECT_FALSE(IsOpen(eUIType::P_TokenExchangeConfirm_canvas)) << "the tap was meant for another amount";
    EXPECT_EQ(field->Current(), "40");
    Wait(0.5);
    Tap("Min");
    Tap("Max");
    EXPECT_EQ(field->Current(), "40");
    Tap("Min");
    for (int32_t step = 0; step < 5; ++step)
        Tap("m_btnAddOne");
    Picture("ShopRedDia");
    Tap("m_btnExchange");
    WaitFor(eUIType::P_TokenExchangeConfirm_canvas);
    Tap("P_TokenExchangeConfirm_canvas/m_btnOk");
    WaitFor(eUIType::P_RedDiaStorageResult_canvas);
    Tap("P_RedDiaStorageResult_canvas/m_btnOk");
    EXPECT_EQ(Dia(), core::Decimal(175) / 2);
    EXPECT_EQ(CurrencyManager::Instance()->RedDia, 105);
    ExpectBalancesOfServer();

    // On Tuesday the tab is locked, and leads back to the one before.
    Settle();
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    backend.Advance(4 * 24 * 3600 - 1800);
    EnterShop();
    Tap("Red Diamonds");
    WaitFor(eUIType::P_TimeNotice);
    EXPECT_TRUE(Sees("Opens again in 22 h"));
    Picture("ShopRedDiaLocked");
    WaitForText("550 Diamonds");
}

TEST_F(Shop, OffersARichPlayerNoMoreRedDiaThanThereIs)
{
    StartInLobby([](servers::Call& call) { Give(call, CurrencyType::DIA, 10'000); });
    EnterShop();
    OpenTab("Red Diamonds");
    WaitForText("2.5");
    const Ref<TextField> field = View()->RedDiaPanel()->object->FindBelow<TextField>();
    Tap("Max");
    EXPECT_EQ(field->Current(), "1000");
    Tap("m_btnSubOne");
    Tap("m_btnExchange");
    WaitFor(eUIType::P_TokenExchangeConfirm_canvas);
    Tap("P_TokenExchangeConfirm_canvas/m_btnOk");
    WaitFor(eUIType::P_RedDiaStorageResult_canvas);
    Settle();
    EXPECT_EQ(field->Current(), "1");
}

TEST_F(Shop, PopupStoreSellsUntilItIsSoldOut)
{
    StartInLobby();
    const int32_t usualLimit = std::exchange(GameDefine::PopupStoreMaxCount, 2);
    Tap("m_unitPopupStore");
    WaitFor(eUIType::P_PopupStore_canvas);
    Tap("m_btnBuy");
    ExpectNotice("Bought: Controller Box");
    EXPECT_TRUE(Sees("1 of 2 left"));
    Tap("m_btnBuy");
    ExpectNotice("Bought: Controller Box");
    EXPECT_FALSE(PlaceOf("m_btnBuy"));
    Tap("About");
    Picture("PopupStoreSoldOut");
    Back();
    WaitUntilClosed(eUIType::P_PopupStore_canvas);
    Pass(7 * 86400);
    WaitForText("2 of 2 left", 61);

    // A new account owns one box already, of which the client hears at its next start.
    CollectMail();
    EXPECT_EQ(ServerAccount().controllerBoxes.size(), 3u);
    EXPECT_EQ(ControllerBoxManager::Instance()->ControllerBoxDatas().size(), 2u);
    ExpectBalancesOfServer();
    GameDefine::PopupStoreMaxCount = usualLimit;
}

struct ShopOfPass : Shop {
    ShopOfPass() : Shop(servers::BackendOptions{}) {}
};

TEST_F(ShopOfPass, SellsTheUpgradeAndPointsWithoutANotice)
{
    StartInLobby();
    Tap("Events");
    Tap("Fighter's Pass");
    Tap("m_btnUpgradePass");
    TapTwiceBehindASilentRequest("m_btnUpgrade");
    WaitUntilClosed(eUIType::P_BattlePassUpgrade_canvas);
    EXPECT_EQ(backend.Seen("web shop/shopGoodsBuy").size(), 1u);
    EXPECT_FALSE(Sees("Bought:"));

    constexpr int32_t PointsItem = 202;
    const int32_t pointsBefore = ServerAccount().ItemCount(PointsItem);
    Tap("Buy points");
    Tap("m_btnBuyPoint");
    WaitUntilClosed(eUIType::P_BattlePassPoint_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->AllDia, 30);
    EXPECT_EQ(ServerAccount().money.allDia, 30);
    EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(PointsItem), pointsBefore + 150);
}

TEST_F(Shop, SmallPopupsDoTheirWork)
{
    StartInLobby();
    UIPopup_ControllerBuy::Open({.currencyIcon = "Icon_Diamond", .price = "50"});
    WaitFor(eUIType::P_ControllerBuy_canvas);
    ExpectNotice("01:39");
    WaitForText("Time ran out", 100);
    WaitUntil("the notice to end", [] { return !Sees("Time ran out"); });

    OpenPopup(&UIPopup_StorekitBuying::Set, VYRIAP::ItemRegInfo{1, 1, "dev.pack1", "100 Diamonds"}, "$0.99");
    WaitFor(eUIType::P_StorekitBuying_canvas);
    Tap("P_StorekitBuying_canvas/m_btnBuy");
    ExpectNotice("Bought: 100 Diamonds");

    backend.On("web billing/billrewardVerify").Body(R"({"ResultMessage": "A gift for you"})");
    backend.On("host reward").Send();
    WaitForText("A gift for you");
    Tap("P_SystemPopup/m_objOkBtn");

    UIManager::OpenPopupUIAsync(eUIType::P_PossesionCash_canvas);
    WaitFor(eUIType::P_PossesionCash_canvas);
    Back();
    WaitUntilClosed(eUIType::P_PossesionCash_canvas);
}

TEST_F(Shop, ARefusedCouponAnnouncesNoReward)
{
    StartInLobby();
    GameDefine::useCoupon = true;
    backend.On("host webView show").Body(R"({"webViewState": 3})");
    ShortCutManager::Event_Coupon();
    Wait(0.2);

    // The next page fails to open, so the reward of the last one is fetched.
    backend.On("host webView show").Code(1);
    backend.On("web billing/billrewardVerify").Code(20001);
    ShortCutManager::Event_Coupon();
    WaitFor(eUIType::P_SystemPopup);
    Wait(0.3);
    EXPECT_FALSE(IsOpen(eUIType::P_TimeNotice));
}

struct ShopInJapan : Shop {
    ShopInJapan() : Shop("JP") {}
};

TEST_F(ShopInJapan, AsksMinorsForTheirAgeEveryMonth)
{
    StartInLobby();
    Tap("V_Lobby_canvas/Shop");
    WaitFor(eUIType::P_ShopConfirmAge_canvas);
    Back();
    Wait(0.3);
    EXPECT_FALSE(IsOpen(eUIType::V_Shop_canvas));
    Tap("V_Lobby_canvas/Shop");
    Tap("16 to 19");
    WaitForText("550 Diamonds");
    Wait(0.3);
    Picture("ShopInJapan");

    Relaunch();
    ReturnToLobby();
    Tap("V_TopMenu_canvas/Menu");
    Wait(0.3);
    Tap("Support");
    Tap("P_Support_canvas/AgeBuyLimit");
    WaitFor(eUIType::P_AgeBuyLimit_canvas);
    EXPECT_TRUE(Sees("16 to 19"));
    Back();
    Tap("P_Support_canvas/OwnCurrency");
    WaitFor(eUIType::P_PossesionCash_canvas);
    Back();
    Back();
    EnterShop();

    backend.Advance(31 * 24 * 3600);
    OpenTab("Supplies");
    Back();
    Tap("V_Lobby_canvas/Shop");
    WaitFor(eUIType::P_ShopConfirmAge_canvas);
}

TEST_F(Shop, ARefusedTabCanBeTappedAgain)
{
    StartInLobby();
    EnterShop();
    backend.On("web shop/shopGoodsQtyList").Code(10086);
    OpenTab("Supplies");
    Tap("P_SystemPopup/m_objOkBtn");
    OpenTab("Supplies");
    WaitForText("Reward Box");
}

TEST_F(ShopInJapan, SellsToMinorsUpToTheirMonthlyLimit)
{
    StartInLobby();
    Tap("V_Lobby_canvas/Shop");
    WaitFor(eUIType::P_ShopConfirmAge_canvas);
    EXPECT_TRUE(Sees("up to $50 a month"));
    Tap("Under 16");
    WaitForText("1,200 Diamonds");
    Wait(0.3);
    for (int32_t purchase = 0; purchase < 5; ++purchase)
        Buy("1,200 Diamonds");
    Tap(BuyButtonOf("1,200 Diamonds"));
    WaitForText("You have reached your spending limit.");
    EXPECT_EQ(PurchasesInMail(), 6000);
}
} // namespace
