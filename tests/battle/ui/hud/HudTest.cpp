#include "battle/combat/skills/Skill.h"
#include "battle/ui/hud/GaugeTrail.h"
#include "battle/ui/hud/UIUnit_Combo.h"
#include "battle/ui/hud/UIUnit_ConditionHpBar.h"
#include "battle/ui/hud/UIUnit_FollowTimer.h"
#include "battle/ui/hud/UIUnit_Latency.h"
#include "battle/ui/hud/UIUnit_PowerGauge.h"
#include "battle/ui/hud/UIUnit_Timer.h"
#include "battle/ui/hud/UIView_IngameInfoDisplay.h"
#include "battle/ui/hud/UIView_ProgressiveInterface.h"
#include "bench/Allocations.h"
#include "core/ids/account.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/views.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "modes/single/CanvasUnit_InGameFighterSlot.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"
#include "tests/battle/entities/BareFighter.h"
#include "tests/battle/ui/FightWithHud.h"

namespace {
struct Hud : FightWithHud {
    // Walks up to the opponent and keeps hitting, with a skill now and then.
    void Brawl(int32_t frames)
    {
        const AnimationState skill = pad->GetSkillButton(SkillSlotType::ActiveSkill_2)->State();
        for (int32_t frame = 0; frame < frames; ++frame) {
            const AnimationState attack = frame % 120 == 100 ? skill : AnimationState::Combo;
            Play(1, {{1, frame % 10 == 0 ? attack : AnimationState::None}, {-1}});
        }
    }

    RoutineHandle Start(Routine routine) { return hud->StartRoutine(std::move(routine)); }

    void PlayUntilShown(std::string_view text)
    {
        for (int32_t frame = 0; frame < 120 && !IsShown(text); ++frame)
            Play(1);
        EXPECT_TRUE(IsShown(text)) << text;
    }
};

TEST_F(Hud, ShowsAFight)
{
    hud->m_leftCharInfo->SetName("Mika");
    hud->m_leftCharInfo->SetTierIcon(AccountTierGrade::Gold);
    hud->m_rightCharInfo->SetName("Tomasz");
    hud->m_rightCharInfo->SetTierIcon(AccountTierGrade::Silver);
    hud->EnablePauseBtn(true);
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIShow_Latency, true);
    for (const auto& [account, state] : {std::pair("left", 0), std::pair("right", 1)}) {
        Telegram latency(0, 0, TelegramMessage::UI::UIUpdate_Latency, account);
        latency.dataInt = state;
        latency.dataLong = 24 + 156 * state;
        MessageDispatcher::DispatchMessageToCenter(latency);
    }
    fight.Left().BattleController()->SetRagePointRatio(0.5f);
    fight.Right().BattleController()->SetRagePointRatio(0.1f);
    Brawl(120);
    hud->ShowComboCount(12);
    Brawl(12);
    Picture("V_DuelInterface_canvas");

    EXPECT_TRUE(IsShown("12") && IsShown("GREAT!") && IsShown("180"));
    EXPECT_EQ(hud->m_rightCharInfo->object->FindBelow<UIUnit_Latency>()->object->FindAllBelow<Image>().size(), 3u);
    Play(60);
    EXPECT_LT(hud->m_rightCharInfo->BarHpValue(), 1);
    EXPECT_NEAR(hud->m_rightCharInfo->BarHpValue(), float(fight.Right().normalizedHp()), 0.001f);
    hud->ShowComboCount(0);
    EXPECT_FALSE(IsShown("12"));
}

#ifndef __SANITIZE_ADDRESS__
// The fight itself stands still meanwhile, so that only the interface and the input are counted.
TEST_F(Hud, AFrameAllocatesNothing)
{
    Open<UIView_IngameInfoDisplay>(eUIType::V_IngameInfoDisplay_canvas)->ShowEmergencyRollTimer(&fight.Left(), 100);
    Brawl(110);
    NetCodeManager::Instance()->SetEnabled(false);
    const Skill* cooling = pad->GetSkill(SkillSlotType::ActiveSkill_2);
    ASSERT_FALSE(cooling->IsEndOfCoolTime());
    const Vec3 button = pad->m_comboButton->transform->Position();
    const Vec3 stick = pad->m_joystick->transform->Position();
    const float maxHp = float(fight.Right().MaxHp());

    const auto round = [&] {
        int64_t allocations = 0;
        for (int32_t frame = 0; frame < 120; ++frame) {
            Input::PutTouch(0, {button.x, button.y}, frame % 10 < 5);
            Input::PutTouch(1, {stick.x + frame, stick.y}, frame < 100);
            Input::PutKey(Key('q'), frame % 20 < 10);
            const int64_t before = AllocationCount();
            fight.Local()
                .battle->GetSkillBySlotType(SkillSlotType::ActiveSkill_2)
                ->SetRemainCooltime(3 - frame / 30.0f);
            hud->m_rightCharInfo->SetHp(maxHp * (1 - frame / 10 / 12.0f), true);
            hud->m_leftCharInfo->UpdatePowerGauge(frame * 7.0f);
            hud->m_leftCharInfo->UpdateGuardPointValue(frame % 50 / 50.0f);
            hud->ShowComboCount(2 + frame / 5 % 8); // stays in one grade, as a new one plays a sound
            fight.Local().inputController->GetPressedAction();
            fight.Local().inputController->GetJoystickDir();
            Application::Step();
            allocations += AllocationCount() - before;
        }
        return allocations;
    };

    // Lists grow to their full size in the first round.
    round();
    EXPECT_EQ(round(), 0);
}
#endif

TEST_F(Hud, TheHealthBarSlidesAndChangesItsColour)
{
    UIUnit_BattleCharInfo& panel = *hud->m_rightCharInfo;
    const UIUnit_ConditionHpBar& bar = *panel.m_unitHpBar;
    fight.Right().SetCurrentHP(fight.Right().MaxHp() * 4 / 10);
    Play(1);
    EXPECT_NEAR(panel.BarHpValue(), 0.82f, 0.001f);
    Play(1);
    EXPECT_NEAR(panel.BarHpValue(), 0.694f, 0.001f);
    Play(12);
    EXPECT_NEAR(panel.BarHpValue(), 0.4f, 0.0001f);
    EXPECT_EQ(bar.Slider()->fill, bar.m_rectfillArea[1]);

    // An extra round begins with less health, which nobody has just lost.
    const Ref<GaugeTrail> trail = bar.object->Get<GaugeTrail>();
    EXPECT_GT(trail->m_fill->fillAmount, 0.5f);
    panel.SetHp(float(fight.Right().MaxHp()) * 0.4f, false);
    EXPECT_NEAR(trail->m_fill->fillAmount, 0.4f, 0.0001f);

    panel.SetHp(1, false);
    EXPECT_TRUE(bar.m_step2Effect->IsActive());
    panel.SetHp(-5, true);
    EXPECT_EQ(panel.BarHpValue(), 0);
    EXPECT_FALSE(bar.m_step2Effect->IsActive());
    EXPECT_TRUE(panel.m_imgHpBarEffect->object->IsActive());

    // The panel is hidden between two rounds.
    panel.SetActive(false);
    panel.SetActive(true);
    EXPECT_FALSE(panel.m_imgHpBarEffect->object->IsActive());
}

TEST_F(Hud, RageFillsSegmentBySegmentAndTheGuardRisesSlowly)
{
    UIUnit_BattleCharInfo& panel = *hud->m_leftCharInfo;
    const UIUnit_PowerGauge& rage = *panel.m_unitPowerGauge;
    panel.UpdatePowerGauge(float(fight.Left().BattleController()->RagePointMax()) * 0.45f);
    const float expected[] = {1, 1, 0.25f, 0, 0};
    for (int32_t i = 0; i < 5; ++i) {
        EXPECT_NEAR(rage.m_sliderGroup[i]->Current(), expected[i], 0.001f);
        EXPECT_EQ(rage.GetEffect(i)->IsActive(), i < 2);
    }

    Play(60);
    panel.UpdateGuardPointValue(0.3f);
    Play(1);
    EXPECT_FLOAT_EQ(panel.m_sliderGuard->Current(), 0.3f);
    panel.UpdateGuardPointValue(0.8f);
    Play(15);
    EXPECT_NEAR(panel.m_sliderGuard->Current(), 0.55f, 0.001f);
}

TEST_F(Hud, ShowsThePointsThatARollbackBringsBack)
{
    Character& fighter = fight.Left();
    CharacterBattleController& battle = *fighter.BattleController();
    const int32_t certain = fight.Frame();
    fight.Guess({});
    battle.UpdateRagePoint(10);
    battle.UpdateGuardPoint(battle.GuardPointMax() / 2);
    Application::Step();
    fight.Restore(certain);
    Play(70);
    EXPECT_EQ(battle.RagePointNormalize(), Fixed64(1));
    EXPECT_EQ(scene->shownRage[fighter.entityID()], float(battle.CurrentRagePoint()));
    EXPECT_NEAR(hud->m_leftCharInfo->m_sliderGuard->Current(), battle.GuardPointNormalize(), 0.001f);
}

TEST_F(Hud, TheBenchShowsWhoComesNext)
{
    struct Case {
        const char* what;
        std::vector<int32_t> turns;
        std::vector<int32_t> bench;
    };

    // The fighter in slot 0 has card 1, and so on.
    const Case cases[] = {
        {"by slots", {1, 2, 3}, {2, 3}},
        {"the first fighter comes second", {2, 3, 1}, {1, 2}},
        {"the first fighter comes last", {3, 1, 2}, {3, 1}},
        {"backwards", {3, 2, 1}, {2, 1}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const Ref<Team> team = SceneObject::Create("Team")->Add<Team>();
        for (int32_t card = 1; card <= 3; ++card) {
            Character* member = MakeBareFighter();
            member->SetCharacterData(std::make_shared<CharacterData::Character>(card, INT32_MAX));
            team->AddTeamCharacter(member, c.turns[card - 1] == 1);
        }
        hud->m_leftCharInfo->UpdateTeamData(team, c.turns, false);
        scene->tappedFighters.clear();
        for (const CanvasUnit_InGameFighterSlot* slot : hud->m_leftCharInfo->m_unitFighterSlots)
            if (slot->isActive())
                slot->object->FindBelow<CanvasUnit_SingleMatchFighter>()->OnClickFighter();
        EXPECT_EQ(scene->tappedFighters, c.bench);
    }
}

TEST_F(Hud, TheTimerShowsTwoDigitsAndReportsTheEndOnce)
{
    UIUnit_Timer& timer = *hud->m_objTimer->Get<UIUnit_Timer>();
    const std::pair<float, const char*> cases[] = {{9.9f, "09"}, {61.2f, "61"}, {130, "30"}, {1000, "30"}, {0, "00"}};
    scene->timeOvers = 0;
    timer.InitTime();
    for (const auto& [seconds, digits] : cases) {
        timer.m_getTime = [seconds = seconds] { return seconds; };
        Play(2);
        EXPECT_EQ(timer.m_txtTimerSecondText1->text + timer.m_txtTimerSecondText2->text, digits);
    }
    EXPECT_EQ(scene->timeOvers, 1);

    // Between two rounds the HUD is hidden.
    timer.SetActive(false);
    timer.m_getTime = [] { return 60.0f; };
    timer.SetActive(true);
    EXPECT_EQ(timer.m_txtTimerSecondText1->text + timer.m_txtTimerSecondText2->text, "60");
    timer.m_getTime = [] { return 0.0f; };

    InGameManager::Instance()->InitTime.Raise();
    Play(2);
    EXPECT_EQ(scene->timeOvers, 2);
}

TEST_F(Hud, AMessageGetsItsOwnFullTimeOnItsOwnLine)
{
    hud->ShowMessage("First", 1, Priority::Normal);
    hud->ShowMessage("Stays", -1, Priority::High);
    Play(40);
    hud->ShowMessage("Second", 1, Priority::Low);
    Play(40);
    hud->ShowWatchingMark(true);
    hud->TopUIReverse(false);
    hud->ShowComboCount(25);
    Play(10);
    Picture("Messages");
    EXPECT_TRUE(IsShown("Second") && IsShown("Stays"));
    Play(15);
    EXPECT_FALSE(IsShown("Second"));
    EXPECT_TRUE(IsShown("Stays"));

    // Between two rounds the HUD is off.
    hud->ShowMessage("Over", 1, Priority::Low);
    hud->SetActive(false);
    Play(70);
    hud->SetActive(true);
    EXPECT_FALSE(IsShown("Over"));
}

TEST_F(Hud, ALateMessageIsSeenOnlyWhereTheWaitIsLong)
{
    hud->ShowMessageLate("Short", 1, Priority::Low);
    Play(10);
    EXPECT_FALSE(IsShown("Short"));
    hud->HideMessage(Priority::Low);
    Play(60);
    EXPECT_FALSE(IsShown("Short"));

    hud->ShowMessageLate("Long", 1, Priority::Low);
    Play(40);
    EXPECT_TRUE(IsShown("Long"));
    Play(60);
    EXPECT_FALSE(IsShown("Long"));
}

TEST_F(Hud, AnnouncementsPlayOneAfterTheOther)
{
    const RoutineHandle round = Start(hud->ShowRoundEffect(3));
    PlayUntilShown("ROUND 3");
    const RoutineHandle ready = Start(hud->ShowReadyEffect());
    Play(20);
    Picture("V_ProgressiveInterface_canvas");
    EXPECT_FALSE(IsShown("ROUND 1") || IsShown("READY"));
    PlayUntilShown("READY");
    EXPECT_FALSE(round.IsRunning());
    PlayUntilShown("FIGHT!");
    EXPECT_FALSE(IsShown("READY"));
    Play(40);
    EXPECT_FALSE(ready.IsRunning() || IsShown("FIGHT!"));

    const UIView_ProgressiveInterface& overlay = *InGameManager::Instance()->ProgressiveInterface();
    Start(hud->ShowRoundEffect(6));
    PlayUntilShown("EXTRA ROUND");
    EXPECT_FALSE(IsShown("ROUND 3"));
    EXPECT_EQ(overlay.transform->Children().size(), 2u) << "the round's cut-in is used again";
}

TEST_F(Hud, HidingTheOverlayEndsTheWaitForACutIn)
{
    const RoutineHandle knockOut = Start(hud->ShowResultKO(1, "Mika", false));
    PlayUntilShown("K.O.");
    InGameManager::Instance()->ProgressiveInterface()->SetActive(false);
    Play(2);
    EXPECT_FALSE(knockOut.IsRunning());

    const RoutineHandle none = Start(hud->ShowResultEffect_WinLose(eGameResult::None));
    Play(2);
    EXPECT_FALSE(none.IsRunning() || IsShown("K.O."));
}

TEST_F(Hud, ASpecialSkillHidesTheCentreOfTheOverlay)
{
    Start(hud->ShowRoundEffect(1));
    PlayUntilShown("ROUND 1");
    UIView_ProgressiveInterface& overlay = *InGameManager::Instance()->ProgressiveInterface();
    const Ref<SceneObject> centre = SceneObject::Create("Centre", overlay.transform);
    overlay.m_center = centre->transform;
    const auto tellSpecialSkill = [](bool hasEnded) {
        Telegram telegram(0, 0, TelegramMessage::Scene::SpecialSkill);
        telegram.dataBool = hasEnded;
        MessageDispatcher::DispatchMessageToScene(telegram);
    };
    tellSpecialSkill(false);
    EXPECT_FALSE(centre->IsActive());
    tellSpecialSkill(true);
    EXPECT_TRUE(centre->IsActive());
}

TEST_F(Hud, EachFighterHasOneRollTimer)
{
    const auto display = Open<UIView_IngameInfoDisplay>(eUIType::V_IngameInfoDisplay_canvas);
    for (Character* fighter : {&fight.Left(), &fight.Left(), &fight.Right()}) {
        fighter->EmergencyRollCooltime = 2;
        fighter->battle->SetEmergencyRollTime(float(Time::realtimeSinceStartup()));
        display->ShowEmergencyRollTimer(fighter, 2);
    }
    Play(60);
    Picture("V_IngameInfoDisplay_canvas");
    ASSERT_EQ(display->m_emergencyRollTimerList.size(), 2u);
    const UIUnit_FollowTimer& timer = *display->m_emergencyRollTimerList[0];
    EXPECT_NEAR(timer.m_sliderBarTimer->Current(), 0.5f, 0.03f);

    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UI_CharacterFollow_Show, false);
    Play(2);
    EXPECT_FALSE(timer.isActive());
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UI_CharacterFollow_Show, true);
    EXPECT_TRUE(timer.isActive());
    Play(65);
    EXPECT_FALSE(timer.isActive());
}

TEST_F(Hud, AnUltimateShowsItsCutIn)
{
    const UIUnit_SkillButton& ultimate = *pad->GetSkillButton(SkillSlotType::UltimateSkill);
    Play(2, {{0, ultimate.State()}});
    PlayUntilShown(ultimate.Skill->SkillName());
    Play(12);
    Picture("UIUnit_SpecialSkill");
}
} // namespace
