#pragma once
#include "engine/math/Math.h"

// Starts and ends slowly, as `share` goes from 0 to 1.
inline float SmoothStep(float share)
{
    return share * share * (3 - 2 * share);
}

// Interpolates from `a` to `b` along an easing curve, as `t` goes from 0 to 1. With `IsClamped` the result stays
// between `a` and `b`, but `t` is not clamped: beyond 1 some curves turn back. Only clamped curves can interpolate
// rotations.
template <float (*Curve)(float), bool IsClamped>
struct Easing {
    float operator()(float a, float b, float t) const { return a + (b - a) * Share(t); }

    Vec3 operator()(Vec3 a, Vec3 b, float t) const { return engine::Mix(a, b, Share(t)); }

    Quat operator()(Quat a, Quat b, float t) const
        requires IsClamped
    {
        return engine::Lerp(a, b, Curve(t));
    }

    // The float overload as a plain function, for tables of function pointers.
    static float Lerp(float a, float b, float t) { return Easing()(a, b, t); }

private:
    // Returns the eased fraction of the way from `a` to `b`.
    static float Share(float t)
    {
        const float share = Curve(t);
        return !IsClamped ? share : share > 0 ? share < 1 ? share : 1 : 0;
    }
};

// The standard easing curves. Call one like a function: LerpExts::LerpEaseOutQuad(from, to, t).
class LerpExts {
    static constexpr float DoublePi = 6.2831855f;

    template <int32_t Power>
    static constexpr float Raise(float t)
    {
        return Power == 1 ? t : t * Raise<Power - (Power > 1)>(t);
    }

    template <int32_t Power>
    static float In(float t)
    {
        return Raise<Power>(t);
    }

    template <int32_t Power>
    static float Out(float t)
    {
        return Power % 2 ? Raise<Power>(t - 1) + 1 : -(Raise<Power>(t - 1) - 1);
    }

    template <int32_t Power>
    static float InOut(float t)
    {
        const float u = t * 2;
        if (u < 1)
            return 0.5f * Raise<Power>(u);
        return Power % 2 ? 0.5f * (Raise<Power>(u - 2) + 2) : -0.5f * (Raise<Power>(u - 2) - 2);
    }

    static float InElastic(float t)
    {
        const float s = t - 1;
        return -Pow(2, 10 * s) * Sin((s - 0.075f) * DoublePi / 0.3f);
    }

    static float OutElastic(float t) { return Pow(2, -10 * t) * Sin((t - 0.075f) * DoublePi / 0.3f) + 1; }

    static float InOutElastic(float t)
    {
        const float u = t * 2 - 1;
        const float wave = Sin((u - 0.1125f) * DoublePi / 0.45f);
        return t * 2 < 1 ? -0.5f * Pow(2, 10 * u) * wave : 0.5f * Pow(2, -10 * u) * wave + 1;
    }

    static float OutBounce(float t)
    {
        const auto hop = [t](float middle, float height) { return 7.5625f * (t - middle) * (t - middle) + height; };
        if (t < 0.36363637f)
            return hop(0, 0);
        if (t < 0.72727275f)
            return hop(0.54545456f, 0.75f);
        if (t < 0.90909094f)
            return hop(0.8181818f, 0.9375f);
        return hop(0.95454544f, 0.984375f);
    }

    static float InBounce(float t) { return 1 - OutBounce(1 - t); }

    static float InOutBounce(float t) { return t < 0.5f ? 0.5f * InBounce(t * 2) : 0.5f * OutBounce(t * 2 - 1) + 0.5f; }

public:
    // The linear and polynomial curves are clamped.
    static constexpr Easing<In<1>, true> LerpLinear{};
    static constexpr Easing<In<2>, true> LerpEaseInQuad{};
    static constexpr Easing<In<3>, true> LerpEaseInCubic{};
    static constexpr Easing<In<4>, true> LerpEaseInQuart{};
    static constexpr Easing<In<5>, true> LerpEaseInQuint{};
    static constexpr Easing<Out<2>, true> LerpEaseOutQuad{};
    static constexpr Easing<Out<3>, true> LerpEaseOutCubic{};
    static constexpr Easing<Out<4>, true> LerpEaseOutQuart{};
    static constexpr Easing<Out<5>, true> LerpEaseOutQuint{};
    static constexpr Easing<InOut<2>, true> LerpEaseInOutQuad{};
    static constexpr Easing<InOut<3>, true> LerpEaseInOutCubic{};
    static constexpr Easing<InOut<4>, true> LerpEaseInOutQuart{};
    static constexpr Easing<InOut<5>, true> LerpEaseInOutQuint{};

    // The elastic and bounce curves are not clamped, and the elastic ones overshoot.
    static constexpr Easing<InElastic, false> LerpEaseInElastic{};
    static constexpr Easing<OutElastic, false> LerpEaseOutElastic{};
    static constexpr Easing<InOutElastic, false> LerpEaseInOutElastic{};
    static constexpr Easing<InBounce, false> LerpEaseInBounce{};
    static constexpr Easing<OutBounce, false> LerpEaseOutBounce{};
    static constexpr Easing<InOutBounce, false> LerpEaseInOutBounce{};
};
