// Finds the classes of components by name, by template and by C++ type.
#include "engine/base/Assert.h"
#include "engine/base/Fields.h"
#include "engine/base/Strings.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneInternal.h"

#include <algorithm>
#include <typeindex>
#include <unordered_map>

namespace engine {
namespace {
using InfoFunction = const ClassInfo& (*)();

// The registry is filled while the program's statics are being initialised. A ClassInfo may depend on statics that come
// later, so only the functions that return one are kept, and called on the first look-up.
struct Registry {
    // The classes by name, in the order of registration.
    std::vector<std::pair<std::string_view, InfoFunction>> classes;

    std::unordered_map<std::string, InfoFunction> byName;

    // The keys are the names of template files, in lower case.
    std::unordered_map<std::string, InfoFunction> byTemplate;

    std::unordered_map<std::type_index, InfoFunction> byType;
};

Registry& Registered()
{
    // The registry is never freed, because statics may use it until the program ends.
    static Registry& registry = *new Registry;
    return registry;
}

const ClassInfo* Find(const std::unordered_map<std::string, InfoFunction>& classes, const std::string& name)
{
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : &found->second();
}

using TypesSeen = std::vector<const TypeInfo*>;

// Tells whether values of the type contain a Ref or a Child. `seen` holds the records that have been looked into, since
// a record may contain a list of its own kind.
bool HoldsReferences(const TypeInfo& type, TypesSeen& seen)
{
    switch (type.kind) {
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child: return true;
    case TypeInfo::Kind::List:
    case TypeInfo::Kind::Optional: return HoldsReferences(*type.element(), seen);
    case TypeInfo::Kind::Struct:
        if (std::ranges::find(seen, &type) != seen.end())
            return false;
        seen.push_back(&type);
        return std::ranges::any_of(type.fields(),
                                   [&](const Field& field) { return HoldsReferences(*field.type, seen); });
    default: return false;
    }
}

// Replaces every reference inside the value by what `visit` returns for it.
void MapValue(void* value, const TypeInfo& type, const std::function<Object*(Object*)>& visit)
{
    switch (type.kind) {
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child:
        if (Object* target = type.target(value)) {
            Object* mapped = visit(target);
            if (mapped != target)
                type.assign(value, mapped);
        }
        break;
    case TypeInfo::Kind::List:
    case TypeInfo::Kind::Optional:
        for (size_t i = 0, count = type.count(value); i < count; ++i)
            MapValue(type.at(value, i), *type.element(), visit);
        break;
    case TypeInfo::Kind::Struct:
        for (const Field& field : type.fields())
            MapValue(static_cast<char*>(value) + field.offset, *field.type, visit);
        break;
    default: break;
    }
}
} // namespace

const ClassInfo* ClassInfo::Find(std::string_view name)
{
    return engine::Find(Registered().byName, std::string(name));
}

const ClassInfo* ClassInfo::FindForTemplate(std::string_view name)
{
    return engine::Find(Registered().byTemplate, internal::LowerCase(name));
}

const ClassInfo& ClassInfo::Of(const Component& component)
{
    if (component.m_type)
        return *component.m_type;
    const auto found = Registered().byType.find(typeid(component));
    return found == Registered().byType.end() ? ClassOf<Component>() : found->second();
}

const ClassInfo& Component::classInfo()
{
    static const ClassInfo info = Lists::Make<Component>("Component", {});
    return info;
}

ClassInfo Lists::Make(std::string_view name, std::span<const Field> fields, void (*addMethods)(std::vector<Method>&),
                      Component* (*create)(), int32_t stepOrder)
{
    ClassInfo info{name, {fields.begin(), fields.end()}, {}, create, stepOrder, {}, {}};
    addMethods(info.methods);
    for (const Field& field : fields) {
        TypesSeen seen;
        if (HoldsReferences(*field.type, seen))
            info.references.push_back(field);
    }
    return info;
}

bool Lists::Register(InfoFunction info, std::string_view name, std::initializer_list<std::string_view> templates)
{
    Registry& registry = Registered();
    registry.classes.emplace_back(name, info);
    const bool isNew = registry.byName.emplace(name, info).second;
    ASSERT(isNew, "another class of this name is registered: files could name only one of them");
    for (std::string_view each : templates)
        registry.byTemplate.emplace(internal::LowerCase(each), info);
    return true;
}

void Lists::Remember(const std::type_info& type, InfoFunction info)
{
    Registered().byType.emplace(type, info);
}

void internal::MapReferences(Component& component, const std::function<Object*(Object*)>& visit)
{
    char* start = static_cast<char*>(dynamic_cast<void*>(&component));
    for (const Field& field : ClassInfo::Of(component).references)
        MapValue(start + field.offset, *field.type, visit);
}

// --- Only tests call these ---

std::vector<const ClassInfo*> ClassInfo::All()
{
    std::vector<const ClassInfo*> all;
    for (const auto& [name, info] : Registered().classes)
        all.push_back(&info());
    return all;
}
} // namespace engine
