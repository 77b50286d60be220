#pragma once
#include "engine/math/Math.h"

// Distances, angles and boxes in the space of a stage.
namespace Ombrine::Tools {
inline constexpr float gravity = 9.8f;

// Compares the positions as seen from above: their heights don't count.
bool IsNearInPlane(Vec3 self, Vec3 target, float tolerance = 0.1f);

// Whether two boxes overlap or touch, within the tolerance of FloatCompare. An empty box touches nothing.
bool IsIntersectsBound(const Bounds& lhs, const Bounds& rhs);

// Whether two boxes, each given by its centre and its full size, overlap or touch.
bool CheckBounds(Vec3 center1, Vec3 size1, Vec3 center2, Vec3 size2);

// Answers 1 when the turn from `fwd` to `targetDir` goes clockwise around `up`, -1 when it goes counter-clockwise,
// and 0 when there is no turn around that axis.
int32_t AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up);

// The turn from `fwd` to `targetDir` in degrees, 0 to 360, clockwise as seen from above. A zero vector gives 0.
float GetAngle(Vec3 fwd, Vec3 targetDir);

// These convert between a transform's space and the world as if the transform had no roll.
// Without a transform the vector stays as it is.
Vec3 TransformVector(const Transform* trans, Vec3 vec);
Vec3 TransformDirection(const Transform* trans, Vec3 vec);
Vec3 InverseTransformVector(const Transform* trans, Vec3 vec);
Vec3 InverseTransformDirection(const Transform* trans, Vec3 vec);

// `drag` is the mass of the body: a greater one makes it fall faster.
constexpr float CalculateGravityAccel(float drag)
{
    return (drag + 1) * gravity;
}

// The seconds for which a body rises when `force` throws it upwards.
constexpr float CalculateTimeThatReachTheTop(float force, float mass)
{
    return force / ((mass + 1) * gravity);
}
} // namespace Ombrine::Tools
