#include "unused/app/ObjectPoolManagerDeprecated.h"

#include "battle/combat/managers/InGameManager.h"
#include "core/math/FloatCompare.h"
#include "core/pool/ReturnToPool.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

SceneObject* ObjectPoolManagerDeprecated::GetSceneObject(SceneObject* original)
{
    if (!original)
        return nullptr;
    const auto create = [model = Ref(original)]() -> SceneObject* {
        if (!model)
            return nullptr;
        SceneObject* copy = Instantiate(model);
        if (ReturnToPool* timer = copy->Get<ReturnToPool>())
            timer->Reset();
        copy->name = model->name;
        copy->SetActive(false);
        return copy;
    };
    SceneObject* object = m_objectPoolList.try_emplace(original->name, 1, create).first->second.Pop();
    ReturnToPool* timer = object ? object->Get<ReturnToPool>().Get() : nullptr;
    if (timer && std::ranges::count(m_returnToPoolList, timer, &Ref<ReturnToPool>::Get) == 0)
        m_returnToPoolList.push_back(timer);
    return object;
}

void ObjectPoolManagerDeprecated::ReturnSceneObject(SceneObject* object, bool deactivate)
{
    if (!object)
        return;
    if (const auto pool = m_objectPoolList.find(object->name); pool != m_objectPoolList.end()) {
        if (object->IsActiveInHierarchy())
            object->transform->SetParent(nullptr);
        if (deactivate)
            object->SetActive(false);
        pool->second.Push(object);
    }
    RemoveReturnToPool(object);
}

void ObjectPoolManagerDeprecated::ReturnSceneObject(SceneObject* object, float delay)
{
    if (FloatCompare::Equal(delay, 0))
        ReturnSceneObject(object, true);
    else
        InGameManager::Instance()->StartRoutine(ReturnSceneObjectDelayed(object, delay));
}

Routine ObjectPoolManagerDeprecated::ReturnSceneObjectDelayed(Ref<SceneObject> object, float delay)
{
    co_await Seconds(delay);
    Instance()->ReturnSceneObject(object, true);
}

void ObjectPoolManagerDeprecated::RemoveReturnToPool(SceneObject* object)
{
    if (!object)
        return;
    const ReturnToPool* timer = object->FindBelow<ReturnToPool>(Which::All);
    std::erase_if(m_returnToPoolList, [&](const Ref<ReturnToPool>& each) { return !each || each.Get() == timer; });
}

void ObjectPoolManagerDeprecated::Remove(SceneObject* object)
{
    const auto pool = object ? m_objectPoolList.find(object->name) : m_objectPoolList.end();
    if (pool != m_objectPoolList.end())
        pool->second.DeallocateAll();
}

void ObjectPoolManagerDeprecated::Clear()
{
    for (auto& [name, pool] : m_objectPoolList)
        pool.DeallocateAll();
    m_objectPoolList.clear();
    m_returnToPoolList.clear();
}
