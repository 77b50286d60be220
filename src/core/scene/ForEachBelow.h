#pragma once
#include "engine/base/Assert.h"
#include "engine/scene/SceneObject.h"

// Visits each T on the object and below it, active or not. Unlike FindAllBelow it allocates nothing, but `visit` must
// not add, move or remove objects.
template <class T, class Visit>
void ForEachBelow(const SceneObject& root, const Visit& visit)
{
    [[maybe_unused]] const size_t count = root.Components().size();
    for (Component* component : root.Components()) {
        if (T* match = dynamic_cast<T*>(component))
            visit(*match);
        ASSERT(root.Components().size() == count, "`visit` must not add or remove components");
    }
    for (const Transform* child : root.transform->Children())
        ForEachBelow<T>(*child->object, visit);
}
