#pragma once
#include "engine/base/Fwd.h"

#include <cstddef>
#include <functional>

// How many copies of one template a fight may show at a time.
namespace PreloadCount {
// What a skill's timeline shows once in a cast. Both fighters may cast it, and cast it again before it has faded.
inline constexpr size_t SkillEffect = 6;

// What each hit or shot leaves behind. Frames that run again after a rollback show it once more.
inline constexpr size_t Spark = 16;

// Those in the air, and the spent ones that a rollback can still bring back.
inline constexpr size_t Projectile = 16;
} // namespace PreloadCount

// Sees to it that the template's pool has `count` free copies, so that no step of a fight has to make one. Each has
// been active once, and is then given to `prepare`. A null template is ignored.
void PreloadPool(SceneObject* original, size_t count, const std::function<void(SceneObject& copy)>& prepare = {});
