#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace engine {
namespace internal {
struct Pose {
    Vec3 position;
    Quat rotation;
    Vec3 scale{1, 1, 1};
};
} // namespace internal
enum class Keep : int32_t { World, Local };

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
    Vec3 WorldScale() const;
    void ResetLocal(); // position 0, no rotation, scale 1
    Vec3 Right() const;
    Vec3 Up() const;
    Vec3 Forward() const;
    void LookAt(Vec3 target, Vec3 up = {0, 1, 0});
    Vec3 PointToWorld(Vec3 point) const;
    Vec3 PointToLocal(Vec3 point) const;
    Vec3 VectorToWorld(Vec3 vector) const;
    Vec3 VectorToLocal(Vec3 vector) const; // rotation and scale
    Vec3 DirectionToWorld(Vec3 direction) const;
    Vec3 DirectionToLocal(Vec3 direction) const; // rotation only

    Transform* Parent() const;
    Transform* Root() const;
    void SetParent(Transform* parent, Keep keep = Keep::World); // null: the root of the active scene
    const std::vector<Transform*>& Children() const;
    int32_t SiblingIndex() const;
    void SetSiblingIndex(int32_t index);               // -1: last, drawn on top
    Transform* Find(std::string_view path) const;      // "a/b/c"
    Transform* FindBelow(std::string_view name) const; // itself first, depth-first, whatever is switched off

private:
    friend struct Life;
    friend struct RectTransform;
    friend struct Collider;
    internal::Pose Local() const;
    internal::Pose World() const; // all of it in one walk up the tree
    internal::Pose m_own;         // in the parent
    internal::Pose m_template;    // see internal::TemplatePose
    bool m_hasTemplate = false;
    Transform* m_parent = nullptr;
    std::vector<Transform*> m_children;
    Ref<RectTransform> m_rect; // of a UI object, which stands where its rectangle does: see SceneInternal.h
};
} // namespace engine
