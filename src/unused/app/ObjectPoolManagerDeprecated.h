#pragma once
#include "core/patterns/Singleton.h"
#include "core/pool/ObjectPool.h"
#include "engine/scene/Routine.h"

#include <map>

class ReturnToPool;

// The older pool of scene objects, keyed by the names of their templates. New code uses the ObjectPoolManager.
class ObjectPoolManagerDeprecated : public Singleton<ObjectPoolManagerDeprecated> {
public:
    // A new copy is inactive. Returns null for a null template.
    SceneObject* GetSceneObject(SceneObject* original);

    // An object whose name has no pool stays as it is.
    void ReturnSceneObject(SceneObject* object, bool deactivate);
    void ReturnSceneObject(SceneObject* object, float delay);

    // Stops tracking the object as handed out.
    void RemoveReturnToPool(SceneObject* object);

    // Destroys the objects that wait in the pool of this object's name.
    void Remove(SceneObject* object);
    void Clear();

private:
    static Routine ReturnSceneObjectDelayed(Ref<SceneObject> object, float delay);

    std::map<std::string, ObjectPool<SceneObject>> m_objectPoolList;
    std::vector<Ref<ReturnToPool>> m_returnToPoolList;
};
