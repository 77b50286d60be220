#include "bench/Allocations.h"
#include "tests/battle/support/RandomPlayer.h"

#include <gmock/gmock.h>

// The sanitizers need `new` for themselves, so nothing can be counted under them.
#ifndef __SANITIZE_ADDRESS__
namespace {
template <class Work>
int64_t AllocationsOf(const Work& work)
{
    const int64_t before = AllocationCount();
    work();
    return AllocationCount() - before;
}

// Runs what the engine does between two steps, such as returning effects to their pools.
void TickBetweenSteps()
{
    NetCodeManager::Instance()->SetEnabled(false);
    ScriptedFight::Tick();
    NetCodeManager::Instance()->SetEnabled(true);
}

// Keeps both fighters on their feet and able to pay for every skill.
void Refresh(const ScriptedFight& fight)
{
    for (Character* fighter : {&fight.Left(), &fight.Right()}) {
        fighter->SyncHP(fighter->MaxHp());
        if (fight.Frame() % 300 == 0)
            fighter->BattleController()->UpdateRagePoint(fighter->BattleController()->RagePointMax());
    }
}

// Every tenth frame is run, taken back and run again. In the first second nobody plays, so that no move is warmed up.
int64_t AllocationsOfALongRound(Fighter left, Fighter right)
{
    constexpr int32_t FirstSecond = 60;
    constexpr int32_t LastFrame = 3000;
    ScriptedFight fight({.left = left, .right = right});
    RandomPlayers players(static_cast<int32_t>(left));
    NetCodeBase& service = fight.Service();

    int64_t allocations = 0;
    for (int32_t frame = 1; frame <= LastFrame; ++frame) {
        Refresh(fight);
        const FrameInputs inputs = frame > FirstSecond ? players.Next(fight) : FrameInputs{};
        fight.SetInputs(inputs);
        const int64_t ofFrame = AllocationsOf([&] {
            service.updater->Update();
            if (frame % 10 != 0)
                return;
            fight.Restore(frame - 1);
            fight.SetInputs(inputs);
            service.updater->SimulationSync(frame);
        });
        if (frame > FirstSecond)
            allocations += ofFrame;
        TickBetweenSteps();
    }
    EXPECT_EQ(fight.Frame(), LastFrame);
    EXPECT_THAT(fight.errors, testing::IsEmpty());
    return allocations;
}

TEST(FightAllocations, StepSaveAndRestoreMakeNoneAfterTheFirstSecond)
{
    EXPECT_EQ(AllocationsOfALongRound(Fighter::Bolt, Fighter::Wren), 0);
    EXPECT_EQ(AllocationsOfALongRound(Fighter::Ash, Fighter::Slate), 0);
    EXPECT_EQ(AllocationsOfALongRound(Fighter::Moss, Fighter::Pike), 0);
    EXPECT_EQ(AllocationsOfALongRound(Fighter::Moss, Fighter::Moss), 0);

    // Pike's mirror sends back a shot of his own when something thrown falls on it.
    EXPECT_EQ(AllocationsOfALongRound(Fighter::Wren, Fighter::Pike), 0);
}
} // namespace
#endif
