#include "engine/scene/Transform.h"

#include "engine/base/Log.h"
#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"

#include <algorithm>

namespace engine {
using internal::Pose;

namespace {
// Undoes a scale. An axis with scale 0 has lost its value, and gives 0.
float Divide(float value, float by)
{
    return by != 0 ? value / by : 0;
}

Vec3 Divide(Vec3 a, Vec3 b)
{
    return {Divide(a.x, b.x), Divide(a.y, b.y), Divide(a.z, b.z)};
}
} // namespace

Pose Transform::Local() const
{
    const RectTransform* rect = m_rect;
    return rect ? internal::PlaceByRect(*rect, m_own) : m_own;
}

Pose Transform::World() const
{
    Pose world = Local();
    for (const Transform* each = m_parent; each; each = each->m_parent) {
        const Pose pose = each->Local();
        world.position = pose.position + pose.rotation * engine::Scale(pose.scale, world.position);
        world.rotation = pose.rotation * world.rotation;
        world.scale = engine::Scale(pose.scale, world.scale);
    }
    return world;
}

Vec3 Transform::LocalPosition() const
{
    return Local().position;
}

Quat Transform::LocalRotation() const
{
    return Local().rotation;
}

Vec3 Transform::LocalScale() const
{
    return Local().scale;
}

void Transform::SetLocalPosition(Vec3 position)
{
    m_own.position = position;
    if (RectTransform* rect = m_rect)
        internal::MoveRect(*rect, position);
}

void Transform::SetLocalRotation(Quat rotation)
{
    m_own.rotation = rotation;
}

void Transform::SetLocalScale(Vec3 scale)
{
    m_own.scale = scale;
}

void Transform::ResetLocal()
{
    SetLocalPosition({});
    SetLocalRotation({});
    SetLocalScale({1, 1, 1});
}

Vec3 Transform::Position() const
{
    return m_parent ? m_parent->PointToWorld(LocalPosition()) : LocalPosition();
}

void Transform::SetPosition(Vec3 position)
{
    SetLocalPosition(m_parent ? m_parent->PointToLocal(position) : position);
}

Quat Transform::Rotation() const
{
    return m_parent ? m_parent->Rotation() * LocalRotation() : LocalRotation();
}

void Transform::SetRotation(Quat rotation)
{
    SetLocalRotation(m_parent ? m_parent->Rotation().Inverse() * rotation : rotation);
}

Vec3 Transform::WorldScale() const
{
    return m_parent ? Scale(m_parent->WorldScale(), LocalScale()) : LocalScale();
}

Vec3 Transform::Right() const
{
    return Rotation() * Vec3{1, 0, 0};
}

Vec3 Transform::Up() const
{
    return Rotation() * Vec3{0, 1, 0};
}

Vec3 Transform::Forward() const
{
    return Rotation() * Vec3{0, 0, 1};
}

void Transform::LookAt(Vec3 target, Vec3 up)
{
    const Vec3 direction = target - Position();
    if (SquaredLength(direction) > 0)
        SetRotation(Quat::Look(direction, up));
}

Vec3 Transform::PointToWorld(Vec3 point) const
{
    for (const Transform* each = this; each; each = each->m_parent) {
        const Pose pose = each->Local();
        point = pose.position + pose.rotation * Scale(pose.scale, point);
    }
    return point;
}

Vec3 Transform::PointToLocal(Vec3 point) const
{
    if (m_parent)
        point = m_parent->PointToLocal(point);
    const Pose pose = Local();
    return Divide(pose.rotation.Inverse() * (point - pose.position), pose.scale);
}

Vec3 Transform::VectorToWorld(Vec3 vector) const
{
    for (const Transform* each = this; each; each = each->m_parent) {
        const Pose pose = each->Local();
        vector = pose.rotation * Scale(pose.scale, vector);
    }
    return vector;
}

Vec3 Transform::VectorToLocal(Vec3 vector) const
{
    if (m_parent)
        vector = m_parent->VectorToLocal(vector);
    const Pose pose = Local();
    return Divide(pose.rotation.Inverse() * vector, pose.scale);
}

Vec3 Transform::DirectionToLocal(Vec3 direction) const
{
    return Rotation().Inverse() * direction;
}

void Transform::DrawAt(Vec3 localPosition, Quat localRotation) const
{
    m_drawnPosition = localPosition;
    m_drawnRotation = localRotation;
    m_isDrawnElsewhere = true;
}

void Transform::DrawInPlace() const
{
    m_isDrawnElsewhere = false;
}

Pose Transform::DrawnLocal() const
{
    const Pose local = Local();
    return m_isDrawnElsewhere ? Pose{m_drawnPosition, m_drawnRotation, local.scale} : local;
}

// --- The tree ---

Transform* Transform::Parent() const
{
    return m_parent;
}

Transform* Transform::Root() const
{
    const Transform* root = this;
    while (root->m_parent)
        root = root->m_parent;
    return const_cast<Transform*>(root);
}

const std::vector<Transform*>& Transform::Children() const
{
    return m_children;
}

void Transform::SetParent(Transform* parent, Keep keep)
{
    if (parent == m_parent)
        return;
    for (const Transform* each = parent; each; each = each->m_parent) {
        if (each != this)
            continue;
        Log::Error("{} can't be put below itself", object->name);
        return;
    }
    Life::Move(*object, parent, keep);
}

void Life::Move(SceneObject& object, Transform* parent, Keep keep, Scene* scene)
{
    if (object.m_isEnding)
        return;
    Transform& transform = *object.transform;
    const Pose world{transform.Position(), transform.Rotation(), transform.WorldScale()};
    RemoveFromTree(object);
    InsertIntoTree(object, parent, scene);

    // The object is in its place before any hook runs.
    if (keep == Keep::World) {
        transform.SetPosition(world.position);
        transform.SetRotation(world.rotation);
        transform.SetLocalScale(parent ? Divide(world.scale, parent->WorldScale()) : world.scale);
    }
    if (parent && parent->object->m_isTemplate != object.m_isTemplate)
        SetTemplate(object, parent->object->m_isTemplate);
    UpdateActiveState(object);
}

int32_t Transform::SiblingIndex() const
{
    const std::vector<Transform*>& siblings = Life::Siblings(*object);
    return static_cast<int32_t>(std::ranges::find(siblings, this) - siblings.begin());
}

void Transform::SetSiblingIndex(int32_t index)
{
    if (Life::IsGone(*object))
        return;
    std::vector<Transform*>& siblings = Life::Siblings(*object);
    const auto last = static_cast<int32_t>(siblings.size()) - 1;
    const int32_t to = index < 0 ? last : std::min(index, last);
    const int32_t from = SiblingIndex();
    const auto at = siblings.begin();
    if (from < to)
        std::rotate(at + from, at + from + 1, at + to + 1);
    else
        std::rotate(at + to, at + from, at + from + 1);
}

Transform* Transform::Find(std::string_view path) const
{
    const size_t slash = path.find('/');
    for (Transform* child : m_children) {
        if (child->object->name != path.substr(0, slash))
            continue;
        Transform* found = slash == path.npos ? child : child->Find(path.substr(slash + 1));
        if (found)
            return found;
    }
    return nullptr;
}

Transform* Transform::FindBelow(std::string_view name) const
{
    if (object->name == name)
        return const_cast<Transform*>(this);
    for (const Transform* child : m_children)
        if (Transform* found = child->FindBelow(name))
            return found;
    return nullptr;
}

const Pose& internal::TemplatePose(const Transform& transform)
{
    return Life::TemplatePose(const_cast<Transform&>(transform));
}

const Pose& Life::TemplatePose(Transform& transform)
{
    if (!transform.m_hasTemplate)
        transform.m_template = transform.m_own;
    transform.m_hasTemplate = true;
    return transform.m_template;
}

// --- Nothing calls these yet ---

Vec3 Transform::DirectionToWorld(Vec3 direction) const
{
    return Rotation() * direction;
}
} // namespace engine
