#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

namespace {
using SyncSimulation::InputData;

void ReceiveFromOpponent(int32_t frame, PadInput input = {})
{
    const InputData data{{input.stick, 0}, input.action, frame};
    ScriptedFight::Service().ReceiveInputData({&data, 1});
}

TEST(PlayerRole, GuessesAFewFramesAndThenWaits)
{
    ScriptedFight fight;
    const NetCodeBase& service = fight.Service();
    fight.TickTimes(20);
    EXPECT_EQ(fight.Frame(), service.MaxPrediction);
    EXPECT_EQ(service.IsSync, SyncSimulation::SyncState::Fail);
    EXPECT_TRUE(service.m_isPredictionState);

    ReceiveFromOpponent(service.delayBufferSize + 1);
    fight.TickTimes(20);
    EXPECT_EQ(fight.Frame(), service.delayBufferSize + 1 + service.MaxPrediction);
}

// About half of the steps come after the two are level. Whoever still hurried then would hurry the opponent too, and
// the fight would run faster than its clock.
TEST(PlayerRole, WhoeverHasStartedLateCatchesUpAndGetsNoFurther)
{
    constexpr int32_t lead = 9;
    constexpr int32_t steps = 400;
    ScriptedFight fight;
    int32_t sentFrame = fight.Service().delayBufferSize;
    for (int32_t step = 1; step <= steps; ++step) {
        while (sentFrame < fight.Service().delayBufferSize + step + lead)
            ReceiveFromOpponent(++sentFrame);
        fight.Tick();
    }
    EXPECT_EQ(fight.Frame(), steps + lead);
}

// A slow drawn frame holds many steps, and the opponent's inputs for all of them have arrived before the first.
TEST(PlayerRole, WhoeverDrawsAFrameSlowlyDoesNotGetAhead)
{
    constexpr int32_t steps = 20; // as many as a drawn frame can hold
    ScriptedFight fight;
    const int32_t delay = fight.Service().delayBufferSize;
    for (int32_t frame = 1; frame <= steps; ++frame)
        ReceiveFromOpponent(delay + frame);
    Application::Step(steps / 60.0);
    EXPECT_EQ(fight.Frame(), steps);
}

TEST(PlayerRole, SendsEachLocalInputOnceAndAheadOfItsFrame)
{
    ScriptedFight fight;
    const int32_t delay = fight.Service().delayBufferSize;
    const Ref<UIActionButton> guard = SceneObject::Create("Guard")->Add<UIActionButton>();
    guard->state = AnimationState::Guard;
    guard->OnPress(true);
    fight.Local().inputController->SetUIButtons({&guard, 1});
    fight.TickTimes(delay);
    EXPECT_FALSE(fight.Local().IsGuard());
    fight.TickTimes(2);
    EXPECT_TRUE(fight.Local().IsGuard());

    // The rollback sends nothing.
    ReceiveFromOpponent(delay + 1, {1});
    ASSERT_EQ(fight.sentInputs.size(), delay + 2);
    EXPECT_EQ(fight.sentInputs.front().syncFrame, delay + 1);
    EXPECT_EQ(fight.sentInputs.front().animationState, AnimationState::Guard);
    EXPECT_EQ(fight.sentInputs.back().syncFrame, 2 * delay + 2);
}

// Inputs come late, out of order and a second time with other content.
TEST(PlayerRole, ReachesTheSameStateHoweverTheInputsArrive)
{
    constexpr int32_t length = 400;
    int32_t delay = 0;
    std::vector<PadInput> inputs(length + 1); // by frame
    const FightState expected = [&] {
        ScriptedFight fight;
        delay = fight.Service().delayBufferSize;
        RandomPlayer opponent(3);
        for (int32_t frame = 1; frame <= length; ++frame) {
            if (frame > delay)
                inputs[frame] = opponent.Next(fight.Right(), fight.Left());
            fight.Step({.right = inputs[frame]});
        }
        return fight.State();
    }();

    ScriptedFight fight;
    Random dice;
    dice.Seed(1);
    std::multimap<int32_t, int32_t> frameByArrival;
    for (int32_t frame = delay + 1; frame <= length; ++frame)
        frameByArrival.emplace(frame + dice.Range(-delay, 20), frame);
    int32_t now = 0;
    for (const auto& [arrival, frame] : frameByArrival) {
        for (; now < arrival; ++now)
            if (fight.Frame() < length)
                fight.Tick();
        ReceiveFromOpponent(frame, inputs[frame]);
        ReceiveFromOpponent(frame, {1, AnimationState::Roll});
    }
    fight.TickTimes(length - fight.Frame());
    EXPECT_GT(fight.Service().RollBackFrame(), 0);
    EXPECT_EQ(Difference(expected, fight.State()), "");
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

// Nobody acts in a round's first frame. So nothing waits for its input, which comes only where there is no delay.
TEST(PlayerRole, WithoutADelayTheFirstInputMayComeLast)
{
    ScriptedFight fight;
    fight.Service().OtherInputs().Start(0, fight.Service().maxSyncFrame);
    ReceiveFromOpponent(2);
    fight.TickTimes(3);
    ReceiveFromOpponent(3, {1});
    EXPECT_EQ(fight.Service().ConfirmFrame, 3);
    EXPECT_EQ(fight.Frame(), 3);
}

TEST(PlayerRole, AKnockOutCountsOnlyWhenItsFrameIsCertain)
{
    ScriptedFight fight;
    const int32_t delay = fight.Service().delayBufferSize;
    fight.TickTimes(delay);
    ReceiveFromOpponent(delay + 1);
    fight.TickTimes(3);
    fight.Local().SyncHP(0);
    fight.TickTimes(5);
    ReceiveFromOpponent(delay + 2);
    EXPECT_FALSE(fight.IsOver());

    // A real input for a later frame must not move the end either.
    ReceiveFromOpponent(delay + 4);
    fight.TickTimes(1);
    ReceiveFromOpponent(delay + 3);
    ASSERT_TRUE(fight.IsOver());
    EXPECT_EQ(fight.outcome->endFrame, delay + 3);
}

// The other client may get no further before the server ends the round, and would never see it.
TEST(PlayerRole, WhatIsPressedAfterAKnockOutBeginsNothing)
{
    ScriptedFight fight;
    fight.Right().SyncHP(0);
    fight.Step();
    ASSERT_TRUE(fight.IsOver());
    for (int32_t frame = 0; frame < 3; ++frame)
        fight.Step({.left = {0, AnimationState::Skill01}});
    EXPECT_EQ(fight.Frame(), fight.outcome->endFrame + 3);
    EXPECT_FALSE(fight.Left().IsAttacking());
}

TEST(PlayerRole, NothingFollowsTheBlowThatKnocksOut)
{
    ScriptedFight fight;
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.3f, 0, 0});
    fight.Right().SetCurrentHP(1);
    for (int32_t frame = 0; !fight.IsOver(); ++frame)
        fight.Step({.left = {0, frame < 3 ? AnimationState::Combo : AnimationState::Roll}});
    for (int32_t frame = 0; frame < 15; ++frame)
        fight.Step();
    EXPECT_TRUE(fight.Left().currentSkill());
}

TEST(PlayerRole, ReportsWhoLost)
{
    constexpr int32_t timeOut = 1;
    constexpr int32_t hpZero = 2;

    struct Case {
        const char* what;
        bool isLocalLeft;
        float leftHp, rightHp; // fractions
        const char* loser;
        int32_t side, reason;
    };

    const Case cases[] = {
        {"the local player on the left", true, 0, 1, "left", 0, hpZero},
        {"the local player on the right", false, 1, 0, "right", 1, hpZero},
        {"the opponent on the left", false, 0.25f, 0.5f, "left", 0, timeOut},
        {"to an opponent with hardly a hit point left", true, 0, 0.00005f, "left", 0, hpZero},
        {"both at once", true, 0, 0, "", 2, hpZero},
        {"equal shares", true, 0.5f, 0.5f, "", 2, timeOut},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        ScriptedFight fight({.isLocalLeft = c.isLocalLeft});
        fight.Service().maxSyncFrame = 2;
        fight.Step();
        fight.Left().SyncHP(fight.Left().MaxHp() * Fixed64(c.leftHp));
        fight.Right().SyncHP(fight.Right().MaxHp() * Fixed64(c.rightHp));
        fight.Step();
        ASSERT_TRUE(fight.IsOver());
        EXPECT_EQ(fight.outcome->loser, c.loser);
        EXPECT_EQ(fight.outcome->loseTeamSide, c.side);
        EXPECT_EQ(fight.outcome->isDraw, c.side == 2);
        EXPECT_EQ(static_cast<int32_t>(fight.outcome->reason), c.reason);
    }
}
} // namespace
