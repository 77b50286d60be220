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
// Makes an object outside of all scenes: no hooks run on it, and no look-up in the world finds it.
// Instantiate makes live copies of it.
SceneObject* CreateTemplate(std::string name, Transform* parent = nullptr);

bool IsTemplate(const SceneObject& object);

// Like Instantiate, but the copy is a template again, or a part of the template that `parent` stands in.
SceneObject* CopyTemplate(const SceneObject& original, Transform* parent = nullptr);

// Hands `visit` every object reference among the component's fields, also those inside records and lists,
// and stores what it answers. Copies and "#" paths are resolved this way.
void MapReferences(Component& component, const std::function<Object*(Object*)>& visit);

// The root objects of a scene, as templates, from the packaged files or an open bundle. Defined with the templates.
std::optional<std::vector<SceneObject*>> ReadScene(std::string_view scene);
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

// Where the transform stood in its template; bones that no clip moves return there.
// For an object made by code it is the pose at the time of the first call.
const Pose& TemplatePose(const Transform& transform);

// A UI object stands where its rectangle does. Its transform calls PlaceByRect before it reads its own placement,
// and MoveRect when its local position is set. Both leave z alone, and rotation and scale too except on a canvas.
// They are defined with RectTransform.
Pose PlaceByRect(const RectTransform& rect, const Pose& own);
void MoveRect(RectTransform& rect, Vec3 localPosition);

// The place of a root object in World::Roots.
size_t RootIndex(const SceneObject& object);
} // namespace engine::internal
