#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

#include <vector>

// Target searches, hit-volume tests and the other small rules that fighters, skills and the HUD share.
namespace Ombrine::Tools {
// Returns the nearest enemy that can be hit and has a collider within `sight` of `position`, or null. Of two that are
// equally near, the one with fewer hit points is taken.
Actor* FindAttackableTarget(const Actor* source, Vec3 position, float sight);

// Returns the entity of the nearest collider within `sight` of the source, or null.
BaseEntity* FindNearestTarget(const BaseEntity* source, float sight);

// Refills `targets` and returns it. An actor is listed once for each of its colliders in range.
std::vector<Ref<Actor>>& FindActorInRange(const Actor* source, Vec3 pivot, float sight,
                                          std::vector<Ref<Actor>>& targets, int32_t targetLayer);

// These tell whether a hit volume would reach the target. A null target stands for anybody.
bool IsTargetInAttackableRange(const BaseEntity* target, const Skill* skill);
bool CheckImpactRange(const BaseEntity* target, SkillImpactInfo* info);
bool CheckImpactRange(const BaseEntity* target, Vec3 position, SkillImpactInfo* info);

// Tells whether the volume is meant for such a target, wherever that stands.
bool CheckImpactCondition(const SkillImpactInfo* info, BaseEntity* target);

// Tells whether the bodies of two actors are within a tenth of the first one's size of each other.
bool IsEachOtherIntersects(Actor* lhs, Actor* rhs);

// These tell whether the skill exists, has cooled down and can be paid for.
bool CheckAvailableSkill(const Skill* skill);
bool CheckAvailableSkill(const Actor* actor, AnimationState state);
bool CheckAvailableSkill(const Actor* actor, const UIActionButton* button);

// Reserves a roll, a dodge or a guard that was pressed before the running skill allows it.
void ProcessPreInputAction(Actor* actor, const Skill* currentSkill, const UIActionButton* button);

// The way along x from `position` to the outer wall in that direction. It is negative towards the right wall.
float GetLookAtWallDistance(Movement_Direction lookAtDirection, Vec3 position);

// Tells whether `x` lies strictly between the stage's outer walls.
bool IsPlayableArea(float x);

// Where the battle camera shows a point: in the UI root's space when the UI is drawn by a camera, else in pixels.
Vec3 WorldToScreenPoint(Vec3 worldPos);

// Tells whether a vector is shorter than 1e-5. Authored vectors use zero for "not set".
inline bool IsZero(Vec3 vector)
{
    return SquaredLength(vector) < 9.9999994e-11f;
}
} // namespace Ombrine::Tools
