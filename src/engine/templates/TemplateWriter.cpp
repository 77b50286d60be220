// Turns a tree of objects into the JSON of a template.
#include "engine/base/FieldsJson.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneInternal.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateParts.h"
#include "engine/ui/RectTransform.h"

#include <nlohmann/json.hpp>

namespace engine {
using internal::BoundCall;

namespace {
// Writes one tree of objects. A component's members are compared with those of a new component of its class, and left
// out where they are equal.
class TemplateWriter : internal::JsonWriter {
public:
    explicit TemplateWriter(const SceneObject& root)
        : m_root(const_cast<SceneObject&>(root)), m_scratch(internal::CreateTemplate(""))
    {}

    ~TemplateWriter() override { DestroyNow(m_scratch); }

    Json Write() { return WriteObject(m_root); }

private:
    Json WriteObject(SceneObject& object)
    {
        Json json{{"name", object.name}};
        const Transform& transform = *object.transform;
        if (object.layer)
            json["layer"] =
                LayerName(object.layer).empty() ? Json(object.layer) : Json(std::string(LayerName(object.layer)));
        if (object.tag != "Untagged")
            json["tag"] = object.tag;
        if (!object.IsActive())
            json["active"] = false;
        const bool isPlacedByRect = object.Get<RectTransform>() != nullptr;
        const auto put = [&](const char* name, Vec3 value, Vec3 otherwise) {
            if (!(value == otherwise))
                json[name] = JsonWriter::Write(&value, *TypeOf<Vec3>());
        };
        if (!isPlacedByRect)
            put("position", transform.LocalPosition(), {});
        put("rotation", transform.LocalRotation().Euler(), {});
        put("scale", transform.LocalScale(), {1, 1, 1});
        for (Component* component : object.Components()) {
            const ClassInfo& type = ClassInfo::Of(*component);
            if (ClassInfo::Find(type.name) == &type)
                json["components"].push_back(WriteComponent(*component, type));
            else
                Log::Warning("{}: files can't name the class {}", object.name, type.name);
        }
        for (const Transform* child : transform.Children())
            json["children"].push_back(WriteObject(*child->object));
        return json;
    }

    Json WriteComponent(Component& component, const ClassInfo& type)
    {
        Json json{{"type", std::string(type.name)}};
        if (!component.IsEnabled())
            json["disabled"] = true;
        Component& unchanged = UnchangedComponent(type);
        for (const Field& field : type.fields) {
            const void* value = static_cast<char*>(internal::StartOf(component)) + field.offset;
            if (internal::HoldsParts(field) && IsFoundByName(component, field, value))
                continue;
            Json written = JsonWriter::Write(value, *field.type);
            if (written !=
                JsonWriter::Write(static_cast<char*>(internal::StartOf(unchanged)) + field.offset, *field.type))
                json[std::string(field.name)] = std::move(written);
        }
        WriteCalls(component, json);
        return json;
    }

    // A new component of the class, which is created once and kept for comparison.
    Component& UnchangedComponent(const ClassInfo& type)
    {
        Component*& component = m_unchanged[&type];
        if (!component)
            component = internal::CreateTemplate("", m_scratch->transform)->Add(type);
        return *component;
    }

    // Tells whether reading the file would bind the field to the same parts by their names.
    static bool IsFoundByName(const Component& component, const Field& field, const void* value)
    {
        const auto isFound = [&](const TypeInfo& type, const void* child, const std::string& name) {
            alignas(Ref<Object>) std::byte found[sizeof(Ref<Object>)]{};
            SceneObject* object = internal::FindPart(*component.object, name, field.name);
            return object && internal::Assign(found, type, *object) && type.target(found) == type.target(child);
        };
        if (field.type->kind == TypeInfo::Kind::Child)
            return isFound(*field.type, value, std::string(field.name));
        const size_t count = field.type->count(value);
        for (size_t i = 0; i < count; ++i)
            if (!isFound(*field.type->element(), field.type->at(const_cast<void*>(value), i),
                         internal::NameInList(field, i)))
                return false;
        return !internal::FindPart(*component.object, internal::NameInList(field, count), field.name);
    }

    // Writes the calls to the component's methods that METHODS doesn't bind anyway.
    void WriteCalls(Component& target, Json& json)
    {
        const std::vector<BoundCall> listed = internal::ListedCalls(target);
        const auto isListed = [&](const BoundCall& call) {
            return std::ranges::any_of(listed, [&](const BoundCall& each) {
                return each.widget == call.widget && each.method->name == call.method->name &&
                       each.argument == call.argument;
            });
        };
        internal::EachComponentBelow(m_root, [&](Component& widget) {
            for (const BoundCall& call : internal::BoundCalls(*widget.object)) {
                if (call.widget != &widget || call.target != &target || isListed(call))
                    continue;
                Json entry{{"of", internal::PlaceInTree(widget, &m_root)}, {"call", std::string(call.method->name)}};
                if (call.argument)
                    entry["argument"] = WriteArgument(*call.argument);
                json["calls"].push_back(std::move(entry));
            }
        });
    }

    Json WriteArgument(const Value& argument) const
    {
        return std::visit(
            [&](const auto& value) -> Json {
                using T = std::decay_t<decltype(value)>;
                if constexpr (std::is_same_v<T, std::monostate>)
                    return nullptr;
                else if constexpr (std::is_same_v<T, Object*>)
                    return value ? WriteReference(*value) : Json();
                else
                    return value;
            },
            argument);
    }

    // Is true for a record of at most four numbers, such as a Vec3, which is written as an array.
    static bool IsShort(const TypeInfo& type)
    {
        if (type.kind != TypeInfo::Kind::Struct)
            return type.kind <= TypeInfo::Kind::Double && !type.names;
        return type.fields().size() <= 4 &&
               std::ranges::all_of(type.fields(), [](const Field& field) { return IsShort(*field.type); });
    }

    Json WriteRecord(const void* record, const TypeInfo& type) const override
    {
        // A colour becomes "#rrggbbaa", unless that would lose precision.
        if (&type == TypeOf<Color>()) {
            const Color& color = *static_cast<const Color*>(record);
            const auto byte = [](float part) {
                return static_cast<int32_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
            };
            const std::string text =
                fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
            const std::optional<Color> same = ParseColor(text);
            if (same && Difference(*same, color).empty())
                return text;
        }

        // A record that only holds a list is written as that list.
        const std::span<const Field> fields = type.fields();
        if (fields.size() == 1 && fields[0].type->kind == TypeInfo::Kind::List)
            return JsonWriter::Write(static_cast<const char*>(record) + fields[0].offset, *fields[0].type);
        if (!IsShort(type))
            return JsonWriter::WriteRecord(record, type);
        Json list = Json::array();
        for (const Field& field : fields)
            list.push_back(JsonWriter::Write(static_cast<const char*>(record) + field.offset, *field.type));
        return list;
    }

    Json WriteReference(const Object& target) const override
    {
        const std::string place = internal::PlaceInTree(target, &m_root);
        if (!place.empty())
            return place;
        Json path = JsonWriter::WriteReference(target);
        if (path.get_ref<const std::string&>().starts_with('@'))
            return path;
        Log::Warning("{}: a reference to {} leads out of the template", m_root.name,
                     path.get_ref<const std::string&>());
        return nullptr;
    }

    SceneObject& m_root;

    // Holds the objects of the components in `m_unchanged`. It is destroyed with the writer.
    SceneObject* m_scratch;

    std::unordered_map<const ClassInfo*, Component*> m_unchanged;
};
} // namespace

// --- Only tests call these ---

Json Template::Write(const SceneObject& object)
{
    return TemplateWriter(object).Write();
}
} // namespace engine
