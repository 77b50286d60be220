#include "builder/content/Checks.h"

#include "builder/content/Draft.h"
#include "engine/base/Strings.h"
#include "engine/math/Palette.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>

namespace builder {
namespace {
// The engine matches the names of members in this form.
std::string PlainMemberName(std::string_view name)
{
    std::string plain = engine::internal::LowerCase(name);
    std::erase(plain, '_');
    return plain;
}

template <class T>
bool ReadsAs(const Json& value, const engine::TypeInfo& type = *engine::TypeOf<T>())
{
    T scratch{};
    std::vector<std::string> problems;
    return engine::ReadJson(&scratch, type, value, &problems);
}

// Values of the other kinds may refer to objects and assets, so only loading the template can check them.
bool FitsPlainField(const Json& value, const engine::TypeInfo& type)
{
    using Kind = engine::TypeInfo::Kind;
    switch (type.kind) {
    case Kind::Bool: return ReadsAs<bool>(value);
    case Kind::Int32:
        // Only enumerations have names. Any other integer may hold layers, which files list by name.
        return !type.names || ReadsAs<int32_t>(value, type);
    case Kind::Float:
    case Kind::Double: return ReadsAs<double>(value);
    case Kind::String: return ReadsAs<std::string>(value);
    default: return &type != engine::TypeOf<engine::Color>() || ReadsAs<engine::Color>(value);
    }
}

void CheckMaterial(const Json& material, const std::string& place)
{
    const Json values = material.value("values", Json::object());
    for (const auto& [name, value] : values.items())
        if (value.is_string() && !engine::palette::Parse(value.get<std::string>()))
            throw ContentError(place,
                               fmt::format("{} is a colour such as \"#ffc83a\", and not {}", name, value.dump()));
}

class ComponentChecker {
public:
    // `json` is an object tree or a list of them. Other assets have neither components nor children.
    void CheckTrees(const Json& json, const std::string& place)
    {
        if (json.is_array())
            for (const Json& tree : json)
                CheckTrees(tree, place);
        if (!json.is_object())
            return;
        const std::string here = json.contains("name") ? place + " > " + json["name"].get<std::string>() : place;
        if (json.contains("components"))
            for (const Json& component : json["components"])
                AtPlace(here, [&] { CheckComponent(component, here); });
        if (json.contains("children"))
            CheckTrees(json["children"], here);
    }

    std::vector<std::string> warnings;

private:
    void CheckComponent(const Json& component, const std::string& place)
    {
        const std::string name = component.at("type");
        const engine::ClassInfo* type = engine::ClassInfo::Find(name);
        if (!type) {
            if (m_unknownClasses.insert(name).second)
                warnings.push_back(fmt::format("{}: the class {} is not registered", place, name));
            return;
        }
        for (const auto& [member, value] : component.items())
            if (member != "type" && member != "calls" && member != "disabled")
                CheckMember(*type, member, value, place);
    }

    static void CheckMember(const engine::ClassInfo& type, const std::string& member, const Json& value,
                            const std::string& place)
    {
        const auto field = std::ranges::find_if(type.fields, [&](const engine::Field& each) {
            return each.name == member || PlainMemberName(each.name) == PlainMemberName(member);
        });
        if (field == type.fields.end())
            throw ContentError(place, fmt::format("{} has no member {}", type.name, member));
        if (!FitsPlainField(value, *field->type))
            throw ContentError(place, fmt::format("{} doesn't fit {}::{}", value.dump(), type.name, member));
    }

    std::set<std::string> m_unknownClasses;
};
} // namespace

std::vector<std::string> CheckComponents(const Draft& draft)
{
    ComponentChecker checker;
    for (const auto& [key, asset] : draft.assets)
        AtPlace(asset.origin, [&] {
            checker.CheckTrees(asset.json, asset.origin);
            if (asset.json.contains("shader"))
                CheckMaterial(asset.json, asset.origin);
        });
    for (const auto& [name, trees] : draft.builtinScenes) {
        const std::string file = "scenes/" + name + ".json";
        AtPlace(file, [&] { checker.CheckTrees(trees, file); });
    }
    return std::move(checker.warnings);
}
} // namespace builder
