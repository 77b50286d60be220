#pragma once
#include "engine/math/Math.h"

#include <utility>

namespace engine {
struct Random {
    static Random Battle; // the simulation's alone; seeded with the frame
    static Random Show;   // for what is only seen or heard; seeded by the clock
    void Seed(int32_t seed);
    uint32_t Next();
    int32_t Range(int32_t from, int32_t below); // `from` when the range is empty
    float Range(float from, float to);          // both ends included; `from` may be the larger
    Vec3 InsideSphere();
    Vec2 InsideCircle(); // of radius 1
    template <class List>
    void Shuffle(List& list);
    uint64_t state = 0;
};

template <class List>
void Random::Shuffle(List& list)
{
    for (int32_t left = static_cast<int32_t>(std::size(list)); left > 1; --left) {
        using std::swap;
        swap(list[left - 1], list[Range(0, left)]);
    }
}
} // namespace engine
