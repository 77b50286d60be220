#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "data/model/events/EventAchievementData.h"
#include "data/model/events/EventMasteryAchievementData.h"
#include "data/model/match/InGameData.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/UIPage_EventAchievement.h"
#include "lobby/achievements/UIPage_EventMasteryAchievement.h"
#include "lobby/events/EventMasteryAchievementManager.h"
#include "tests/support/Journey.h"

namespace {
struct AchievementJourney : Journey {
    // Reports a practice session, as the duel does when the player leaves it.
    void ReportPractice()
    {
        const auto counted = AchievementManager::Instance()->GetUpdateDataList(InGameData(true));
        NetworkManager::WEB()->SendAchievementUpdate(counted, {});
        Settle();
    }

    void Claim(std::string_view button)
    {
        Tap(button);
        WaitFor(eUIType::P_CommonRewardAlarm_canvas);
        Back();
        WaitUntilClosed(eUIType::P_CommonRewardAlarm_canvas);
    }

    // Shows a page by itself, as the event popup does in its frame.
    template <class Page>
    Page* OpenPage()
    {
        const std::string path(Page::TemplatePath);
        RunToEnd(AssetBundleManager::Instance()->ResourceLoad(path));
        UIManager::Instance->CloseAllUI();
        SceneObject* original = AssetBundleManager::Instance()->GetAsset(path);
        return Instantiate(original, UIManager::Instance->root())->Get<Page>();
    }

    static AchievementState StateOf(int32_t index)
    {
        return AchievementManager::Instance()->GetDataByIndex(index)->State();
    }
};
} // namespace

TEST_F(AchievementJourney, TheNoticeLeadsToTheRewardWhichStaysClaimed)
{
    StartInLobby();
    const auto money = ServerAccount().money.fm;
    ReportPractice();
    ReportPractice();
    WaitForText("Achieved: Warm-Up");
    Frames(10);
    Picture("V_AchievementComplete_canvas");
    Tap("V_AchievementComplete_canvas/Notice");
    WaitFor(eUIType::P_Achievement_canvas);
    Claim("Claim");
    EXPECT_EQ(ServerAccount().money.fm, money + 200);
    EXPECT_FALSE(PlaceOf("Claim"));
    Back();
    WaitFor(eUIType::V_Achievement_canvas);

    Relaunch();
    ReturnToLobby();
    EXPECT_EQ(StateOf(10101), AchievementState::Complete);
    EXPECT_EQ(AchievementManager::Instance()->GetDataByIndex(60104)->ProgressCount, 2);
}

TEST_F(AchievementJourney, WinsUnlockTheNextGoalOfAGroupThatCanBePinned)
{
    StartInLobby([](peers::Call& call) { call.account.season.winCount = 7; });
    EXPECT_FALSE(Sees("Achieved"));
    Tap("Achievements");
    WaitFor(eUIType::V_Achievement_canvas);
    Tap("Combat");
    Tap("Victories");
    WaitUntil("the unlock effect's end", [] { return LocalPrefsManager::GetAchievementUnlockFlag(20102); });
    Tap("Pin to lobby");
    Picture("P_Achievement_canvas-chain");
    EXPECT_EQ(LocalPrefsManager::GetAchievementGroupPinData(), 201);

    ReportPractice();
    ReportPractice();
    WaitUntil("the notice above the popup", [] { return PlaceOf("V_AchievementComplete_canvas/Notice").has_value(); });
    Back();
    WaitUntilClosed(eUIType::P_Achievement_canvas);
    Back();
    WaitFor(SceneType::Lobby);
    Frames(10);
    Picture("Lobby-goals");
}

TEST_F(AchievementJourney, AClaimedEventAchievementMovesToTheEndOfItsPage)
{
    StartInLobby([](peers::Call& call) { call.account.season.winCount = 3; });
    const auto event = AchievementManager::Instance()->GetEventData(1);
    OpenPage<UIPage_EventAchievement>()->SetData(event);
    Frames(10);
    Picture("UIPage_EventAchievement");
    EXPECT_EQ(event->DataList.front()->Index(), 90103);
    Claim("Claim");
    EXPECT_EQ(event->DataList.back()->Index(), 90103);
}

TEST_F(AchievementJourney, TwoTapsClaimAPhaseOfAMasteryEventOnce)
{
    StartInLobby([](peers::Call& call) {
        call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 7}}};
    });
    const auto money = ServerAccount().money.fm;
    auto* page = OpenPage<UIPage_EventMasteryAchievement>();
    auto* manager = EventMasteryAchievementManager::Instance();
    manager->SendEventInfo(1, {page, [&] { page->SetData(manager->GetData(1)); }});
    Claim("Claim");
    Picture("UIPage_EventMasteryAchievement");
    page->GetRewardCallback(2);
    page->GetRewardCallback(2);
    Settle();
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
    EXPECT_EQ(ServerAccount().money.fm, money + 700);
    EXPECT_FALSE(manager->HasGetReward());
}
