#include "engine/templates/TemplateParts.h"

#include "engine/scene/SceneInternal.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Widget.h"

namespace engine {
using internal::BoundCall;
using internal::Part;

namespace {
bool IsPartList(const TypeInfo& type)
{
    return type.kind == TypeInfo::Kind::List && type.element()->kind == TypeInfo::Kind::Child;
}

bool HasParts(const ClassInfo& type)
{
    return std::ranges::any_of(type.references, internal::HoldsParts);
}

constexpr std::string_view Click = "OnClick";

// Is true for a method that METHODS pairs with no part, but whose name says which button it belongs to: OnClickPlus is
// bound to m_btnPlus.
bool IsBoundByName(const Method& method)
{
    return method.part.empty() && method.name.starts_with(Click);
}

// Tells whether a component of the object has a part called `field`, in FIELDS or as the button of a method.
bool ListsPart(const SceneObject& object, std::string_view field)
{
    return std::ranges::any_of(object.Components(), [&](const Component* component) {
        const ClassInfo& type = ClassInfo::Of(*component);
        return std::ranges::any_of(
                   type.references,
                   [&](const Field& each) { return each.name == field && internal::HoldsParts(each); }) ||
               std::ranges::any_of(type.methods, [&](const Method& each) {
                   return IsBoundByName(each) && internal::ButtonOf(each) == field;
               });
    });
}

// Binds one component to its parts, and creates those that are missing.
class PartBinder {
public:
    // The parts that had to be created are added to `made`, except those inside another created part.
    PartBinder(Component& component, std::vector<SceneObject*>& made)
        : m_component(component), m_type(ClassInfo::Of(component)), m_made(made)
    {}

    void Bind()
    {
        for (const Field& field : m_type.references) {
            void* value = static_cast<char*>(internal::StartOf(m_component)) + field.offset;
            if (field.type->kind == TypeInfo::Kind::Child)
                BindOne(value, *field.type, field, field.name);
            else if (IsPartList(*field.type))
                BindList(value, field);
        }
    }

private:
    // A list gets as many entries as the template has parts for it, or else as many as it was made with, at least one.
    void BindList(void* list, const Field& field)
    {
        const TypeInfo& type = *field.type;
        size_t found = 0;
        while (internal::FindPart(*m_component.object, internal::NameInList(field, found), field.name))
            ++found;
        const size_t count = type.count(list);
        const bool isBound = count > 0 && type.element()->target(type.at(list, 0));
        if (!isBound || found > count)
            type.resize(list, found ? found : std::max<size_t>(count, 1));
        for (size_t i = 0; i < type.count(list); ++i)
            BindOne(type.at(list, i), *type.element(), field, internal::NameInList(field, i));
    }

    void BindOne(void* child, const TypeInfo& type, const Field& field, std::string_view name)
    {
        // The file may refer to the part itself, or the part was bound in the template that `like` names.
        if (type.target(child))
            return;
        const ClassInfo* part = type.part ? &type.part() : nullptr;
        SceneObject* object = internal::FindPart(*m_component.object, name, field.name);
        if (object && internal::Assign(child, type, *object))
            return;
        if (part && (!part->create || IsInsideItself(*part)))
            return;
        if (!object) {
            Transform* parent = ParentOf(field);
            const bool isInside = IsMade(parent);
            object = internal::CreateTemplate(std::string(name), parent);
            if (!isInside)
                m_made.push_back(object);
        }
        if (part && part != &ClassOf<Transform>())
            object->Add(*part);
        internal::Assign(child, type, *object);
    }

    bool IsMade(const Transform* at) const
    {
        for (; at; at = at->Parent())
            if (std::ranges::find(m_made, at->object) != m_made.end())
                return true;
        return false;
    }

    // A class that contains itself as a part would create parts without end. Classes without parts can't.
    bool IsInsideItself(const ClassInfo& part) const
    {
        if (!HasParts(part))
            return false;
        for (const Transform* at = m_component.transform; at; at = at->Parent())
            for (const Component* above : at->object->Components())
                if (&ClassInfo::Of(*above) == &part)
                    return true;
        return false;
    }

    // Finds the object in which a missing part is created. In FIELDS, the number of a part is its depth: the part lies
    // inside the nearest part before it whose depth is lower.
    Transform* ParentOf(const Field& field) const
    {
        const std::vector<Field>& fields = m_type.references;
        const auto self = std::ranges::find(fields, field.offset, &Field::offset);
        for (auto before = self; before != fields.begin();) {
            --before;
            if (before->number >= field.number || before->type->kind != TypeInfo::Kind::Child)
                continue;
            const Object* target =
                before->type->target(static_cast<char*>(internal::StartOf(m_component)) + before->offset);
            if (auto* group = dynamic_cast<const Component*>(target))
                return group->transform;
            if (auto* group = dynamic_cast<const SceneObject*>(target))
                return group->transform;
        }
        return m_component.transform;
    }

    Component& m_component;
    const ClassInfo& m_type;
    std::vector<SceneObject*>& m_made;
};

bool HasEvent(const Component& component)
{
    return dynamic_cast<const Widget*>(&component) || dynamic_cast<const ScrollGrid*>(&component);
}

// Returns the component whose event a method is bound to when METHODS pairs it with `part`: the part itself if it has
// an event, or else the widget on its object.
Component* WidgetOf(const Object* part)
{
    auto* component = dynamic_cast<const Component*>(part);
    const auto* object = component ? component->object : dynamic_cast<const SceneObject*>(part);
    Component* widget = !object || (component && HasEvent(*component)) ? nullptr : internal::WidgetOn(*object);
    return widget ? widget : const_cast<Component*>(component);
}
} // namespace

// --- Parts ---

bool internal::HoldsParts(const Field& field)
{
    return field.type->kind == TypeInfo::Kind::Child || IsPartList(*field.type);
}

std::string internal::NameInList(const Field& field, size_t index)
{
    return std::string(field.name) + std::to_string(index);
}

SceneObject* internal::FindPart(const SceneObject& above, std::string_view name, std::string_view field)
{
    for (const Transform* child : above.transform->Children()) {
        if (child->object->name == name)
            return child->object;
        if (ListsPart(*child->object, field))
            continue;
        if (SceneObject* found = FindPart(*child->object, name, field))
            return found;
    }
    return nullptr;
}

bool internal::Assign(void* ref, const TypeInfo& type, SceneObject& object)
{
    return type.assign(ref, &object) ||
           std::ranges::any_of(object.Components(),
                               [&](Component* component) { return type.assign(ref, component); }) ||
           type.assign(ref, object.transform);
}

std::vector<Part> internal::PartsOf(Component& component)
{
    std::vector<Part> parts;
    const auto add = [&](const TypeInfo& type, const void* child, std::string_view field) {
        Object* target = type.target(child);
        auto* part = dynamic_cast<Component*>(target);
        if (target)
            parts.push_back({part ? part->object : dynamic_cast<SceneObject*>(target), field});
    };
    for (const Field& field : ClassInfo::Of(component).references) {
        void* value = static_cast<char*>(StartOf(component)) + field.offset;
        if (field.type->kind == TypeInfo::Kind::Child)
            add(*field.type, value, field.name);
        else if (IsPartList(*field.type))
            for (size_t i = 0; i < field.type->count(value); ++i)
                add(*field.type->element(), field.type->at(value, i), field.name);
    }
    return parts;
}

// --- Bound calls ---

std::string internal::ButtonOf(const Method& click)
{
    return "m_btn" + std::string(click.name.substr(Click.size()));
}

std::vector<const Method*> internal::UnboundClicks(Component& component)
{
    const std::vector<Method>& methods = ClassInfo::Of(component).methods;
    std::vector<const Method*> unbound;
    for (const Method& method : methods) {
        const bool isBound = std::ranges::any_of(
            methods, [&](const Method& each) { return each.name == method.name && !each.part.empty(); });
        const bool isKnown = std::ranges::find(unbound, method.name, &Method::name) != unbound.end();
        if (!method.name.starts_with(Click) || isBound || isKnown)
            continue;
        const std::string button = ButtonOf(method);
        if (!FindPart(*component.object, button, button))
            unbound.push_back(&method);
    }
    return unbound;
}

Component* internal::WidgetOn(const SceneObject& object)
{
    const auto found = std::ranges::find_if(object.Components(), [](const Component* each) { return HasEvent(*each); });
    return found == object.Components().end() ? nullptr : *found;
}

const Method* internal::FindMethod(const Component& component, std::string_view name)
{
    const std::vector<Method>& methods = ClassInfo::Of(component).methods;
    const auto found =
        std::find_if(methods.rbegin(), methods.rend(), [&](const Method& each) { return each.name == name; });
    return found == methods.rend() ? nullptr : &*found;
}

std::vector<BoundCall> internal::ListedCalls(Component& component)
{
    std::vector<BoundCall> calls;
    const auto add = [&](const Object* part, const Method& method, std::optional<Value> argument) {
        if (Component* widget = WidgetOf(part))
            calls.push_back({widget, &component, &method, std::move(argument)});
    };
    const ClassInfo& type = ClassInfo::Of(component);
    for (const Method& method : type.methods) {
        if (IsBoundByName(method)) {
            const std::string button = ButtonOf(method);
            add(FindPart(*component.object, button, button), method, {});
        }
        const auto field = std::ranges::find(type.references, method.part, &Field::name);
        if (field == type.references.end())
            continue;
        void* value = static_cast<char*>(StartOf(component)) + field->offset;
        if (field->type->kind != TypeInfo::Kind::List)
            add(field->type->target(value), method, {});
        else
            for (size_t i = 0; i < field->type->count(value); ++i)
                add(field->type->element()->target(field->type->at(value, i)), method, static_cast<int32_t>(i));
    }
    return calls;
}

BoundCall* internal::FindCall(const BoundCall& like)
{
    std::vector<BoundCall>& calls = BoundCalls(*like.widget->object);
    const auto found = std::ranges::find_if(calls, [&](const BoundCall& call) {
        return call.widget == like.widget && call.target == like.target && call.method->name == like.method->name;
    });
    return found == calls.end() ? nullptr : &*found;
}

std::vector<SceneObject*> internal::BindParts(SceneObject& root)
{
    std::vector<SceneObject*> made;
    EachComponentBelow(root, [&](Component& component) { PartBinder(component, made).Bind(); });
    return made;
}

void internal::BindCalls(SceneObject& root)
{
    EachComponentBelow(root, [](Component& component) {
        for (BoundCall& call : ListedCalls(component))
            if (!FindCall(call))
                BoundCalls(*call.widget->object).push_back(std::move(call));
    });
}
} // namespace engine
