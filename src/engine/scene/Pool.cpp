#include "engine/scene/Pool.h"

#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"

#include <algorithm>

namespace engine {
bool Pool::Has(int32_t key) const
{
    return m_copies.contains(key);
}

bool Pool::Init(SceneObject* original, float growth, int32_t initialCount, int32_t maxCount, WhenEmpty whenEmpty,
                WhenEmpty whenFull)
{
    if (!original)
        return false;
    const auto [found, isNew] = m_copies.try_emplace(Hash(original->name));
    Copies& copies = found->second;

    // An existing pool gets the new original too, because the old one may have been unloaded and loaded anew.
    copies.original = original;
    if (!isNew)
        return true;
    copies.growth = growth;
    copies.maxCount = maxCount;
    copies.whenEmpty = whenEmpty;
    copies.whenFull = whenFull;
    copies.Add(std::max(initialCount, 0), transform);
    return true;
}

void Pool::Copies::Add(int32_t count, Transform* home)
{
    if (!original)
        return;
    for (; count > 0; --count) {
        SceneObject* copy = Life::Copy(*original, home, false);
        copy->SetActive(false);
        free.push_back(copy);
    }

    // Either list can now hold all copies, so taking and returning them allocates nothing.
    const size_t all = free.size() + used.size();
    free.reserve(all);
    used.reserve(all);
}

SceneObject* Pool::Copies::Take(Transform* home)
{
    // Copies may have been destroyed from outside, for instance with their parent.
    const auto isGone = [](const Ref<SceneObject>& copy) { return !copy; };
    while (!free.empty() && !free.back())
        free.pop_back();
    if (free.empty()) {
        std::erase_if(used, isGone);
        const auto size = static_cast<int32_t>(used.size());
        const WhenEmpty rule = size < maxCount ? whenEmpty : whenFull;
        if (rule == WhenEmpty::Fail)
            return nullptr;
        if (rule == WhenEmpty::ReuseOldest && size > 0) {
            SceneObject* oldest = used.front();
            used.erase(used.begin());
            return oldest;
        }
        const auto more = std::max(static_cast<int32_t>(size * growth), 1);
        Add(size < maxCount ? std::min(more, maxCount - size) : 1, home);
        if (free.empty())
            return nullptr;
    }
    SceneObject* copy = free.back();
    free.pop_back();
    return copy;
}

Ref<SceneObject> Pool::Spawn(int32_t key, Transform* parent, Vec3 position, Quat rotation, bool place, bool active)
{
    const auto found = m_copies.find(key);
    SceneObject* copy = found == m_copies.end() ? nullptr : found->second.Take(transform);
    if (!copy)
        return nullptr;

    // A reused copy is still active below its last parent. Its OnDisabled hooks may even remove the pool.
    copy->SetActive(false);
    if (!Has(key)) {
        Destroy(copy);
        return nullptr;
    }
    m_copies[key].used.push_back(copy);
    copy->transform->SetParent(parent, Keep::Local);
    if (place) {
        copy->transform->SetPosition(position);
        copy->transform->SetRotation(rotation);
    } else {
        const internal::Pose& pose = internal::TemplatePose(*copy->transform);
        copy->transform->SetLocalPosition(pose.position);
        copy->transform->SetLocalRotation(pose.rotation);
        copy->transform->SetLocalScale(pose.scale);
    }
    copy->SetActive(active);
    return copy;
}

void Pool::Despawn(SceneObject* object)
{
    if (!object)
        return;

    // This comes before the search, because the OnDisabled hooks may take or return copies.
    object->SetActive(false);
    for (auto& [key, copies] : m_copies) {
        const auto at = std::ranges::find(copies.used, object, &Ref<SceneObject>::Get);
        if (at == copies.used.end())
            continue;
        copies.free.push_back(*at);
        copies.used.erase(at);
        return;
    }
}

bool Pool::Contains(int32_t key, SceneObject* object) const
{
    const auto found = m_copies.find(key);
    if (!object || found == m_copies.end())
        return false;
    const std::vector<Ref<SceneObject>>& free = found->second.free;
    return std::ranges::find(free, object, &Ref<SceneObject>::Get) != free.end();
}

void Pool::Copies::Clear()
{
    for (const std::vector<Ref<SceneObject>>& list : {free, used})
        for (const Ref<SceneObject>& copy : list)
            Destroy(copy);
}

bool Pool::Remove(int32_t key)
{
    const auto found = m_copies.find(key);
    if (found == m_copies.end())
        return false;
    found->second.Clear();
    m_copies.erase(found);
    return true;
}

bool Pool::RemoveAll()
{
    for (auto& [key, copies] : m_copies)
        copies.Clear();
    m_copies.clear();
    return true;
}
} // namespace engine
