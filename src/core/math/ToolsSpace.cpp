#include "core/math/ToolsSpace.h"

#include "core/math/FloatCompare.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace Ombrine {
bool Tools::IsNearInPlane(Vec3 self, Vec3 target, float tolerance)
{
    const float x = target.x - self.x;
    const float z = target.z - self.z;
    return FloatCompare::LessOrEqualTo(x * x + z * z, tolerance * tolerance);
}

bool Tools::IsIntersectsBound(const Bounds& lhs, const Bounds& rhs)
{
    // A collider that is switched off has an empty box.
    if (lhs.extents.x < 0 || rhs.extents.x < 0)
        return false;
    const auto isBelow = [](Vec3 min, Vec3 max) {
        return FloatCompare::LessOrEqualTo(min.x, max.x) && FloatCompare::LessOrEqualTo(min.y, max.y) &&
               FloatCompare::LessOrEqualTo(min.z, max.z);
    };
    return isBelow(lhs.Min(), rhs.Max()) && isBelow(rhs.Min(), lhs.Max());
}

int32_t Tools::AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up)
{
    const float side = Dot(up, Cross(fwd, targetDir));
    return (side > 0) - (side < 0);
}

float Tools::GetAngle(Vec3 fwd, Vec3 targetDir)
{
    constexpr float DegreesPerRadian = 57.29578f;
    const float lengths = std::sqrt(SquaredLength(fwd) * SquaredLength(targetDir));
    if (lengths < 1e-15f)
        return 0;
    const float angle = ACos(std::clamp(Dot(fwd, targetDir) / lengths, -1.0f, 1.0f)) * DegreesPerRadian;
    return AngleDir(fwd, targetDir, {0, 1, 0}) == -1 ? 360 - angle : angle;
}

static Quat RotationWithoutRoll(const Transform& trans)
{
    const Vec3 angles = trans.Rotation().Euler();
    return Quat::Euler(angles.x, angles.y, 0);
}

// The scale of the transform's parents applies to the turned vector, along their own axes.
Vec3 Tools::TransformVector(const Transform* trans, Vec3 vec)
{
    if (!trans)
        return vec;
    const Vec3 turned = RotationWithoutRoll(*trans) * Scale(trans->LocalScale(), vec);
    const Transform* parent = trans->Parent();
    return parent ? parent->VectorToWorld(parent->Rotation().Inverse() * turned) : turned;
}

Vec3 Tools::InverseTransformVector(const Transform* trans, Vec3 vec)
{
    if (!trans)
        return vec;
    if (const Transform* parent = trans->Parent())
        vec = parent->Rotation() * parent->VectorToLocal(vec);
    const Vec3 turned = RotationWithoutRoll(*trans).Inverse() * vec;
    const Vec3 scale = trans->LocalScale();
    const auto divide = [](float value, float by) { return by != 0 ? value / by : 0; };
    return {divide(turned.x, scale.x), divide(turned.y, scale.y), divide(turned.z, scale.z)};
}

Vec3 Tools::TransformDirection(const Transform* trans, Vec3 vec)
{
    return trans ? RotationWithoutRoll(*trans) * vec : vec;
}

// --- Nothing calls these yet ---

bool Tools::CheckBounds(Vec3 center1, Vec3 size1, Vec3 center2, Vec3 size2)
{
    return Bounds{center1, size1 * 0.5f}.Intersects({center2, size2 * 0.5f});
}

Vec3 Tools::InverseTransformDirection(const Transform* trans, Vec3 vec)
{
    return trans ? RotationWithoutRoll(*trans).Inverse() * vec : vec;
}
} // namespace Ombrine
