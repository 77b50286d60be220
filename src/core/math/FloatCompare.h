#pragma once
#include <cmath>
#include <cstdint>

// Converts to a signed integer without undefined behaviour: truncates towards zero and saturates. NaN gives 0, and both
// infinities give the lowest value.
template <class Integer>
constexpr Integer ToInteger(double value)
{
    constexpr Integer lowest = Integer{1} << (sizeof(Integer) * 8 - 1);
    constexpr Integer highest = ~lowest;
    constexpr double end = -static_cast<double>(lowest);
    if (value >= -end && value < end) [[likely]]
        return static_cast<Integer>(value);
    if (value != value)
        return 0;
    return value > 0 && value <= __DBL_MAX__ ? highest : lowest;
}

constexpr int32_t ToInt32(double value)
{
    return ToInteger<int32_t>(value);
}

constexpr int64_t ToInt64(double value)
{
    return ToInteger<int64_t>(value);
}

// Rounds floats to whole numbers without being misled by float noise. Each value is first rounded to four decimal
// places, so FloorToInt(2.99999f) is 3.
struct FloatConvert {
    static int32_t FloorToInt(float value) { return ToInt32(Floor(value)); }

    // Narrows to a float on the way, so whole numbers above 2^24 lose their last digits.
    static int32_t FloorToInt(double value) { return ToInt32(std::floor(ToFourPlaces(value))); }

    // Rounds halves to even.
    static int32_t RoundToInt(float value) { return ToInt32(std::nearbyint(static_cast<double>(ToFourPlaces(value)))); }

    static float Floor(float value) { return std::floor(ToFourPlaces(value)); }

    static float Ceil(float value) { return std::ceil(ToFourPlaces(value)); }

    // Rounds to four decimal places, halves to even.
    static float ToFourPlaces(float value)
    {
        // A float of this size has no fraction. NaN is returned unchanged too.
        if (!(std::abs(value) < 0x1p23f)) [[unlikely]]
            return value;

        // Adding this constant to a double rounds its fraction away.
        constexpr double toWhole = 0x1.8p52;
        return static_cast<float>((value * 10000.0 + toWhole - toWhole) / 10000.0);
    }

    static float ToFourPlaces(double value)
    {
        return static_cast<float>(std::abs(value) < 1e16 ? std::nearbyint(value * 10000) / 10000 : value);
    }

    // Nothing calls this yet.
    static int32_t CeilToInt(float value) { return ToInt32(Ceil(value)); }
};

// Compares floats with a tolerance. Both sides are rounded to four decimal places, and then values at most 0.0001 apart
// count as equal. This is not a strict ordering, so never sort with it.
struct FloatCompare {
    static bool Equal(float left, float right) { return Sides(left, right).AreNear(); }

    static bool NotEqual(float left, float right) { return !Sides(left, right).AreNear(); }

    static bool GreaterThan(float left, float right) { return LessThan(right, left); }

    static bool LessThan(float left, float right)
    {
        const Sides sides(left, right);
        return (sides.left < sides.right) & !sides.AreNear();
    }

    static bool GreaterOrEqualTo(float left, float right) { return LessOrEqualTo(right, left); }

    static bool LessOrEqualTo(float left, float right)
    {
        const Sides sides(left, right);
        return (sides.left < sides.right) | sides.AreNear();
    }

private:
    // Holds both operands, rounded as ToFourPlaces would round them. One vector division serves both, because dividing
    // is the slow part. Operands more than 0.001 apart stay unrounded, since rounding can't change how they compare.
    struct Sides {
        float left;
        float right;

        Sides(float l, float r) : left(l), right(r)
        {
            if (!(std::abs(l - r) <= 0.001f))
                return;
            using Pair = double __attribute__((vector_size(16)));
            const Pair rounded = (Pair{l, r} * 10000.0 + 0x1.8p52 - 0x1.8p52) / 10000.0;
            left = static_cast<float>(rounded[0]);
            right = static_cast<float>(rounded[1]);
        }

        bool AreNear() const { return std::abs(left - right) <= 0.0001f; }
    };
};
