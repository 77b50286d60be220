#include "battle/combat/PreloadPool.h"

#include "core/pool/ObjectPoolManager.h"
#include "engine/scene/SceneObject.h"

void PreloadPool(SceneObject* original, size_t count, const std::function<void(SceneObject& copy)>& prepare)
{
    if (!original)
        return;
    std::vector<Ref<SceneObject>> copies(count);
    for (Ref<SceneObject>& copy : copies) {
        copy = ObjectPoolManager::GetSceneObject(original);
        if (copy && prepare)
            prepare(*copy.Get());
    }
    for (SceneObject* copy : copies)
        ObjectPoolManager::ReturnSceneObject(copy);
}
