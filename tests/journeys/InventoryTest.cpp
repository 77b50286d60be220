#include "app/settings/OptionManager.h"
#include "app/ui/PictureHold.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "core/time/DateTimeExts.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "data/tables/items/JewelLevelTable.h"
#include "data/tables/items/MysteryBoxTable.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/controllers/EquipmentSlots.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/CurrencyUnits.h"
#include "economy/inventory/AccountIconManager.h"
#include "economy/inventory/InventoryPages.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "engine/display/Display.h"
#include "engine/system/Clock.h"
#include "engine/ui/GridCell.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/ControllerRules.h"
#include "servers/web/rules/InventoryRules.h"
#include "tests/support/Journey.h"

namespace {
struct Belongings : Journey {
    // A result code that the client only reports.
    static constexpr int32_t PlainRefusal = 10086;

    void OpenInventory(std::string_view tab)
    {
        Tap("V_Lobby_canvas/Inventory");
        WaitFor(eUIType::V_Inventory_canvas);
        Settle();
        Tap(fmt::format("m_unitInvisibleTabs/{}", tab));
    }

    void OpenMysteryBoxes()
    {
        Tap("V_Lobby_canvas/Controllers");
        WaitFor(eUIType::V_ControllerItem_canvas);
        Settle();
    }

    void TapFirstCell() { Tap("m_unitScrollView/m_objSlotInfo"); }

    void UseFirstItem()
    {
        Tap("m_unitScrollView/m_objButton");
        WaitFor(eUIType::P_UseItemInfo_canvas);
        Tap("m_btnUse");
    }

    // Waits for what the popup reveals, and closes it.
    void WatchReveal(eUIType popup)
    {
        WaitFor(popup);
        const std::string ok = fmt::format("{}/m_btnOk", NameOf(popup));
        EXPECT_FALSE(PlaceOf(ok));
        Wait(1.2);
        Picture(fmt::format("{}-revealed", NameOf(popup)));
        Tap(ok);
        WaitUntilClosed(popup);
    }

    // Expects that the player has this much Fight Money, and that client and server agree on what is owned.
    void ExpectOwned(int64_t fightMoney)
    {
        Settle();
        const servers::Account server = ServerAccount();
        EXPECT_EQ(CurrencyManager::Instance()->FM, fightMoney);
        EXPECT_EQ(ControllerItemManager::Instance()->ControllerItemDatas().size(), server.controllers.size());
        EXPECT_EQ(ControllerBoxManager::Instance()->ControllerBoxDatas().size(), server.controllerBoxes.size());
        std::vector<ControllerJewel> jewels;
        for (const auto& jewel : ControllerJewelManager::Instance()->ControllerJewelDatas())
            jewels.push_back(jewel->m_dbData);
        EXPECT_EQ(WriteJson(jewels), WriteJson(server.jewels));
        for (const api::Item& item : server.items)
            EXPECT_EQ(MyInfo::ItemInventory()->GetItemCount(item.ItemIndex), item.Qty);
    }
};

// A server may answer the calls that it doesn't know yet with nothing but a result code of 0.
TEST_F(Belongings, StayWhenAServerKnowsOnlyTheSignIn)
{
    StartInLobby([](servers::Call& call) {
        call.account.controllers[0].status = 1;
        for (const GoodsType goods : {GoodsType::MysteryBox, GoodsType::ProfileIcon, GoodsType::ProfileIconFrame})
            servers::Give(call, goods, 2, 1);
    });
    OptionManager::Instance()->SetValue(SettingType::BGM, 0.1f);
    OptionManager::Instance()->SendStorageData();
    Settle();
    Relaunch();
    WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });
    bots::PlayToTitle(*this);
    backend.On("web player/profile").Body("{}");
    for (int32_t call = 0; call < 500; ++call)
        backend.On("web *").Code(0);
    bots::EnterLobby(*this);
    Settle();
    EXPECT_FALSE(Sees("Season"));

    // The practice is open without a season, and the lobby isn't entered anew for it.
    const size_t asked = backend.Seen("web player/lobby").size();
    Tap("V_Lobby_canvas/Fight");
    WaitFor(eUIType::P_BattleModeSelect_canvas);
    EXPECT_EQ(backend.Seen("web player/lobby").size(), asked);
    Back();

    const std::pair<const char*, eUIType> screens[] = {
        {"Fighters", eUIType::V_Fighter_canvas},    {"Controllers", eUIType::V_ControllerItem_canvas},
        {"Inventory", eUIType::V_Inventory_canvas}, {"Summon", eUIType::V_Gacha_canvas},
        {"Shop", eUIType::V_Shop_canvas},           {"Mail", eUIType::V_PostBox_canvas},
        {"Ranking", eUIType::V_Ranking_canvas},     {"Achievements", eUIType::V_Achievement_canvas},
    };
    for (const auto& [button, view] : screens) {
        SCOPED_TRACE(button);
        Tap(fmt::format("V_Lobby_canvas/{}", button));
        WaitFor(view);
        Settle();
        SceneManager::GotoLobby();
        WaitFor(SceneType::Lobby);
        Settle();
    }
    NetworkManager::WEB()->SendProfileIconInfo({});
    NetworkManager::WEB()->SendProfileIconFrameInfo({});
    NetworkManager::WEB()->SendProfileInfoUpdate({.iconIndex = 3, .iconFrameIndex = 3}, {});
    NetworkManager::WEB()->RefreshProfile();
    ExpectOwned(1'000'000);

    const servers::Account server = ServerAccount();
    const ControllerItemManager& controllers = *ControllerItemManager::Instance();
    EXPECT_TRUE(controllers.GetEquipControllerItemData());
    EXPECT_EQ(controllers.MysteryBoxDatas().size(), server.mysteryBoxes.size());
    EXPECT_EQ(AccountIconManager::Instance()->OwnIconDataList.size(), server.icons.size());
    EXPECT_EQ(AccountIconManager::Instance()->OwnFrameDataList.size(), server.frames.size());
    EXPECT_EQ(MyInfo::Instance()->GetAccountIconInfo().iconIndex, server.look.iconIndex);
    EXPECT_EQ(OptionManager::Instance()->GetValue(SettingType::BGM), 0.1f);
    EXPECT_GT(DateTimeExts::ServerTimeNow().Year(), 2000);
}

TEST_F(Belongings, ThreeJewelsMakeOneOfTheNextLevel)
{
    StartInLobby();
    OpenInventory("Jewels");
    Picture("InventoryJewels");
    TapFirstCell();
    WaitFor(eUIType::P_ControllerJewelInfo_canvas);
    Back();
    Tap("Upgrade jewels");
    Tap("m_btnUpgrade");
    WaitForText("Choose the jewels to upgrade.");
    TapFirstCell();
    Tap("m_btnRelease");
    Tap("m_btnUpgrade");
    EXPECT_TRUE(backend.Seen("web controller/jewelUpgrade").empty());

    // A refusal keeps the material, so that the player can try again.
    TapFirstCell();
    Wait(2.2);
    Picture("InventoryMaterialChosen");
    backend.On("web controller/jewelUpgrade").Code(PlainRefusal);
    Tap("m_btnUpgrade");
    Tap("P_SystemPopup/m_objOkBtn");
    ExpectOwned(1'000'000);
    Tap("m_btnUpgrade");
    WatchReveal(eUIType::P_ControllerJewelUpgradeResult_canvas);
    ExpectOwned(1'000'000 - TableData::JewelLevelTable::GetJewelLevelTable(JewelType::Red, 2)->lvUpCurrencyValue);
    EXPECT_EQ(ServerAccount().jewels.size(), 10u);
    EXPECT_EQ(ServerAccount().jewels.back().level, 2);

    // The back key first leaves the mode, and then the screen.
    Tap("Upgrade jewels");
    Back();
    EXPECT_TRUE(PlaceOf("Upgrade jewels"));
    Back();
    WaitFor(eUIType::V_Lobby_canvas);
}

TEST_F(Belongings, AMintedBoxIsSealedUnsealedAndOpenedOnce)
{
    StartInLobby([](servers::Call& call) {
        servers::Account& owner = call.account;
        servers::inventory_rules::RememberParents(call, owner.controllerBoxes[0].assetId, owner.controllers[0],
                                                  owner.controllers[1]);
        servers::controller_rules::DelayFirstSeal(call, owner.controllerBoxes[0]);
    });
    OpenInventory("Boxes");
    Picture("InventoryBoxes");
    EXPECT_TRUE(PlaceOf("m_objNewMark"));
    TapFirstCell();
    Tap("P_ControllerBox_canvas/m_btnSealing");
    WaitForText("It can't be sealed yet. Please wait until the time is up.");
    Picture("NewBox");
    Pass(60);

    // An unsealed box can be sealed again at once.
    for (int32_t times = 0; times < 2; ++times) {
        Tap("P_ControllerBox_canvas/m_btnSealing");
        Tap("P_ConfirmSealing_canvas/m_btnSealing");
        WaitUntil("the seal", [] { return PlaceOf("P_ControllerBox_canvas/m_btnUnSealing").has_value(); });
        Picture("SealedBox");
        Tap("P_ControllerBox_canvas/m_btnOk");
        WaitForText("Unseal this box before opening it.");
        Tap("P_SystemPopup/m_objOkBtn");
        Tap("P_ControllerBox_canvas/m_btnUnSealing");
        Tap("P_ConfirmSealing_canvas/m_btnUnSealing");
        WaitUntil("the seal to go", [] { return PlaceOf("P_ControllerBox_canvas/m_btnSealing").has_value(); });
    }

    const Vec2 open = PlaceOf("P_ControllerBox_canvas/m_btnOk").value();
    backend.On("web controller/controllerBoxOpen").Hold();
    TapAt(open);
    TapAt(open);
    WaitUntil("the request", [&] { return !backend.Seen("web controller/controllerBoxOpen").empty(); });
    backend.Release();
    WatchReveal(eUIType::P_ControllerBoxOpen_canvas);
    ExpectOwned(1'000'000);
    EXPECT_EQ(backend.Seen("web controller/controllerBoxOpen").size(), 1u);
    EXPECT_EQ(ServerAccount().controllers.size(), 4u);
    WaitForText("You have no boxes.");
    Picture("InventoryEmpty");

    Tap("m_unitInvisibleTabs/Controllers");
    TapFirstCell();
    WaitFor(eUIType::V_ControllerItemInfo_canvas);
    Back();
    WaitFor(eUIType::V_Inventory_canvas);
    Settle();
    Picture("InventoryControllers");
    EXPECT_TRUE(PlaceOf("m_objNewMark")) << "the visit goes on";
    Back();
    OpenInventory("Controllers");
    EXPECT_FALSE(PlaceOf("m_objNewMark")) << "nothing has come since the last visit";
}

TEST_F(Belongings, APopupComesInSightWithItsDataAndStraightAfterTheOneBefore)
{
    StartInLobby();
    OpenInventory("Boxes");
    backend.On("web controller/controllerBoxDetail").Hold();
    TapFirstCell();
    EXPECT_TRUE(IsOpen(eUIType::P_ControllerBox_canvas));
    EXPECT_TRUE(Display::KeepsPicture());
    for (int32_t tap = 0; tap < 6; ++tap) {
        TapAt({20, 700});
        Frames(3);
    }
    EXPECT_FALSE(Display::KeepsPicture()) << "neither a late answer nor impatience may hold up the popup";
    backend.Release();
    Settle();

    bool isBareScreenSeen = false;
    afterFrame = [&] { isBareScreenSeen |= !Display::KeepsPicture() && !UIManager::Instance->CheckActivePopupStack(); };
    Tap("P_ControllerBox_canvas/m_btnOk");
    WaitFor(eUIType::P_ControllerBoxOpen_canvas);
    EXPECT_FALSE(isBareScreenSeen);
}

TEST_F(Belongings, PopupsThatFollowOneAnotherDontKeepThePictureForLonger)
{
    StartInLobby();
    OpenInventory("Boxes");
    backend.On("web controller/controllerBoxDetail").Hold();
    TapFirstCell();
    double lastShown = Clock::UnscaledTime();
    double longestHold = 0;
    afterFrame = [&] {
        if (!Display::KeepsPicture())
            lastShown = Clock::UnscaledTime();
        longestHold = std::max(longestHold, Clock::UnscaledTime() - lastShown);
    };
    for (int32_t popup = 0; popup < 10; ++popup) {
        PictureHold::Begin(PictureHold::ForChange);
        Wait(0.2);
    }
    EXPECT_GT(longestHold, 0);
    EXPECT_LE(longestHold, PictureHold::ForChange);
    afterFrame = nullptr;
    backend.Release();
    Settle();
}

TEST_F(Belongings, TicketsAndRewardBoxesAreUsedUp)
{
    StartInLobby([](servers::Call& call) { servers::PayItem(call, 21, 1); });
    OpenInventory("Items");
    Picture("InventoryItems");
    UseFirstItem();
    WaitFor(eUIType::P_ChoiceReward_canvas);
    UIManager::Instance->OpenSystemTimeNotice("Another player has won a fight.", 3);
    Tap("P_ChoiceReward_canvas/m_btnSelect");
    EXPECT_FALSE(IsOpen(eUIType::P_ChoiceReward_canvas)) << "a second tap would spend a second ticket";
    Tap("P_Reward_canvas/m_btnConfirm");
    UseFirstItem();
    Tap("P_Reward_canvas/m_btnConfirm");
    WaitForText("You have no items to use.");
    ExpectOwned(1'000'100);
    EXPECT_EQ(ServerAccount().ItemCount(7001), 1);
}

TEST_F(Belongings, ASummonTicketLeadsBackToTheItems)
{
    StartInLobby();
    OpenInventory("Items");
    UseFirstItem();
    WaitForText("Tap to open");
    TapAt({640, 200});
    WaitFor(eUIType::P_GetFighterAction_canvas);
    for (int32_t step = 0; step < 6 && !IsOpen(eUIType::V_Inventory_canvas); ++step) {
        Back();
        Wait(2);
    }
    ExpectOwned(1'000'000);
    EXPECT_EQ(ServerAccount().ItemCount(21), 0);
    EXPECT_TRUE(PlaceOf("m_pageInventoryItemList/m_objButton"));
}

TEST_F(Belongings, AreInSightWhenAShortcutNamesNoTab)
{
    StartInLobby();
    ShortCutManager::ShortCut(ShortCutType::Inventory);
    WaitFor(eUIType::V_Inventory_canvas);
    Settle();
    EXPECT_TRUE(PlaceOf("m_unitScrollView/m_objSlotInfo"));
}

TEST_F(Belongings, MysteryBoxesOpenInTimeOrForAPrice)
{
    StartInLobby([](servers::Call& call) {
        call.account.mysteryBoxes.clear();
        for (const int32_t grade : {2, 3, 1})
            servers::Give(call, GoodsType::MysteryBox, grade, 1);
        call.account.mysteryBoxes.back().status = 1;
    });
    OpenMysteryBoxes();
    Tap("m_unitMysteryBoxs0/m_btnLocked");
    Tap("P_MysteryBox_canvas/m_btnOk");
    WaitUntilClosed(eUIType::P_MysteryBox_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000);
    Picture("MysteryBoxStates");

    Tap("m_unitMysteryBoxs1/m_btnLocked");
    WaitForText("Another box is unlocking.");
    Picture("MysteryBoxPaidUnlock");
    Tap("m_btnPay");
    WaitUntilClosed(eUIType::P_MysteryBox_canvas);
    const MysteryBoxProto& rare = *TableData::MysteryBoxTable::Find(3);
    auto left = 1'000'000 - static_cast<int64_t>(rare.unlockForceProgressCurrencyValue);
    EXPECT_EQ(CurrencyManager::Instance()->FM, left);

    // All its minutes have just begun.
    Tap("m_unitMysteryBoxs1/m_btnOpenNow");
    Tap("m_btnPay");
    WatchReveal(eUIType::P_MysteryBoxResult_canvas);
    left -= rare.unlockNeedTimeMinute * static_cast<int64_t>(rare.unlockForceCompleteCurrencyValue);
    EXPECT_EQ(CurrencyManager::Instance()->FM, left);

    Tap("m_unitMysteryBoxs1/m_btnOpen");
    WaitForText("This box is ready to open.");
    Picture("MysteryBoxReady");
    Tap("P_MysteryBox_canvas/m_btnOk");
    WaitUntil("the jewel", [] { return PlaceOf("P_MysteryBoxResult_canvas/m_btnOk").has_value(); });
    const auto slots = World::FindByName("P_MysteryBoxResult_canvas")->FindAllBelow<UIUnit_ControllerJewelSlot>();
    EXPECT_EQ(std::ranges::count_if(slots, [](const auto& slot) { return slot->object->IsActiveInHierarchy(); }), 1);
    Tap("P_MysteryBoxResult_canvas/m_btnOk");
    EXPECT_EQ(CurrencyManager::Instance()->FM, left);
    EXPECT_EQ(ServerAccount().mysteryBoxes.size(), 1u);
    EXPECT_EQ(ControllerJewelManager::Instance()->ControllerJewelDatas().size(), 16u);
}

// The second click of a slow double click must not reach the button that pays.
TEST_F(Belongings, WhatPaysForAMysteryBoxLiesApartFromWhatAsksForThePrice)
{
    StartInLobby([](servers::Call& call) {
        call.account.mysteryBoxes[0].status = 1;
        call.account.mysteryBoxes[0].boxOpenTime = call.now + 3'000'000;
    });
    OpenMysteryBoxes();
    const auto edges = [](const SceneObject* button) {
        const auto corners = button->Get<RectTransform>()->WorldCorners();
        const auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vec3::y);
        return std::pair(lowest.y, highest.y);
    };
    for (const int32_t width : {1440, 1920, 2520}) {
        Application::SetResolution(width, 1080, /*fullScreen=*/false);
        Frames(2);
        for (const auto& [box, name] : {std::pair("m_unitMysteryBoxs0", "m_objSlotInfo/m_btnOpenNow"),
                                        std::pair("m_unitMysteryBoxs1", "m_objSlotInfo/m_btnLocked")}) {
            SCOPED_TRACE(std::to_string(width) + " " + name);
            const SceneObject* button = World::FindByName(box)->transform->Find(name)->object;
            Tap(button);
            WaitFor(eUIType::P_MysteryBox_canvas);
            const auto [lowest, highest] = edges(button);
            const auto [lowestPaying, highestPaying] = edges(World::FindByName("m_btnPay").Get());
            EXPECT_TRUE(highestPaying < lowest || highest < lowestPaying);
            Back();
            WaitUntilClosed(eUIType::P_MysteryBox_canvas);
        }
    }
}

TEST_F(Belongings, ThePriceOfNotWaitingFallsWithEachMinute)
{
    StartInLobby([](servers::Call& call) {
        // This kind takes three minutes.
        call.account.mysteryBoxes[0].mysteryBoxIndex = 2;
        call.account.mysteryBoxes[0].status = 1;
        call.account.mysteryBoxes[0].boxOpenTime = call.now + 175'000;
    });
    const auto expectMinutes = [](int32_t minutes, std::string_view place) {
        const auto each = static_cast<int32_t>(TableData::MysteryBoxTable::Find(2)->unlockForceCompleteCurrencyValue);
        EXPECT_EQ(World::FindByName(place)->FindBelow<UIUnit_Currency_canvas>()->GetAmount(),
                  std::to_string(minutes * each))
            << place;
    };
    OpenMysteryBoxes();
    expectMinutes(3, "m_unitMysteryBoxs0");
    Pass(60);
    Frames(2);
    expectMinutes(2, "m_unitMysteryBoxs0");

    Tap("m_unitMysteryBoxs0/m_btnOpenNow");
    WaitFor(eUIType::P_MysteryBox_canvas);
    expectMinutes(2, "P_MysteryBox_canvas");
    Pass(60);
    Frames(2);
    expectMinutes(1, "P_MysteryBox_canvas");

    // The box becomes ready while the popup still asks for a price.
    Pass(60);
    WaitForText("This box is ready to open.");
    Tap("P_MysteryBox_canvas/m_btnOk");
    WaitFor(eUIType::P_MysteryBoxResult_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000);
}

TEST_F(Belongings, ASecondBoxIsFreeOnceTheFirstIsReady)
{
    StartInLobby([](servers::Call& call) {
        call.account.mysteryBoxes[0].status = 1;
        call.account.mysteryBoxes[0].boxOpenTime = call.now + 100'000;
    });
    OpenMysteryBoxes();
    Tap("m_unitMysteryBoxs1/m_btnLocked");
    WaitForText("Another box is unlocking.");

    // The client's clock is ahead of the server's.
    Pass(98);
    GameDefine::UpdateServerTime(backend.Now() + 2'000);
    Tap("P_MysteryBox_canvas/m_btnOk");
    WaitUntilClosed(eUIType::P_MysteryBox_canvas);
    EXPECT_EQ(CurrencyManager::Instance()->FM, 1'000'000);
    EXPECT_EQ(ServerAccount().mysteryBoxes[1].status, 1);
}

TEST_F(Belongings, ThePriceIsGreyedForAsLongAsThePlayerCantPayIt)
{
    StartInLobby([](servers::Call& call) {
        servers::Pay(call, CurrencyType::FM, 999'995);
        call.account.mysteryBoxes[0].status = 1;
        call.account.mysteryBoxes[0].boxOpenTime = call.now + 100'000;
    });
    OpenMysteryBoxes();
    Tap("m_btnOpenNow");
    WaitFor(eUIType::P_MysteryBox_canvas);
    EXPECT_TRUE(PlaceOf("m_objCashBtnCover"));

    backend.Web().Change(MyInfo::Account()->AccountID, [](servers::Call& call) { call.account.money.fm = 1'000; });
    NetworkManager::WEB()->SendLobbyRenew();
    Settle();
    Frames(2);
    EXPECT_FALSE(PlaceOf("m_objCashBtnCover"));
}

TEST_F(Belongings, APoorPlayerSendsNothing)
{
    StartInLobby([](servers::Call& call) {
        servers::Pay(call, CurrencyType::FM, 999'995);
        call.account.mysteryBoxes[0].status = 1;
        call.account.mysteryBoxes[0].boxOpenTime = call.now + 3'600'000;
    });
    const auto expectTurnedDown = [&](std::string_view button) {
        Tap(button);
        WaitForText("You can't afford");
        Back();
        if (IsOpen(eUIType::P_MysteryBox_canvas))
            Back();
    };
    OpenMysteryBoxes();
    for (const auto button : {"m_btnOpenNow", "m_btnLocked"}) {
        Tap(button);
        expectTurnedDown("m_btnPay");
    }
    Tap("m_btnInventory");
    WaitFor(eUIType::V_Inventory_canvas);
    Settle();
    Tap("m_unitInvisibleTabs/Jewels");
    Tap("Upgrade jewels");
    TapFirstCell();
    expectTurnedDown("m_btnUpgrade");
    EXPECT_TRUE(backend.Seen("web controller/mystery*").empty());
    EXPECT_TRUE(backend.Seen("web controller/jewelUpgrade").empty());
}

TEST_F(Belongings, OnlyFullGroupsOfLooseJewelsAreMaterial)
{
    StartInLobby([](servers::Call& call) {
        // There are five red jewels, a group that lacks a sealed one, and one at its highest level.
        call.account.jewels.clear();
        servers::Give(call, GoodsType::Jewel, 1, 5);
        servers::Give(call, GoodsType::Jewel, 2, 3);
        call.account.jewels.back().SealFlag = 1;
        servers::Give(call, GoodsType::Jewel, 3, 3, /*level=*/4);
    });
    OpenInventory("Jewels");
    Tap("Upgrade jewels");
    const auto tapJewel = [&](int32_t position) {
        const auto page = UIManager::Instance->object->FindBelow<UIPage_ControllerJewelList>();
        for (const auto& cell : page->object->FindAllBelow<GridCell>())
            if (cell->index == position)
                return Tap(cell->object);
    };
    for (const auto& [position, notice] : {std::pair{5, "takes three"}, {7, "A sealed jewel"}, {8, "highest level"}}) {
        tapJewel(position);
        WaitForText(notice);
    }
    tapJewel(4);
    std::string marks;
    for (const auto& jewel : ControllerJewelManager::Instance()->ControllerJewelDatas())
        marks += jewel->IsSelect ? 'S' : jewel->IsDim ? '-' : '?';
    EXPECT_EQ(marks, "SSS--------");
}
} // namespace
