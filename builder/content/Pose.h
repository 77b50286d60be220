#pragma once
#include "engine/math/Math.h"

#include <string>
#include <string_view>

namespace builder {
// How the figure stands, in the few numbers that an author writes. Angles are in degrees.
struct Pose {
    // The lift, turn and bend of the left and of the right limb.
    using Limbs = std::array<Vec3, 2>;

    // The pitch of the whole body, and its step forward in metres.
    Vec2 pelvis;

    // The pitch and the yaw of the upper body.
    Vec2 spine;

    // The pitch of the head. Its yaw follows from that of the spine, so that it keeps looking ahead.
    float head = 0;

    Limbs arms;
    Limbs legs;

    // The yaw and the roll of the whole body.
    float spin = 0;
    float lean = 0;

    // The height of the body's lowest point above the ground, in metres.
    float air = 0;

    // Throws for a member that is unknown or of the wrong type.
    static Pose Read(const Json& json, const std::string& origin);

    static Pose Mix(const Pose& from, const Pose& to, float t);

    // The Euler angles of a bone, such as "Thigh". `side` is -1 for a left bone and 1 for a right one.
    // Returns nothing for a bone that poses don't turn.
    std::optional<Vec3> AnglesOf(std::string_view bone, int32_t side) const;
};

// Reads [x, y, z].
Vec3 ReadVector(const Json& json);

// Writes [x, y, z], rounded to thousandths.
Json WriteVector(Vec3 vector);
} // namespace builder
