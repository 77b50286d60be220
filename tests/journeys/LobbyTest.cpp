#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UITextureLoader.h"
#include "core/ids/account.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/io/BinaryUtil.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/LobbyMessages.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "data/tables/system/InvisibleTable.h"
#include "economy/boxes/UIPopup_MysteryBoxNoti.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/currency/NeedCurrencyController.h"
#include "economy/currency/UIPopup_ApRecover.h"
#include "economy/seasons/UIPopup_SeasonOver.h"
#include "economy/shop/ShopManager.h"
#include "engine/audio/Audio.h"
#include "engine/display/Display.h"
#include "engine/system/Clock.h"
#include "engine/system/Settings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiInternal.h"
#include "lobby/account/AccountLevelController.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/home/LobbyPopupManager.h"
#include "lobby/home/LobbyUnits.h"
#include "lobby/notices/NoticeController.h"
#include "net/Controller_NetworkError.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "net/realtime/RealtimeFwd.h"
#include "net/realtime/responses.pb.h"
#include "servers/web/Trade.h"
#include "tests/support/Journey.h"

namespace {
struct Lobby : Journey {};

TEST_F(Lobby, AFailedCallIsOfferedAgainWhenAnotherScreenClosesTheQuestion)
{
    StartInLobby();
    backend.On("web player/cdnVersion").Cut();
    NetworkManager::WEB()->Send_PlayerCdnVersion({});
    WaitFor(eUIType::P_NetworkError_canvas);
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    Tap("Retry");
    Settle();
    EXPECT_FALSE(IsOpen(eUIType::P_NetworkError_canvas));

    // Here a message has hidden the question all the time.
    UIManager::Instance->ShowSystemMsg("", "The shop is closed", SystemMsgType::Type_OKONLY, {}, {});
    WaitFor(eUIType::P_SystemPopup);
    backend.On("web player/cdnVersion").Cut();
    NetworkManager::WEB()->Send_PlayerCdnVersion({});
    WaitUntil("the question", [] { return UIManager::Instance->ContainsAtStack(eUIType::P_NetworkError_canvas); });
    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);
    Tap("Retry");
    Settle();

    // And here the answer to another request opens a popup above it.
    backend.On("web player/cdnVersion").Body("garbage");
    NetworkManager::WEB()->Send_PlayerCdnVersion({});
    WaitFor(eUIType::P_NetworkError_canvas);
    ShopManager::Instance()->OpenPopupStore({});
    WaitFor(eUIType::P_PopupStore_canvas);
    Tap("Retry");
    Settle();
    EXPECT_TRUE(UIManager::Instance->IsCurrentUI(eUIType::P_PopupStore_canvas));
}

TEST_F(Lobby, AQuestionThatAnswersItselfDoesSoAlsoWhenAPopupOpensMeanwhile)
{
    StartInLobby();
    backend.On("web player/cdnVersion").Cut();
    NetworkManager::WEB()->Send_PlayerCdnVersion({});
    WaitFor(eUIType::P_NetworkError_canvas);
    Controller_NetworkError::GetUI()->SetAutoOk(3);
    ShopManager::Instance()->OpenPopupStore({});
    WaitFor(eUIType::P_PopupStore_canvas);
    EXPECT_TRUE(IsOpen(eUIType::P_NetworkError_canvas));
    WaitUntilClosed(eUIType::P_NetworkError_canvas);
    EXPECT_TRUE(UIManager::Instance->IsCurrentUI(eUIType::P_PopupStore_canvas));
}

TEST_F(Lobby, ShowsWhatTheOperatorAnnounces)
{
    StartInLobby();
    c2s::Response message;
    c2s::Notice_Info& notice = *message.mutable_sn_notice_list()->add_notice_list();
    notice.set_msg("The servers restart at noon.");
    notice.set_datetime_end(backend.Now() + 60'000);
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("The servers restart at noon.");

    // Whoever goes on at once can't have read it.
    Tap("V_Lobby_canvas/Fight");
    WaitFor(eUIType::P_BattleModeSelect_canvas);
    EXPECT_FALSE(Sees("The servers restart at noon."));
    Back();
    WaitForText("The servers restart at noon.");
    Tap("V_Lobby_canvas/Inventory");
    WaitFor(eUIType::V_Inventory_canvas);
    EXPECT_FALSE(Sees("The servers restart at noon."));
    WaitForText("The servers restart at noon.");
    WaitUntil("the end of the notice", [] { return !Sees("The servers restart at noon."); });
    Wait(6);
    EXPECT_FALSE(Sees("The servers restart at noon."));

    // One that ends before it could be read is over.
    notice.set_seq(1);
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("The servers restart at noon.");
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    Pass(60);
    Wait(6);
    EXPECT_FALSE(Sees("The servers restart at noon."));

    // So is one that the operator withdraws.
    notice.set_datetime_end(backend.Now() + 60'000);
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("The servers restart at noon.");
    SceneManager::ChangeCurrentScene(SceneType::PostBox);
    WaitFor(SceneType::PostBox);
    message.mutable_sn_notice_list()->clear_notice_list();
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    Wait(6);
    EXPECT_FALSE(Sees("The servers restart at noon."));
}

TEST_F(Lobby, TakesOverWhatTheOperatorChangesInNoticesThatNobodyHasReadYet)
{
    StartInLobby();
    c2s::Response message;
    for (const char* text : {"The servers restart at noon.", "A feast begins tonight."}) {
        c2s::Notice_Info& notice = *message.mutable_sn_notice_list()->add_notice_list();
        notice.set_seq(message.sn_notice_list().notice_list_size());
        notice.set_msg(text);
        notice.set_datetime_end(backend.Now() + 600'000);
    }
    message.mutable_sn_notice_list()->mutable_notice_list(0)->set_interval_sec(300);
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("at noon");
    Tap("V_Lobby_canvas/Inventory");
    WaitFor(eUIType::V_Inventory_canvas);

    message.mutable_sn_notice_list()->mutable_notice_list(0)->set_msg("The servers restart at one.");
    message.mutable_sn_notice_list()->mutable_notice_list()->RemoveLast();
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("at one");

    // Also in one that is on the screen.
    message.mutable_sn_notice_list()->mutable_notice_list(0)->set_msg("The servers restart at two.");
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    WaitForText("at two");
    message.mutable_sn_notice_list()->clear_notice_list();
    backend.On("lobby SERVER_NOTICE").Send(message.SerializeAsString());
    Wait(1);
    EXPECT_FALSE(Sees("at two"));
    Wait(6);
    EXPECT_FALSE(Sees("A feast begins tonight."));
}

TEST_F(Lobby, ShowsTheAccountAndItsMenus)
{
    const std::string widestName(12, 'W');
    StartInLobby([&](servers::Call& call) { call.account.nickname = widestName; });
    WaitForText("Season 1");
    EXPECT_TRUE(Sees("d left"));
    EXPECT_TRUE(Sees(widestName));
    EXPECT_TRUE(Sees("100 / 100"));
    WaitUntil("the last list", [&] { return backend.Seen("web pass/passList").size() == 1; });

    // Every reply may repeat its notices, and one may be damaged.
    const std::string text =
        Ombrine::BinaryUtil::ToBase64(R"({"english": "Welcome to the Yard", "en": "Welcome to the Yard"})");
    const api::SimplicityNotice notices[] = {{0, text}, {0, text}, {2, "not Base64!"}};
    EXPECT_TRUE(Sees("Season 1 has begun"));
    NoticeController::Instance()->SetNotice(notices);
    EXPECT_EQ(NoticeController::Instance()->Count(), 2);
    NewMarkManager::Instance()->Register(NewMarkUIType::Fighter, true);
    WaitForText("Welcome to the Yard");
    Picture("LobbyWithNews");
    World::Find<UIUnit_CorvaneSeasonInfo>()->SetSeasonInfo(2, DateTimeExts::ServerTimeNow() + TimeSpan::OfHours(60));
    EXPECT_TRUE(Sees("2 d left"));

    TableData::InvisibleTable::SetRows(
        {{.deviceType = InvisibleDeviceType::Android, .countryCode = "DEFAULT", .topMenuCurrencyIndex = "10031"}});
    Tap("V_TopMenu_canvas/FM");
    Tap("m_objCurrencyDetail/Dia");
    Picture("Currencies");
    EXPECT_FALSE(PlaceOf("m_objCurrencyDetail/BlackDia")) << "the country hides it";
    EXPECT_EQ(LocalPrefsManager::GetTopMenuCurrencyType(), CurrencyType::DIA);
    TapAt({100, 100});
    EXPECT_FALSE(PlaceOf("m_unitCurrency/FM"));
    EXPECT_TRUE(PlaceOf("m_unitCurrency/Dia"));

    Tap("V_TopMenu_canvas/Menu");
    Wait(0.3);
    Picture("QuickMenu");
    EXPECT_FALSE(SoundManager::Instance()->audioSFX()->IsPlaying());
    Back();
    WaitUntil("the back key's click", [] { return SoundManager::Instance()->audioSFX()->IsPlaying(); });
    EXPECT_FALSE(UIManager::Instance->IsShowQuickMenu());

    Tap("m_btnHide");
    Wait(0.3);
    EXPECT_FALSE(PlaceOf("V_Lobby_canvas/Fight"));
    Tap("m_unitTime/Move");
    Picture("FighterAlone");
    Tap("m_unitTime/Show");
    Wait(0.3);
    Tap("V_Lobby_canvas/Fight");
    WaitFor(eUIType::P_BattleModeSelect_canvas);
    Tap("P_BattleModeSelect_canvas/Hint");
    WaitForText("Every match earns Fight Money");
    Tap("P_BattleModeSelect_canvas/m_objToolTip");
    EXPECT_FALSE(Sees("Every match earns Fight Money"));
}

TEST_F(Lobby, TellsAtOnceWhetherTheControllerHasEnergy)
{
    StartInLobby();
    for (const int32_t energy : {0, 5}) {
        CurrencyManager::Instance()->SetEnergy(energy, 10, 0);
        EXPECT_EQ(Sees("No energy"), energy == 0);
    }
}

TEST_F(Lobby, TheFighterFitsAWindowThatIsDrawnWide)
{
    StartAtTitle();
    Application::SetResolution(1024, 768, /*fullScreen=*/false);
    Application::windowResized.Raise();
    bots::EnterLobby(*this);
    Settle();
    Application::SetResolution(2560, 1080, /*fullScreen=*/false);
    Frames(1);
    const Transform* figure = World::FindByName("m_trFighterScale")->transform->Find("Breath/m_skeletonGraphic");
    const auto corners = figure->object->Get<RectTransform>()->WorldCorners();
    const auto height = float(Application::Machine().height);
    EXPECT_LT(corners[2].y, height) << "he keeps his head";
    EXPECT_GT(corners[2].y - corners[0].y, 0.9f * height) << "he comes nearer";
    Picture("LobbyInAWideWindow");
}

TEST_F(Lobby, AScreenComesInSightTogetherWithItsPictures)
{
    StartInLobby();
    Tap("V_Lobby_canvas/Fighters");
    WaitUntil("the view", [] { return IsOpen(eUIType::V_Fighter_canvas); });
    EXPECT_TRUE(UIManager::TextureLoader()->IsActive());
    WaitUntil("the end of the cover", [] { return !SceneManager::IsEnteringScene(); });
    EXPECT_FALSE(UIManager::TextureLoader()->IsActive());
}

TEST_F(Lobby, LeadsStraightToAScreenWhoseAnswersAreLate)
{
    StartInLobby();
    backend.On("web *").Hold();
    bool isCoverSeen = false;
    afterFrame = [&] { isCoverSeen |= SceneManager::IsEnteringScene() && !Display::KeepsPicture(); };
    Tap("V_Lobby_canvas/Controllers");
    WaitFor(eUIType::V_ControllerItem_canvas);
    EXPECT_FALSE(isCoverSeen) << "an empty page flashes up";
    afterFrame = nullptr;
    backend.Release();
    Settle();
}

TEST_F(Lobby, TheBusyIndicatorDoesntFlashUpTogetherWithAScreen)
{
    StartInLobby();
    backend.On("web player/cdnVersion").Hold();
    backend.On("web gacha/gachaInfo").Hold();
    Tap("V_Lobby_canvas/Summon");
    const Ref<CanvasGroup> sign =
        UIManager::Instance->transform->FindBelow("Busy")->FindBelow("Spinner")->object->Get<CanvasGroup>();
    bool isSignSeen = false;
    afterFrame = [&] {
        isSignSeen |= sign->object->IsActiveInHierarchy() && sign->alpha > 0 && !Display::KeepsPicture();
    };
    for (const double seconds : {0.25, 0.45}) {
        Wait(seconds);
        backend.Release();
    }
    WaitForText("Rates");
    Wait(0.2);
    EXPECT_FALSE(isSignSeen);
    afterFrame = nullptr;
}

TEST_F(Lobby, NoScreenSaysThatThereIsNothingBeforeTheServerHasAnswered)
{
    StartInLobby();
    const std::pair<SceneType, const char*> screens[] = {{SceneType::PostBox, "You have no mail"},
                                                         {SceneType::Lobby_ControllerItem, "Empty"}};
    for (const auto& [screen, claim] : screens) {
        backend.On("web *").Hold();
        SceneManager::ChangeCurrentScene(screen);
        WaitFor(screen);
        EXPECT_FALSE(Sees(claim));
        backend.Release();
        Settle();
    }
    EXPECT_TRUE(Sees("Empty")) << "two places for boxes are free";
}

TEST_F(Lobby, WhatBelongsToTheLastTabIsGoneWhileTheNextOneIsAwaited)
{
    const auto isDrawn = [](std::string_view text) {
        std::vector<engine::internal::DrawnGraphic> drawn;
        engine::internal::CollectGraphics(drawn);
        return std::ranges::any_of(drawn, [&](const engine::internal::DrawnGraphic& each) {
            const auto* label = dynamic_cast<const Text*>(each.graphic);
            return label && label->text == text && each.tint.a > 0;
        });
    };
    StartInLobby();
    Settings::Set("RankingWebviewOneshot", 1);

    struct Case {
        const char* screen;
        const char* entry;
        const char* tab;
        const char* back;
    };

    for (const auto& [screen, entry, tab, back] : {Case{"V_Lobby_canvas/Shop", "550 Diamonds", "Supplies", "Featured"},
                                                   Case{"V_Lobby_canvas/Ranking", "StormHeron", "Gold", "Bronze"}}) {
        Tap(screen);
        WaitForText(entry);
        Settle();
        backend.On("web *").Hold();
        Tap(tab);
        Wait(1);
        EXPECT_FALSE(isDrawn(entry)) << tab;
        backend.Release();
        Settle();
        Tap(back);
        Settle();
        EXPECT_TRUE(isDrawn(entry)) << back;
        Back();
        WaitFor(SceneType::Lobby);
    }
}

TEST_F(Lobby, IsBackInSightBeforeTheServerHasAnswered)
{
    StartInLobby();
    Tap("V_Lobby_canvas/Fighters");
    WaitFor(eUIType::V_Fighter_canvas);
    backend.On("web *").Hold();
    Back();
    const double start = Clock::UnscaledTime();
    WaitFor(SceneType::Lobby);
    EXPECT_LT(Clock::UnscaledTime() - start, 0.25);
    EXPECT_TRUE(Sees("On sale:")) << "the offer is known from before";
    EXPECT_FALSE(NetworkManager::WEB()->IsIdle());
    backend.Release();
    Settle();
}

// What greets the player after an answer waits meanwhile.
TEST_F(Lobby, TakesTapsBeforeTheServerHasAnswered)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::MysteryBox, 1, 2); });
    GreetOnlyWith(GameEntryPopupType::MysteryBoxNoti);
    Tap("V_Lobby_canvas/Fighters");
    WaitFor(eUIType::V_Fighter_canvas);
    backend.On("web *").Hold();
    Back();
    WaitFor(SceneType::Lobby);
    Wait(0.15);
    Tap("V_Lobby_canvas/Fight");
    WaitFor(eUIType::P_BattleModeSelect_canvas);
    backend.Release();
    Settle();
    Wait(1);
    EXPECT_TRUE(UIManager::Instance->IsCurrentUI(eUIType::P_BattleModeSelect_canvas));
    Back();
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
}

TEST_F(Lobby, GreetsNobodyOnTheWayToAnotherScreenOrBack)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::MysteryBox, 1, 2); });
    GreetOnlyWith(GameEntryPopupType::MysteryBoxNoti);

    // A popup that has been open before needs no time to load.
    UIPopup_MysteryBoxNoti::Open();
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
    Back();
    WaitUntilClosed(eUIType::P_MysteryBoxNoti_canvas);

    const size_t seen = backend.Seen("web billing/vqbillVerify").size();
    backend.On("web billing/vqbillVerify").Hold();
    Tap("V_Lobby_canvas/Mail");
    WaitUntil("the first of several requests", [&] { return backend.Seen("web billing/vqbillVerify").size() > seen; });
    LobbyPopupManager::Instance()->SetLobbyPopup();
    backend.Release();
    afterFrame = [] { EXPECT_FALSE(IsOpen(eUIType::P_MysteryBoxNoti_canvas)); };
    WaitFor(eUIType::V_PostBox_canvas);
    afterFrame = nullptr;
    Back();
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
}

// The server tells of it once.
TEST_F(Lobby, ShowsTheEndOfASeasonAlsoToWhoeverHasLeftAtOnce)
{
    StartInLobby();
    GreetOnlyWith(GameEntryPopupType::SeasonEnd);
    backend.Web().Change(MyInfo::Account()->AccountID, [](servers::Call& call) {
        call.account.pastSeasons = {call.account.season};
        call.account.isSeasonResultNew = true;
    });
    const auto comeBack = [this](std::string_view lastAnswer) {
        SceneManager::ChangeCurrentScene(SceneType::Achievement);
        WaitFor(SceneType::Achievement);
        const std::string subject = fmt::format("web {}", lastAnswer);
        const size_t seen = backend.Seen(subject).size();
        SceneManager::GotoLobby();
        WaitUntil(subject, [&] { return backend.Seen(subject).size() > seen; });
    };
    comeBack("attendance/list");
    comeBack("pass/passList");
    WaitFor(eUIType::P_SeasonOver_canvas);
    Back();
    comeBack("pass/passList");
    Wait(1);
    EXPECT_FALSE(IsOpen(eUIType::P_SeasonOver_canvas));
}

TEST_F(Lobby, ActionPointsAreRefilledWithDiaAndDrinks)
{
    StartInLobby([](servers::Call& call) { call.account.money.actionPoint = 5; });
    Tap("V_TopMenu_canvas/Refill");
    WaitFor(eUIType::P_ApRecover_canvas);
    Tap("m_btnUse");
    WaitFor(eUIType::P_ApRecoverResult_canvas);

    // Five more may have recovered meanwhile.
    EXPECT_GE(CurrencyManager::Instance()->AP(), 15);
    EXPECT_EQ(CurrencyManager::Instance()->AP(), ServerAccount().money.actionPoint);
    EXPECT_EQ(CurrencyManager::Instance()->Get(CurrencyType::DIA), 90);
    WaitUntilClosed(eUIType::P_ApRecoverResult_canvas, 3);
    EXPECT_TRUE(IsOpen(eUIType::P_ApRecover_canvas));
    EXPECT_TRUE(Sees("You have 90"));
    EXPECT_TRUE(Sees("You have 1")) << "the only drink";

    const int32_t points = CurrencyManager::Instance()->AP();
    const auto ways = World::FindAll<UIUnit_ApRecover>();
    Tap(ways.at(1)->transform->Find("m_btnUse")->object);
    WaitFor(eUIType::P_ApRecoverResult_canvas);
    EXPECT_GE(CurrencyManager::Instance()->AP(), points + 20);
}

TEST_F(Lobby, ItsPopupsOpenAndClose)
{
    StartInLobby();
    int32_t closes = 0;
    AccountLevelController::Instance()->SetExp(0, 100'000);
    AccountLevelController::Instance()->OpenLevelUpPopup([&] { ++closes; });
    WaitFor(eUIType::P_AccountLevelUp_canvas);
    Back();
    AccountLevelController::Instance()->OpenLevelUpPopup([&] { ++closes; });
    EXPECT_EQ(closes, 2) << "a rise is shown once";

    UIPopup_SeasonOver::Open(1, 1);
    WaitFor(eUIType::P_SeasonOver_canvas);
    Tap("P_SeasonOver_canvas/Ok");

    UIPopup_MysteryBoxNoti::Open();
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
    Tap("Never");
    Back();
    EXPECT_FALSE(LocalPrefsManager::IsMysteryBoxNoti());

    NeedCurrencyController::OpenNeedCurrencyPopup(CurrencyType::DIA, "You can't afford that.");
    WaitFor(eUIType::P_NeedCurrency_canvas);
    Back();
    NeedCurrencyController::OpenNeedCurrencyPopup(CurrencyType::BLACK_DIA, "No way to more.");
    WaitForText("No way to more.");
    EXPECT_FALSE(IsOpen(eUIType::P_NeedCurrency_canvas));
}

TEST_F(Lobby, TellsOnceThatABoxHasTakenTheLastPlace)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::MysteryBox, 1, 2); });
    GreetOnlyWith(GameEntryPopupType::MysteryBoxNoti);
    for (const int32_t newest : {1001, 1002}) {
        ControllerItemManager::Instance()->MysteryBoxDatas().at(3)->No = newest;
        LobbyPopupManager::Instance()->SetLobbyPopup();
        WaitFor(eUIType::P_MysteryBoxNoti_canvas);
        Back();
        LobbyPopupManager::Instance()->SetLobbyPopup();
        Wait(1);
        EXPECT_FALSE(IsOpen(eUIType::P_MysteryBoxNoti_canvas));
    }

    // Other servers may number the boxes by their places.
    ControllerItemManager& manager = *ControllerItemManager::Instance();
    const ControllerItemManager::MysteryBoxList boxes = manager.MysteryBoxDatas();
    manager.SetMysetryBoxDatas({boxes.begin(), boxes.end() - 1});
    LobbyPopupManager::Instance()->SetLobbyPopup();
    Frames(1);
    manager.SetMysetryBoxDatas(boxes);
    LobbyPopupManager::Instance()->SetLobbyPopup();
    WaitFor(eUIType::P_MysteryBoxNoti_canvas);
}

// The content opens the exchange on Monday at 10:00, settles for ten minutes, and closes it on Wednesday at 10:00.
TEST_F(Lobby, TheExchangeFollowsTheWeek)
{
    using Status = ShopManager::ScheduleStatus;

    struct Case {
        const char* now;
        Status blackDia;
        Status redDia;
    };

    const Case cases[] = {
        {"2,09:59", Status::Closed, Status::Opened}, {"2,10:00", Status::Calc, Status::Closed},
        {"2,10:10", Status::Opened, Status::Closed}, {"4,09:59", Status::Opened, Status::Closed},
        {"4,10:00", Status::Closed, Status::Opened},
    };
    StartInLobby();
    const auto serverClock = DateTimeExts::ServerTimeNow;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.now);
        const DateTime now = ShopManager::GetWeekdayTime(c.now);
        DateTimeExts::ServerTimeNow = [now] { return now; };
        DateTime open, calc, close, next;
        EXPECT_EQ(ShopManager::GetBlackDiaSchedule(open, calc, close, next), c.blackDia);
        EXPECT_EQ(open.DayOfWeek(), 1);
        EXPECT_EQ(ShopManager::GetRedDiaSchedule(open, close, next), c.redDia);
        EXPECT_TRUE(now < next && next <= now + TimeSpan::OfDays(7));
    }
    DateTimeExts::ServerTimeNow = serverClock;
}
} // namespace
