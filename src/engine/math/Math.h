#pragma once
#include "engine/base/Fields.h"

#include <array>
#include <cmath>
#include <optional>

namespace engine {
// The same bits on every machine: own series, no library call but the exact square root.
float Sin(float radians);
float Cos(float radians);
float ASin(float x);
float ACos(float x);
float ATan2(float y, float x);
float Pow(float base, float exponent);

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

// All three have + - and an exact ==, * and / by a number.
Vec3 operator+(Vec3 a, Vec3 b);
Vec3 operator-(Vec3 a, Vec3 b);
Vec3 operator*(Vec3 v, float factor);
float Dot(Vec3 a, Vec3 b);
Vec3 Cross(Vec3 a, Vec3 b);
Vec3 Scale(Vec3 a, Vec3 b);
float Length(Vec3 v);
float SquaredLength(Vec3 v);
Vec3 Normalize(Vec3 v);                   // zero when the length is at most 1e-5
Vec3 ProjectOnPlane(Vec3 v, Vec3 normal); // v itself for a degenerate normal

struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    static Quat Euler(float x, float y, float z); // degrees
    static Quat AngleAxis(float degrees, Vec3 axis);
    static Quat Look(Vec3 direction, Vec3 up = {0, 1, 0});
    Vec3 Euler() const; // each in [0, 360)
    Quat Inverse() const;
    FIELDS(Quat, x, y, z, w)
};

Quat operator*(Quat a, Quat b);
Vec3 operator*(Quat rotation, Vec3 v);
float Dot(Quat a, Quat b);

// Lerp and Slerp clamp t to [0, 1]; Mix does not.
float Lerp(float a, float b, float t);
Vec3 Lerp(Vec3 a, Vec3 b, float t);
Vec3 Mix(Vec3 a, Vec3 b, float t);
Quat Lerp(Quat a, Quat b, float t);
Quat Slerp(Quat a, Quat b, float t);                                           // Lerp: normalised
float SmoothDamp(float from, float to, float& velocity, float time, float dt); // critically damped

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    FIELDS(Color, r, g, b, a)
};

std::optional<Color> ParseColor(std::string_view text); // #RGB, #RGBA, #RRGGBB, #RRGGBBAA

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    FIELDS(Rect, x, y, width, height)
}; // from the bottom left

// An axis-aligned box. A default one is empty: it touches and contains nothing.
struct Bounds {
    Vec3 center, extents{-1, -1, -1};
    Vec3 Min() const;
    Vec3 Max() const;
    bool Contains(Vec3 point) const;
    bool Intersects(const Bounds& other) const; // touching counts
};

// --- Bodies that the fight runs thousands of times in a step ---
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
