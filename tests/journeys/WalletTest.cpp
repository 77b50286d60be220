#include "app/services/DeeplinkManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/Format.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/wallet/UIPopup_ConfirmLinkWallet.h"
#include "engine/ui/TextField.h"
#include "servers/web/rules/ExchangeRules.h"
#include "tests/support/Journey.h"

namespace {
struct Wallet : Journey {
    // The servers' clock stands at noon on a Tuesday.
    Wallet() : Journey({.clock = [] { return int64_t{1'799'150'400'000}; }}) {}

    void Visit(const std::string& entry, eUIType view)
    {
        Tap("V_TopMenu_canvas/Menu");
        Wait(0.3);
        Tap("V_TopMenu_canvas/" + entry);
        WaitFor(view);
        Settle();
    }

    static TextField* FieldOf(eUIType screen)
    {
        return UIManager::Instance->FindComponent<UIBase>(screen)->object->FindBelow<TextField>();
    }

    TextField* Type(eUIType screen, const std::string& text)
    {
        TextField* field = FieldOf(screen);
        Tap(field->object);
        Player::Type(text);
        return field;
    }

    // Returns what the field shows afterwards, and leaves the time to read it.
    std::string Enter(eUIType screen, const std::string& text)
    {
        const TextField* field = Type(screen, text);
        Press(Key::Return);
        Wait(0.5);
        return field->Current();
    }

    void SellTokens()
    {
        Tap("Sell/m_btnExchange");
        Tap("P_ExchangeZRT2FM_canvas/m_btnConfirm");
        Settle();
    }

    void StartAtTheTokens()
    {
        StartInLobby([](servers::Call& call) {
            call.account.money = {.fm = 1'000'000};
            call.account.money.freeBlackDia = call.account.money.allBlackDia = 100;
        });
        Visit("Tokens", eUIType::V_TokenExchange_canvas);
    }

    void TapTwice(const std::string& widget)
    {
        WaitUntil(widget, [&] { return PlaceOf(widget).has_value(); });
        Wait(0.5);
        const Vec2 place = PlaceOf(widget).value();
        TapAt(place);
        TapAt(place);
    }

    void WaitForRequests(const std::string& subject, size_t count)
    {
        WaitUntil(subject, [&] { return backend.Seen(subject).size() >= count; });
    }

    void SetLinked(bool isLinked)
    {
        backend.Web().Change(ServerAccount().accountId, [&](servers::Call& call) { SetWalletLinked(call, isLinked); });
    }

    void ExpectMoney(int64_t fm, const char* blackDia)
    {
        Settle();
        EXPECT_EQ(CurrencyManager::Instance()->FM, fm);
        EXPECT_EQ(ServerAccount().money.fm, fm);
        EXPECT_EQ(CurrencyManager::Instance()->AllBlackDia.ToString(), blackDia);
        EXPECT_EQ(ServerAccount().money.allBlackDia.ToString(), blackDia);
    }

    void ExpectTokens(int32_t tokens)
    {
        EXPECT_EQ(CurrencyManager::Instance()->OwnZRT(), tokens);
        EXPECT_EQ(ServerAccount().zrt, tokens);
    }

    static void Return(const std::string& query)
    {
        DeeplinkManager::Instance()->DeepLinkDelegate("vqzandolin://link/exchangezrt?" + query);
    }
};

TEST_F(Wallet, TheTokensHaveNoRateOrBalanceBeforeTheServerHasAnswered)
{
    StartInLobby([](servers::Call&) {});
    backend.On("web quilvex/exchangePrice").Hold();
    backend.On("web quilvex/balance").Hold();
    Tap("V_TopMenu_canvas/Menu");
    Wait(0.3);
    Tap("V_TopMenu_canvas/Tokens");
    WaitFor(SceneType::TokenExchange);
    EXPECT_TRUE(IsOpen(eUIType::V_TokenExchange_canvas)) << "the title stands above the lobby";
    EXPECT_FALSE(Sees("1000 : 1"));
    backend.Release();
    WaitForText("1000 : 1");
    EXPECT_FALSE(Sees("In your wallet"));
    WaitUntil("the balance", [&] { return !backend.Seen("web quilvex/balance").empty(); });
    backend.Release();
    WaitForText("In your wallet");
}

TEST_F(Wallet, TokensAreBoughtAndSold)
{
    StartInLobby([](servers::Call& call) {
        call.account.money.fm = 1'000'000;
        call.account.money.blackDia = 0;
        call.account.money.freeBlackDia = call.account.money.allBlackDia = 100;
    });
    Visit("Tokens", eUIType::V_TokenExchange_canvas);
    Picture("TokenExchange");

    Tap("Buy/m_btnExchange");
    WaitFor(eUIType::P_ExchangeFM2ZRT_canvas);
    for (const char* bad : {"\b", "-200", "200.5", "99999999999", "0"})
        EXPECT_EQ(Enter(eUIType::P_ExchangeFM2ZRT_canvas, bad), "1") << bad;
    const std::string thousand = core::FormatForPlayer("{0:N0}", 1000);
    EXPECT_EQ(Enter(eUIType::P_ExchangeFM2ZRT_canvas, thousand), "500") << "the fee is the limit";
    Tap("P_ExchangeFM2ZRT_canvas/m_btnMin");
    Tap("P_ExchangeFM2ZRT_canvas/m_btnPlus");
    Tap("P_ExchangeFM2ZRT_canvas/m_btnConfirm");
    WaitFor(eUIType::P_TokenExchangeResult_canvas);
    ExpectMoney(998'000, "99.6");
    ExpectTokens(502);
    Tap("P_TokenExchangeResult_canvas/m_btnOk");
    EXPECT_TRUE(Sees("Exchanges to ZRT today: 1 / 5"));

    Tap("Sell/m_btnExchange");
    WaitFor(eUIType::P_ExchangeZRT2FM_canvas);
    EXPECT_EQ(Enter(eUIType::P_ExchangeZRT2FM_canvas, "0"), "1");
    EXPECT_EQ(Enter(eUIType::P_ExchangeZRT2FM_canvas, thousand), "502");
    Tap("P_ExchangeZRT2FM_canvas/m_btnConfirm");
    WaitFor(eUIType::P_TokenExchangeResult_canvas);
    ExpectMoney(1'500'000, "99.6");
    ExpectTokens(0);
    Back();

    Return("resultCode=0&transactionID=again");
    SellTokens();
    WaitForText("You don't have enough");
    EXPECT_EQ(backend.Seen("web quilvex/exchangeZRTtoFMV2").size(), 1u);
    EXPECT_EQ(backend.Seen("web quilvex/exchangeRegistrationV2").size(), 1u);
    WaitUntil("the notice to go", [] { return !Sees("You don't have enough"); });
    Back();
    WaitFor(SceneType::Lobby);
}

TEST_F(Wallet, AnAmountIsTypedAsThePlayerReadsNumbers)
{
    StartInLobby([](servers::Call& call) { call.account.zrt = 20'000; });
    core::NumberSeparators::ForPlayer = core::NumberSeparators::Of("de");
    Visit("Tokens", eUIType::V_TokenExchange_canvas);
    Tap("Sell/m_btnExchange");
    WaitFor(eUIType::P_ExchangeZRT2FM_canvas);
    EXPECT_EQ(Enter(eUIType::P_ExchangeZRT2FM_canvas, "1.234"), "1.234");
    for (const char* unclear : {"5,678", "5678.9", "5678,9", "5.678,9"})
        EXPECT_EQ(Enter(eUIType::P_ExchangeZRT2FM_canvas, unclear), "1.234") << unclear;

    // With another digit at its end, "1.234" would be no number any more.
    const TextField* field = FieldOf(eUIType::P_ExchangeZRT2FM_canvas);
    Tap(field->object);
    Press(Key::End);
    Player::Type("5");
    Press(Key::Return);
    EXPECT_EQ(field->Current(), "12.345");

    Type(eUIType::P_ExchangeZRT2FM_canvas, "5,678");
    Tap("P_ExchangeZRT2FM_canvas/m_btnConfirm");
    EXPECT_TRUE(IsOpen(eUIType::P_ExchangeZRT2FM_canvas)) << "the tap was meant for another amount";
}

TEST_F(Wallet, ATapExchangesOnlyAmountsThatThePlayerHasSeen)
{
    struct Case {
        const char* card;
        eUIType popup;
        const char* tooMuch;
        int32_t most;
        int64_t fmAfterwards;
    };

    const Case cases[] = {
        {"Buy", eUIType::P_ExchangeFM2ZRT_canvas, "1000", 500, 500'000},
        {"Sell", eUIType::P_ExchangeZRT2FM_canvas, "1001", 1'000, 1'500'000},
    };
    const auto written = [](int32_t amount) { return core::FormatForPlayer("{0:N0}", amount); };
    StartAtTheTokens();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.card);
        const int64_t fm = CurrencyManager::Instance()->FM;
        Tap(std::string(c.card) + "/m_btnExchange");
        WaitFor(c.popup);
        const TextField* field = Type(c.popup, "300");
        EXPECT_TRUE(Sees(written(300'000))) << "the FM belong to what is typed";
        Press(Key::Return);
        Type(c.popup, c.tooMuch);
        Picture(std::string(c.card) + "TooMuch");
        TapTwice("m_btnConfirm");
        EXPECT_TRUE(IsOpen(c.popup));
        EXPECT_EQ(field->Current(), written(c.most));
        EXPECT_EQ(CurrencyManager::Instance()->FM, fm);
        Wait(0.5);
        Tap("m_btnConfirm");
        WaitFor(eUIType::P_TokenExchangeResult_canvas);
        ExpectMoney(c.fmAfterwards, "0");
        Tap("P_TokenExchangeResult_canvas/m_btnOk");
    }
}

TEST_F(Wallet, FailedExchangesShowNoResult)
{
    StartInLobby();
    const int64_t fm = ServerAccount().money.fm;
    backend.On("web quilvex/checkWallet").Body(R"({"blockFlag": 2, "blockEndTime": 1899150400000})");
    Visit("Tokens", eUIType::V_TokenExchange_canvas);
    WaitForText("restricted");

    backend.On("web quilvex/exchangeFMtoZRT").Code(580007);
    Tap("Buy/m_btnExchange");
    Tap("P_ExchangeFM2ZRT_canvas/m_btnConfirm");
    WaitForText("The rate has changed");

    // The page stays open, and links come that are no answer or only half of one.
    backend.On("host webView show").Code(1);
    SellTokens();
    const size_t balances = backend.Seen("web quilvex/balance").size();
    Return("resultCode=soon");
    Return("resultCode=0");
    Return("resultCode=0&transactionID=late");
    Settle();
    EXPECT_EQ(backend.Seen("web quilvex/balance").size(), balances + 1);
    EXPECT_TRUE(backend.Seen("web quilvex/exchangeZRTtoFMV2").empty());

    // This one is paid, but its execution fails.
    backend.On("web quilvex/exchangeZRTtoFMV2").Code(1399);
    backend.On("web quilvex/balance").Body(R"({"exchangeBuyCount": 5})");
    SellTokens();
    WaitForText("No more today");
    Picture("TokenLimit");
    EXPECT_FALSE(IsOpen(eUIType::P_TokenExchangeResult_canvas));
    EXPECT_EQ(ServerAccount().money.fm, fm);
    Relaunch();
    ReturnToLobby();
    EXPECT_EQ(ServerAccount().zrt, 499);
    EXPECT_EQ(ServerAccount().money.fm, fm + 1'000);
    EXPECT_EQ(CurrencyManager::Instance()->FM, fm + 1'000);
}

TEST_F(Wallet, ABalanceWithoutItsListChangesNothing)
{
    StartAtTheTokens();
    const auto revisitWith = [&](const char* balance) {
        Back();
        WaitFor(SceneType::Lobby);
        backend.On("web quilvex/balance").Body(balance);
        Visit("Tokens", eUIType::V_TokenExchange_canvas);
        return CurrencyManager::Instance()->OwnZRT();
    };
    EXPECT_EQ(revisitWith(R"({"responseInfo": null})"), 500);
    EXPECT_EQ(revisitWith(R"({"responseInfo": []})"), 0);
}

TEST_F(Wallet, AmountsShownAtAnOlderRatioAreNotSent)
{
    const std::string price = "web quilvex/exchangePrice";
    backend.On(price).Body(R"({"resetTime": 0})");
    backend.On(price).Body(R"({"resetTime": 0, "exchangeRatio": 2000})");
    backend.On(price).Body(R"({"exchangeRatio": 500})");
    StartAtTheTokens();
    const auto confirmAfterRefresh = [&](const std::string& card, size_t prices) {
        Tap(card + "/m_btnExchange");
        WaitUntil("the next price", [&] { return backend.Seen(price).size() == prices; }, 15);
        Settle();
        Tap("m_btnConfirm");
        WaitForText("The rate has changed");
        WaitUntil("the notice to go", [] { return !Sees("The rate has changed"); });
    };
    confirmAfterRefresh("Buy", 2);
    confirmAfterRefresh("Sell", 3);
    EXPECT_TRUE(Sees("1 : 500"));
    EXPECT_TRUE(backend.Seen("web quilvex/exchangeFMtoZRT").empty());
    EXPECT_TRUE(backend.Seen("web quilvex/exchangeRegistrationV2").empty());
}

TEST_F(Wallet, ATapThatMeetsANewFeeIsIgnored)
{
    const std::string price = "web quilvex/exchangePrice";
    backend.On(price).Body(R"({"resetTime": 0})");
    backend.On(price).Body(R"({"price": "0.1"})");
    StartAtTheTokens();
    Tap("Buy/m_btnExchange");
    WaitFor(eUIType::P_ExchangeFM2ZRT_canvas);
    const Vec2 confirm = PlaceOf("m_btnConfirm").value();
    const std::string fee = core::FormatForPlayer("{0}/100", core::Decimal::Scaled(4, 1));
    WaitUntil("the new fee", [&] { return Sees(fee); }, 15);
    TapAt(confirm);
    EXPECT_TRUE(IsOpen(eUIType::P_ExchangeFM2ZRT_canvas));
    Wait(0.5);
    TapAt(confirm);
    WaitUntilClosed(eUIType::P_ExchangeFM2ZRT_canvas);
}

// A message comes while the popup loads. The popup waits below it, and meanwhile the price changes.
TEST_F(Wallet, AFeeThatIsOutOfDateIsNotPaid)
{
    const std::string price = "web quilvex/exchangePrice";
    backend.On(price).Body(R"({"resetTime": 0})");
    backend.On(price).Body(R"({"price": "0.1"})");
    StartAtTheTokens();
    const Vec2 buy = PlaceOf("Buy/m_btnExchange").value();
    Input::PutTouch(0, buy, true);
    Frames(2);
    Input::PutTouch(0, buy, false);
    Frames(1);
    EXPECT_FALSE(IsOpen(eUIType::P_ExchangeFM2ZRT_canvas));
    UIManager::Instance->ShowSystemMsg("", "Wait", SystemMsgType::Type_OKONLY, {}, {});
    WaitUntil("the next price", [&] { return backend.Seen(price).size() == 2; }, 15);
    Settle();
    Tap("P_SystemPopup/m_objOkBtn");
    Tap("P_ExchangeFM2ZRT_canvas/m_btnConfirm");
    WaitForText("The rate has changed");
    EXPECT_TRUE(backend.Seen("web quilvex/exchangeFMtoZRT").empty());
}

// The two codes have and lack a message of their own.
TEST_F(Wallet, WithoutARateTheScreenLeadsBack)
{
    StartInLobby();
    for (const int32_t code : {10086, 99999}) {
        SCOPED_TRACE(code);
        backend.On("web quilvex/exchangePrice").Code(code);
        Tap("V_TopMenu_canvas/Menu");
        Wait(0.3);
        Tap("V_TopMenu_canvas/Tokens");
        Tap("P_SystemPopup/m_objOkBtn");
        WaitUntil("the lobby", [] { return PlaceOf("V_Lobby_canvas/Fight") && PlaceOf("V_TopMenu_canvas/Menu"); });
    }
}

TEST_F(Wallet, WhoeverLeavesForTheWalletsMaintenanceReadsSo)
{
    StartAtTheTokens();
    backend.On("web quilvex/exchangePrice").Code(1399);
    WaitFor(eUIType::P_TimeNotice, 90);
    Wait(1);
    EXPECT_TRUE(Sees("The wallet service is under maintenance."));
    WaitUntil("the lobby", [] { return PlaceOf("V_Lobby_canvas/Fight").has_value(); });
}

TEST_F(Wallet, APurchaseWithoutAnAnswerIsSentAgainOnlyOnRetry)
{
    const std::string purchase = "web quilvex/exchangeFMtoZRT";
    StartAtTheTokens();
    backend.On(purchase).Cut().Hold();
    Tap("Buy/m_btnExchange");
    TapTwice("P_ExchangeFM2ZRT_canvas/m_btnConfirm");
    WaitFor(eUIType::P_NetworkError_canvas);
    Wait(1);
    EXPECT_EQ(backend.Seen(purchase).size(), 1u);
    EXPECT_FALSE(IsOpen(eUIType::P_TokenExchangeResult_canvas));

    // The retry's answer comes when the player has been taken elsewhere.
    Tap("Retry");
    WaitForRequests(purchase, 2);
    SceneManager::GotoLobby();
    Wait(1);
    backend.Release();
    WaitFor(SceneType::Lobby);
    ExpectMoney(999'000, "99.8");
    EXPECT_EQ(backend.Seen(purchase).size(), 2u);
    EXPECT_FALSE(IsOpen(eUIType::P_TokenExchangeResult_canvas));
}

TEST_F(Wallet, OnlyTheLinkOfTheWaitingTransactionExecutesIt)
{
    const std::string execution = "web quilvex/exchangeZRTtoFMV2";
    StartAtTheTokens();

    // The server names a transaction after the account's next serial.
    servers::Account account = ServerAccount();
    const std::string transaction = "transactionID=" + account.accountId + "-t" + std::to_string(account.NewSerial());
    backend.On("host webView show").Code(1);
    SellTokens();

    Return("resultCode=0&transactionID=forged");
    Return("resultCode=1&transactionID=forged");
    Return("resultCode=0&" + transaction.substr(0, transaction.size() - 1));
    Settle();
    EXPECT_TRUE(backend.Seen(execution).empty());

    // The true link comes twice, and after the screen was left.
    Back();
    WaitFor(SceneType::Lobby);
    Return("resultCode=0&" + transaction);
    Return("resultCode=0&" + transaction);
    ExpectMoney(1'001'000, "100");
    EXPECT_EQ(backend.Seen(execution).size(), 1u);
}

TEST_F(Wallet, TwoTapsBehindASilentRequestExchangeOnce)
{
    StartInLobby([](servers::Call& call) { call.account.money = {.fm = 100'000}; });
    Visit("Black diamonds", eUIType::V_BlackDiaExchange_canvas);
    Enter(eUIType::V_BlackDiaExchange_canvas, "1000");
    const size_t renewals = backend.Seen("web player/renew").size();
    backend.On("web player/renew").Hold();
    NetworkManager::WEB()->Send_PlayerRenew({});
    WaitForRequests("web player/renew", renewals + 1);
    TapTwice("m_blackDiaExchangeEnableBtn");
    backend.Release();
    WaitFor(eUIType::P_RedDiaStorageResult_canvas);
    ExpectMoney(99'000, "1");
}

TEST_F(Wallet, IsLinkedFromTheExchange)
{
    StartInLobby();
    SetLinked(false);
    Visit("Tokens", eUIType::V_LinkWallet_canvas);
    Tap("m_btnLinkWallet");
    Tap("P_LinkWallet_canvas/m_btnConfirm");
    WaitForText("could not be linked");
    WaitFor(eUIType::P_LinkWallet_canvas);

    SetLinked(true);
    Tap("P_LinkWallet_canvas/m_btnConfirm");
    WaitFor(eUIType::P_LinkWalletResult_canvas);
    Settle();
    Tap("P_LinkWalletResult_canvas/m_btnConfirm");
    WaitForText("In your wallet");
    EXPECT_TRUE(PlaceOf("Buy/m_btnExchange"));
    EXPECT_FALSE(Sees("No wallet is linked"));
    Back();
    WaitFor(SceneType::Lobby);

    bool hasProceeded = false;
    UIPopup_ConfirmLinkWallet::Open({NetworkManager::WEB(), [&] { hasProceeded = true; }});
    Tap("P_ConfirmLinkWallet_canvas/m_btnConfirm");
    Tap("P_LinkWallet_canvas/m_btnConfirm");
    EXPECT_TRUE(hasProceeded);
}

TEST_F(Wallet, TheOptionsShowTheLink)
{
    StartInLobby();
    backend.On("web quilvex/checkWallet").Code(1399).Code(1032);
    Visit("Options", eUIType::P_OptionSetting_canvas);
    Tap("P_OptionSetting_canvas/Profile");
    WaitForText("Unavailable");
    Tap("Wallet/Link");
    Tap("P_LinkWallet_canvas/m_btnConfirm");
    Tap("P_LinkWalletResult_canvas/m_btnConfirm");
    EXPECT_FALSE(Sees("Unavailable"));
    Picture("WalletInOptions");
    EXPECT_FALSE(PlaceOf("Wallet/Link"));
}

TEST_F(Wallet, BlackDiaIsExchangedWhileTheWindowIsOpen)
{
    StartInLobby([](servers::Call& call) { call.account.money = {.fm = 100'000}; });
    Visit("Black diamonds", eUIType::V_BlackDiaExchange_canvas);
    EXPECT_EQ(Enter(eUIType::V_BlackDiaExchange_canvas, "-5"), "0");
    EXPECT_EQ(Enter(eUIType::V_BlackDiaExchange_canvas, "999999"), "50000");
    EXPECT_EQ(Enter(eUIType::V_BlackDiaExchange_canvas, "1.5"), "50000");

    for (const char* other : {"1.5", "999999"}) {
        Type(eUIType::V_BlackDiaExchange_canvas, other);
        Tap("m_blackDiaExchangeEnableBtn");
        Settle();
        EXPECT_TRUE(backend.Seen("web redDiaStorage/exchangeExecute").empty())
            << "the tap was meant for another amount";
    }
    Tap("m_btnAbleRefresh");
    Settle();
    Enter(eUIType::V_BlackDiaExchange_canvas, "1233");
    Tap("V_BlackDiaExchange_canvas/m_btnPlus");
    Picture("BlackDiaChosen");
    Tap("m_blackDiaExchangeEnableBtn");
    WaitFor(eUIType::P_RedDiaStorageResult_canvas);
    ExpectMoney(98'766, "1.234");
    Tap("P_RedDiaStorageResult_canvas/m_btnOk");
    EXPECT_TRUE(Sees("48,766"));

    // The amount is filled up once a minute. An early tap doesn't begin that minute anew.
    Pass(45);
    Tap("m_btnAbleRefresh");
    Settle();
    EXPECT_TRUE(Sees("48,766"));
    EXPECT_TRUE(World::FindByName("m_fmAbleCoolTimeObj"));
    Pass(25);
    WaitUntil("the end of the cool-down", [] { return !World::FindByName("m_fmAbleCoolTimeObj"); }, 2);
    Tap("m_btnAbleRefresh");
    Settle();
    EXPECT_TRUE(Sees("50,000"));
    Back();
    WaitFor(SceneType::Lobby);

    // The server's window counts, even when the client's week says otherwise.
    const std::pair<const char*, const char*> windows[] = {
        {R"({"redDiaStorage": {"startTime": 1799154000000, "sellTime": 1799254000000}})",
         "Closed for now. Opens again in 1 h"},
        {R"({"redDiaStorage": {"startTime": 0, "sellTime": 0}})", "The exchange is closed."},
    };
    for (const auto& [window, notice] : windows) {
        backend.On("web redDiaStorage/exchangeInfo").Body(window);
        Visit("Black diamonds", eUIType::V_BlackDiaExchange_canvas);
        WaitForText(notice);
        WaitFor(SceneType::Lobby);
    }
}
} // namespace
