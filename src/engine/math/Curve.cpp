#include "engine/math/Curve.h"

#include <algorithm>

namespace engine {
float AnimationCurve::Evaluate(float time) const
{
    if (keys.empty())
        return 0;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin())
        return keys.front().value;
    if (next == keys.end())
        return keys.back().value;

    const Key& a = next[-1];
    const Key& b = *next;
    const float length = b.time - a.time;
    const float t = (time - a.time) / length, tt = t * t, ttt = tt * t;
    return (2 * ttt - 3 * tt + 1) * a.value + (ttt - 2 * tt + t) * length * a.out + (3 * tt - 2 * ttt) * b.value +
           (ttt - tt) * length * b.in;
}

Color Gradient::Evaluate(float time) const
{
    if (keys.empty())
        return {};
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin())
        return keys.front().color;
    if (next == keys.end())
        return keys.back().color;

    const Color &a = next[-1].color, &b = next->color;
    const float t = (time - next[-1].time) / (next->time - next[-1].time);
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}
} // namespace engine
