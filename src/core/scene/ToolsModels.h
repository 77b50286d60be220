#pragma once
#include "core/ids.h"
#include "engine/scene/SceneObject.h"

#include <string_view>

// Searches in the tree of a model, and what is done to a model as a whole.
// Every search includes the transform at which it starts and those that are switched off. It answers null when it
// starts at null or finds nothing.
namespace Ombrine::Tools {
// These search downwards, depth-first.
Transform* FindChild(Transform* tm, std::string_view name);
Transform* FindChild(Transform* tm, Transform* dest);
Transform* FindChildContainsName(Transform* tm, std::string_view name);
Transform* FindBone(ZoomCamera_Bone bone, Transform* transform);

// These search upwards, the nearest first.
Transform* FindInParents(Transform* tm, std::string_view name);

template <class T>
Ref<T> FindInParents(Transform* tm)
{
    return tm ? tm->object->FindAbove<T>() : nullptr;
}

Transform* GetRootParent(Transform* tm);

// Turns every renderer below the object whose name has "shadow" and no "fx" in it into a shadow caster on the shadow
// layer, with `material` as its only material.
void SetShadowMaterial(SceneObject* rootObject, Material* material);

// Calls a method that the component's class or one of its bases lists in METHODS. An unknown name is only logged.
void CallMethod(Component& component, std::string_view method, const Value& argument = {});

// Whether a texture is the picture that stands in for a failed download: 8 x 8 pixels without alpha.
bool CheckWWWTextureError(const Texture* texture);

// An authoring tool would link the copy to its template here. The game leaves the copy as it is.
inline SceneObject* MakeTemplateEditableInEditor(SceneObject* copy, SceneObject* /*source*/)
{
    return copy;
}
} // namespace Ombrine::Tools
