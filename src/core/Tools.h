#pragma once
#include "core/ids.h"
#include "engine/math/Math.h"
#include "engine/scene/Routine.h"

// Small operations that many share. The fight adds its own to this namespace.
namespace Ombrine::Tools {
inline constexpr float gravity = 9.8f;
// Skills without a clip are authored at this rate, and waits and slow motion count a duel's frames by it, whatever its
// own is.
inline constexpr float FrameRate = 30, FixedTime = 1 / 30.0f;

// --- Space ---
bool IsNearInPlane(Vec3 self, Vec3 target, float tolerance = 0.1f); // whatever the heights
bool IsIntersectsBound(const Bounds& lhs, const Bounds& rhs);       // touching counts
int32_t AngleDir(Vec3 fwd, Vec3 targetDir, Vec3 up);                // 1 clockwise, -1 counter-clockwise, 0 neither
float GetAngle(Vec3 fwd, Vec3 targetDir);                           // in degrees, clockwise seen from above
// As the engine has them, for a transform without its roll. Without a transform the vector stays as it is.
Vec3 TransformVector(const Transform* trans, Vec3 vec);
Vec3 TransformDirection(const Transform* trans, Vec3 vec);
Vec3 InverseTransformVector(const Transform* trans, Vec3 vec);
Vec3 InverseTransformDirection(const Transform* trans, Vec3 vec);

constexpr float CalculateGravityAccel(float drag)
{
    return (drag + 1) * gravity;
}

constexpr float CalculateTimeThatReachTheTop(float force, float mass)
{
    return force / ((mass + 1) * gravity);
}

// --- Models ---
Transform* FindInParents(Transform* tm, std::string_view name); // itself or the nearest above it
Transform* FindBone(ZoomCamera_Bone bone, Transform* transform);
void SetShadowMaterial(SceneObject* rootObject, Material* material); // of the shadows below it

// --- Waits ---
Routine WaitForRealSeconds(float time); // in a duel by its frames, and one more

// --- Texts ---
std::string GetAppVersion(std::string_view appVersion, int32_t count); // "1.2.3", with four parts "1.2.3_04"
int32_t CompareVersion(std::string_view ver1, std::string_view ver2);  // -1, 0, 1; by the first three parts
std::string GetProperFileSizeUnitString(int64_t size,
                                        bool includeUnit); // "1.5KB"; below 1 KB the number of bytes alone
std::string GetProperBytesPerSpeedUnitString(float speed);
SettingType GetSoundSettingTypeByFullPath(std::string_view fullPath); // the volume that a sound of this path follows
} // namespace Ombrine::Tools
