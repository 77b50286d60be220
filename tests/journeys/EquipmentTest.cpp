#include "app/ui/UIManager.h"
#include "core/ids/goods.h"
#include "core/ids/views.h"
#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/items/ControllerLevelTable.h"
#include "data/tables/items/MintingCostTable.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/RecommendControllerItemRepairController.h"
#include "economy/controllers/RepairPrice.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/jewels/JewelUpgrade.h"
#include "economy/jewels/UIPopup_ControllerJewelInfo.h"
#include "engine/ui/UiInternal.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/ExchangeRules.h"
#include "tests/support/Journey.h"

namespace {
// A new account has a rare controller, a worn common one and an uncommon one, in that order.
struct Controllers : Journey {
    void StartEquipped()
    {
        StartInLobby([](servers::Call& call) {
            call.account.controllers[0].status = 1;
            call.account.controllers[2].level = 5;
            call.account.controllerBoxes.clear();
        });
    }

    void OpenDetails(size_t position)
    {
        SceneLobby_ControllerItemInfo::Open(ServerAccount().controllers.at(position).assetId);
        WaitFor(eUIType::V_ControllerItemInfo_canvas);
    }

    // Starts with a level-up that is running, and opens the offer to finish it at once. It leads to level 3, and takes
    // five minutes.
    void OpenOfferToFinish(int32_t secondsLeft)
    {
        StartInLobby([=](servers::Call& call) {
            call.account.controllers[0].status = 1;
            call.account.controllers[0].level = 2;
            call.account.controllers[0].levelUpTime = call.now + secondsLeft * 1000;
        });
        OpenDetails(0);
        Tap("Finish now");
        WaitFor(eUIType::P_ControllerItemLevelUp_canvas);
    }

    // Opens a popup by one button, and ends it by another.
    void Do(std::string_view opener, eUIType popup, std::string_view confirm)
    {
        Tap(opener);
        WaitFor(popup);
        Tap(fmt::format("{}/{}", NameOf(popup), confirm));
        WaitUntilClosed(popup);
        Settle();
    }

    // Opens the repair of the second controller, with one point chosen.
    void ChooseRepair()
    {
        OpenDetails(1);
        Tap("m_btnRepair");
        Tap("P_ControllerItemRepair_canvas/m_btnPlus");
    }

    // Opens the mint of the first controller, with the first candidate as its material.
    void ChooseMint()
    {
        Tap("m_btnMint");
        Tap("m_btnMaterial");
        Tap("m_unitScrollView/m_objSlotInfo");
        Tap("m_btnSelect");
    }

    // Taps a button whose request the server turns down, and dismisses the error.
    void BeRefused(const std::string& path, std::string_view button)
    {
        backend.On("web " + path).Code(10086);
        Tap(button);
        WaitForText("The request failed");
        Tap("P_SystemPopup/m_objOkBtn");
        WaitUntilClosed(eUIType::P_SystemPopup);
        Settle();
        EXPECT_EQ(backend.Seen("web " + path).size(), 1u) << path;
        EXPECT_TRUE(PlaceOf(button)) << path;
    }

    // These prices are those of the first controller, which is a rare one of level 1.
    static int64_t SocketPrice() { return First()->GetSocketData(1)->OpenCurrencyValue; }

    static int64_t LevelUpPrice()
    {
        return static_cast<int64_t>(
            TableData::ControllerLevelTable::GetControllerLevel(First()->Grade(), 1)->lvUpCurrencyValue);
    }

    // A level-up that has just begun takes a minute.
    static int64_t FinishPrice()
    {
        return static_cast<int64_t>(
            TableData::ControllerLevelTable::GetControllerLevel(First()->Grade(), 1)->lvUpForceCompleteCurrencyValue);
    }

    static int64_t MintPrice()
    {
        return static_cast<int64_t>(
            TableData::MintingCostTable::GetMintingCost(First()->Grade(), First()->Grade(), 0, 0)->priceType1Value);
    }

    // Returns the price of restoring one point of the second controller.
    static int64_t PointPrice()
    {
        const auto& worn = *ControllerItemManager::Instance()->ControllerItemDatas().at(1);
        return RepairPrice(worn.GetRepairCurrencyRateValue() * TableData::ConfigTable::GetControllerItemRepairValue(),
                           1, worn.GetTotalStat(ControllerItemStatType::Resilience));
    }

    static ControllerItemManager::Item First()
    {
        return ControllerItemManager::Instance()->ControllerItemDatas().front();
    }

    // Expects that the player has paid so much Fight Money in all, and that client and server agree on everything.
    void ExpectAgreement(int64_t paid)
    {
        const servers::Account server = ServerAccount();
        EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000 - paid);
        EXPECT_EQ(CurrencyManager::Instance()->AllBlackDia, server.money.allBlackDia);
        EXPECT_EQ(ControllerBoxManager::Instance()->ControllerBoxDatas().size(), server.controllerBoxes.size());
        for (const ControllerItem& item : server.controllers) {
            const auto mine = ControllerItemManager::Instance()->GetControllerItemData(item.assetId);
            ControllerItem record = mine->m_dbData;
            record.SealFlag = !mine->IsUnSealed;
            record.nftFlag = mine->IsNFT;
            EXPECT_EQ(WriteJson(record), WriteJson(item));
        }
    }
};

TEST_F(Controllers, SocketsTakeJewels)
{
    StartEquipped();
    Tap("V_Lobby_canvas/Controllers");
    WaitFor(eUIType::V_ControllerItem_canvas);
    WaitForText("100 / 100");
    Do("m_unitSockets0", eUIType::P_ControllerItemSocketUnLock_canvas, "m_btnUnlock");
    Tap("m_unitSockets0");
    WaitFor(eUIType::P_ControllerItemJewelEquip_canvas);
    Tap("m_btnEquip");
    EXPECT_TRUE(backend.Seen("web controller/jewelEquip").empty());
    Tap("m_unitScrollView/m_objSlotInfo");
    WaitForText("Efficiency +2.4");
    Picture("JewelChosen");
    Tap("m_btnEquip");
    WaitUntilClosed(eUIType::P_ControllerItemJewelEquip_canvas);
    Picture("ControllerWithJewel");
    EXPECT_NE(ServerAccount().controllers[0].socket01, 0);
    ExpectAgreement(SocketPrice());

    Do("m_unitSockets0", eUIType::P_ControllerJewelInfo_canvas, "m_btnUnEquip");
    EXPECT_EQ(ServerAccount().jewels[0].controllerAssetId, 0);
    ExpectAgreement(SocketPrice());
    Tap("m_unitSockets2");
    WaitForText("This socket opens at level 2.");
}

TEST_F(Controllers, NothingCoversTheTimeUntilThereIsMoreEnergy)
{
    StartInLobby([](servers::Call& call) {
        call.account.money.energy = 5;
        call.account.money.energyUpdateTime = call.now + 600'000;
    });
    Tap("V_Lobby_canvas/Controllers");
    WaitFor(eUIType::V_ControllerItem_canvas);
    Settle();
    const SceneObject* time = World::FindByName("m_objRefill");
    ASSERT_TRUE(time);
    const Rect area = engine::internal::Ui::AreaOf(*time->Get<RectTransform>());
    const Transform* atLowerEdge = engine::internal::Ui::Hit({area.x + area.width / 2, area.y + 2});
    ASSERT_TRUE(atLowerEdge);
    EXPECT_EQ(atLowerEdge->object->name, "m_objRefill");
}

TEST_F(Controllers, LevelUpGivesPointsToSpend)
{
    StartEquipped();
    OpenDetails(0);
    Do("m_btnLevelUp", eUIType::P_ControllerItemLevelUp_canvas, "m_btnLevelUp");
    Picture("LevelUpRunning");
    Do("Finish now", eUIType::P_ControllerItemLevelUp_canvas, "m_btnLevelUpNow");
    ExpectAgreement(LevelUpPrice() + FinishPrice());

    Tap("m_btnStatInfo");
    Picture("StatHint");
    Back();
    Tap("m_unitStats0/m_btnPlus");
    Tap("m_btnCancel");
    Tap("m_unitStats3/m_btnMinus");
    for (int32_t press = 0; press < 5; ++press)
        Tap("m_unitStats1/m_btnPlus");
    Picture("PointsPlaced");
    Tap("m_btnConfirm");
    Settle();
    EXPECT_EQ(ServerAccount().controllers[0].addLuck, 4);
    ExpectAgreement(LevelUpPrice() + FinishPrice());

    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    OpenDetails(2);
    Tap("m_btnLevelUp");
    WaitForText("at its highest level");
}

TEST_F(Controllers, TheOfferToFinishALevelUpEndsWithIt)
{
    OpenOfferToFinish(115);
    const auto price = [] { return World::FindByName("m_unitLevelUpNowCurrency")->Get<UIUnit_Currency_canvas>(); };
    EXPECT_EQ(price()->GetAmount(), std::to_string(2 * FinishPrice()));
    Pass(60);
    Frames(2);
    EXPECT_EQ(price()->GetAmount(), std::to_string(FinishPrice()));
    Pass(60);
    WaitForText("The level-up has already finished.");
    WaitUntilClosed(eUIType::P_ControllerItemLevelUp_canvas);
    WaitUntil("the new level", [&] { return ServerAccount().controllers[0].level == 3; });
    Settle();
    ExpectAgreement(0);
}

TEST_F(Controllers, ALevelUpThatEndsWhileItIsBeingFinishedBringsNoNotice)
{
    OpenOfferToFinish(55);
    backend.On("web controller/levelUpEndNow").Hold();
    Tap("m_btnLevelUpNow");
    WaitUntil("the request", [&] { return !backend.Seen("web controller/levelUpEndNow").empty(); });
    Pass(60);
    Frames(5);
    EXPECT_FALSE(Sees("The level-up has already finished."));
    backend.Release();
    WaitUntilClosed(eUIType::P_ControllerItemLevelUp_canvas);
    Settle();
    EXPECT_EQ(First()->Level(), 3);

    // The server has carried it out only now, when no minute was left.
    ExpectAgreement(0);
}

TEST_F(Controllers, TheNextLevelUpWaitsForTheEndOfTheLast)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now + 55'000; });
    OpenDetails(0);
    backend.On("web controller/levelUpEnd").Hold();
    Pass(55);
    Tap("m_btnLevelUp");
    WaitForText("The level-up has already finished.");
    EXPECT_FALSE(IsOpen(eUIType::P_ControllerItemLevelUp_canvas));
    WaitUntil("the report", [&] { return !backend.Seen("web controller/levelUpEnd").empty(); });
    backend.Release();
    Settle();
    Tap("m_btnLevelUp");
    WaitFor(eUIType::P_ControllerItemLevelUp_canvas);
    EXPECT_TRUE(Sees("Lv.3"));
}

TEST_F(Controllers, TheNextLevelUpIsOfferedAlsoWhenTheServerHasNotReportedTheEndOfTheLast)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now + 55'000; });
    OpenDetails(0);
    backend.On("web controller/levelUpEnd").Code(0);
    Pass(55);
    WaitUntil("the report", [&] { return !backend.Seen("web controller/levelUpEnd").empty(); });
    Settle();
    Tap("m_btnLevelUp");
    WaitFor(eUIType::P_ControllerItemLevelUp_canvas);
}

TEST_F(Controllers, TwoTapsPayOnce)
{
    StartEquipped();
    OpenDetails(0);
    Tap("m_btnLevelUp");
    WaitFor(eUIType::P_ControllerItemLevelUp_canvas);
    const Vec2 button = PlaceOf("P_ControllerItemLevelUp_canvas/m_btnLevelUp").value();
    backend.On("web controller/levelUp").Hold();
    TapAt(button);
    WaitUntil("the request", [&] { return !backend.Seen("web controller/levelUp").empty(); });
    TapAt(button);
    backend.Release();
    WaitUntilClosed(eUIType::P_ControllerItemLevelUp_canvas);
    Settle();
    EXPECT_EQ(backend.Seen("web controller/levelUp").size(), 1u);
    ExpectAgreement(LevelUpPrice());
}

TEST_F(Controllers, TwoTapsPayOnceBehindARenewal)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[1].durability = 98; });
    ChooseRepair();
    const Vec2 button = PlaceOf("P_ControllerItemRepair_canvas/m_btnOk").value();
    const size_t renewals = backend.Seen("web player/renew").size();
    backend.On("web player/renew").Hold();
    NetworkManager::WEB()->SendLobbyRenew();
    WaitUntil("the renewal", [&] { return backend.Seen("web player/renew").size() > renewals; });
    TapAt(button);
    TapAt(button);
    Back();
    EXPECT_TRUE(IsOpen(eUIType::P_ControllerItemRepair_canvas));
    backend.Release();
    Settle();
    EXPECT_EQ(backend.Seen("web controller/repair").size(), 1u);
    EXPECT_FALSE(UIManager::Instance->bShowLoadingIndicator());
    ExpectAgreement(PointPrice());
}

TEST_F(Controllers, ARepairIsGreyedUntilAPointIsChosen)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[1].durability = 60; });
    OpenDetails(1);
    Tap("m_btnRepair");
    WaitFor(eUIType::P_ControllerItemRepair_canvas);
    Picture("RepairOfNothing");
    EXPECT_TRUE(World::FindByName("m_objBtnCover"));
    Tap("P_ControllerItemRepair_canvas/m_btnPlus");
    EXPECT_FALSE(World::FindByName("m_objBtnCover"));
}

TEST_F(Controllers, ARefusalChangesNothingAndCanBeTriedAgain)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[1].durability = 100;
        call.account.controllers[1].grade = call.account.controllers[0].grade;
    });
    OpenDetails(0);
    Tap("m_btnLevelUp");
    BeRefused("controller/levelUp", "P_ControllerItemLevelUp_canvas/m_btnLevelUp");
    Back();
    Tap("m_unitSockets0");
    BeRefused("controller/jewelSocketOpen", "m_btnUnlock");
    Back();
    ChooseMint();
    BeRefused("controller/minting", "V_ControllerItemMint_canvas/m_btnMint");
    EXPECT_FALSE(Sees("Minted!"));
    ExpectAgreement(0);

    Tap("V_ControllerItemMint_canvas/m_btnMint");
    WaitForText("Minted!");
    Wait(0.5);
    Picture("Twins");

    // The twins join the box that a new account owns.
    EXPECT_EQ(ServerAccount().controllerBoxes.size(), 3u);
    ExpectAgreement(MintPrice());
}

TEST_F(Controllers, WhatIsTooDearIsNotAskedFor)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[1].durability = 100;
        servers::Pay(call, CurrencyType::FM, 999'991);
    });
    const auto expectPrompt = [&](std::string_view button, std::string_view text) {
        Tap(button);
        WaitForText(text);
        Back();
        Back();
    };
    OpenDetails(0);
    Tap("m_btnLevelUp");
    expectPrompt("P_ControllerItemLevelUp_canvas/m_btnLevelUp", "You can't afford this level-up.");
    Tap("m_unitSockets0");
    expectPrompt("m_btnUnlock", "You can't afford to open this socket.");
    ChooseMint();
    expectPrompt("V_ControllerItemMint_canvas/m_btnMint", "You can't afford to mint.");
    EXPECT_TRUE(backend.Seen("web controller/*").empty());
}

TEST_F(Controllers, ALostRequestIsSentAgainOnlyByThePlayer)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[1].durability = 98; });
    ChooseRepair();
    backend.On("web controller/repair").Cut();
    Tap("P_ControllerItemRepair_canvas/m_btnOk");
    WaitFor(eUIType::P_NetworkError_canvas);
    Wait(1);
    EXPECT_EQ(backend.Seen("web controller/repair").size(), 1u);
    EXPECT_FALSE(PlaceOf("P_ControllerItemRepair_canvas/m_btnOk"));
    Tap("m_buttonOK");
    WaitUntilClosed(eUIType::P_ControllerItemRepair_canvas);
    ExpectAgreement(PointPrice());
}

TEST_F(Controllers, AMintThatIsAnsweredAfterItsScreenIsKept)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[1].durability = 100; });
    OpenDetails(0);
    ChooseMint();
    backend.On("web controller/minting").Hold();
    Tap("V_ControllerItemMint_canvas/m_btnMint");
    WaitUntil("the request", [&] { return !backend.Seen("web controller/minting").empty(); });
    SceneManager::GotoLobby();
    WaitUntilClosed(eUIType::V_ControllerItemMint_canvas);
    Frames(10);
    backend.Release();
    WaitFor(eUIType::V_Lobby_canvas);
    Settle();
    EXPECT_FALSE(Sees("Minted!"));
    ExpectAgreement(MintPrice());
}

TEST_F(Controllers, SealingWaitsForAWalletAndARefusalLeadsToTheLobby)
{
    StartInLobby([](servers::Call& call) { SetWalletLinked(call, false); });
    OpenDetails(0);
    Do("m_btnSealing", eUIType::P_ConfirmSealing_canvas, "m_btnSealing");
    Tap("P_ConfirmLinkWallet_canvas/m_btnConfirm");
    WaitFor(eUIType::P_LinkWallet_canvas);
    EXPECT_TRUE(backend.Seen("web quilvex/seal").empty());

    backend.On("web quilvex/seal").Code(777);
    Tap("P_LinkWallet_canvas/m_btnConfirm");
    WaitForText("777");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(eUIType::V_Lobby_canvas);
    ExpectAgreement(0);
}

TEST_F(Controllers, ALevelUpEndsOnTheScreen)
{
    StartEquipped();
    OpenDetails(0);
    Tap("m_btnLevelUp");
    backend.On("web controller/levelUp").LoseReply();
    Tap("P_ControllerItemLevelUp_canvas/m_btnLevelUp");
    Tap("P_NetworkError_canvas/m_buttonOK");
    WaitForText("Finish now");

    // The client's minute passes faster than the server's.
    backend.Web().Change(ServerAccount().accountId,
                         [](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now; });
    WaitForText("Points: 4", 70);
    EXPECT_FALSE(Sees("Finish now"));
    ExpectAgreement(LevelUpPrice());
}

TEST_F(Controllers, ALevelUpThatEndedWhileAwayIsGranted)
{
    StartInLobby([](servers::Call& call) { call.account.controllers[0].levelUpTime = call.now - 1; });
    OpenDetails(0);
    EXPECT_TRUE(Sees("Points: 4"));
    ExpectAgreement(0);
}

TEST_F(Controllers, RedDotsLeadToThePointsOfALevel)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[0].status = 1;
        call.account.controllers[0].NotiFlag = 0;
        call.account.controllers[0].levelUpTime = call.now + 55'000;
    });
    const auto countDots = [] {
        return std::ranges::count(World::FindAll<Transform>(), "m_objNewMark",
                                  [](const Ref<Transform>& each) { return each->object->name; });
    };
    const auto others = countDots();
    Pass(55);
    WaitUntil("the inventory's dot", [&] { return countDots() == others + 1; });
    Picture("LobbyWithPoints");
    Tap("V_Lobby_canvas/Controllers");
    WaitFor(eUIType::V_ControllerItem_canvas);
    Settle();
    EXPECT_TRUE(World::FindByName("News"));
    Picture("ControllerWithPoints");
    Tap("m_unitControllerItem");
    WaitFor(eUIType::V_ControllerItemInfo_canvas);
    EXPECT_TRUE(Sees("Points: 4"));
    for (int32_t point = 0; point < 4; ++point)
        Tap("m_unitStats0/m_btnPlus");
    Tap("m_btnConfirm");
    Settle();
    Back();
    WaitFor(eUIType::V_ControllerItem_canvas);
    Settle();
    EXPECT_FALSE(World::FindByName("News"));
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
    Settle();
    EXPECT_EQ(countDots(), others);
}

TEST_F(Controllers, AWornMaterialIsRepairedAndMinted)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[1].durability = 98;
        call.account.controllers.pop_back();
    });
    OpenDetails(0);
    Tap("m_btnMint");
    WaitFor(eUIType::V_ControllerItemMint_canvas);
    Tap("m_btnMaterial");
    WaitFor(eUIType::P_ControllerItemMintMaterial_canvas);
    Tap("m_unitScrollView/m_objSlotInfo");
    for (int32_t point = 0; point < 2; ++point) {
        Tap("P_SystemPopup/m_objOkBtn");
        Do("P_ControllerItemRepair_canvas/m_btnPlus", eUIType::P_ControllerItemRepair_canvas, "m_btnOk");
    }
    Wait(2.5);
    Picture("MaterialChosen");
    const Vec2 select = PlaceOf("m_btnSelect").value();
    Tap("m_btnSelect");
    Wait(0.6);
    TapAt(select);
    Settle();
    EXPECT_TRUE(backend.Seen("web controller/minting").empty()) << "a slow double click must not mint";
    Tap("V_ControllerItemMint_canvas/m_btnMint");
    WaitForText("Minted!");
    Wait(0.3);
    Picture("Minted");

    // A new account owns one box already.
    EXPECT_EQ(ServerAccount().controllerBoxes.size(), 2u);
    ExpectAgreement(2 * PointPrice() + MintPrice());
    Back();
    WaitFor(eUIType::V_ControllerItemInfo_canvas);
    EXPECT_TRUE(Sees("Controller Details"));
}

TEST_F(Controllers, ATapCopiesTheNumberOfAToken)
{
    StartEquipped();
    OpenDetails(0);
    Tap("m_txtTokenID");
    WaitForText("The token ID has been copied.");
    EXPECT_EQ(Application::Clipboard(), ServerAccount().controllers[0].tokenId);

    UIPopup_ControllerJewelInfo::Open({}, ControllerJewelManager::Instance()->ControllerJewelDatas().front());
    WaitFor(eUIType::P_ControllerJewelInfo_canvas);
    Tap("P_ControllerJewelInfo_canvas/m_txtTokenID");
    EXPECT_EQ(Application::Clipboard(), ServerAccount().jewels[0].tokenId);
}

TEST_F(Controllers, AreSealedOnlyWhenUnequipped)
{
    StartEquipped();
    OpenDetails(0);
    Tap("m_btnSealing");
    WaitForText("Unequip it before sealing.");
    Do("m_btnUnEquip", eUIType::P_SystemPopup, "m_objOkBtn");
    Do("m_btnSealing", eUIType::P_ConfirmSealing_canvas, "m_btnSealing");
    EXPECT_EQ(ServerAccount().controllers[0].SealFlag, 1);
    ExpectAgreement(0);
    Picture("Sealed");
    Tap("m_btnLevelUp");
    WaitForText("A sealed controller can't level up.");
    Do("m_btnUnSealing", eUIType::P_ConfirmSealing_canvas, "m_btnUnSealing");
    ExpectAgreement(0);
    Tap("m_btnSealing");
    WaitForText("It can't be sealed again yet.");

    const auto jewel = ControllerJewelManager::Instance()->ControllerJewelDatas().front();
    UIPopup_ControllerJewelInfo::Open({ControllerItemManager::Instance(), [] {}}, jewel);
    Do("P_ControllerJewelInfo_canvas/m_btnSealing", eUIType::P_ConfirmSealing_canvas, "m_btnSealing");
    EXPECT_FALSE(jewel->IsUnSealed);
    EXPECT_EQ(ServerAccount().jewels[0].SealFlag, 1);

    UIPopup_ControllerJewelUpgradeResult::Open(jewel, /*isSuccess=*/true, jewel->GetThumbnailPath());
    WaitForText("The jewel has been upgraded!");
    Picture("JewelUpgraded");
}

// After a lost answer the list of controllers comes anew, here between the question and the seal.
TEST_F(Controllers, AreSealedOnTheScreenAlsoWhenTheWalletsAnswerWasLost)
{
    StartInLobby([](servers::Call& call) { SetWalletLinked(call, true); });
    OpenDetails(0);
    backend.On("web quilvex/checkWallet").LoseReply();
    Tap("m_btnSealing");
    Tap("P_ConfirmSealing_canvas/m_btnSealing");
    Tap("P_NetworkError_canvas/m_buttonOK");
    WaitForText("Sealed.");
    EXPECT_EQ(ServerAccount().controllers[0].SealFlag, 1);
    ExpectAgreement(0);
    Tap("m_btnLevelUp");
    WaitForText("A sealed controller can't level up.");
}

TEST_F(Controllers, TheReminderComesOnceAndARepairNeedsMoney)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[0].status = 1;
        call.account.controllers[0].durability = 10;
        servers::Pay(call, CurrencyType::FM, 1'000'000);
    });
    using Reminder = RecommendControllerItemRepairController;
    EXPECT_FALSE(Reminder::TryOpen());
    Reminder::ShowRepairPopup(true);
    EXPECT_TRUE(Reminder::TryOpen());
    EXPECT_FALSE(Reminder::TryOpen());
    WaitFor(eUIType::P_RecommendControllerRepair_canvas);
    Tap("m_btnRepair");
    WaitFor(eUIType::P_ControllerItemRepair_canvas);
    Tap("m_btnOk");
    WaitForText("Choose how many points to repair.");
    Tap("m_sliderRepair");
    WaitForText("10 (+45) / 100");
    Picture("RepairTooDear");
    Tap("m_btnOk");
    WaitForText("You can't afford this repair.");
    EXPECT_TRUE(backend.Seen("web controller/repair").empty());
}

TEST_F(Controllers, TheScreenOfAnUnknownOneGoesBack)
{
    StartInLobby();
    SceneLobby_ControllerItemInfo::Open(4711);
    WaitUntilClosed(eUIType::V_Lobby_canvas);
    WaitFor(eUIType::V_Lobby_canvas);
}
} // namespace
