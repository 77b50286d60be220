#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "core/ids/views.h"
#include "data/model/events/AttendanceData.h"
#include "data/model/events/BattlePassData.h"
#include "lobby/achievements/UIPage_EventMasteryAchievement.h"
#include "lobby/events/EventPageManager.h"
#include "lobby/events/UIPopup_EventPage.h"
#include "lobby/frame/NewMarkManager.h"
#include "lobby/pass/UIPopup_BattlePassPoint.h"
#include "net/web/calls/RenewCalls.h"
#include "servers/web/Trade.h"
#include "tests/support/Journey.h"

namespace {
struct EventJourney : Journey {
    static constexpr int32_t UpgradeItem = 201;
    static constexpr int32_t PointsItem = 202;
    static constexpr int32_t MildError = 10086;
    static constexpr double Day = 86400;

    void OpenPass()
    {
        Tap("Events");
        Tap("Fighter's Pass");
        WaitForText("This week");
    }

    // The track opens on the current level, with those before it out of sight.
    void DragTrackToItsStart()
    {
        const Vec2 track = PlaceOf("UIPage_BattlePass/m_scrollView").value();
        Drag(track, {track.x * 1.4f, track.y});
        Wait(1);
    }

    void CloseReward(std::string_view text)
    {
        WaitFor(eUIType::P_CommonRewardAlarm_canvas);
        WaitForText(text);
        Tap("OK");
        WaitUntilClosed(eUIType::P_CommonRewardAlarm_canvas);
    }

    static bool HasDot(NewMarkUIType type) { return NewMarkManager::Instance()->GetNewMarkState(type); }
};
} // namespace

TEST_F(EventJourney, TheFirstVisitOfADayOffersItsGiftOnce)
{
    StartAtTitle();
    Tap("V_Title_canvas/m_btnPage");
    WaitFor(eUIType::P_EventPage_canvas);
    WaitForText("Day 1");
    EXPECT_TRUE(HasDot(NewMarkUIType::Attendance));

    // As if all earlier mail had been collected.
    NewMarkManager::Instance()->Register(NewMarkUIType::Post, false);
    backend.On("web attendance/reward").Hold();
    const Vec2 claim = PlaceOf("Claim").value();
    TapAt(claim);
    TapAt(claim);
    WaitUntil("the claim", [&] { return !backend.Seen("web attendance/reward").empty(); });
    backend.Release();
    CloseReward("reward of day 1");
    Settle();
    EXPECT_EQ(backend.Seen("web attendance/reward").size(), 1u);
    EXPECT_FALSE(HasDot(NewMarkUIType::Attendance));
    EXPECT_TRUE(HasDot(NewMarkUIType::Post));

    backend.Advance(Day);
    Relaunch();
    ReturnToLobby();
    const auto& days = EventPageManager::Instance()->GetAttendanceInfo(1)->GetRewardList();
    ASSERT_GE(days.size(), 3u);
    EXPECT_TRUE(days[0]->IsComplete);
    EXPECT_TRUE(days[1]->IsGet);
    EXPECT_FALSE(days[2]->IsGet);

    Tap("V_Lobby_canvas/Mail");
    WaitForText("Your reward from Gift Week");
}

TEST_F(EventJourney, ALobbyThatIsLeftOpenOverNightOffersTheGiftOfTheNewDay)
{
    StartInLobby();
    Tap("Events");
    Pass(Day);
    Wait(61);
    Tap("Claim");
    CloseReward("reward of day 1");
    EXPECT_TRUE(HasDot(NewMarkUIType::Attendance));
    Tap("Claim");
    CloseReward("reward of day 2");
    EXPECT_FALSE(HasDot(NewMarkUIType::Attendance));
}

TEST_F(EventJourney, AGiftThatIsClaimedWhileTheListsArriveIsClaimed)
{
    StartInLobby();
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    const size_t seen = backend.Seen("web attendance/list").size();
    backend.On("web attendance/list").Hold();
    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);
    WaitUntil("the request", [&] { return backend.Seen("web attendance/list").size() > seen; });
    Tap("Events");
    backend.Release();
    Settle();
    Tap("Claim");
    CloseReward("reward of day 1");
    EXPECT_FALSE(HasDot(NewMarkUIType::Attendance));
    Tap("P_EventPage_canvas/m_btnClose");
    Tap("Events");
    EXPECT_FALSE(Sees("Claim"));
}

TEST_F(EventJourney, AnOpenPassShowsWhatTheListTellsThatArrivesMeanwhile)
{
    StartInLobby();
    SceneManager::ChangeCurrentScene(SceneType::Achievement);
    WaitFor(SceneType::Achievement);
    backend.Web().Change(MyInfo::Account()->AccountID,
                         [](servers::Call& call) { servers::Give(call, GoodsType::Item, PointsItem, 130); });
    const size_t seen = backend.Seen("web attendance/list").size();
    backend.On("web attendance/list").Hold();
    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);
    WaitUntil("the request", [&] { return backend.Seen("web attendance/list").size() > seen; });
    Tap("Events");
    Tap("Fighter's Pass");
    backend.Release();
    WaitForText("60 / 100");
}

TEST_F(EventJourney, ARefusedGiftStaysToBeClaimed)
{
    StartInLobby();
    Tap("Events");
    backend.On("web attendance/reward").Code(10086);
    Tap("Claim");
    Tap("P_SystemPopup/m_objOkBtn");
    Settle();
    EXPECT_FALSE(IsOpen(eUIType::P_CommonRewardAlarm_canvas));
    EXPECT_TRUE(EventPageManager::Instance()->IsAttendanceNewMark(1));

    // The claim has named the board, so the reply needn't.
    const int32_t gift = EventPageManager::Instance()->GetAttendanceInfo(1)->GetRewardList().at(0)->Index;
    backend.On("web attendance/reward").Body(fmt::format(R"({{"attendanceInfo": {{"rewardIndexList": "{}"}}}})", gift));
    Tap("Claim");
    Settle();
    EXPECT_FALSE(EventPageManager::Instance()->IsAttendanceNewMark(1));
}

TEST_F(EventJourney, ThePassGivesItsFreeRewardsAndLocksThePaidOnes)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::Item, PointsItem, 130); });
    OpenPass();
    EXPECT_TRUE(Sees("60 / 100"));
    EXPECT_FALSE(Sees("Buy points"));
    Wait(0.3);
    Picture("UIPage_BattlePass");

    Tap("Missions");
    WaitFor(eUIType::P_BattlePassMission_canvas);
    EXPECT_TRUE(Sees("Win a match: 20 points"));
    Tap("P_BattlePassMission_canvas/m_btnClose");
    WaitUntilClosed(eUIType::P_BattlePassMission_canvas);

    // The track opens on level 2, which is a paid one.
    EventPageManager::Instance()->GetBattlePassData(1)->GetRewardList()[1]->onAction = [](int32_t) { FAIL(); };
    TapAt(PlaceOf("m_objLock").value());
    DragTrackToItsStart();
    Tap("Claim");
    CloseReward("level 1");
    EXPECT_FALSE(HasDot(NewMarkUIType::BattlePass));

    Tap("Upgrade");
    WaitFor(eUIType::P_BattlePassUpgrade_canvas);
    EXPECT_TRUE(Sees("Choice Ticket"));

    Tap("P_BattlePassUpgrade_canvas/m_btnClose");
    Tap("P_EventPage_canvas/m_btnClose");
    Tap("V_Lobby_canvas/Mail");
    WaitForText("Pass reward");
}

TEST_F(EventJourney, AnUpgradedPassGivesPaidRewardsAndOffersPoints)
{
    StartInLobby([](servers::Call& call) {
        servers::Give(call, GoodsType::Item, UpgradeItem, 1);
        servers::Give(call, GoodsType::Item, PointsItem, 110);
    });
    EXPECT_TRUE(EventPageManager::Instance()->IsBattlePassBenefit());
    OpenPass();
    Tap("Claim");
    CloseReward("level 2");
    DragTrackToItsStart();
    Tap("Claim");
    CloseReward("level 1");
    EXPECT_FALSE(HasDot(NewMarkUIType::BattlePass));
    Picture("UIPage_BattlePass_upgraded");

    Tap("Buy points");
    WaitFor(eUIType::P_BattlePassPoint_canvas);
    EXPECT_TRUE(Sees("90 / 100"));

    using Progress = UIPopup_BattlePassPoint::Progress;
    EXPECT_EQ(UIPopup_BattlePassPoint::Project({3, 40, 100}, 50), (Progress{3, 90, 100}));
    EXPECT_EQ(UIPopup_BattlePassPoint::Project({3, 40, 100}, 260), (Progress{6, 0, 100}));
    EXPECT_EQ(UIPopup_BattlePassPoint::Project({9, 40, 100}, 250), (Progress{10, 190, 100}));
}

TEST_F(EventJourney, APassRewardSurvivesARefusalAndArrivesAfterThePopupHasClosed)
{
    StartInLobby([](servers::Call& call) { servers::Give(call, GoodsType::Item, PointsItem, 10); });
    OpenPass();
    backend.On("web pass/passReward").Code(MildError).Hold();
    Tap("Claim");
    Tap("P_SystemPopup/m_objOkBtn");
    TakeErrors();
    EXPECT_TRUE(HasDot(NewMarkUIType::BattlePass));

    Tap("Claim");
    WaitUntil("the claim", [&] { return backend.Seen("web pass/passReward").size() == 2; });
    World::Find<UIPopup_EventPage>()->Close();
    WaitUntilClosed(eUIType::P_EventPage_canvas);
    backend.Release();
    Settle();
    Wait(0.5);
    EXPECT_FALSE(IsOpen(eUIType::P_CommonRewardAlarm_canvas));
    EXPECT_FALSE(HasDot(NewMarkUIType::BattlePass));
}

TEST_F(EventJourney, PurchasesUnlockAndAdvanceThePassOnceAndForGood)
{
    const auto pass = [] { return EventPageManager::Instance()->GetBattlePassData(1); };
    StartInLobby();
    OpenPass();
    const auto diamonds = ServerAccount().money.allDia;
    backend.On("web shop/shopGoodsBuy").Code(MildError);
    Tap("m_btnUpgradePass");
    Tap("m_btnUpgrade");
    Tap("P_SystemPopup/m_objOkBtn");
    TakeErrors();
    EXPECT_FALSE(pass()->IsUpgrade);
    Tap("P_BattlePassUpgrade_canvas/m_btnClose");

    Pass(28 * Day);
    Tap("m_btnUpgradePass");
    Tap("m_btnUpgrade");
    WaitForText("This pass ends soon");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitForText("Your pass has been upgraded.");

    Tap("Buy points");
    WaitUntil("the button", [] { return PlaceOf("m_btnBuyPoint").has_value(); });
    const Vec2 buy = PlaceOf("m_btnBuyPoint").value();
    backend.On("web shop/shopGoodsBuy").Hold();
    TapAt(buy);
    TapAt(buy);
    WaitUntil("the purchase", [&] { return backend.Seen("web shop/shopGoodsBuy").size() >= 3; });
    backend.Release();
    WaitForText("The pass points have been added.");
    EXPECT_EQ(ServerAccount().money.allDia, diamonds - 50 - 20);

    // The track has moved on to level 2, which is a paid one.
    Tap("Claim");
    CloseReward("level 2");

    Relaunch();
    ReturnToLobby();
    EXPECT_TRUE(pass()->IsUpgrade);
    EXPECT_TRUE(pass()->GetRewardList()[1]->IsComplete);
}

TEST_F(EventJourney, AnEndedPassLosesItsTabAndIsFollowedByTheNext)
{
    StartInLobby();
    OpenPass();
    Pass(31 * Day);
    Tap("Claim");
    WaitForText("This pass has ended.");
    EXPECT_FALSE(Sees("Fighter's Pass"));
    EXPECT_TRUE(Sees("Day 1"));
    EXPECT_TRUE(backend.Seen("web pass/passReward").empty());

    Relaunch();
    ReturnToLobby();
    Tap("Events");
    Tap("Challenger's Pass");
    WaitForText("This week: 30 / 500");
    Wait(0.3);
    Picture("UIPage_BattlePass_next");
    EXPECT_FALSE(Sees("Fighter's Pass"));
}

TEST_F(EventJourney, TheFirstVisitOfASeasonTellsHowTheLastEnded)
{
    StartInLobby([](servers::Call& call) {
        call.account.season = {.season = 1, .tier = 13, .mmr = 1260, .winCount = 60, .playCount = 110};
    });
    backend.Advance(13 * 7 * Day);
    Relaunch();
    WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });
    bots::PlayToTitle(*this);
    Tap("V_Title_canvas/m_btnPage");
    WaitForText("Season 1, First Bell, is over. You finished in Gold 3.");
    Tap("P_SeasonOver_canvas/Ok");
    WaitFor(eUIType::P_EventPage_canvas);
    EXPECT_TRUE(Sees("Season 2"));
}

TEST_F(EventJourney, ALobbyThatIsLeftOpenTellsHowTheSeasonEndedAndShowsTheNext)
{
    StartInLobby(
        [](servers::Call& call) { call.account.season = {.season = 1, .tier = 13, .mmr = 1260, .playCount = 1}; });
    Pass(13 * 7 * Day);
    WaitForText("Season 1, First Bell, is over. You finished in Gold 3.", 61);
    Tap("P_SeasonOver_canvas/Ok");
    EXPECT_TRUE(Sees("Season 2"));
}

TEST_F(EventJourney, ANewMonthTakesTheRewardsOfTheLastToTheMail)
{
    StartInLobby([](servers::Call& call) {
        call.account.season.winCount = 3;
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 1}}};
    });
    Tap("Events");
    Tap("Mastery Marathon");
    WaitUntil("the reward", [] { return PlaceOf("Claim").has_value(); });
    backend.Advance(31 * Day);
    Tap("Claim");
    WaitForText("This event has ended.");
    Tap("P_SystemPopup/m_objOkBtn");
    TakeErrors();
    WaitForText("Season 1");
    Settle();
    EXPECT_EQ(MailedAmount(PostData::PostType::EventMasteryAchievementReward), 200);
    EXPECT_EQ(MailedAmount(PostData::PostType::AchievementReward), 30);
}

TEST_F(EventJourney, ANewMonthEmptiesTheGoalsOnTheScreen)
{
    StartInLobby([](servers::Call& call) { call.account.season.winCount = 3; });
    Tap("Events");
    Tap("Fight Festival");
    WaitForText("3 / 3");
    backend.Advance(31 * Day);
    NetworkManager::WEB<RenewCalls>()->CallLobbyRenew();
    WaitUntil("the new goals", [] { return !Sees("3 / 3"); });
}

TEST_F(EventJourney, ALateAnswerDoesNotCoverAnotherTab)
{
    StartInLobby();
    Tap("Events");
    Tap("Mastery Marathon");
    Settle();
    Wait(0.3);
    Picture("P_EventPage_mastery");
    EXPECT_TRUE(PlaceOf("UIPage_EventMasteryAchievement/m_unitScrollView"));

    Tap("Fight Festival");
    Wait(0.3);
    Picture("P_EventPage_achievements");
    EXPECT_TRUE(Sees("Ends this month"));

    Ref<UIPopup_EventPage> popup = World::Find<UIPopup_EventPage>();
    popup->SetData(6);
    popup->SetData(1);
    Settle();
    EXPECT_TRUE(Sees("Day 1"));
    EXPECT_FALSE(World::Find<UIPage_EventMasteryAchievement>());
}
