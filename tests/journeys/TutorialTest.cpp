#include "app/rendering/CustomBlurEffect.h"
#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "bots/PracticeTour.h"
#include "core/ids/controls.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "data/model/fighters/CharacterCard.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Transform.h"
#include "modes/tutorial/TutorialController.h"
#include "modes/tutorial/TutorialDuel.h"
#include "modes/tutorial/UIPopup_Tutorial.h"
#include "tests/support/Journey.h"

namespace {
struct Tutorial : Journey {
    // The indexes of the steps in which the player acts.
    enum Lesson {
        Move = 4,
        Combo = 6,
        Skills = 8,
        Finish = 10,
        Ultimate = 12,
        Guard = 15,
        Roll = 17,
        Escape = 19,
        MaxMode = 21,
        LastChoice = 24,
    };

    Tutorial() : Journey({.newAccountsPlayTutorial = true}) {}

    static int32_t Step() { return TutorialController::CurrentStepIndex(); }

    static Character& Pupil() { return *TutorialDuel::Pupil(); }

    static float Distance() { return std::abs(Pupil().position().x - TutorialDuel::Opponent()->position().x); }

    int32_t StoredProgress()
    {
        Settle();
        return backend.Web().AccountOf("P00001").tutorial;
    }

    void SignInToTutorial()
    {
        PlayToTitle(*this);
        Tap("V_Title_canvas/m_btnPage");
        WaitFor(eUIType::P_Tutorial_canvas, 30);
        ASSERT_EQ(Step(), 0);
    }

    // Taps through the coach's lines.
    void ReadUpTo(int32_t step)
    {
        for (int32_t taps = 0; Step() < step && taps < 20; ++taps) {
            Tap("m_objBody/Next");
            if (TutorialDuel::Popup()->IsEndDesc() && Step() == step - 1)
                Picture("Tutorial" + std::to_string(Step()));
        }
        if (Step() != step)
            throw Stuck(fmt::format("The dialogue has stopped at step {}, before step {}.", Step(), step));
        Picture("Tutorial" + std::to_string(step));
    }

    // On the screen x grows to the left.
    static bool IsOpponentAtTheRight() { return TutorialDuel::Opponent()->position().x < Pupil().position().x; }

    void WalkUp()
    {
        const Key forward = IsOpponentAtTheRight() ? Key::RightArrow : Key::LeftArrow;
        const int32_t step = Step();
        Input::PutKey(forward, true);
        WaitUntil("the fighters to meet", [&] { return Distance() < 1.1f || Step() != step; });
        Input::PutKey(forward, false);
    }

    // Repeats the move until the lesson is over.
    void Practise(Lesson lesson, const std::function<void()>& move)
    {
        ReadUpTo(lesson);
        for (int32_t tries = 0; Step() == lesson && tries < 100; ++tries)
            move();
        if (Step() != lesson + 1)
            throw Stuck(fmt::format("Lesson {} was not passed.", int32_t{lesson}));
    }

    void TapPad(std::string_view control) { Tap(std::string(control) + "/Button"); }

    void Strike(std::string_view control, double seconds)
    {
        WalkUp();
        if (!PlaceOf("m_objBody/Next"))
            TapPad(control);
        Wait(seconds);
    }

    void AnswerAHit(std::string_view control)
    {
        WalkUp();
        WaitUntil("a hit", [] { return Pupil().IsDamaged(); }, 15);
        Frames(2);
        TapPad(control);
        Wait(2);
    }

    // Casts the skill from afar.
    void MissAndReturn(Lesson lesson, std::string_view control)
    {
        ReadUpTo(lesson);
        const Key back = IsOpponentAtTheRight() ? Key::LeftArrow : Key::RightArrow;
        Input::PutKey(back, true);
        WaitUntil("a gap between the fighters", [] { return Distance() > 5.5f; });
        Input::PutKey(back, false);
        TapPad(control);
        ReturnAfterFailure(lesson);
    }

    void ReturnAfterFailure(Lesson lesson)
    {
        WaitForText("Not quite. Let's try that again.");
        Tap("m_objBody/Next");
        ASSERT_EQ(Step(), lesson - 1);
    }

    static bool IsBlurred() { return UIManager::Instance->UICamera()->object->Get<CustomBlurEffect>()->IsEnabled(); }

    static Rect AreaOf(std::string_view name)
    {
        return engine::internal::Ui::AreaOf(*World::FindByName(name)->Get<RectTransform>());
    }

    static void ExpectBothInSight()
    {
        for (const Character* fighter : {&Pupil(), TutorialDuel::Opponent()})
            EXPECT_NEAR(GameDefine::gameCamera->WorldToViewport(fighter->position()).x, 0.5f, 0.4f)
                << "the camera must not lag behind fighters who are put elsewhere";
    }

    void JumpToLastChoice()
    {
        TutorialController::SetCurrentStep(LastChoice - 1);
        ReadUpTo(LastChoice);
    }
};

TEST_F(Tutorial, ANewAccountPlaysEveryLessonAndReachesTheLobby)
{
    Launch();
    SignInToTutorial();
    EXPECT_FALSE(PlaceOf("Full rage"));
    const Transform* comboButton = TutorialDuel::Pad()->m_comboButton->transform;
    const Vec3 comboPlace = comboButton->Position();
    const float start = Distance();
    Press(Key::RightArrow, 20);
    EXPECT_EQ(Distance(), start) << "the input is held while the coach speaks";

    Practise(Move, [&] {
        Press(Key('a'));
        EXPECT_FALSE(Pupil().currentSkill()) << "the combo is still locked";
        Press(Key::LeftArrow, 10);
        Press(Key::RightArrow, 10);
        Wait(0.5);
    });
    EXPECT_LT(Length(comboButton->Position() - comboPlace), 0.01f) << "a lifted button keeps its place";
    Practise(Combo, [&] { Strike("Combo", 0.5); });
    Practise(Skills, [&] {
        for (const char* skill : {"SkillA", "SkillC", "SkillB"})
            Strike(skill, 3);
    });
    MissAndReturn(Finish, "Finish");
    Practise(Finish, [&] { Strike("Finish", 4); });
    MissAndReturn(Ultimate, "Ultimate");
    Practise(Ultimate, [&] { Strike("Ultimate", 6); });
    Practise(Guard, [&] {
        Input::PutKey(Key::LeftArrow, true);
        WaitUntil("a guarded blow", [] { return Pupil().GuardCount > 0; });
        Picture("TutorialGuarding");
        WaitUntil("the coach to go on while the key is still held", [] { return Step() != Guard; }, 15);
        Input::PutKey(Key::LeftArrow, false);
    });
    ReadUpTo(Roll);
    ExpectBothInSight();
    Pupil().SetDamageCount(29);
    WalkUp();
    ReturnAfterFailure(Roll);
    Practise(Roll, [&] { AnswerAHit("Roll"); });
    ReadUpTo(Escape);
    TutorialDuel::FillRage();
    ReturnAfterFailure(Escape);
    Practise(Escape, [&] { AnswerAHit("EscapeSkill"); });
    Practise(MaxMode, [&] {
        TapPad("MaxModeSkill");
        WaitUntil("max mode to run out", [] { return Step() != MaxMode; }, 40);
    });

    ReadUpTo(LastChoice);
    EXPECT_FALSE(PlaceOf("m_objSkip"));
    EXPECT_EQ(StoredProgress(), 0);
    Tap("To the lobby");
    WaitFor(SceneType::Lobby);
    EXPECT_EQ(StoredProgress(), 25);

    Relaunch();
    ReturnToLobby();
    EXPECT_TRUE(TutorialController::IsCompleted());
}

TEST_F(Tutorial, ALiftedButtonFollowsTheWindowsEdge)
{
    Launch();
    SignInToTutorial();
    TutorialController::SetCurrentStep(Combo - 1);
    Wait(1);
    const Transform* comboButton = TutorialDuel::Pad()->m_comboButton->transform;
    Application::SetResolution(2560, 1080, /*fullScreen=*/false);
    Frames(1);
    const Vec3 liftedPlace = comboButton->Position();
    ReadUpTo(Combo);
    EXPECT_LT(Length(comboButton->Position() - liftedPlace), 0.01f);
}

TEST_F(Tutorial, ItCanBeSkippedAndPlayedLaterIntoAFreePractice)
{
    Launch();
    SignInToTutorial();
    Back();
    WaitForText("Finish or skip the tutorial first.");
    EXPECT_FALSE(IsBlurred()) << "the lesson goes on below the notice";
    ReadUpTo(Move - 1);
    const Rect covered = engine::internal::Intersection(AreaOf("m_spineTransform"), AreaOf("m_objSkip"));
    EXPECT_FALSE(covered.width > 0 && covered.height > 0) << "the coach stands beside the button";
    Tap("m_objSkip");
    Tap("Keep going");
    EXPECT_EQ(Step(), Move - 1);
    Tap("m_objSkip");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
    EXPECT_EQ(StoredProgress(), 99);
    EXPECT_TRUE(TutorialController::IsSkipped);
    EXPECT_FALSE(TutorialController::IsCompleted());

    OptionManager::Instance()->SetValue(SettingType::AutoGuard, 0);
    TutorialController::Enter();
    WaitFor(eUIType::P_Tutorial_canvas, 30);
    EXPECT_TRUE(Pupil().CharacterData()->UseAutoGuard) << "the fighter guards as the lesson says";
    JumpToLastChoice();
    Tap("Keep practising");
    WaitUntilClosed(eUIType::P_Tutorial_canvas);
    EXPECT_EQ(StoredProgress(), 25);
    EXPECT_TRUE(TutorialController::IsCompleted());
    Tap("Full rage");
    LandAHit(*this);
    Tap("m_btnPauseBtn");
    WaitFor(eUIType::P_SystemPopup);
    EXPECT_TRUE(IsBlurred());
}

TEST_F(Tutorial, ItBeginsAgainAfterARestartInTheMiddle)
{
    Launch();
    SignInToTutorial();
    ReadUpTo(Move - 1);
    SceneManager::RestartGame();
    WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });
    EXPECT_FALSE(TutorialController::Processing);
    SignInToTutorial();
    ReadUpTo(Move);
}

TEST_F(Tutorial, ThePlayersKeysAndOptionsComeBackAfterIt)
{
    const auto comboKey = [] { return KeySettingManager::Instance()->GetKeyData(KeySettingType::Combo, 0).keyCode; };
    const auto startAgain = [&] {
        TutorialController::Enter();
        WaitFor(eUIType::P_Tutorial_canvas, 30);
        EXPECT_EQ(comboKey(), KeyCode::A);
    };
    Launch();
    SignInToTutorial();
    Tap("m_objSkip");
    Tap("P_SystemPopup/m_objOkBtn");
    WaitFor(SceneType::Lobby);
    KeySettingManager* keys = KeySettingManager::Instance();
    KeyMappingData mapping = *keys->GetKeyMappingData(KeyMappingType::Keyboard);
    mapping.UniqueSet(KeySettingType::Combo, 0, GameData::KeyData::Create(KeyCode::P));
    keys->SaveSetting(KeyMappingType::Keyboard, mapping);
    OptionManager::Instance()->SetValue(SettingType::AutoGuard, 0);

    startAgain();
    Relaunch();
    ReturnToLobby();
    EXPECT_EQ(comboKey(), KeyCode::P);
    EXPECT_FALSE(OptionManager::Instance()->GetBool(SettingType::AutoGuard));

    startAgain();
    JumpToLastChoice();
    Tap("Keep practising");
    WaitUntilClosed(eUIType::P_Tutorial_canvas);
    Settle();
    EXPECT_EQ(comboKey(), KeyCode::P);
    EXPECT_FALSE(Pupil().CharacterData()->UseAutoGuard);
    EXPECT_TRUE(PlaceOf("V_Controller_canvas/Guard/Button"));
}

TEST_F(Tutorial, TheServerCanSwitchItOff)
{
    StartAtTitle();
    GameDefine::useTutorial = false;
    EnterLobby(*this);
    EXPECT_EQ(StoredProgress(), 0);

    // Whoever gets there all the same finds a practice that can be played and left.
    TutorialController::IsSkipped = true;
    TutorialController::Enter();
    WaitFor(SceneType::Multi_Duel, 30);
    WaitUntil("the end of the tutorial", [] { return !TutorialController::Processing; }, 30);
    Tap("Full rage");
    LandAHit(*this);
    Tap("m_btnPauseBtn");
    WaitFor(eUIType::P_SystemPopup);
}
} // namespace
