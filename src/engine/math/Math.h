#pragma once
#include "engine/base/Fields.h"

#include <array>
#include <cmath>
#include <optional>

namespace engine {
// Space is left-handed: +x is right, +y is up and +z is forward. Everything here may be used from any thread.
//
// A fight must come out the same to the bit on every machine. The simulation therefore calls the functions below and
// not those of <cmath>, of which only the square root is exact. For the same reason the program is compiled without
// fast-math and with -ffp-contract=off: floats are computed in the written order.
float Sin(float radians);
float Cos(float radians);

// The inverse functions return radians. ASin and ACos clamp `x` to [-1, 1].
float ASin(float x);
float ACos(float x);
float ATan2(float y, float x);

float Pow(float base, float exponent);

// Vec2, Vec3 and Vec4 can be added, subtracted, negated, and multiplied or divided by a number.
// Their == is exact, without any tolerance.
struct Vec2 {
    float x = 0, y = 0;
    FIELDS(Vec2, x, y)
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    FIELDS(Vec3, x, y, z)
};

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    FIELDS(Vec4, x, y, z, w)
};

Vec3 operator+(Vec3 a, Vec3 b);
Vec3 operator-(Vec3 a, Vec3 b);
Vec3 operator*(Vec3 v, float factor);
float Dot(Vec3 a, Vec3 b);
Vec3 Cross(Vec3 a, Vec3 b);
float Length(Vec3 v);
float SquaredLength(Vec3 v);

// Multiplies component by component.
Vec3 Scale(Vec3 a, Vec3 b);

// Returns the zero vector when the length of `v` is at most 1e-5.
Vec3 Normalize(Vec3 v);

// The normal may have any length. When it is zero, or nearly so, `v` comes back unchanged.
Vec3 ProjectOnPlane(Vec3 v, Vec3 normal);

// A rotation, as a quaternion of length 1. The default is the identity.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    // The angles are in degrees and apply about z, then x, then y. Euler(0, 90, 0) turns forward into +x.
    static Quat Euler(float x, float y, float z);

    // The axis may have any length. A zero axis gives the identity.
    static Quat AngleAxis(float degrees, Vec3 axis);

    // Turns forward into `direction`, with the top as near to `up` as possible. A zero direction gives the identity.
    static Quat Look(Vec3 direction, Vec3 up = {0, 1, 0});

    // Returns the angles in degrees, each in [0, 360). They may differ from those that the rotation was made from.
    Vec3 Euler() const;

    Quat Inverse() const;

    FIELDS(Quat, x, y, z, w)
};

// The product rotates by `b` first, then by `a`.
Quat operator*(Quat a, Quat b);

Vec3 operator*(Quat rotation, Vec3 v);
float Dot(Quat a, Quat b);

// Lerp and Slerp clamp `t` to [0, 1].
float Lerp(float a, float b, float t);
Vec3 Lerp(Vec3 a, Vec3 b, float t);

// Interpolates like Lerp, but does not clamp `t`, so the result may lie beyond `a` or `b`.
Vec3 Mix(Vec3 a, Vec3 b, float t);

// Rotations are interpolated the shorter way round, and the result is normalised. Only Slerp turns at an even speed.
Quat Lerp(Quat a, Quat b, float t);
Quat Slerp(Quat a, Quat b, float t);

// Moves `from` towards `to` like a critically damped spring that takes about `time` seconds, and never overshoots.
// The caller keeps `velocity` from one call to the next. A `dt` of 0 or less changes nothing.
float SmoothDamp(float from, float to, float& velocity, float time, float dt);

// A colour with channels from 0 to 1. The default is opaque white.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    FIELDS(Color, r, g, b, a)
};

// Reads "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA" in either letter case. Any other text gives no colour.
std::optional<Color> ParseColor(std::string_view text);

// An upright rectangle. `x` and `y` are its bottom left corner.
struct Rect {
    float x = 0, y = 0;
    float width = 0;
    float height = 0;
    FIELDS(Rect, x, y, width, height)
};

// An axis-aligned bounding box. The default is empty: it intersects nothing and contains nothing.
struct Bounds {
    Vec3 center;

    // Half the size along each axis. Negative extents mark an empty box.
    Vec3 extents{-1, -1, -1};

    Vec3 Min() const;
    Vec3 Max() const;

    // A point on the surface counts as inside. Nothing calls this yet.
    bool Contains(Vec3 point) const;

    // Boxes that only touch count as intersecting.
    bool Intersects(const Bounds& other) const;
};

// The functions below are inline because a fight calls them thousands of times in a step.

inline Vec2 operator+(Vec2 a, Vec2 b)
{
    return {a.x + b.x, a.y + b.y};
}

inline Vec2 operator-(Vec2 a, Vec2 b)
{
    return {a.x - b.x, a.y - b.y};
}

inline Vec2 operator-(Vec2 v)
{
    return {-v.x, -v.y};
}

inline Vec2 operator*(Vec2 v, float factor)
{
    return {v.x * factor, v.y * factor};
}

inline Vec2 operator/(Vec2 v, float divisor)
{
    return {v.x / divisor, v.y / divisor};
}

inline bool operator==(Vec2 a, Vec2 b)
{
    return a.x == b.x && a.y == b.y;
}

inline Vec3 operator+(Vec3 a, Vec3 b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}

inline Vec3 operator-(Vec3 a, Vec3 b)
{
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}

inline Vec3 operator-(Vec3 v)
{
    return {-v.x, -v.y, -v.z};
}

inline Vec3 operator*(Vec3 v, float factor)
{
    return {v.x * factor, v.y * factor, v.z * factor};
}

inline Vec3 operator/(Vec3 v, float divisor)
{
    return {v.x / divisor, v.y / divisor, v.z / divisor};
}

inline bool operator==(Vec3 a, Vec3 b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

inline Vec4 operator+(Vec4 a, Vec4 b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}

inline Vec4 operator-(Vec4 a, Vec4 b)
{
    return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w};
}

inline Vec4 operator-(Vec4 v)
{
    return {-v.x, -v.y, -v.z, -v.w};
}

inline Vec4 operator*(Vec4 v, float factor)
{
    return {v.x * factor, v.y * factor, v.z * factor, v.w * factor};
}

inline Vec4 operator/(Vec4 v, float divisor)
{
    return {v.x / divisor, v.y / divisor, v.z / divisor, v.w / divisor};
}

inline bool operator==(Vec4 a, Vec4 b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}

inline float Dot(Vec3 a, Vec3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

inline Vec3 Cross(Vec3 a, Vec3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline Vec3 Scale(Vec3 a, Vec3 b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

inline float SquaredLength(Vec3 v)
{
    return Dot(v, v);
}

inline float Length(Vec3 v)
{
    return std::sqrt(Dot(v, v));
}

inline Vec3 Normalize(Vec3 v)
{
    const float length = Length(v);
    return length > 1e-5f ? v / length : Vec3{};
}

inline Quat Quat::Inverse() const
{
    return {-x, -y, -z, w};
}

inline float Dot(Quat a, Quat b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

inline Quat operator*(Quat a, Quat b)
{
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

inline Vec3 operator*(Quat q, Vec3 v)
{
    const float x = q.x * 2, y = q.y * 2, z = q.z * 2;
    const float xx = q.x * x, yy = q.y * y, zz = q.z * z;
    const float xy = q.x * y, xz = q.x * z, yz = q.y * z;
    const float wx = q.w * x, wy = q.w * y, wz = q.w * z;
    return {(1 - (yy + zz)) * v.x + (xy - wz) * v.y + (xz + wy) * v.z,
            (xy + wz) * v.x + (1 - (xx + zz)) * v.y + (yz - wx) * v.z,
            (xz - wy) * v.x + (yz + wx) * v.y + (1 - (xx + yy)) * v.z};
}

inline float Lerp(float a, float b, float t)
{
    return a + (b - a) * (t > 0 ? t < 1 ? t : 1 : 0);
}

inline Vec3 Mix(Vec3 a, Vec3 b, float t)
{
    return a + (b - a) * t;
}

inline Vec3 Lerp(Vec3 a, Vec3 b, float t)
{
    return Mix(a, b, t > 0 ? t < 1 ? t : 1 : 0);
}

inline Vec3 Bounds::Min() const
{
    return center - extents;
}

inline Vec3 Bounds::Max() const
{
    return center + extents;
}
} // namespace engine
