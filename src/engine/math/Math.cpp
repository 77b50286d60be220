#include "engine/math/Math.h"

#include <algorithm>
#include <bit>
#include <limits>

namespace engine {
namespace {
constexpr double Pi = 3.14159265358979323846;
constexpr double Ln2 = 0.69314718055994530942;
constexpr float DegreesPerRadian = 57.295779513082320877f;

// The series run in double precision: their result is nearly always the float nearest to the true value. They use
// nothing but + - * / and the square root, which every machine rounds alike.
struct SinCos {
    double sin = 0, cos = 1;
};

SinCos SinCosOf(double radians)
{
    // From here on neighbouring floats lie more than a turn apart: such an angle has no direction. NaN and infinity
    // give NaN.
    constexpr double noDirection = 1 << 26;
    if (!(radians > -noDirection && radians < noDirection))
        return {radians - radians, radians - radians + 1};

    // A quarter turn in two parts: the first has 26 bits, so that its product with any number of quarters is exact.
    constexpr double quarter = 0x1.921fb54p+0, quarterRest = 0x1.10b4611a62633p-30;
    const double quarters = radians * (2 / Pi);
    const int32_t count = static_cast<int32_t>(quarters < 0 ? quarters - 0.5 : quarters + 0.5);
    const double x = (radians - count * quarter) - count * quarterRest;

    const double xx = x * x;
    const double sin =
        x * (1 + xx * (-1. / 6 + xx * (1. / 120 + xx * (-1. / 5040 + xx * (1. / 362880 + xx * (-1. / 39916800))))));
    const double cos =
        1 + xx * (-1. / 2 +
                  xx * (1. / 24 + xx * (-1. / 720 + xx * (1. / 40320 + xx * (-1. / 3628800 + xx * (1. / 479001600))))));
    switch (count & 3) {
    case 0: return {sin, cos};
    case 1: return {cos, -sin};
    case 2: return {-sin, -cos};
    default: return {-cos, sin};
    }
}

// Most bones turn about one axis only.
SinCos HalfAngle(float degrees)
{
    return degrees == 0 ? SinCos{degrees, 1} : SinCosOf(degrees * (Pi / 360));
}

// The angle of (x, y) for 0 <= y <= x: measured from the nearest of 0, 22.5 and 45 degrees, so that the series is
// short.
double SmallAngle(double y, double x)
{
    constexpr double tan22 = 0.41421356237309504880, tan11 = 0.19891236737965800691, tan34 = 0.66817863791929891999;
    double from = 0, tan = 0;
    if (y > x * tan34) {
        from = Pi / 4;
        tan = 1;
    } else if (y > x * tan11) {
        from = Pi / 8;
        tan = tan22;
    }
    const double t = (y - x * tan) / (x + y * tan), tt = t * t;
    return from +
           t * (1 + tt * (-1. / 3 + tt * (1. / 5 + tt * (-1. / 7 + tt * (1. / 9 + tt * (-1. / 11 + tt * (1. / 13)))))));
}

double AngleOf(double y, double x)
{
    const double up = std::abs(y), right = std::abs(x);
    if (up == 0 && right == 0)
        return std::signbit(x) ? std::copysign(Pi, y) : y;
    double angle = up <= right ? SmallAngle(up, right) : Pi / 2 - SmallAngle(right, up);
    if (x < 0)
        angle = Pi - angle;
    return std::copysign(angle, y);
}

double Log2(double x)
{
    const uint64_t bits = std::bit_cast<uint64_t>(x);
    int32_t exponent = static_cast<int32_t>(bits >> 52) - 1023;
    double mantissa = std::bit_cast<double>((bits & 0xFFFFFFFFFFFFFull) | 0x3FF0000000000000ull);
    if (mantissa > 1.41421356237309504880) {
        mantissa /= 2;
        ++exponent;
    }
    const double s = (mantissa - 1) / (mantissa + 1), ss = s * s;
    const double series =
        1 +
        ss * (1. / 3 +
              ss * (1. / 5 +
                    ss * (1. / 7 + ss * (1. / 9 + ss * (1. / 11 + ss * (1. / 13 + ss * (1. / 15 + ss * (1. / 17))))))));
    return exponent + s * series * (2 / Ln2);
}

double Exp2(double x)
{
    if (x > 200)
        return std::numeric_limits<double>::infinity();
    if (x < -200)
        return 0;
    const int32_t whole = static_cast<int32_t>(x < 0 ? x - 0.5 : x + 0.5);
    const double t = (x - whole) * Ln2;
    const double series =
        1 +
        t * (1 +
             t / 2 *
                 (1 +
                  t / 3 *
                      (1 +
                       t / 4 * (1 + t / 5 * (1 + t / 6 * (1 + t / 7 * (1 + t / 8 * (1 + t / 9 * (1 + t / 10)))))))));
    return series * std::bit_cast<double>(static_cast<uint64_t>(whole + 1023) << 52);
}

bool IsWhole(float x)
{
    return std::abs(x) >= 0x1p24f || x == static_cast<float>(static_cast<int32_t>(x));
}

bool IsOdd(float x)
{
    return std::abs(x) < 0x1p24f && (static_cast<int32_t>(x) & 1);
}

float Wrap(float radians)
{
    const float degrees = radians * DegreesPerRadian;
    const float wrapped = degrees < 0 ? degrees + 360 : degrees;
    return wrapped > 0 && wrapped < 360 ? wrapped : 0;
}

Quat Normalize(Quat q)
{
    const float length = std::sqrt(Dot(q, q));
    return length > 0 ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : Quat{};
}

Quat Blend(Quat a, float shareA, Quat b, float shareB)
{
    return Normalize(Quat{a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB, a.z * shareA + b.z * shareB,
                          a.w * shareA + b.w * shareB});
}

// The axes of a rotation as a quaternion, from the largest of its four parts.
Quat FromAxes(Vec3 right, Vec3 up, Vec3 forward)
{
    const float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    if (right.x >= up.y && right.x >= forward.z) {
        const float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {s / 4, (right.y + up.x) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y >= forward.z) {
        const float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(right.y + up.x) / s, s / 4, (up.z + forward.y) / s, (forward.x - right.z) / s};
    }
    const float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (up.z + forward.y) / s, s / 4, (right.y - up.x) / s};
}
} // namespace

float Sin(float radians)
{
    return static_cast<float>(SinCosOf(radians).sin);
}

float Cos(float radians)
{
    return static_cast<float>(SinCosOf(radians).cos);
}

float ATan2(float y, float x)
{
    return static_cast<float>(AngleOf(y, x));
}

// Dot products of directions reach a little over 1: that counts as 1.
float ASin(float sine)
{
    const double x = std::clamp<double>(sine, -1, 1);
    return static_cast<float>(AngleOf(x, std::sqrt((1 - x) * (1 + x))));
}

float ACos(float cosine)
{
    const double x = std::clamp<double>(cosine, -1, 1);
    return static_cast<float>(AngleOf(std::sqrt((1 - x) * (1 + x)), x));
}

float Pow(float base, float exponent)
{
    constexpr float infinity = std::numeric_limits<float>::infinity();
    if (exponent == 0 || base == 1)
        return 1;
    if (std::isnan(base) || std::isnan(exponent))
        return std::numeric_limits<float>::quiet_NaN();
    const float size = std::abs(base);
    if (std::isinf(exponent))
        return size == 1 ? 1 : (size > 1) == (exponent > 0) ? infinity : 0;
    if (base < 0 && !IsWhole(exponent))
        return size == infinity ? exponent > 0 ? infinity : 0 : std::numeric_limits<float>::quiet_NaN();

    float power;
    if (size == 0)
        power = exponent > 0 ? 0 : infinity;
    else if (size == infinity)
        power = exponent > 0 ? infinity : 0;
    else
        power = static_cast<float>(Exp2(exponent * Log2(size)));
    return std::signbit(base) && IsOdd(exponent) ? -power : power;
}

Vec3 ProjectOnPlane(Vec3 v, Vec3 normal)
{
    const float squared = SquaredLength(normal);
    return squared > 1e-12f ? v - normal * (Dot(v, normal) / squared) : v;
}

Quat Quat::Euler(float x, float y, float z)
{
    const SinCos halfX = HalfAngle(x), halfY = HalfAngle(y), halfZ = HalfAngle(z);
    const Quat aboutX{static_cast<float>(halfX.sin), 0, 0, static_cast<float>(halfX.cos)};
    const Quat aboutY{0, static_cast<float>(halfY.sin), 0, static_cast<float>(halfY.cos)};
    const Quat aboutZ{0, 0, static_cast<float>(halfZ.sin), static_cast<float>(halfZ.cos)};
    return aboutY * aboutX * aboutZ;
}

Quat Quat::AngleAxis(float degrees, Vec3 axis)
{
    const Vec3 unit = engine::Normalize(axis);
    if (unit == Vec3{})
        return {};
    const SinCos half = HalfAngle(degrees);
    const Vec3 v = unit * static_cast<float>(half.sin);
    return {v.x, v.y, v.z, static_cast<float>(half.cos)};
}

Quat Quat::Look(Vec3 direction, Vec3 up)
{
    const Vec3 forward = engine::Normalize(direction);
    if (forward == Vec3{})
        return {};
    Vec3 right = engine::Normalize(Cross(up, forward));
    if (right == Vec3{})
        right = engine::Normalize(Cross({0, 1, 0}, forward)); // looking along `up`
    if (right == Vec3{})
        right = {1, 0, 0};
    return FromAxes(right, Cross(forward, right), forward);
}

Vec3 Quat::Euler() const
{
    const Vec3 forward = *this * Vec3{0, 0, 1};
    const float level = std::sqrt(forward.x * forward.x + forward.z * forward.z);
    const float pitch = ATan2(-forward.y, level);
    if (level < 5e-4f) { // straight up or down: y and z turn about the same axis, all of it goes to y
        const Vec3 right = *this * Vec3{1, 0, 0};
        return {Wrap(pitch), Wrap(ATan2(-right.z, right.x)), 0};
    }
    return {Wrap(pitch), Wrap(ATan2(forward.x, forward.z)), Wrap(ATan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z)))};
}

Quat Lerp(Quat a, Quat b, float t)
{
    const float share = t > 0 ? t < 1 ? t : 1 : 0;
    return Blend(a, 1 - share, b, Dot(a, b) < 0 ? -share : share);
}

Quat Slerp(Quat a, Quat b, float t)
{
    const float share = t > 0 ? t < 1 ? t : 1 : 0;
    const float dot = Dot(a, b), near = std::abs(dot);
    if (near > 0.9995f)
        return Lerp(a, b, share);
    const float angle = ACos(near), sin = Sin(angle);
    const float shareB = Sin(angle * share) / sin;
    return Blend(a, Sin(angle * (1 - share)) / sin, b, dot < 0 ? -shareB : shareB);
}

// The exponential of the damping is replaced by a quotient that is good to 0.1 percent.
float SmoothDamp(float from, float to, float& velocity, float time, float dt)
{
    if (dt <= 0)
        return from;
    const float omega = 2 / std::max(time, 1e-4f), x = omega * dt;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = from - to, step = (velocity + omega * change) * dt;
    const float reached = to + (change + step) * decay;
    if ((to > from) == (reached > to)) { // never past the target
        velocity = 0;
        return to;
    }
    velocity = (velocity - omega * step) * decay;
    return reached;
}

std::optional<Color> ParseColor(std::string_view text)
{
    if (text.empty() || text[0] != '#')
        return {};
    text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8)
        return {};

    std::array<int32_t, 8> digits{};
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c >= '0' && c <= '9')
            digits[i] = c - '0';
        else if ((c | 32) >= 'a' && (c | 32) <= 'f')
            digits[i] = (c | 32) - 'a' + 10;
        else
            return {};
    }
    std::array<float, 4> parts{1, 1, 1, 1};
    for (size_t i = 0; i < (isShort ? text.size() : text.size() / 2); ++i)
        parts[i] = static_cast<float>(isShort ? digits[i] * 17 : digits[i * 2] * 16 + digits[i * 2 + 1]) / 255;
    return Color{parts[0], parts[1], parts[2], parts[3]};
}

bool Bounds::Intersects(const Bounds& other) const
{
    if (extents.x < 0 || other.extents.x < 0)
        return false;
    const Vec3 min = Min(), max = Max(), otherMin = other.Min(), otherMax = other.Max();
    return min.x <= otherMax.x && max.x >= otherMin.x && min.y <= otherMax.y && max.y >= otherMin.y &&
           min.z <= otherMax.z && max.z >= otherMin.z;
}

// --- Nothing calls these yet ---

bool Bounds::Contains(Vec3 point) const
{
    const Vec3 min = Min(), max = Max();
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y && point.z >= min.z &&
           point.z <= max.z;
}
} // namespace engine
