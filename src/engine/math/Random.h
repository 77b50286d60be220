#pragma once
#include "engine/math/Math.h"

#include <utility>

namespace engine {
// A random number generator (PCG-XSH-RR 32) that gives the same numbers for the same seed on every machine.
// Both players of a duel must draw the same numbers, so the formulas and the number of draws must not change.
// It is not thread-safe, and not fit for secrets.
struct Random {
    // Only the simulation of a fight may draw from this generator. Under sync, every draw comes right after a seeding
    // with the frame number. So both players draw the same, and all draws of a frame are alike.
    static Random Battle;

    // The generator for everything outside the simulation, such as voices, shuffles and tips. The clock seeds it.
    static Random Show;

    void Seed(int32_t seed);

    // Draws 32 random bits.
    uint32_t Next();

    // Returns a number in [from, below), or `from` when that range is empty. Always takes exactly one draw.
    int32_t Range(int32_t from, int32_t below);

    // Returns a number between `from` and `to`, both included; `from` may be the larger. Takes exactly one draw.
    float Range(float from, float to);

    // Return a point within the unit sphere or the unit circle. The number of draws varies.
    Vec3 InsideSphere();
    Vec2 InsideCircle();

    // Shuffles a list that can be indexed, in place, with one draw for each element but the first.
    template <class List>
    void Shuffle(List& list);

    // This is the generator's whole state, so a copy goes on with the same numbers.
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
