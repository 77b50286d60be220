#pragma once
#include "core/math/DivideByZero.h"
#include "engine/base/Fields.h"

#include <bit>
#include <limits>

namespace core {
class Decimal;
}

// The fixed-point number of the simulation. It has a sign, 31 integer bits and 32 fraction bits, and gives the same
// results on every machine.
//
// Sums and differences saturate at the ends of the range; products and quotients wrap around. An int, float or double
// operand is converted to Fixed64 first.
//
// The comparison operators treat values less than 0.0001 apart as equal, so they are not a strict ordering. Sort with
// CompareTo, and test for exact equality with Equals.
class Fixed64 {
public:
    // The constants of type int64_t are raw values: the number times 2^32.
    static constexpr int64_t MAX_VALUE = INT64_MAX;
    static constexpr int64_t MIN_VALUE = INT64_MIN;

    static constexpr int32_t NUM_BITS = 64;
    static constexpr int32_t FRACTIONAL_PLACES = 32;
    static constexpr int64_t ONE = int64_t{1} << FRACTIONAL_PLACES;
    static constexpr int64_t PI = 0x3243F6A88;
    static constexpr int64_t PI_OVER_2 = 0x1921FB544;
    static constexpr int64_t PI_TIMES_2 = 0x6487ED511;
    static constexpr int64_t LN2 = 0xB17217F7;
    static constexpr int64_t LOG2MAX = int64_t{31} << 32;
    static constexpr int64_t LOG2MIN = -(int64_t{32} << 32);

    // The number of entries that a lookup table needs to cover a quarter turn in steps of 2^-17 radians.
    static constexpr int32_t LUT_SIZE = 205887;

    static const Fixed64 MaxValue;
    static const Fixed64 MinValue;
    static const Fixed64 One;
    static const Fixed64 Zero;

    // BASIS_POINT and ROUNDPOWER_POINT are both 10000, because rates are stored in ten-thousandths.
    static const Fixed64 BASIS_POINT;
    static const Fixed64 ROUNDPOWER_POINT;

    // The tolerance of the comparison operators, 0.0001.
    static const Fixed64 FixedCompareEpsilon;

    static const Fixed64 Pi;
    static const Fixed64 PiOver2;
    static const Fixed64 PiTimes2;
    static const Fixed64 PiInv;
    static const Fixed64 PiOver2Inv;
    static const Fixed64 Log2Max;
    static const Fixed64 Log2Min;
    static const Fixed64 Ln2;
    static const Fixed64 LutInterval;

    // The smallest positive value, 2^-32.
    static const core::Decimal Precision;

    constexpr Fixed64() = default;

    constexpr Fixed64(int32_t value) : m_rawValue(int64_t{value} << FRACTIONAL_PLACES) {}

    // The conversions from float and double truncate towards zero and saturate. NaN becomes 0, and both infinities
    // become MinValue.
    constexpr Fixed64(float value) : m_rawValue(RawOf(value)) {}

    constexpr Fixed64(double value) : m_rawValue(RawOf(value)) {}

    // Truncates towards zero. Throws std::overflow_error when the value is out of range.
    explicit Fixed64(const core::Decimal& value);

    // There is no constructor from int64_t, which could mean a raw value or an integer. Use FromRaw or FromInteger.
    static constexpr Fixed64 FromRaw(int64_t rawValue)
    {
        Fixed64 value;
        value.m_rawValue = rawValue;
        return value;
    }

    constexpr int64_t RawValue() const { return m_rawValue; }

    // The integer conversions round down: -0.5 gives -1.
    constexpr explicit operator int64_t() const { return m_rawValue >> FRACTIONAL_PLACES; }

    constexpr explicit operator int32_t() const { return static_cast<int32_t>(m_rawValue >> FRACTIONAL_PLACES); }

    constexpr explicit operator float() const { return static_cast<float>(m_rawValue) * 0x1p-32f; }

    constexpr explicit operator double() const { return static_cast<double>(m_rawValue) * 0x1p-32; }

    explicit operator core::Decimal() const;

    // Rounds to ten decimal places and drops trailing zeros.
    std::string ToString() const;

    // Compares exactly, unlike operator==.
    constexpr bool Equals(Fixed64 other) const { return m_rawValue == other.m_rawValue; }

    // Compares exactly, and returns -1, 0 or 1.
    constexpr int32_t CompareTo(Fixed64 other) const
    {
        return (m_rawValue > other.m_rawValue) - (m_rawValue < other.m_rawValue);
    }

    friend constexpr Fixed64 operator+(Fixed64 x, Fixed64 y)
    {
        int64_t sum = 0;
        if (!__builtin_add_overflow(x.m_rawValue, y.m_rawValue, &sum)) [[likely]]
            return FromRaw(sum);
        return FromRaw(x.m_rawValue > 0 ? MAX_VALUE : MIN_VALUE);
    }

    friend constexpr Fixed64 operator-(Fixed64 x, Fixed64 y)
    {
        int64_t difference = 0;
        if (!__builtin_sub_overflow(x.m_rawValue, y.m_rawValue, &difference)) [[likely]]
            return FromRaw(difference);
        return FromRaw(x.m_rawValue >= 0 ? MAX_VALUE : MIN_VALUE);
    }

    // Rounds the product down.
    friend constexpr Fixed64 operator*(Fixed64 x, Fixed64 y)
    {
        return FromRaw(static_cast<int64_t>(__int128{x.m_rawValue} * y.m_rawValue >> FRACTIONAL_PLACES));
    }

    // Rounds to the nearest value, halves away from zero. Throws DivideByZero when `y` is exactly 0.
    friend constexpr Fixed64 operator/(Fixed64 x, Fixed64 y);

    // The remainder has the sign of `x`. Returns `x` when `y` is 0.
    friend constexpr Fixed64 operator%(Fixed64 x, Fixed64 y) { return FastMod(x, y); }

    constexpr Fixed64 operator-() const { return FromRaw(m_rawValue == MIN_VALUE ? MAX_VALUE : -m_rawValue); }

    constexpr Fixed64& operator+=(Fixed64 other) { return *this = *this + other; }

    constexpr Fixed64& operator-=(Fixed64 other) { return *this = *this - other; }

    constexpr Fixed64& operator*=(Fixed64 other) { return *this = *this * other; }

    constexpr Fixed64& operator/=(Fixed64 other) { return *this = *this / other; }

    friend constexpr bool operator==(Fixed64 x, Fixed64 y) { return IsNear(x, y); }

    friend constexpr bool operator<(Fixed64 x, Fixed64 y) { return x.m_rawValue < y.m_rawValue && !IsNear(x, y); }

    friend constexpr bool operator>(Fixed64 x, Fixed64 y) { return y < x; }

    friend constexpr bool operator<=(Fixed64 x, Fixed64 y) { return x.m_rawValue < y.m_rawValue || IsNear(x, y); }

    friend constexpr bool operator>=(Fixed64 x, Fixed64 y) { return y <= x; }

    // Returns -1, 0 or 1, without the tolerance of the comparison operators.
    static constexpr int32_t Sign(Fixed64 value) { return (value.m_rawValue > 0) - (value.m_rawValue < 0); }

    static constexpr Fixed64 Abs(Fixed64 value) { return value.m_rawValue < 0 ? -value : value; }

    static constexpr Fixed64 Floor(Fixed64 value) { return FromRaw(value.m_rawValue & ~(ONE - 1)); }

    static constexpr Fixed64 Ceiling(Fixed64 value) { return value.m_rawValue & (ONE - 1) ? Floor(value) + 1 : value; }

    // Rounds halves to even.
    static constexpr Fixed64 Round(Fixed64 value);

    // Uses the tolerant comparisons, so the result may lie up to 0.0001 outside the bounds.
    static constexpr Fixed64 Clamp(Fixed64 f1, Fixed64 min, Fixed64 max)
    {
        return f1 < min ? min : f1 > max ? max : f1;
    }

    static constexpr Fixed64 Clamp01(Fixed64 value) { return Clamp(value, 0, 1); }

    // Interpolates from `a` to `b`, with `t` clamped by Clamp01.
    static constexpr Fixed64 Lerp(Fixed64 a, Fixed64 b, Fixed64 t) { return a + (b - a) * Clamp01(t); }

    static constexpr Fixed64 FastSub(Fixed64 x, Fixed64 y) { return FromRaw(static_cast<int64_t>(Bits(x) - Bits(y))); }

    // Returns `x` when `y` is 0.
    static constexpr Fixed64 FastMod(Fixed64 x, Fixed64 y)
    {
        if (y.m_rawValue == 0)
            return x;
        return FromRaw(y.m_rawValue == -1 ? 0 : x.m_rawValue % y.m_rawValue);
    }

    // Nothing calls these yet.

    // Returns 2^x. Saturates at MaxValue.
    static Fixed64 Pow2(Fixed64 x);

    // Log2 and Ln throw std::out_of_range unless `x` is positive.
    static Fixed64 Log2(Fixed64 x);

    static Fixed64 Ln(Fixed64 x) { return Log2(x) * Ln2; }

    // Returns b^exp, and 1 whenever `exp` is 0 or `b` lies within 0.0001 of 1. Otherwise throws std::out_of_range for a
    // negative base, and DivideByZero for a base of 0 with a negative exponent.
    static Fixed64 Pow(Fixed64 b, Fixed64 exp);

    // Throws std::out_of_range when `x` is negative.
    static Fixed64 Sqrt(Fixed64 x);

    // Returns radians from 0 to pi. Throws std::out_of_range when `x` lies outside -1 to 1.
    static Fixed64 Acos(Fixed64 x);

    // Returns radians from -pi/2 to pi/2.
    static Fixed64 Atan(Fixed64 z);

    // Returns radians from -pi to pi, and 0 for the origin. The result is an approximation that may be off by about
    // 0.005.
    static Fixed64 Atan2(Fixed64 y, Fixed64 x);

    // Reduces a raw angle to the first quadrant. The two flags receive how the sine must be mirrored to fit the
    // original angle.
    static int64_t ClampSinValue(int64_t angle, bool& flipHorizontal, bool& flipVertical);

    // Wraps around when the value doesn't fit into 32 bits.
    static constexpr Fixed64 FromInteger(int64_t value)
    {
        return FromRaw(static_cast<int64_t>(static_cast<uint64_t>(value) << FRACTIONAL_PLACES));
    }

    constexpr int32_t GetHashCode() const { return static_cast<int32_t>(m_rawValue ^ m_rawValue >> 32); }

    // FastAbs, FastAdd and FastSub wrap around on overflow instead of saturating.
    static constexpr Fixed64 FastAbs(Fixed64 value)
    {
        return value.m_rawValue < 0 ? FastSub(FromRaw(0), value) : value;
    }

    static constexpr Fixed64 FastAdd(Fixed64 x, Fixed64 y) { return FromRaw(static_cast<int64_t>(Bits(x) + Bits(y))); }

    // Returns the wrapped sum of two raw values. May set `overflow`, but never clears it.
    static constexpr int64_t AddOverflowHelper(int64_t x, int64_t y, bool& overflow)
    {
        // The flag tells of a carry into the sign bit, so -1 + -1 sets it too. It is never cleared.
        const auto sum = static_cast<int64_t>(static_cast<uint64_t>(x) + static_cast<uint64_t>(y));
        overflow |= (x ^ y ^ sum) < 0;
        return sum;
    }

    static constexpr int32_t CountLeadingZeroes(uint64_t x) { return std::countl_zero(x); }

private:
    static constexpr uint64_t Bits(Fixed64 value) { return static_cast<uint64_t>(value.m_rawValue); }

    // Returns the magnitude of the raw value.
    static constexpr uint64_t Size(Fixed64 value) { return value.m_rawValue < 0 ? 0 - Bits(value) : Bits(value); }

    // The difference wraps around, so MinValue and MaxValue count as equal.
    static constexpr bool IsNear(Fixed64 x, Fixed64 y)
    {
        constexpr uint64_t epsilon = 429496; // 0.0001
        return Bits(x) - Bits(y) + epsilon <= 2 * epsilon;
    }

    // Scales the value in its own precision and truncates it. Positive infinity becomes the lowest value, because all
    // clients of a duel must agree on the result.
    template <class Float>
    static constexpr int64_t RawOf(Float value)
    {
        const Float scaled = value * static_cast<Float>(0x1p32);
        if (scaled > static_cast<Float>(-0x1p63) && scaled < static_cast<Float>(0x1p63)) [[likely]]
            return static_cast<int64_t>(scaled);
        if (scaled != scaled)
            return 0;
        return scaled > 0 && scaled <= std::numeric_limits<Float>::max() ? MAX_VALUE : MIN_VALUE;
    }

    int64_t m_rawValue = 0;
    FIELDS(Fixed64, m_rawValue)
};

constexpr Fixed64 operator/(Fixed64 x, Fixed64 y)
{
    const uint64_t divisor = Fixed64::Size(y);
    const uint64_t dividend = Fixed64::Size(x);
    if (divisor == 0)
        throw DivideByZero();

    // The quotient is computed with one extra bit, which decides the rounding.
    const uint64_t twice = dividend >> 31
                               ? static_cast<uint64_t>((static_cast<unsigned __int128>(dividend) << 33) / divisor)
                               : (dividend << 33) / divisor;
    const uint64_t quotient = (twice + 1) >> 1;
    return Fixed64::FromRaw(static_cast<int64_t>((x.m_rawValue ^ y.m_rawValue) < 0 ? 0 - quotient : quotient));
}

// Returns x / y, or `fallback` when `y` is 0. Use this for divisors from a table, so that a bad row can't abort a
// simulation step halfway.
constexpr Fixed64 DivideOr(Fixed64 x, Fixed64 y, Fixed64 fallback)
{
    return y.RawValue() == 0 ? fallback : x / y;
}

constexpr Fixed64 Fixed64::Round(Fixed64 value)
{
    const uint32_t fraction = static_cast<uint32_t>(value.m_rawValue);
    const bool isUp = fraction > 0x80000000u || (fraction == 0x80000000u && (value.m_rawValue & ONE));
    return isUp ? Floor(value) + 1 : Floor(value);
}

inline constexpr Fixed64 Fixed64::MaxValue = FromRaw(MAX_VALUE);
inline constexpr Fixed64 Fixed64::MinValue = FromRaw(MIN_VALUE);
inline constexpr Fixed64 Fixed64::One = 1;
inline constexpr Fixed64 Fixed64::Zero = 0;
inline constexpr Fixed64 Fixed64::BASIS_POINT = 10000;
inline constexpr Fixed64 Fixed64::ROUNDPOWER_POINT = 10000;
inline constexpr Fixed64 Fixed64::FixedCompareEpsilon = FromRaw(429496);
inline constexpr Fixed64 Fixed64::Pi = FromRaw(PI);
inline constexpr Fixed64 Fixed64::PiOver2 = FromRaw(PI_OVER_2);
inline constexpr Fixed64 Fixed64::PiTimes2 = FromRaw(PI_TIMES_2);
inline constexpr Fixed64 Fixed64::PiInv = FromRaw(0x517CC1B7);
inline constexpr Fixed64 Fixed64::PiOver2Inv = FromRaw(0xA2F9836E);
inline constexpr Fixed64 Fixed64::Log2Max = FromRaw(LOG2MAX);
inline constexpr Fixed64 Fixed64::Log2Min = FromRaw(LOG2MIN);
inline constexpr Fixed64 Fixed64::Ln2 = FromRaw(LN2);
inline constexpr Fixed64 Fixed64::LutInterval = (LUT_SIZE - 1) / PiOver2;
