#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace engine {
namespace internal {
// A position, rotation and scale, relative to a parent or to the world.
struct Pose {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1, 1, 1};
};
} // namespace internal

// Says which placement an object keeps when it gets a new parent: that in the world, or its local values.
enum class Keep : int32_t { World, Local };

// The placement of a scene object and its links in the tree. Every object has exactly one, which ends with it.
//
// Space is left-handed: +x is right, +y is up and +z is forward. "Local" means relative to the parent; the other
// values are in world space, and are computed from the chain of parents on every call.
// The transform of a UI object follows its RectTransform, and setting its position moves the rectangle.
struct Transform final : Component {
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Quat Rotation() const;
    void SetRotation(Quat rotation);

    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    Quat LocalRotation() const;
    void SetLocalRotation(Quat rotation);
    Vec3 LocalScale() const;
    void SetLocalScale(Vec3 scale);

    // Multiplies the local scales up to the root, axis by axis, without regard to rotations.
    Vec3 WorldScale() const;

    // Sets the local position to 0, the local rotation to none and the local scale to 1.
    void ResetLocal();

    // These return the object's own axes in world space, with length 1.
    Vec3 Right() const;
    Vec3 Up() const;
    Vec3 Forward() const;

    // Turns the forward axis towards a point in world space. Does nothing when the object stands on that point.
    void LookAt(Vec3 target, Vec3 up = {0, 1, 0});

    // Points are converted between this object's own space and the world with position, rotation and scale.
    // On the way to local space, an axis with scale 0 gives 0.
    Vec3 PointToWorld(Vec3 point) const;
    Vec3 PointToLocal(Vec3 point) const;

    // Vectors are converted with rotation and scale, but without position.
    Vec3 VectorToWorld(Vec3 vector) const;
    Vec3 VectorToLocal(Vec3 vector) const;

    // Directions are converted with rotation only, so they keep their length. Nothing calls DirectionToWorld yet.
    Vec3 DirectionToWorld(Vec3 direction) const;
    Vec3 DirectionToLocal(Vec3 direction) const;

    // Draws the object, with all that hangs on it, at another local place, until DrawInPlace. Only the drawing sees
    // this: all other functions go on with the true place. So a transform that is const can be drawn elsewhere too.
    void DrawAt(Vec3 localPosition, Quat localRotation) const;
    void DrawInPlace() const;

    // The local placement for the drawing.
    internal::Pose DrawnLocal() const;

    // Returns null for a root.
    Transform* Parent() const;

    // Returns the topmost parent, or this transform if it has no parent.
    Transform* Root() const;

    // Makes the object the last child of `parent`, or with null a root of the active scene. Moving into or out of an
    // inactive tree runs the same hooks as SceneObject::SetActive. Nothing happens when the parent is unchanged or
    // the object is being destroyed. A move below the object itself is refused and logged.
    void SetParent(Transform* parent, Keep keep = Keep::World);

    // Returns the live list: copy it before a loop that adds, moves or removes children.
    const std::vector<Transform*>& Children() const;

    // Returns the index among the parent's children, or among the scene's roots.
    int32_t SiblingIndex() const;

    // A negative or too large index means the last place. In the UI, later siblings are drawn on top.
    void SetSiblingIndex(int32_t index);

    // Follows a path of child names, such as "Head/Close", through active and inactive objects.
    // Returns null when there is no such object.
    Transform* Find(std::string_view path) const;

    // Returns the first object of that name, active or not, or null. The search starts with this object itself and
    // goes depth-first.
    Transform* FindBelow(std::string_view name) const;

private:
    friend struct Life;
    friend struct RectTransform;
    friend struct Collider;
    internal::Pose Local() const;

    // Computes the world position, rotation and scale in one walk up the tree.
    internal::Pose World() const;

    // The placement relative to the parent, as it was set.
    internal::Pose m_own;

    // The local placement that the object had in its template. Is valid only when `m_hasTemplate` is set.
    internal::Pose m_template;

    bool m_hasTemplate = false;
    Transform* m_parent = nullptr;
    std::vector<Transform*> m_children;

    // Is set on a UI object, whose position comes from this rectangle.
    Ref<RectTransform> m_rect;

    // Where DrawAt draws the object. The scale stays the true one.
    mutable Vec3 m_drawnPosition;
    mutable Quat m_drawnRotation;
    mutable bool m_isDrawnElsewhere = false;
};
} // namespace engine
