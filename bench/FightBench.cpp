#include "battle/combat/timers/TimerManager.h"
#include "bench/Allocations.h"
#include "core/time/Time.h"
#include "tests/battle/support/RandomPlayer.h"

#include <chrono>

#include <benchmark/benchmark.h>

// These read the content folder, so run them from the project's root.
//
// A step may take 100 us, saving it 50 us and restoring 100 us. After the first second none of them may allocate.
namespace {
constexpr size_t SkillsOfARealFighter = 25;
constexpr int32_t WarmUpFrames = 60;
constexpr int32_t MeasuredFrames = 3000;

void CopySkills(Character& fighter)
{
    const std::vector<Ref<Skill>> skills = fighter.object->FindAllBelow<Skill>(Which::All);
    for (size_t count = skills.size(); !skills.empty() && count < SkillsOfARealFighter; ++count) {
        const Skill* original = skills[count % skills.size()];
        Instantiate(original->object, original->transform->Parent());
    }
}

// Adds up the time and the allocations of the parts that it is given.
class PartMeter {
public:
    explicit PartMeter(benchmark::State& state) : m_state(state) {}

    template <class Part>
    void Measure(const char* name, const Part& part)
    {
        const int64_t allocationsBefore = AllocationCount();
        const auto start = std::chrono::steady_clock::now();
        part();
        const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
        const int64_t allocations = AllocationCount() - allocationsBefore;

        m_seconds += took.count();
        benchmark::Counter& time = m_state.counters[fmt::format("{} us", name)];
        time = {time + took.count() * 1e6, benchmark::Counter::kAvgIterations};
        m_state.counters["allocations"] += allocations;
        if (allocations > 0)
            m_state.counters[fmt::format("{} allocations", name)] += allocations;
    }

    void EndIteration() { m_state.SetIterationTime(std::exchange(m_seconds, 0)); }

private:
    benchmark::State& m_state;
    double m_seconds = 0;
};

// The two fighters who shoot most, kept on their feet.
struct EndlessFight : ScriptedFight {
    EndlessFight() : ScriptedFight({.left = Fighter::Bolt, .right = Fighter::Wren, .beforeSkills = CopySkills})
    {
        for (int32_t frame = 0; frame < WarmUpFrames; ++frame)
            Step(NextInputs());
    }

    FrameInputs NextInputs()
    {
        Left().SyncHP(Left().MaxHp());
        Right().SyncHP(Right().MaxHp());
        projectileFrames += ProjectileManager::Instance()->projectiles().size();
        return players.Next(*this);
    }

    // Runs what the engine does between two steps, such as returning effects to their pools.
    static void TickWithoutStep()
    {
        NetCodeManager::Instance()->SetEnabled(false);
        Tick();
        NetCodeManager::Instance()->SetEnabled(true);
    }

    void Report(benchmark::State& state) const
    {
        state.counters["projectiles"] = static_cast<double>(projectileFrames) / Frame();
        if (std::min(Left().battle->skillList().size(), Right().battle->skillList().size()) < SkillsOfARealFighter)
            state.SkipWithError("the fighters have too few skills");
        else if (projectileFrames == 0)
            state.SkipWithError("nothing was shot");
        else if (!errors.empty())
            state.SkipWithError(errors.front().c_str());
    }

    RandomPlayers players{1};
    size_t projectileFrames = 0;
};

// The netcode's own step, with the snapshot.
void FightStepAndSave(benchmark::State& state)
{
    EndlessFight fight;
    PartMeter meter(state);
    for (auto _ : state) {
        fight.SetInputs(fight.NextInputs());
        meter.Measure("all", [&] { fight.Service().updater->Update(); });
        meter.EndIteration();
        fight.TickWithoutStep();
    }
    fight.Report(state);
}

BENCHMARK(FightStepAndSave)->Iterations(MeasuredFrames)->UseManualTime()->Unit(benchmark::kMicrosecond);

// Takes back four guessed frames after every frame.
void FightRestore(benchmark::State& state)
{
    EndlessFight fight;
    RandomPlayers wrongPlayers(2);
    PartMeter meter(state);
    for (auto _ : state) {
        fight.Step(fight.NextInputs());
        const int32_t frame = fight.Frame();
        for (int32_t guess = 0; guess < 4; ++guess)
            fight.Guess(wrongPlayers.Next(fight));
        fight.Service().SeekFrame(frame);
        meter.Measure("restore", [&] { SyncSimulation::GameStateSync::Instance()->SeekFrame(frame); });
        meter.EndIteration();
    }
    fight.Report(state);
}

BENCHMARK(FightRestore)->Iterations(MeasuredFrames)->UseManualTime()->Unit(benchmark::kMicrosecond);

// The latest input possible contradicts its guess: one restore, and MaxPrediction frames with their snapshots. This may
// take 1.5 ms.
void FightFullRollback(benchmark::State& state)
{
    EndlessFight fight;
    NetCodeBase& service = fight.Service();
    int64_t framesSimulatedAgain = 0;
    PartMeter meter(state);
    for (auto _ : state) {
        fight.Step(fight.NextInputs());
        const int32_t certainFrame = fight.Frame();
        for (int32_t guess = 0; guess < service.MaxPrediction; ++guess)
            fight.Guess(fight.players.Next(fight));

        SyncSimulation::InputData late = service.OtherInputs().At(certainFrame + 1);
        late.joystickDir.x = late.joystickDir.x == 0 ? 1 : 0;
        fight.afterFrame = [&] { ++framesSimulatedAgain; };
        meter.Measure("rollback", [&] { service.ReceiveInputData({&late, 1}); });
        meter.EndIteration();
        fight.afterFrame = nullptr;
        fight.Restore(certainFrame + 1);
    }
    state.counters["depth"] = {static_cast<double>(framesSimulatedAgain), benchmark::Counter::kAvgIterations};
    fight.Report(state);
}

BENCHMARK(FightFullRollback)->Iterations(MeasuredFrames / 2)->UseManualTime()->Unit(benchmark::kMicrosecond);
} // namespace
