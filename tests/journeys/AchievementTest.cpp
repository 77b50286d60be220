#include "app/services/GameDefine.h"
#include "app/ui/ShortCutManager.h"
#include "core/ids/account.h"
#include "core/ids/lobby.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/model/events/EventAchievementData.h"
#include "data/model/match/InGameData.h"
#include "data/tables/events/EventAchievementProto.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/ui/Text.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/frame/NewMarkManager.h"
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
        Settle(); // the back key waits for what follows a repeated claim
        Back();
        WaitUntilClosed(eUIType::P_CommonRewardAlarm_canvas);
    }

    // The reward of the first goal of "Victories" is waiting.
    void OpenVictories()
    {
        StartInLobby([](servers::Call& call) { call.account.season.winCount = 7; });
        EXPECT_FALSE(Sees("Achieved"));
        Tap("Achievements");
        WaitFor(eUIType::V_Achievement_canvas);
        Tap("Combat");
        Tap("Victories");
    }

    // Two phases of the event are reached.
    void OpenMasteryEvent()
    {
        StartInLobby([](servers::Call& call) {
            call.account.mastery = {{.masteryInfo = FighterMasteryInfo{.characterIndex = 1, .totalLevel = 7}}};
        });
        EXPECT_TRUE(NewMarkManager::Instance()->GetNewMarkState(NewMarkUIType::EventMasteryAchievement));
        Tap("Events");
        Tap("Mastery Marathon");
    }

    // Taps "Claim" twice, and keeps the answer back.
    void ClaimWithoutAnswer(const std::string& subject)
    {
        WaitUntil("the button", [] { return PlaceOf("Claim").has_value(); });
        const size_t before = backend.Seen(subject).size();
        const Vec2 button = PlaceOf("Claim").value();
        backend.On(subject).Hold();
        TapAt(button);
        TapAt(button);
        WaitUntil("the claim", [&] { return backend.Seen(subject).size() > before; });
    }

    void ExpectRefusal(const std::string& subject)
    {
        constexpr int32_t MildError = 10086;
        backend.On(subject).Code(MildError);
        Tap("Claim");
        Tap("P_SystemPopup/m_objOkBtn");
        WaitUntilClosed(eUIType::P_SystemPopup);
        TakeErrors();
        EXPECT_FALSE(IsOpen(eUIType::P_CommonRewardAlarm_canvas));
    }

    // The scene changes without a tap, as it does for a match that has been found.
    void AnswerInAnotherScene(const std::function<void()>& leave, SceneType next)
    {
        leave();
        WaitUntil("the next scene", [&] { return SceneManager::IsCurrentScene(next); });
        backend.Release();
        Settle();
        WaitFor(next);
        Wait(0.5);
        EXPECT_FALSE(IsOpen(eUIType::P_CommonRewardAlarm_canvas));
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
    ReportPractice();
    ReportPractice();
    WaitForText("Achieved: Warm-Up");
    Frames(10);
    Picture("V_AchievementComplete_canvas");
    EXPECT_TRUE(PlaceOf("V_Lobby_canvas/Summon")) << "the notice covers the menu";
    Tap("V_AchievementComplete_canvas/Notice");
    WaitFor(eUIType::P_Achievement_canvas);
    Claim("Claim");
    EXPECT_EQ(MailedAmount(PostData::PostType::AchievementReward), 200);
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
    OpenVictories();
    WaitUntil("the unlock effect's end", [] { return LocalPrefsManager::GetAchievementUnlockFlag(20102); });
    Tap("Pin to lobby");
    Picture("P_Achievement_canvas-chain");
    EXPECT_EQ(LocalPrefsManager::GetAchievementGroupPinData(), 201);

    ReportPractice();
    ReportPractice();
    WaitUntil("the notice above the popup", [] { return PlaceOf("V_AchievementComplete_canvas/Notice").has_value(); });
    Tap("V_AchievementComplete_canvas/Notice");
    WaitForText("Practise 2 times.");
    WaitFor(eUIType::P_Achievement_canvas);
    Back();
    WaitUntilClosed(eUIType::P_Achievement_canvas);
    Back();
    WaitFor(SceneType::Lobby);
    Frames(10);
    Picture("Lobby-goals");
}

TEST_F(AchievementJourney, AClaimedEventAchievementMovesToTheEndOfItsPage)
{
    StartInLobby([](servers::Call& call) { call.account.season.winCount = 3; });
    const auto event = AchievementManager::Instance()->GetEventData(1);
    Tap("Events");
    Tap("Fight Festival");
    WaitForText("Practise 3 times.");
    Frames(10);
    Picture("UIPage_EventAchievement");
    EXPECT_EQ(event->DataList.front()->Index(), 90103);
    Claim("Claim");
    EXPECT_EQ(event->DataList.back()->Index(), 90103);
}

TEST_F(AchievementJourney, AnEndedEventGivesNothing)
{
    StartInLobby([](servers::Call& call) { call.account.season.winCount = 3; });
    Tap("Events");
    Tap("Fight Festival");
    Settle();
    WaitUntil("the button", [] { return PlaceOf("Claim").has_value(); });

    // The event ends under the finger, so that nothing else that the leap in time sets off can come before the tap.
    const Vec2 button = PlaceOf("Claim").value();
    Input::PutTouch(0, button, true);
    Frames(2);
    GameDefine::UpdateServerTime(AchievementManager::Instance()->GetEventData(1)->TableData->endDateTime + 1000);
    Input::PutTouch(0, button, false);
    WaitForText(FormatTag("System.Event_AlreadyEnd.Name"));
    EXPECT_FALSE(Sees("Fight Festival"));
    EXPECT_TRUE(backend.Seen("web archieve/reward").empty());
}

TEST_F(AchievementJourney, AClaimThatIsRefusedOrCutCanBeRepeated)
{
    OpenVictories();
    ExpectRefusal("web archieve/reward");
    EXPECT_EQ(StateOf(20101), AchievementState::GetReward);

    // The repeated claim's answer also names an achievement that the tables lack.
    backend.On("web archieve/reward").Cut().Body(R"({"NewAchievement": {"AchievementIndex": 777, "ProcessCount": 1}})");
    Tap("Claim");
    WaitForText("Retry");
    EXPECT_EQ(StateOf(20101), AchievementState::GetReward);
    Claim("Retry");
    TakeErrors();
    EXPECT_EQ(StateOf(20101), AchievementState::Complete);
    EXPECT_EQ(MailedAmount(PostData::PostType::AchievementReward), 200);
}

TEST_F(AchievementJourney, ALateAnswerCountsButCoversNoOtherScene)
{
    OpenVictories();
    ClaimWithoutAnswer("web archieve/reward");
    AnswerInAnotherScene(SceneManager::GotoLobby, SceneType::Lobby);
    EXPECT_EQ(backend.Seen("web archieve/reward").size(), 1u);
    EXPECT_EQ(StateOf(20101), AchievementState::Complete);
    EXPECT_EQ(CurrencyManager::Instance()->FM, ServerAccount().money.fm);
}

TEST_F(AchievementJourney, EachPhaseOfAMasteryEventIsClaimedOnce)
{
    OpenMasteryEvent();
    ExpectRefusal("web fighterMasteryEvent/reward");
    Claim("Claim");
    Picture("UIPage_EventMasteryAchievement");
    const auto isCalledNext = [](const Ref<Text>& label) { return label->text == "Next"; };
    EXPECT_EQ(std::ranges::count_if(World::FindAll<Text>(), isCalledNext), 1) << "a phase that is over isn't next";

    ClaimWithoutAnswer("web fighterMasteryEvent/reward");
    const auto leave = [] { ShortCutManager::ShortCut(ShortCutType::AchievementCategory, 0); };
    AnswerInAnotherScene(leave, SceneType::Achievement);
    EXPECT_EQ(backend.Seen("web fighterMasteryEvent/reward").size(), 3u);
    EXPECT_EQ(MailedAmount(PostData::PostType::EventMasteryAchievementReward), 700);
    EXPECT_FALSE(NewMarkManager::Instance()->GetNewMarkState(NewMarkUIType::EventMasteryAchievement));
}
