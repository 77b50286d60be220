#include "engine/math/Random.h"

#include "engine/base/Reset.h"

#include <chrono>

namespace engine {
static Random Seeded(int32_t seed)
{
    Random random;
    random.Seed(seed);
    return random;
}

Random Random::Battle = Seeded(0);
Random Random::Show = Seeded(static_cast<int32_t>(std::chrono::system_clock::now().time_since_epoch().count()));
static const bool s_resetsRandom = OnReset([] { Random::Battle.Seed(0); });

void Random::Seed(int32_t seed)
{
    state = 0;
    Next();
    state += static_cast<uint32_t>(seed);
    Next();
}

uint32_t Random::Next()
{
    const uint64_t drawn = state;
    state = state * 6364136223846793005u + 1442695040888963407u;
    const uint32_t mixed = static_cast<uint32_t>(((drawn >> 18) ^ drawn) >> 27),
                   turn = static_cast<uint32_t>(drawn >> 59);
    return (mixed >> turn) | (mixed << (-turn & 31));
}

int32_t Random::Range(int32_t from, int32_t below)
{
    const uint64_t drawn = Next();
    if (below <= from)
        return from;
    const uint64_t count = static_cast<uint64_t>(int64_t{below} - from);
    return static_cast<int32_t>(from + static_cast<int64_t>(drawn * count >> 32));
}

float Random::Range(float from, float to)
{
    return from + (to - from) * (static_cast<float>(Next() >> 8) / 16777215.0f);
}

// Points of the cube around it are drawn until one lies inside.
Vec3 Random::InsideSphere()
{
    Vec3 point;
    do
        point = {Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
    while (SquaredLength(point) > 1);
    return point;
}

Vec2 Random::InsideCircle()
{
    Vec2 point;
    do
        point = {Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)};
    while (point.x * point.x + point.y * point.y > 1);
    return point;
}
} // namespace engine
