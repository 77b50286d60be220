#include "bench/Allocations.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <benchmark/benchmark.h>

// What a large screen costs: 320 labels and 320 buttons in eight grids, one below the other.
namespace {
Ref<Layout> AddLayout(Transform* parent, Layout::Kind kind)
{
    const Ref<Layout> layout = SceneObject::Create("Layout", parent)->Add<Layout>();
    layout->kind = kind;
    layout->cellSize = {120, 26};
    layout->spacing = {16, 12};
    layout->fit = true;
    layout->object->Get<RectTransform>()->size = {1072, 0};
    return layout;
}

// Answers the last label.
Ref<RectTransform> MakeScreen()
{
    Application::Reset();
    const Ref<Layout> column = AddLayout(SceneObject::Create("Canvas")->Add<Canvas>()->transform, Layout::Kind::Column);
    Ref<RectTransform> last;
    for (int32_t i = 0; i < 320; ++i) {
        Transform* grid =
            i % 40 ? last->transform->Parent() : AddLayout(column->transform, Layout::Kind::Grid)->transform;
        const Ref<Text> label = SceneObject::Create("Label", grid)->Add<Text>();
        label->text = "Label " + std::to_string(i);
        const Ref<Image> face = SceneObject::Create("Button", label->transform)->Add<Image>();
        face->object->Add<Button>()->face = face;
        last = label->object->Get<RectTransform>();
    }
    return last;
}

void SizeInLayouts(benchmark::State& state)
{
    const Ref<RectTransform> last = MakeScreen();
    for (auto _ : state)
        benchmark::DoNotOptimize(last->LaidOutSize());
}

BENCHMARK(SizeInLayouts);

void SizeBetweenAnchors(benchmark::State& state)
{
    const Ref<RectTransform> button = MakeScreen()->transform->Children()[0]->object->Get<RectTransform>();
    button->object->FindAbove<Canvas>()->object->FindBelow<Layout>()->SetEnabled(false);
    button->object->FindAbove<Layout>()->SetEnabled(false);
    for (auto _ : state)
        benchmark::DoNotOptimize(button->LaidOutSize());
}

BENCHMARK(SizeBetweenAnchors);

void GraphicsInOrder(benchmark::State& state)
{
    MakeScreen();
    std::vector<internal::DrawnGraphic> drawn;
    for (auto _ : state)
        internal::CollectGraphics(drawn);
}

BENCHMARK(GraphicsInOrder);

void FrameWithoutChange(benchmark::State& state)
{
    MakeScreen();
    Application::Step();
    const int64_t before = AllocationCount();
    for (auto _ : state)
        Application::Step();
    state.counters["allocations"] = double(AllocationCount() - before);
}

BENCHMARK(FrameWithoutChange);

// Every label shows another text, of two lines, in each frame.
void FrameWithNewTexts(benchmark::State& state)
{
    MakeScreen();
    const std::vector<Ref<Text>> labels = World::FindAll<Text>();
    int32_t number = 0;
    for (auto _ : state) {
        for (const Ref<Text>& label : labels)
            label->text = "The rewards of round " + std::to_string(++number);
        Application::Step();
    }
}

BENCHMARK(FrameWithNewTexts)->Unit(benchmark::kMicrosecond);
} // namespace
