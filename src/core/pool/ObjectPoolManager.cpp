#include "core/pool/ObjectPoolManager.h"

#include "core/math/FloatCompare.h"
#include "core/pool/ReturnToPool.h"
#include "engine/scene/Pool.h"

REGISTER(PoolingOption);

Ref<SceneObject> ObjectPoolManager::GetSceneObject(SceneObject* original, std::function<void()> returned,
                                                   bool defaultActive, bool reUse)
{
    if (!original)
        return nullptr;
    Ref<Pool>& pool = Instance()->m_pools[original->name];
    if (!pool)
        pool = Instance()->object->Add<Pool>();
    const auto spawn = [&] { return pool->Spawn(Hash(original->name), nullptr, {}, {}, false, defaultActive); };
    Ref<SceneObject> copy = spawn();
    if (!copy) { // the first one, or the template was unloaded and has come back
        using enum Pool::WhenEmpty;
        const Ref<PoolingOption> option = original->Get<PoolingOption>();
        pool->Init(original, 1, 1, option ? option->maxCount : defaultMaxPoolingCount, Grow,
                   reUse ? ReuseOldest : Grow);
        copy = spawn();
    }
    if (!copy)
        return nullptr;
    if (const Ref<ReturnToPool> returning = copy->FindBelow<ReturnToPool>(Which::All)) {
        returning->Tell(); // who had it before, if it came back another way
        returning->callBack = std::move(returned);
    }
    return copy;
}

void ObjectPoolManager::ReturnSceneObject(SceneObject* object)
{
    if (!object)
        return;
    Pool* pool = FindPool(object->name);
    if (!pool)
        return object->SetActive(false);
    pool->Despawn(object);
    object->transform->SetParent(pool->transform, Keep::Local); // whoever carried it may be destroyed
}

void ObjectPoolManager::ReturnSceneObject(SceneObject* object, float time)
{
    if (FloatCompare::Equal(time, 0))
        return ReturnSceneObject(object);
    Instance()->After(time, [object = Ref<SceneObject>(object)] { ReturnSceneObject(object); });
}

Pool* ObjectPoolManager::FindPool(std::string_view name)
{
    if (!IsInstantiated())
        return nullptr;
    const auto found = Instance()->m_pools.find(name);
    return found == Instance()->m_pools.end() ? nullptr : found->second.Get();
}

bool ObjectPoolManager::IsInPool(std::string_view name, SceneObject* object)
{
    const Pool* pool = FindPool(name);
    return pool && pool->Contains(Hash(name), object);
}

bool ObjectPoolManager::Remove(SceneObject* object)
{
    Pool* pool = object ? FindPool(object->name) : nullptr;
    return pool && pool->Remove(Hash(object->name));
}

void ObjectPoolManager::Clear()
{
    if (IsInstantiated())
        for (const auto& [name, pool] : Instance()->m_pools)
            if (pool)
                pool->RemoveAll();
}
