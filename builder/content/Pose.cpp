#include "builder/content/Pose.h"

#include "builder/content/Draft.h"

#include <algorithm>

namespace builder {
Vec3 ReadVector(const Json& json)
{
    return {json.at(0), json.at(1), json.at(2)};
}

Json WriteVector(Vec3 vector)
{
    // Adding 0 turns a negative zero into a plain one.
    const auto rounded = [](double number) { return std::round(number * 1000) / 1000 + 0.0; };
    return Json::array_t{rounded(vector.x), rounded(vector.y), rounded(vector.z)};
}

Pose Pose::Read(const Json& json, const std::string& origin)
{
    CheckMembers(json, {"pelvis", "spine", "head", "arms", "legs", "spin", "lean", "air"}, origin);
    const auto pair = [&](const char* name) { return Vec2{json.at(name).at(0), json.at(name).at(1)}; };
    const auto limbs = [&](const char* name) {
        return Limbs{ReadVector(json.at(name).at(0)), ReadVector(json.at(name).at(1))};
    };
    return {.pelvis = pair("pelvis"),
            .spine = pair("spine"),
            .head = json.at("head"),
            .arms = limbs("arms"),
            .legs = limbs("legs"),
            .spin = json.value("spin", 0.0f),
            .lean = json.value("lean", 0.0f),
            .air = json.value("air", 0.0f)};
}

Pose Pose::Mix(const Pose& from, const Pose& to, float t)
{
    const auto limbs = [t](const Limbs& a, const Limbs& b) { return Limbs{Lerp(a[0], b[0], t), Lerp(a[1], b[1], t)}; };
    return {.pelvis = from.pelvis + (to.pelvis - from.pelvis) * t,
            .spine = from.spine + (to.spine - from.spine) * t,
            .head = Lerp(from.head, to.head, t),
            .arms = limbs(from.arms, to.arms),
            .legs = limbs(from.legs, to.legs),
            .spin = Lerp(from.spin, to.spin, t),
            .lean = Lerp(from.lean, to.lean, t),
            .air = Lerp(from.air, to.air, t)};
}

std::optional<Vec3> Pose::AnglesOf(std::string_view bone, int32_t side) const
{
    constexpr float ArmSpread = 10;
    constexpr float LegSpread = 5;
    constexpr float AnkleRange = 45;
    const Vec3 arm = arms[side > 0];
    const Vec3 leg = legs[side > 0];
    if (bone == "Pelvis")
        return Vec3{pelvis.x, spin, lean};
    if (bone == "Spine")
        return Vec3{spine.x, spine.y, 0};
    if (bone == "Head")
        return Vec3{head, 15 - 0.7f * spine.y, 0};
    if (bone == "UpperArm")
        return Vec3{-arm.x, arm.y, side * ArmSpread};
    if (bone == "Forearm")
        return Vec3{-arm.z, 0, 0};
    if (bone == "Thigh")
        return Vec3{-leg.x, leg.y, side * LegSpread};
    if (bone == "Calf")
        return Vec3{leg.z, 0, 0};

    // A foot stays level as far as its ankle allows.
    if (bone == "Foot")
        return Vec3{std::clamp(std::remainder(leg.x - leg.z - pelvis.x, 360.0f), -AnkleRange, AnkleRange), 0, 0};
    return {};
}
} // namespace builder
