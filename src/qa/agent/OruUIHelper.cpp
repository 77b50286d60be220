#include "qa/agent/OruUIHelper.h"

#include "engine/system/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <set>

#include <nlohmann/json.hpp>

namespace Oru::Helpers {
namespace {
std::optional<OruUIHelper> s_uiHelper;
const bool s_resetsUIHelper = OnReset([] { s_uiHelper.reset(); }, true);

void VisitActive(const SceneObject& object, const std::function<void(const SceneObject&)>& visit)
{
    if (!object.IsActive())
        return;
    visit(object);
    for (const Transform* child : object.transform->Children())
        VisitActive(*child->object, visit);
}

void VisitAllActive(const std::function<void(const SceneObject&)>& visit)
{
    for (const SceneObject* root : World::Roots())
        VisitActive(*root, visit);
}

bool IsInRect(const ScreenFractionPoint& centre, OruUIHelper::Area area)
{
    if (area.size() < 4)
        throw std::invalid_argument("the message has no position");
    return area[0] <= centre[0] && centre[0] <= area[0] + area[2] && area[1] <= centre[1] &&
           centre[1] <= area[1] + area[3];
}

using FillRecord = void (OruUIObject::*)(const SceneObject&);

OruUIObject Traverse(const SceneObject& object, FillRecord fill)
{
    OruUIObject record;
    (record.*fill)(object);
    for (const Transform* child : object.transform->Children())
        if (child->object->IsActive())
            record.children.push_back(Traverse(*child->object, fill));
    return record;
}

OruUIHelper::Elements TraverseRoots(FillRecord fill)
{
    OruUIHelper::Elements trees;
    for (const SceneObject* root : World::Roots())
        if (root->IsActive())
            trees.push_back(Traverse(*root, fill));
    return trees;
}

OruUIHelper::Elements FindElements(const std::function<bool(const SceneObject&)>& matches,
                                   std::optional<OruUIHelper::Area> area)
{
    OruUIHelper::Elements found;
    VisitAllActive([&](const SceneObject& object) {
        if (!OruUIHelper::IsCanvas(object) || !matches(object))
            return;
        OruUIObject record;
        record.SetObject(object);
        if (!area || IsInRect(record.position, *area))
            found.push_back(std::move(record));
    });
    return found;
}

// Finds the elements that have a component T of which `nameOf` answers the wanted text.
template <class T, class NameOf>
OruUIHelper::Elements FindElementsBy(std::string_view wanted, NameOf nameOf, std::optional<OruUIHelper::Area> area)
{
    if (wanted.empty())
        return {};
    const auto matches = [&](const SceneObject& object) {
        const T* component = object.Get<T>();
        return component && nameOf(*component) == wanted;
    };
    return FindElements(matches, area);
}

// --- Components by their class ---

struct ComponentKind {
    const ClassInfo* type = nullptr;
    std::string member;

    // When set, only a component whose member has this text matches.
    std::optional<std::string> expected;
};

void AddKind(std::vector<ComponentKind>& kinds, ComponentKind kind)
{
    if (!kind.type)
        return;
    if (std::ranges::count(kinds, kind.type, &ComponentKind::type) > 0)
        throw std::invalid_argument(fmt::format("{} is named twice", kind.type->name));
    kinds.push_back(std::move(kind));
}

// Is empty for an unknown member and for a reference to nothing.
std::optional<std::string> MemberText(const Component& component, std::string_view member)
{
    const std::vector<Field>& fields = ClassInfo::Of(component).fields;
    const auto field = std::ranges::find(fields, member, &Field::name);
    if (field == fields.end())
        return std::nullopt;
    const Json value =
        WriteJson(static_cast<const char*>(dynamic_cast<const void*>(&component)) + field->offset, *field->type);
    if (value.is_null())
        return std::nullopt;
    if (value.is_boolean())
        return value.get<bool>() ? "True" : "False";
    return value.is_string() ? value.get<std::string>() : value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

const Component* ComponentOfExactly(const SceneObject& object, const ClassInfo* type)
{
    for (const Component* component : object.Components())
        if (&ClassInfo::Of(*component) == type)
            return component;
    return nullptr;
}

OruUIHelper::CustomObjects FindCustomObjects(const std::vector<ComponentKind>& kinds, OruUIHelper::Area area)
{
    OruUIHelper::CustomObjects found;
    if (area.size() != 4)
        return found;
    VisitAllActive([&](const SceneObject& object) {
        OruCustomUIObject record;
        std::vector<const Component*> matched;
        for (const ComponentKind& kind : kinds) {
            const Component* component = ComponentOfExactly(object, kind.type);
            const std::optional<std::string> value = component ? MemberText(*component, kind.member) : std::nullopt;
            if (!component || (kind.expected && value != kind.expected))
                continue;
            matched.push_back(component);
            if (value)
                record.properties.push_back({std::string(kind.type->name), kind.member, *value});
        }
        if (matched.empty())
            return;
        record.SetObject(object, matched);
        if (IsInRect(record.position, area))
            found.push_back(std::move(record));
    });
    return found;
}

std::string_view ShortTypeName(const TypeInfo& type)
{
    // In the order of TypeInfo::Kind.
    constexpr std::string_view KindNames[] = {"Boolean", "Int32",  "Int64",  "Single", "Double",   "String",
                                              "List",    "Record", "Object", "Object", "Nullable", "String"};
    return KindNames[static_cast<size_t>(type.kind)];
}
} // namespace

OruUIHelper::OruUIHelper()
    : m_physicalWidth(Application::Machine().width), m_physicalHeight(Application::Machine().height)
{}

OruUIHelper& OruUIHelper::GetInstance()
{
    return s_uiHelper ? *s_uiHelper : s_uiHelper.emplace();
}

bool OruUIHelper::UsesPhysicalSize() const
{
    return Application::Machine().width == m_physicalWidth || Application::Machine().height == m_physicalHeight;
}

int32_t OruUIHelper::ScreenWidth() const
{
    return UsesPhysicalSize() ? m_physicalWidth : Application::Machine().width;
}

int32_t OruUIHelper::ScreenHeight() const
{
    return UsesPhysicalSize() ? m_physicalHeight : Application::Machine().height;
}

void OruUIHelper::SetDevicePhysicalWidth(int32_t width)
{
    if (width > 0)
        m_physicalWidth = width;
}

void OruUIHelper::SetDevicePhysicalHeight(int32_t height)
{
    if (height > 0)
        m_physicalHeight = height;
}

std::string OruUIHelper::GetScene()
{
    return World::ActiveScene();
}

std::vector<std::string> OruUIHelper::GetSceneList()
{
    return World::BuildScenes();
}

OruUIHelper::Elements OruUIHelper::GetUIHierachy()
{
    return TraverseRoots(&OruUIObject::SetObject);
}

OruUIHelper::Elements OruUIHelper::GetUIHierachyAllComponents()
{
    return TraverseRoots(&OruUIObject::SetObjectAllComponents);
}

bool OruUIHelper::IsCanvas(const SceneObject& object)
{
    return object.Get<Text>() || object.Get<Button>() || object.Get<Image>() || object.Get<RawImage>();
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListByText(std::string_view text, Area area)
{
    return FindElementsBy<Text>(text, [](const Text& label) { return label.text; }, area);
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListBySprite(std::string_view sprite, Area area)
{
    return FindElementsBy<Image>(
        sprite, [](const Image& image) { return image.sprite ? image.sprite->name : ""; }, area);
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListByTexture(std::string_view texture, Area area)
{
    return FindElementsBy<RawImage>(
        texture, [](const RawImage& image) { return image.texture ? image.texture->name : ""; }, area);
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListByName(std::string_view name, Area area)
{
    return FindElementsBy<Transform>(name, [](const Transform& transform) { return transform.object->name; }, area);
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListByPosition(Area area)
{
    return FindElements([](const SceneObject&) { return true; }, area);
}

OruUIHelper::Elements OruUIHelper::GetSceneObjectListByMarker(std::string_view marker)
{
    return FindElementsBy<OruMarker>(marker, [](const OruMarker& each) { return each.Marker; }, std::nullopt);
}

std::vector<std::string> OruUIHelper::GetAllComponentTypes()
{
    std::set<std::string_view> names;
    VisitAllActive([&](const SceneObject& object) {
        for (const Component* component : object.Components())
            if (ClassInfo::Find(ClassInfo::Of(*component).name))
                names.insert(ClassInfo::Of(*component).name);
    });
    return {names.begin(), names.end()};
}

Json OruUIHelper::GetComponentInfo(const ClassInfo& type)
{
    Json properties = Json::array();
    for (const Field& field : type.fields)
        properties.push_back({{"name", field.name}, {"type", ShortTypeName(*field.type)}});

    // A listed method doesn't say what it takes.
    Json methods = Json::array();
    for (const Method& method : type.methods)
        methods.push_back({{"name", method.name}, {"parameters", Json::array()}});
    return {{"properties", properties}, {"methods", methods}};
}

OruUIHelper::CustomObjects OruUIHelper::GetCustomObjectListByPosition(const ComponentEntries& entries, Area area)
{
    std::vector<ComponentKind> kinds;
    for (const std::vector<std::string>& entry : entries)
        if (!entry.empty())
            AddKind(kinds, {ClassInfo::Find(entry[0]), entry.size() > 1 ? entry[1] : ""});
    return FindCustomObjects(kinds, area);
}

OruUIHelper::CustomObjects OruUIHelper::GetCustomObjectListByMarker(const ComponentEntries& entries,
                                                                    std::string_view marker, Area area)
{
    CustomObjects found = GetCustomObjectListByPosition(entries, area);
    std::erase_if(found, [&](const OruCustomUIObject& record) { return marker.empty() || record.marker != marker; });
    return found;
}

OruUIHelper::CustomObjects OruUIHelper::GetCustomObjectListByName(const ComponentEntries& entries,
                                                                  std::string_view name, Area area)
{
    CustomObjects found = GetCustomObjectListByPosition(entries, area);
    std::erase_if(found, [&](const OruCustomUIObject& record) { return name.empty() || record.name != name; });
    return found;
}

OruUIHelper::CustomObjects OruUIHelper::GetCustomObjectListByValue(const ComponentEntries& entries, Area area)
{
    std::vector<ComponentKind> kinds;
    for (const std::vector<std::string>& entry : entries)
        if (entry.size() == 3)
            AddKind(kinds, {ClassInfo::Find(entry[0]), entry[1], entry[2]});
    return FindCustomObjects(kinds, area);
}
} // namespace Oru::Helpers
