#pragma once
// How components find their parts, and widgets the methods that they call: what all sources of templates share.
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"

namespace engine::internal {
inline void* StartOf(Component& component)
{
    return dynamic_cast<void*>(&component);
} // where the offsets of its fields begin

template <class Visit>
void EachComponentBelow(SceneObject& object, const Visit& visit) // its own first
{
    for (size_t i = 0; i < object.Components().size(); ++i)
        visit(*object.Components()[i]);
    for (size_t i = 0; i < object.transform->Children().size(); ++i)
        EachComponentBelow(*object.transform->Children()[i]->object, visit);
}

// An object that stands for a field of a component, which bears its name.
struct Part {
    SceneObject* object = nullptr;
    std::string_view field;
    int32_t number = -1; // in a list, from 0
};

std::vector<Part> PartsOf(Component& component);
bool HoldsParts(const Field& field);
std::string NameInList(const Field& field, size_t index);
// The object below that bears a part's name. What stands inside another component that lists such a part is that one's.
SceneObject* FindPart(const SceneObject& above, std::string_view name, std::string_view field);
// Stores the object or its first component of the handle's type.
bool Assign(void* ref, const TypeInfo& type, SceneObject& object);

// Each OnClick… that is tied to no part, and the name of the button that it would be tied to.
std::vector<const Method*> UnboundClicks(Component& component);
std::string ButtonOf(const Method& click);

Component* WidgetOn(const SceneObject& object); // the first that has an event to call something with
const Method* FindMethod(const Component& component, std::string_view name);
std::vector<BoundCall> ListedCalls(
    Component& component);                  // by METHODS; for a list of parts with the position as argument
BoundCall* FindCall(const BoundCall& like); // of the same widget, component and method; null: not bound yet

// Ties every component below `root` to its parts by their names, and binds the calls that METHODS lists.
// A missing part is made, in its plainest form.
void BindParts(SceneObject& root, bool makeActive);
} // namespace engine::internal
