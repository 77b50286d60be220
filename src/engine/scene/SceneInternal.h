#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

// What the engine's sources know of objects, templates and scenes, beyond the public headers.
namespace engine::internal {
// Creates a template, or with `parent` a part of the template that `parent` belongs to. No hook but OnTemplateRead
// runs on a template, and no look-up in the world finds it. Instantiate makes live copies of it.
SceneObject* CreateTemplate(std::string name, Transform* parent = nullptr);

bool IsTemplate(const SceneObject& object);

// Like Instantiate, but the copy is a template again, or a part of the template that `parent` belongs to.
SceneObject* CopyTemplate(const SceneObject& original, Transform* parent = nullptr);

// Calls `visit` for every object reference in the component's FIELDS, also inside records and lists, and replaces the
// reference by the result. Copying a tree redirects its references into the copy this way.
void MapReferences(Component& component, const std::function<Object*(Object*)>& visit);

// Reads the root objects of a scene, as templates, from the packaged files or an open bundle. An error is logged, and
// the result is empty. Defined in templates/Template.cpp.
std::optional<std::vector<SceneObject*>> ReadScene(std::string_view scene);

// The names of the scenes that ship with the program. Defined in templates/Template.cpp.
std::vector<std::string> PackagedScenes();

// A call that a template binds to a widget's event. It belongs to the widget's object and is copied with it.
struct BoundCall {
    Ref<Component> widget;
    Ref<Component> target;
    const Method* method = nullptr;

    // Without an argument the method gets the event's own value.
    std::optional<Value> argument;
};

std::vector<BoundCall>& BoundCalls(SceneObject& object);

// Runs the calls that are bound to the widget. A widget does this before it raises its own Event.
void CallBound(Component& widget, const Value& value = {});

// The local placement that the transform had in its template. Bones that no clip moves return there.
// For an object that code created, it is the placement at the time of the first call.
const Pose& TemplatePose(const Transform& transform);

// A UI object is placed by its rectangle. Its transform calls PlaceByRect before it reads its own placement, and
// MoveRect when its local position is set. Only for a canvas that fills the screen does this concern more than x and y.
// They are defined with RectTransform.
Pose PlaceByRect(const RectTransform& rect, const Pose& own);
void MoveRect(RectTransform& rect, Vec3 localPosition);

// The index of a root object in World::Roots.
size_t RootIndex(const SceneObject& object);
} // namespace engine::internal
