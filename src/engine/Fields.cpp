#include "engine/Fields.h"

#include "engine/Component.h"
#include "engine/FieldsJson.h"
#include "engine/Internal.h"

#include <charconv>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>

#include <cxxabi.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {
using InfoFunction = const ClassInfo& (*)();

// Filled while the program starts, before any class may be asked for its list: so only functions are kept.
struct Registry {
    std::vector<std::pair<std::string_view, InfoFunction>> classes;   // in the order of registering
    std::unordered_map<std::string, InfoFunction> byName, byTemplate; // byTemplate: in lower case
    std::unordered_map<std::type_index, InfoFunction> byType;
};

Registry& Registered()
{
    static Registry& registry = *new Registry; // outlives every static object
    return registry;
}

const ClassInfo* Find(const std::unordered_map<std::string, InfoFunction>& classes, const std::string& name)
{
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : &found->second();
}

using TypesSeen = std::vector<const TypeInfo*>;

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

std::vector<const ClassInfo*> ClassInfo::All()
{
    std::vector<const ClassInfo*> all;
    for (const auto& [name, info] : Registered().classes)
        all.push_back(&info());
    return all;
}

const ClassInfo& Component::classInfo()
{
    static const ClassInfo info = Lists::Make<Component>("Component", {});
    return info;
}

std::vector<Field> Lists::Join(std::span<const Field> base, uint32_t offset, std::span<const Field> own)
{
    std::vector<Field> all(base.begin(), base.end());
    for (Field& field : all)
        field.offset += offset;
    all.insert(all.end(), own.begin(), own.end());
    return all;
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
    registry.byName.emplace(name, info);
    for (std::string_view each : templates)
        registry.byTemplate.emplace(internal::LowerCase(each), info);
    return true;
}

void Lists::Remember(const std::type_info& type, InfoFunction info)
{
    Registered().byType.emplace(type, info);
}

std::string_view Lists::ReadableName(const std::type_info& type)
{
    static std::mutex& mutex = *new std::mutex;
    static std::unordered_map<std::type_index, std::string>& names =
        *new std::unordered_map<std::type_index, std::string>;
    const std::scoped_lock lock(mutex);
    std::string& name = names[type];
    if (name.empty()) {
        const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                          std::free);
        name = text ? text.get() : type.name();
        if (name.starts_with("engine::"))
            name.erase(0, 8);
    }
    return name;
}

double Lists::NumberIn(std::string_view text)
{
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return std::isfinite(number) ? number : 0;
}

std::string internal::LowerCase(std::string_view text)
{
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z')
            c += 'a' - 'A';
    return lower;
}

std::string_view internal::LastPart(std::string_view path)
{
    return path.substr(path.rfind('/') + 1);
} // npos + 1 is 0

void internal::MapReferences(Component& component, const std::function<Object*(Object*)>& visit)
{
    char* start = static_cast<char*>(dynamic_cast<void*>(&component));
    for (const Field& field : ClassInfo::Of(component).references)
        MapValue(start + field.offset, *field.type, visit);
}

namespace {
bool IsScalar(const TypeInfo& type)
{
    return type.kind <= TypeInfo::Kind::Double;
}

// "" when equal, else the way down to what parts them and both values: ".points[3].x: 1.0 != 2.0".
std::string Parting(const void* a, const void* b, const TypeInfo& type)
{
    const auto both = [](const Json& left, const Json& right) { return ": " + left.dump() + " != " + right.dump(); };
    switch (type.kind) {
    case TypeInfo::Kind::Struct:
        for (const Field& field : type.fields()) {
            const std::string parting = Parting(static_cast<const char*>(a) + field.offset,
                                                static_cast<const char*>(b) + field.offset, *field.type);
            if (!parting.empty())
                return fmt::format(".{}{}", field.name, parting);
        }
        return {};
    case TypeInfo::Kind::List:
    case TypeInfo::Kind::Optional: {
        const size_t counts[] = {type.count(a), type.count(b)};
        const TypeInfo& element = *type.element();
        const auto at = [&](const void* list, size_t i) { return type.at(const_cast<void*>(list), i); };
        for (size_t i = 0; i < std::min(counts[0], counts[1]); ++i) {
            const std::string parting = Parting(at(a, i), at(b, i), element);
            if (parting.empty())
                continue;
            return type.kind == TypeInfo::Kind::List ? fmt::format("[{}]{}", i, parting) : parting;
        }
        if (counts[0] == counts[1])
            return {};
        if (type.kind == TypeInfo::Kind::List)
            return fmt::format(": {} != {} entries", counts[0], counts[1]);
        return both(WriteJson(a, type), WriteJson(b, type));
    }
    case TypeInfo::Kind::Ref:
    case TypeInfo::Kind::Child:
        if (type.target(a) == type.target(b))
            return {};
        break;
    default:
        if (IsScalar(type) && std::memcmp(a, b, type.size) == 0)
            return {};
        if (IsScalar(type))
            return both(WriteJson(a, type), WriteJson(b, type));
        break;
    }
    const Json left = WriteJson(a, type), right = WriteJson(b, type);
    return left == right ? std::string() : both(left, right);
}
} // namespace

std::string Difference(const void* a, const void* b, const TypeInfo& type)
{
    const std::string parting = Parting(a, b, type);
    return parting.starts_with('.') ? parting.substr(1) : parting;
}
} // namespace engine
