#include "core/math/Fixed64.h"
#include "core/math/FloatCompare.h"
#include "engine/math/Random.h"

#include <array>

#include <benchmark/benchmark.h>

static constexpr size_t Count = 1024;

// Values as a fight has them: hit points, damage, rates.
static std::array<Fixed64, Count> FixedValues(int32_t seed)
{
    Random dice;
    dice.Seed(seed);
    std::array<Fixed64, Count> values;
    for (Fixed64& value : values)
        value = dice.Range(0, 2) ? dice.Range(1.0f, 30000.0f) : dice.Range(-2.0f, 2.0f);
    return values;
}

template <class Operation>
static void MeasureFixed(benchmark::State& state, Operation operation)
{
    const auto a = FixedValues(1), b = FixedValues(2);
    for (auto _ : state)
        for (size_t i = 0; i < Count; ++i)
            benchmark::DoNotOptimize(operation(a[i], b[i]));
    state.SetItemsProcessed(state.iterations() * Count);
}

static void FixedAdd(benchmark::State& state)
{
    MeasureFixed(state, [](Fixed64 a, Fixed64 b) { return a + b; });
}

static void FixedMultiply(benchmark::State& state)
{
    MeasureFixed(state, [](Fixed64 a, Fixed64 b) { return a * b; });
}

static void FixedCompare(benchmark::State& state)
{
    MeasureFixed(state, [](Fixed64 a, Fixed64 b) { return a < b; });
}

static void FixedDivide(benchmark::State& state)
{
    MeasureFixed(state, [](Fixed64 a, Fixed64 b) { return a / b; });
}

BENCHMARK(FixedAdd);
BENCHMARK(FixedMultiply);
BENCHMARK(FixedCompare);
BENCHMARK(FixedDivide);

// The argument is how far apart the two sides lie, in millionths: near ones must be rounded.
static void FloatCompareLessThan(benchmark::State& state)
{
    Random dice;
    dice.Seed(3);
    std::array<float, Count> a, b;
    const float apart = static_cast<float>(state.range(0)) / 1e6f;
    for (size_t i = 0; i < Count; ++i) {
        a[i] = dice.Range(0.0f, 10.0f);
        b[i] = a[i] + dice.Range(-apart, apart);
    }
    for (auto _ : state)
        for (size_t i = 0; i < Count; ++i)
            benchmark::DoNotOptimize(FloatCompare::LessThan(a[i], b[i]));
    state.SetItemsProcessed(state.iterations() * Count);
}

BENCHMARK(FloatCompareLessThan)->Arg(200)->Arg(10000000);
