#pragma once
// Binds components to their parts and widgets to their methods, in templates from files and in those from classes.
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"

namespace engine::internal {
// The address from which the offsets of a component's fields count.
inline void* StartOf(Component& component)
{
    return dynamic_cast<void*>(&component);
}

// Visits the object's own components, then those below it, depth-first. `visit` may add components and children.
template <class Visit>
void EachComponentBelow(SceneObject& object, const Visit& visit)
{
    for (size_t i = 0; i < object.Components().size(); ++i)
        visit(*object.Components()[i]);
    for (size_t i = 0; i < object.transform->Children().size(); ++i)
        EachComponentBelow(*object.transform->Children()[i]->object, visit);
}

// The object that a component's Child field refers to.
struct Part {
    SceneObject* object = nullptr;
    std::string_view field;
};

// The parts that are bound, in the order of the component's fields.
std::vector<Part> PartsOf(Component& component);

// Whether the field is a Child or a list of them.
bool HoldsParts(const Field& field);

// The name of the object for one entry of a list of parts, such as "m_stars0".
std::string NameInList(const Field& field, size_t index);

// Finds the object called `name` below `above`, or returns null. The search doesn't enter an object whose own
// component has a part called `field`, since what lies inside belongs to that component.
SceneObject* FindPart(const SceneObject& above, std::string_view name, std::string_view field);

// Points the Ref at the object, or at its first component of the Ref's type. Returns false when nothing fits.
bool Assign(void* ref, const TypeInfo& type, SceneObject& object);

// The OnClick… methods that METHODS pairs with no part and for which no button exists.
std::vector<const Method*> UnboundClicks(Component& component);

// The name of the button that a method is bound to by default: OnClickPlus gives "m_btnPlus".
std::string ButtonOf(const Method& click);

// The object's first Widget or ScrollGrid, which are what a method can be bound to, or null.
Component* WidgetOn(const SceneObject& object);

// Returns null when METHODS lists no such name. A class's own method wins over that of its base.
const Method* FindMethod(const Component& component, std::string_view name);

// The calls that the component's METHODS asks for. For a list of parts, the argument is the part's index.
std::vector<BoundCall> ListedCalls(Component& component);

// The bound call with the same widget, target and method, or null when there is none yet.
BoundCall* FindCall(const BoundCall& like);

// Binds every component of the tree to its parts, which it finds by their names. Creates the parts that are missing,
// and returns their objects, except those inside another created part.
std::vector<SceneObject*> BindParts(SceneObject& root);

// Binds the calls that METHODS lists to the widgets of the tree. A call that is bound already stays as it is.
void BindCalls(SceneObject& root);
} // namespace engine::internal
