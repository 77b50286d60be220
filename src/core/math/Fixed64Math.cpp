// Powers, logarithms, roots and angles of Fixed64.
#include "core/math/Fixed64.h"

#include <stdexcept>

// --- Nothing calls these yet ---

Fixed64 Fixed64::Pow2(Fixed64 x)
{
    if (x.m_rawValue == 0)
        return One;
    const bool isNegative = x.m_rawValue < 0;
    if (isNegative)
        x = -x;
    if (x == One)
        return isNegative ? One / 2 : 2;
    if (x >= Log2Max)
        return isNegative ? One / MaxValue : MaxValue;

    const Fixed64 fraction = FromRaw(x.m_rawValue & (ONE - 1));
    Fixed64 result = One, term = One;
    for (int32_t i = 1; term.m_rawValue != 0; ++i) {
        term = fraction * term * Ln2 / i;
        result += term;
    }
    result = FromRaw(static_cast<int64_t>(Bits(result) << (x.m_rawValue >> FRACTIONAL_PLACES)));
    return isNegative ? One / result : result;
}

// Digit by digit: each squaring of the mantissa gives one more bit.
Fixed64 Fixed64::Log2(Fixed64 x)
{
    if (x.m_rawValue <= 0)
        throw std::out_of_range("x: Non-positive value passed to Ln");
    int64_t mantissa = x.m_rawValue, result = 0;
    for (; mantissa < ONE; mantissa <<= 1)
        result -= ONE;
    for (; mantissa >= 2 * ONE; mantissa >>= 1)
        result += ONE;
    Fixed64 z = FromRaw(mantissa);
    for (int64_t bit = ONE / 2; bit > 0; bit >>= 1) {
        z = z * z;
        if (z.m_rawValue < 2 * ONE)
            continue;
        z = FromRaw(z.m_rawValue >> 1);
        result += bit;
    }
    return FromRaw(result);
}

Fixed64 Fixed64::Pow(Fixed64 b, Fixed64 exp)
{
    if (b == One || exp.m_rawValue == 0)
        return One;
    if (b.m_rawValue != 0)
        return Pow2(Log2(b) * exp);
    if (exp.m_rawValue < 0)
        throw DivideByZero();
    return Zero;
}

// The root of raw × 2^32, to the nearest.
Fixed64 Fixed64::Sqrt(Fixed64 x)
{
    if (x.m_rawValue < 0)
        throw std::out_of_range("x: Negative value passed to Sqrt");
    unsigned __int128 rest = static_cast<unsigned __int128>(x.m_rawValue) << FRACTIONAL_PLACES, root = 0;
    for (unsigned __int128 bit = static_cast<unsigned __int128>(1) << 94; bit != 0; bit >>= 2) {
        const bool isSet = rest >= root + bit;
        if (isSet)
            rest -= root + bit;
        root = (root >> 1) + (isSet ? bit : 0);
    }
    return FromRaw(static_cast<int64_t>(root + (rest > root)));
}

Fixed64 Fixed64::Acos(Fixed64 x)
{
    if (x < -One || x > One)
        throw std::out_of_range("x");
    if (Size(x) <= 2)
        return PiOver2; // the tangent would leave the range
    x = FromRaw(x.m_rawValue > ONE ? ONE : x.m_rawValue < -ONE ? -ONE : x.m_rawValue); // within the tolerance
    const Fixed64 result = Atan(Sqrt(One - x * x) / x);
    return x.m_rawValue < 0 ? result + Pi : result;
}

// Euler's series.
Fixed64 Fixed64::Atan(Fixed64 z)
{
    if (z.m_rawValue == 0)
        return Zero;
    const bool isNegative = z.m_rawValue < 0;
    if (isNegative)
        z = -z;
    const bool isInverted = z > One;
    if (isInverted)
        z = One / z;

    const Fixed64 square = z * z, squareTwice = square * 2, squareAndOne = square + One, step = squareAndOne * 2;
    Fixed64 dividend = squareTwice, divisor = squareAndOne * 3;
    Fixed64 result = One, term = One;
    for (int32_t i = 2; i < 30; ++i) {
        term = term * (dividend / divisor);
        result += term;
        if (term.m_rawValue == 0)
            break;
        dividend += squareTwice;
        divisor += step;
    }
    result = result * z / squareAndOne;
    if (isInverted)
        result = PiOver2 - result;
    return isNegative ? -result : result;
}

Fixed64 Fixed64::Atan2(Fixed64 y, Fixed64 x)
{
    constexpr Fixed64 c = FromRaw(1202590842); // 0.28
    if (x.m_rawValue == 0)
        return y.m_rawValue > 0 ? PiOver2 : y.m_rawValue == 0 ? Zero : -PiOver2;
    if (Size(y) / Size(x) > 46340)
        return y.m_rawValue < 0 ? -PiOver2 : PiOver2; // the square of z would leave the range
    const Fixed64 z = y / x;
    if (Abs(z) < One) {
        const Fixed64 angle = z / (One + c * z * z);
        if (x.m_rawValue >= 0)
            return angle;
        return y.m_rawValue < 0 ? angle - Pi : angle + Pi;
    }
    const Fixed64 angle = PiOver2 - z / (z * z + c);
    return y.m_rawValue < 0 ? angle - Pi : angle;
}

// An angle brought into the first quarter turn. The moduli halve from 2^29 π down to 2 π.
int64_t Fixed64::ClampSinValue(int64_t angle, bool& flipHorizontal, bool& flipVertical)
{
    int64_t clamped = angle;
    for (int32_t i = 0; i < 29; ++i)
        clamped %= 7244019458077122842 >> i;
    if (angle < 0)
        clamped += PI_TIMES_2;
    flipVertical = clamped >= PI;
    while (clamped >= PI)
        clamped -= PI;
    flipHorizontal = clamped >= PI_OVER_2;
    return flipHorizontal ? clamped - PI_OVER_2 : clamped;
}
