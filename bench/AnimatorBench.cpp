#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/system/Application.h"

#include <benchmark/benchmark.h>

namespace {
// A figure whose 20 bones all turn: every fourth about three axes, the others about one.
Ref<Animator> MakeFigure()
{
    Application::Reset();
    auto* controller = new AnimatorController;
    controller->layers = {{{{"Run"}}, {}}};
    auto* clip = new AnimationClip;
    clip->length = 1;
    clip->loop = true;
    SceneObject* object = SceneObject::Create("Figure");
    Transform* parent = object->transform;
    for (int i = 0; i < 20; ++i) {
        const std::string name = "Bone " + std::to_string(i);
        parent = SceneObject::Create(name, i % 5 ? parent : object->transform)->transform;
        const float aside = i % 4 ? 0 : 10;
        clip->tracks.push_back(
            {.object = name, .keys = {{0, {0, 0, aside}}, {0.3f, {-25, aside, aside}}, {1, {20, 0, aside}}}});
    }
    const Ref<Animator> animator = object->Add<Animator>();
    animator->mode = Animator::Mode::ByHand;
    animator->SetController(controller);
    animator->SetClip("Run", clip);
    animator->Update(0);
    return animator;
}

void UpdateOf20Bones(benchmark::State& state)
{
    const Ref<Animator> animator = MakeFigure();
    for (auto _ : state)
        animator->Update(1 / 60.0f);
}

BENCHMARK(UpdateOf20Bones);

void RestoreOf20Bones(benchmark::State& state)
{
    const Ref<Animator> animator = MakeFigure();
    animator->Update(0.4f);
    const Animator::Snapshot snapshot = animator->now;
    for (auto _ : state)
        animator->Restore(snapshot);
}

BENCHMARK(RestoreOf20Bones);

void CopySnapshot(benchmark::State& state)
{
    const Ref<Animator> animator = MakeFigure();
    std::vector<Animator::Snapshot> kept(state.range(0));
    size_t next = 0;
    for (auto _ : state) {
        kept[next] = animator->now;
        next = next + 1 < kept.size() ? next + 1 : 0;
        benchmark::ClobberMemory();
    }
}

BENCHMARK(CopySnapshot)->Arg(1)->Arg(1 << 16); // the second into cold memory

// Fighters, walls and shots, each on a child of a moving object; three of them are hit.
void OverlapOf64Colliders(benchmark::State& state)
{
    Application::Reset();
    for (int i = 0; i < 64; ++i) {
        SceneObject* parent = SceneObject::Create("Actor");
        parent->transform->SetLocalPosition({i * 0.5f, 0, 0});
        SceneObject* object = SceneObject::Create("Collider", parent->transform);
        if (i % 2)
            object->Add<CapsuleCollider>();
        else
            object->Add<BoxCollider>();
    }
    Physics::Found found;
    for (auto _ : state) {
        Physics::OverlapBox({8, 0, 0}, {0.1f, 0.5f, 0.5f}, Quat::Euler(0, 30, 0), AllLayers, found);
        benchmark::DoNotOptimize(found.data());
    }
    state.counters["found"] = static_cast<double>(found.size());
}

BENCHMARK(OverlapOf64Colliders);
} // namespace
