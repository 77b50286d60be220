#include "data/model/equipment/ControllerItemData.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/RecommendControllerItemRepairController.h"
#include "economy/controllers/SceneLobby_ControllerItemInfo.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "economy/jewels/JewelUpgrade.h"
#include "economy/jewels/UIPopup_ControllerJewelInfo.h"
#include "peers/web/Trade.h"
#include "tests/support/Journey.h"

namespace {
// A new account has a rare controller, a worn common one and an uncommon one, in that order.
struct Controllers : Journey {
    void StartEquipped()
    {
        StartInLobby([](peers::Call& call) { call.account.controllers[0].status = 1; });
    }

    void OpenDetails(size_t position)
    {
        SceneLobby_ControllerItemInfo::Open(ServerAccount().controllers.at(position).assetId);
        WaitFor(eUIType::V_ControllerItemInfo_canvas);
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

    // Expects that the player has paid so much Fight Money in all, and that client and server agree on everything.
    void ExpectAgreement(int64_t paid)
    {
        const peers::Account server = ServerAccount();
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
    EXPECT_TRUE(world.Seen("web controller/jewelEquip").empty());
    Tap("m_unitScrollView/m_objSlotInfo");
    WaitForText("Efficiency +2.4");
    Picture("JewelChosen");
    Tap("m_btnEquip");
    WaitUntilClosed(eUIType::P_ControllerItemJewelEquip_canvas);
    Picture("ControllerWithJewel");
    EXPECT_NE(ServerAccount().controllers[0].socket01, 0);
    ExpectAgreement(10);

    Do("m_unitSockets0", eUIType::P_ControllerJewelInfo_canvas, "m_btnUnEquip");
    EXPECT_EQ(ServerAccount().jewels[0].controllerAssetId, 0);
    ExpectAgreement(10);
    Tap("m_unitSockets2");
    WaitForText("This socket opens at level 2.");
}

TEST_F(Controllers, LevelUpGivesPointsToSpend)
{
    StartEquipped();
    OpenDetails(0);
    Do("m_btnLevelUp", eUIType::P_ControllerItemLevelUp_canvas, "m_btnLevelUp");
    Picture("LevelUpRunning");
    Do("Finish now", eUIType::P_ControllerItemLevelUp_canvas, "m_btnLevelUpNow");
    ExpectAgreement(20);

    Tap("m_unitStats0/m_btnPlus");
    Tap("m_btnCancel");
    Tap("m_unitStats3/m_btnMinus");
    for (int32_t press = 0; press < 5; ++press)
        Tap("m_unitStats1/m_btnPlus");
    Picture("PointsPlaced");
    Tap("m_btnConfirm");
    Settle();
    EXPECT_EQ(ServerAccount().controllers[0].addLuck, 4);
    ExpectAgreement(20);
    Tap("m_btnLevelUp");
    WaitForText("at its highest level");
}

TEST_F(Controllers, TwoTapsPayOnce)
{
    StartEquipped();
    OpenDetails(0);
    Tap("m_btnLevelUp");
    WaitFor(eUIType::P_ControllerItemLevelUp_canvas);
    const Vec2 button = PlaceOf("P_ControllerItemLevelUp_canvas/m_btnLevelUp").value();
    world.On("web controller/levelUp").Hold();
    TapAt(button);
    WaitUntil("the request", [&] { return !world.Seen("web controller/levelUp").empty(); });
    TapAt(button);
    world.Release();
    WaitUntilClosed(eUIType::P_ControllerItemLevelUp_canvas);
    Settle();
    EXPECT_EQ(world.Seen("web controller/levelUp").size(), 1u);
    ExpectAgreement(10);
}

TEST_F(Controllers, ALevelUpThatEndedWhileAwayIsGranted)
{
    StartInLobby([](peers::Call& call) { call.account.controllers[0].levelUpTime = call.now - 1; });
    OpenDetails(0);
    EXPECT_TRUE(Sees("Points: 4"));
    ExpectAgreement(0);
}

TEST_F(Controllers, AWornMaterialIsRepairedAndMinted)
{
    StartInLobby([](peers::Call& call) {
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
    Tap("m_btnSelect");
    Tap("V_ControllerItemMint_canvas/m_btnMint");
    WaitForText("Minted!");
    Wait(0.3);
    Picture("Minted");
    EXPECT_EQ(ServerAccount().controllerBoxes.size(), 1u);
    ExpectAgreement(12);
    Back();
    WaitFor(eUIType::V_ControllerItemInfo_canvas);
    EXPECT_TRUE(Sees("Controller Details"));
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
    ControllerJewelInfoController::Open({ControllerItemManager::Instance(), [] {}}, jewel);
    Do("P_ControllerJewelInfo_canvas/m_btnSealing", eUIType::P_ConfirmSealing_canvas, "m_btnSealing");
    EXPECT_FALSE(jewel->IsUnSealed);
    EXPECT_EQ(ServerAccount().jewels[0].SealFlag, 1);

    UIPopup_ControllerJewelUpgradeResult::Open(jewel, /*isSuccess=*/true, jewel->GetThumbnailPath());
    WaitForText("The jewel has been upgraded!");
    Picture("JewelUpgraded");
}

TEST_F(Controllers, TheReminderComesOnceAndARepairNeedsMoney)
{
    StartInLobby([](peers::Call& call) {
        call.account.controllers[0].status = 1;
        call.account.controllers[0].durability = 10;
        peers::Pay(call, CurrencyType::FM, 1'000'000);
    });
    using Reminder = RecommendControllerItemRepairController;
    EXPECT_FALSE(Reminder::TryOpen());
    Reminder::ShowRepairPopup(true);
    EXPECT_TRUE(Reminder::TryOpen());
    EXPECT_FALSE(Reminder::TryOpen());
    WaitFor(eUIType::P_RecommendControllerRepair_canvas);
    Tap("m_btnRepair");
    WaitFor(eUIType::P_ControllerItemRepair_canvas);
    Tap("m_sliderRepair");
    WaitForText("10 (+45) / 100");
    Picture("RepairTooDear");
    Tap("m_btnOk");
    WaitForText("You can't afford this repair.");
    EXPECT_TRUE(world.Seen("web controller/repair").empty());
}

TEST_F(Controllers, TheScreenOfAnUnknownOneGoesBack)
{
    StartInLobby();
    SceneLobby_ControllerItemInfo::Open(4711);
    WaitUntilClosed(eUIType::V_Lobby_canvas);
    WaitFor(eUIType::V_Lobby_canvas);
}
} // namespace
