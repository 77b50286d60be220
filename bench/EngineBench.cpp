#include "bench/Allocations.h"
#include "engine/scene/Component.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"

#include <benchmark/benchmark.h>

// What the life of objects costs.
namespace {
struct Busy : Component {
    int32_t steps = 0, frames = 0, lateFrames = 0;

    void OnFixedStep() override { ++steps; }

    void OnFrame() override { ++frames; }

    void OnLateFrame() override { ++lateFrames; }

    Routine Wait()
    {
        for (;;)
            co_await Seconds(1e9);
    }

    Routine EachFrame()
    {
        for (;;)
            co_await NextFrame();
    }
};

struct Part : Component {
    int32_t number = 3;
    float speed = 1;
    std::string title = "a title";
    Vec3 offset;
    Ref<SceneObject> root;
    Ref<Part> other;
    FIELDS_OF(Part, Component, number, speed, title, offset, root, other)
};

REGISTER(Part);

struct Rare : Component {};

SceneObject* MakeTree(int32_t objects, int32_t componentsEach)
{
    SceneObject* root = engine::internal::CreateTemplate("Root");
    for (int32_t i = 0; i < objects; ++i) {
        SceneObject* object = i ? engine::internal::CreateTemplate("Part", root->transform) : root;
        for (int32_t c = 0; c < componentsEach; ++c) {
            const Ref<Part> part = object->Add<Part>();
            part->root = root;
            part->other = object->Get<Part>();
        }
    }
    return root;
}
} // namespace

static void FrameOfRunningComponents(benchmark::State& state)
{
    Application::Reset();
    for (int64_t i = 0; i < state.range(0); ++i)
        SceneObject::Create("")->Add<Busy>();
    Application::Step();
    for (auto _ : state)
        Application::Step();
}

BENCHMARK(FrameOfRunningComponents)->Arg(0)->Arg(10'000)->Unit(benchmark::kMicrosecond);

static void FrameOfWaitingRoutines(benchmark::State& state)
{
    Application::Reset();
    const Ref<Busy> busy = SceneObject::Create("")->Add<Busy>();
    for (int32_t i = 0; i < 10'000; ++i)
        busy->StartRoutine(state.range(0) ? busy->EachFrame() : busy->Wait());
    for (auto _ : state)
        Application::Step();
}

BENCHMARK(FrameOfWaitingRoutines)->ArgName("goOn")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

static void FindInTheWorld(benchmark::State& state)
{
    Application::Reset();
    for (int32_t i = 0; i < 5'000; ++i) {
        SceneObject* object = SceneObject::Create("");
        object->Add<Part>();
        object->Add<Busy>();
    }
    SceneObject::Create("")->Add<Rare>();
    for (auto _ : state)
        benchmark::DoNotOptimize(World::Find<Rare>());
}

BENCHMARK(FindInTheWorld)->Unit(benchmark::kMicrosecond);

static void InstantiateTree(benchmark::State& state)
{
    Application::Reset();
    SceneObject* original = MakeTree(50, 3);
    for (auto _ : state) {
        SceneObject* copy = Instantiate(original);
        state.PauseTiming();
        Destroy(copy);
        Application::Step();
        state.ResumeTiming();
    }
}

BENCHMARK(InstantiateTree)->Unit(benchmark::kMicrosecond);

static void SpawnAndDespawn(benchmark::State& state)
{
    Application::Reset();
    SceneObject* original = MakeTree(5, 3);
    const Ref<Pool> pool = SceneObject::Create("")->Add<Pool>();
    pool->Init(original, 1, 6, 6, Pool::WhenEmpty::Grow, Pool::WhenEmpty::ReuseOldest);
    int64_t allocations = 0; // of the pool alone, not of the frames
    const auto once = [&] {
        const int64_t before = AllocationCount();
        pool->Despawn(pool->Spawn(Hash("Root"), nullptr, {1, 2, 3}, {}, true, true));
        allocations += AllocationCount() - before;
        Application::Step();
    };
    for (int32_t i = 0; i < 20; ++i)
        once();
    allocations = 0;
    for (auto _ : state)
        once();
    state.counters["allocations"] = static_cast<double>(allocations);
}

BENCHMARK(SpawnAndDespawn);

static void ReadThroughRef(benchmark::State& state)
{
    Application::Reset();
    const Ref<Busy> busy = SceneObject::Create("")->Add<Busy>();
    Busy* pointer = busy;
    for (auto _ : state) {
        if (state.range(0))
            ++busy->frames;
        else
            ++pointer->frames;
        benchmark::ClobberMemory();
    }
}

BENCHMARK(ReadThroughRef)->ArgName("ref")->Arg(0)->Arg(1);
