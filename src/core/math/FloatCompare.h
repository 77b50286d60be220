#pragma once
#include <cmath>
#include <cstdint>

// Floats to integers without undefined results: cut towards zero, stopped at the ends of the range; NaN gives 0, plus
// infinity the lowest value.
template <class Integer>
constexpr Integer ToInteger(double value)
{
    constexpr Integer lowest = Integer{1} << (sizeof(Integer) * 8 - 1), highest = ~lowest;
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

// Whole numbers from floats that are first rounded to four decimal places, halves to even.
struct FloatConvert {
    static int32_t FloorToInt(float value) { return ToInt32(Floor(value)); }

    static int32_t FloorToInt(double value) { return ToInt32(std::floor(ToFourPlaces(value))); }

    static int32_t CeilToInt(float value) { return ToInt32(Ceil(value)); }

    static int32_t RoundToInt(float value) { return ToInt32(std::nearbyint(static_cast<double>(ToFourPlaces(value)))); }

    static float Floor(float value) { return std::floor(ToFourPlaces(value)); }

    static float Ceil(float value) { return std::ceil(ToFourPlaces(value)); }

    static float ToFourPlaces(float value)
    {
        if (!(std::abs(value) < 0x1p23f)) [[unlikely]]
            return value;                    // these are whole numbers already
        constexpr double toWhole = 0x1.8p52; // what is added to it loses its fraction
        return static_cast<float>((value * 10000.0 + toWhole - toWhole) / 10000.0);
    }

    static float ToFourPlaces(double value)
    {
        return static_cast<float>(std::abs(value) < 1e16 ? std::nearbyint(value * 10000) / 10000 : value);
    }
};

// Comparisons in which float noise doesn't count: both sides are rounded to four decimal places, then values at most
// 0.0001 apart are equal. No order to sort by.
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
    // Both sides as ToFourPlaces gives them, in one go, since the division is what takes time. Where they lie further
    // apart rounding can't change the answer.
    struct Sides {
        float left, right;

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
