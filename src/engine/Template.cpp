#include "engine/Template.h"
#include "engine/FieldsJson.h"
#include "engine/Files.h"
#include "engine/Internal.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/PlainTemplate.h"
#include "engine/Texture.h"
#include "engine/Transform.h"
#include "engine/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Widget.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {
using internal::BoundCall;
using internal::Part;
using internal::Quoted;

constexpr int32_t DeepestTree = 200;
constexpr size_t MostObjects = 30'000;              // of one template: `like` inside `like` could grow without end

std::string_view LastPart(std::string_view path)
{
    path.remove_prefix(path.rfind('/') + 1);        // npos + 1 is 0
    return path;
}
size_t CountBelow(const SceneObject& object)
{
    size_t count = 1;
    for (const Transform* child : object.transform->Children()) count += CountBelow(*child->object);
    return count;
}
template <class Visit> void EachComponentBelow(SceneObject& object, const Visit& visit)
{
    for (size_t i = 0; i < object.Components().size(); ++i) visit(*object.Components()[i]);
    for (size_t i = 0; i < object.transform->Children().size(); ++i) EachComponentBelow(*object.transform->Children()[i]->object, visit);
}
void* StartOf(Component& component) { return dynamic_cast<void*>(&component); }

// --- Parts ---

bool IsPartList(const TypeInfo& type) { return type.kind == TypeInfo::Kind::List && type.element()->kind == TypeInfo::Kind::Child; }
bool HoldsParts(const Field& field) { return field.type->kind == TypeInfo::Kind::Child || IsPartList(*field.type); }
bool HasParts(const ClassInfo& type) { return std::ranges::any_of(type.references, HoldsParts); }
// OnClickPlus belongs to m_btnPlus, where it is tied to no other part.
constexpr std::string_view Click = "OnClick";
bool IsTiedByName(const Method& method) { return method.part.empty() && method.name.starts_with(Click); }
bool ListsPart(const SceneObject& object, std::string_view field)
{
    return std::ranges::any_of(object.Components(), [&](const Component* component) {
        const ClassInfo& type = ClassInfo::Of(*component);
        return std::ranges::any_of(type.references, [&](const Field& each) { return each.name == field && HoldsParts(each); }) ||
               std::ranges::any_of(type.methods, [&](const Method& each) { return IsTiedByName(each) && internal::ButtonOf(each) == field; });
    });
}
// The object below that bears a part's name. What stands inside another component that lists such a part is that one's.
SceneObject* FindPart(const SceneObject& above, std::string_view name, std::string_view field)
{
    for (const Transform* child : above.transform->Children()) {
        if (child->object->name == name) return child->object;
        if (ListsPart(*child->object, field)) continue;
        if (SceneObject* found = FindPart(*child->object, name, field)) return found;
    }
    return nullptr;
}
// Stores the object or its first component of the handle's type.
bool Assign(void* ref, const TypeInfo& type, SceneObject& object)
{
    return type.assign(ref, &object) || std::ranges::any_of(object.Components(), [&](Component* component) { return type.assign(ref, component); }) ||
           type.assign(ref, object.transform);
}
std::string NameInList(const Field& field, size_t index) { return std::string(field.name) + std::to_string(index); }

// Ties one component to its parts.
class PartBinder {
public:
    // `made`: gets the parts that were missing, without those inside of others.
    PartBinder(Component& component, std::vector<Part>& made) : m_component(component), m_type(ClassInfo::Of(component)), m_made(made) {}
    void Bind()
    {
        for (const Field& field : m_type.references) {
            void* value = static_cast<char*>(StartOf(m_component)) + field.offset;
            if (field.type->kind == TypeInfo::Kind::Child) BindOne(value, *field.type, field, -1);
            else if (IsPartList(*field.type)) BindList(value, field);
        }
    }

private:
    void BindList(void* list, const Field& field)
    {
        const TypeInfo& type = *field.type;
        size_t found = 0;
        while (FindPart(*m_component.object, NameInList(field, found), field.name)) ++found;
        const size_t count = type.count(list);
        const bool isBound = count > 0 && type.element()->target(type.at(list, 0));
        if (!isBound || found > count) type.resize(list, found ? found : std::max<size_t>(count, 1));
        for (size_t i = 0; i < type.count(list); ++i) BindOne(type.at(list, i), *type.element(), field, static_cast<int32_t>(i));
    }
    // `number`: in a list, else -1.
    void BindOne(void* child, const TypeInfo& type, const Field& field, int32_t number)
    {
        if (type.target(child)) return;             // a reference in the file, or tied in the template that this is like
        const ClassInfo* part = type.part ? &type.part() : nullptr;
        std::string name = number < 0 ? std::string(field.name) : NameInList(field, number);
        SceneObject* object = FindPart(*m_component.object, name, field.name);
        if (object && Assign(child, type, *object)) return;
        if (part && (!part->create || IsInsideItself(*part))) return;
        if (!object) {
            Transform* parent = ParentOf(field);
            const bool isInside = IsMade(parent);
            object = internal::CreateTemplate(std::move(name), parent);
            if (!isInside) m_made.push_back({object, field.name, number});
        }
        if (part && part != &ClassOf<Transform>()) object->Add(*part);
        Assign(child, type, *object);
    }
    bool IsMade(const Transform* at) const
    {
        for (; at; at = at->Parent()) if (std::ranges::find(m_made, at->object, &Part::object) != m_made.end()) return true;
        return false;
    }
    // A class with parts that is a part of itself would never end.
    bool IsInsideItself(const ClassInfo& part) const
    {
        if (!HasParts(part)) return false;
        for (const Transform* at = m_component.transform; at; at = at->Parent())
            for (const Component* above : at->object->Components()) if (&ClassInfo::Of(*above) == &part) return true;
        return false;
    }
    // The number of a field is a depth: it stands inside the nearest one before it that is less deep.
    Transform* ParentOf(const Field& field) const
    {
        const std::vector<Field>& fields = m_type.references;
        const auto self = std::ranges::find(fields, field.offset, &Field::offset);
        for (auto before = self; before != fields.begin();) {
            --before;
            if (before->number >= field.number || before->type->kind != TypeInfo::Kind::Child) continue;
            const Object* target = before->type->target(static_cast<char*>(StartOf(m_component)) + before->offset);
            if (auto* group = dynamic_cast<const Component*>(target)) return group->transform;
            if (auto* group = dynamic_cast<const SceneObject*>(target)) return group->transform;
        }
        return m_component.transform;
    }

    Component& m_component;
    const ClassInfo& m_type;
    std::vector<Part>& m_made;
};

// --- Bound calls ---

bool HasEvent(const Component& component) { return dynamic_cast<const Widget*>(&component) || dynamic_cast<const ScrollGrid*>(&component); }
Component* WidgetOn(const SceneObject& object)
{
    const auto found = std::ranges::find_if(object.Components(), [](const Component* each) { return HasEvent(*each); });
    return found == object.Components().end() ? nullptr : *found;
}
void BindCall(Component& widget, Component& target, const Method& method, std::optional<Value> argument)
{
    std::vector<BoundCall>& calls = internal::BoundCalls(*widget.object);
    const bool isBound = std::ranges::any_of(calls, [&](const BoundCall& call) {
        return call.widget == &widget && call.target == &target && call.method->name == method.name;
    });
    if (!isBound) calls.push_back({&widget, &target, &method, std::move(argument)});
}
const Method* FindMethod(const Component& component, std::string_view name)
{
    const std::vector<Method>& methods = ClassInfo::Of(component).methods;
    const auto found = std::find_if(methods.rbegin(), methods.rend(), [&](const Method& each) { return each.name == name; });
    return found == methods.rend() ? nullptr : &*found;
}
// The component whose event a method is bound to by a part: the part itself, else the widget on its object.
Component* WidgetOf(const Object* part)
{
    auto* component = dynamic_cast<const Component*>(part);
    const auto* object = component ? component->object : dynamic_cast<const SceneObject*>(part);
    Component* widget = !object || (component && HasEvent(*component)) ? nullptr : WidgetOn(*object);
    return widget ? widget : const_cast<Component*>(component);
}
// The calls that METHODS lists, with the position as argument for a list of parts.
template <class Visit> void EachListedCall(Component& component, const Visit& visit)
{
    const auto visitPart = [&](const Object* part, const Method& method, std::optional<Value> argument) {
        if (Component* widget = WidgetOf(part)) visit(*widget, method, std::move(argument));
    };
    const ClassInfo& type = ClassInfo::Of(component);
    for (const Method& method : type.methods) {
        if (IsTiedByName(method)) {
            const std::string button = internal::ButtonOf(method);
            visitPart(FindPart(*component.object, button, button), method, {});
        }
        const auto field = std::ranges::find(type.references, method.part, &Field::name);
        if (field == type.references.end()) continue;
        void* value = static_cast<char*>(StartOf(component)) + field->offset;
        if (field->type->kind != TypeInfo::Kind::List) visitPart(field->type->target(value), method, {});
        else for (size_t i = 0; i < field->type->count(value); ++i)
            visitPart(field->type->element()->target(field->type->at(value, i)), method, static_cast<int32_t>(i));
    }
}

// --- Reading ---

struct ObjectValues {
    std::string name, tag;
    bool active = true;
    Vec3 position, rotation, scale{1, 1, 1};
    FIELDS(ObjectValues, name, tag, active, position, rotation, scale)
};
struct CallValues {
    std::string of, call;
    FIELDS(CallValues, of, call)
};

// The tree is made first, with all its components; then their members are read, since references lead anywhere in it.
class TemplateReader : internal::JsonReader {
public:
    TemplateReader(std::string_view name, std::vector<std::string>* problems) : JsonReader(problems, name), m_name(LastPart(name)) {}
    ~TemplateReader() override { std::erase(s_unfinished, m_root); }

    SceneObject* ReadTree(const Json& json)
    {
        const ClassInfo* type = HasContent(json) ? nullptr : ClassInfo::FindForTemplate(m_name);
        m_root = type ? Template::Plain(*type, m_name) : MakeObject(json, nullptr);
        s_unfinished.push_back(m_root);
        internal::AnnounceAsset(*m_root);
        ReadObject(json, *m_root, type ? Base::Plain : BaseOf(json));
        for (const Given& given : m_given) ReadMembers(given);
        internal::BindParts(*m_root, false);
        for (const Given& given : m_given) ReadCalls(given);
        for (const Given& given : m_given) Correct(given);
        return m_root;
    }

private:
    // What an object starts from, and so whether its children are looked for before they are made.
    enum class Base { Nothing, Copy, Plain };
    struct Given {
        Component* component;
        const Json* members;
        std::string place;                          // in the tree, for messages
    };

    static bool HasContent(const Json& json)
    {
        return json.is_object() && (json.contains("components") || json.contains("children") || json.contains("like"));
    }
    static Base BaseOf(const Json& json)
    {
        const auto like = json.is_object() ? json.find("like") : json.end();
        if (like == json.end() || !like->is_string()) return Base::Nothing;
        return like->get_ref<const std::string&>().starts_with('@') ? Base::Copy : Base::Plain;
    }

    SceneObject* MakeObject(const Json& json, Transform* parent)
    {
        SceneObject* object = BaseOf(json) == Base::Nothing ? nullptr : MakeLike(json["like"].get_ref<const std::string&>(), parent);
        if (!object) object = internal::CreateTemplate("Object", parent);
        if (!parent) object->name = m_name;
        return object;
    }
    SceneObject* MakeLike(const std::string& like, Transform* parent)
    {
        const Inside inside(*this, "like");
        if (!like.starts_with('@')) {
            const ClassInfo* type = ClassInfo::Find(like);
            if (!type || !type->create) return Tell("no class " + Quoted(like)), nullptr;
            SceneObject* plain = Template::Plain(*type, like);
            m_objects += CountBelow(*plain);
            if (parent) plain->transform->SetParent(parent, Keep::Local);
            return plain;
        }
        auto* original = dynamic_cast<SceneObject*>(internal::FindAsset(std::string_view(like).substr(1), *TypeOf<Ref<SceneObject>>()));
        if (!original) return Tell(Quoted(like) + " leads nowhere"), nullptr;
        if (std::ranges::find(s_unfinished, original) != s_unfinished.end()) return Tell(Quoted(like) + " leads back to itself"), nullptr;
        m_objects += CountBelow(*original);
        if (m_objects > MostObjects) return Tell(fmt::format("more than {} objects", MostObjects)), nullptr;
        return internal::CopyTemplate(*original, parent);
    }

    void ReadObject(const Json& json, SceneObject& object, Base base)
    {
        if (!json.is_object()) return Tell("no object");
        const ObjectValues before{object.name, object.tag, object.IsActive(), object.transform->LocalPosition(),
                                  object.transform->LocalRotation().Euler(), object.transform->LocalScale()};
        ObjectValues values = before;
        size_t next = 0;
        for (const auto& [name, value] : json.items()) {
            if (name == "layer") ReadLayer(value, object);
            else if (name != "like" && name != "components" && name != "children") ReadMember(&values, TypeOf<ObjectValues>()->fields(), name, value, next);
        }
        object.name = values.name;
        object.tag = values.tag;
        object.SetActive(values.active);
        if (!(values.position == before.position)) object.transform->SetLocalPosition(values.position);
        if (!(values.rotation == before.rotation)) object.transform->SetLocalRotation(Quat::Euler(values.rotation.x, values.rotation.y, values.rotation.z));
        if (!(values.scale == before.scale)) object.transform->SetLocalScale(values.scale);
        if (const Json* components = ListIn(json, "components")) ReadComponents(*components, object);
        if (const Json* children = ListIn(json, "children")) ReadChildren(*children, object, base);
    }
    const Json* ListIn(const Json& json, const char* name)
    {
        const auto found = json.find(name);
        if (found == json.end() || found->is_null()) return nullptr;
        if (found->is_array()) return &*found;
        return Tell(fmt::format("{} is no list", name)), nullptr;
    }
    void ReadLayer(const Json& json, SceneObject& object)
    {
        const Inside inside(*this, "layer");
        int32_t layer = json.is_string() ? LayerNumber(json.get_ref<const std::string&>()) : object.layer;
        if (!json.is_string() && !Read(&layer, *TypeOf<int32_t>(), json)) return;
        if (layer >= 0 && layer < 32) object.layer = layer;
        else Tell((json.is_string() ? Quoted(json.get_ref<const std::string&>()) : std::to_string(layer)) + " is no layer");
    }

    // A component that is already there is taken instead of a new one: of that type, the first that no entry before took.
    void ReadComponents(const Json& list, SceneObject& object)
    {
        const std::string way = Way();
        std::vector<const Component*> taken;
        for (size_t i = 0; i < list.size(); ++i) {
            const Inside inside(*this, "components"), entry(*this, i);
            const auto type = list[i].is_object() ? list[i].find("type") : list[i].end();
            if (type == list[i].end() || !type->is_string()) {
                Tell("no type");
                continue;
            }
            const ClassInfo* info = ClassInfo::Find(type->get_ref<const std::string&>());
            if (!info || !info->create) {
                Tell("no class " + Quoted(type->get_ref<const std::string&>()));
                continue;
            }
            const auto there = std::ranges::find_if(object.Components(), [&](const Component* each) {
                return &ClassInfo::Of(*each) == info && std::ranges::find(taken, each) == taken.end();
            });
            Component* component = there != object.Components().end() ? *there : object.Add(*info);
            taken.push_back(component);
            m_given.push_back({component, &list[i], way});
        }
    }
    void ReadChildren(const Json& list, SceneObject& object, Base base)
    {
        if (m_depth == DeepestTree) return Tell(fmt::format("more than {} objects inside each other", DeepestTree));
        ++m_depth;
        std::vector<const SceneObject*> taken;
        for (size_t i = 0; i < list.size(); ++i) {
            const std::string name = NameIn(list[i]), step = name.empty() ? fmt::format("children[{}]", i) : name;
            const Inside inside(*this, step);
            if (!list[i].is_object()) {
                Tell("no object");
                continue;
            }
            SceneObject* child = base == Base::Nothing || name.empty() ? nullptr : FindChild(object, name, base, taken);
            if (child && BaseOf(list[i]) != Base::Nothing) {        // another one in its place
                const int32_t place = child->transform->SiblingIndex();
                Transform* parent = child->transform->Parent();
                DestroyNow(child);
                child = MakeObject(list[i], parent);
                child->transform->SetSiblingIndex(place);
            }
            if (!child) child = MakeObject(list[i], object.transform);
            taken.push_back(child);
            ReadObject(list[i], *child, BaseOf(list[i]) == Base::Nothing ? base : BaseOf(list[i]));
        }
        --m_depth;
    }
    static std::string NameIn(const Json& json)
    {
        const auto name = json.is_object() ? json.find("name") : json.end();
        return name != json.end() && name->is_string() ? name->get<std::string>() : "";
    }
    static SceneObject* FindChild(const SceneObject& above, std::string_view name, Base base, const std::vector<const SceneObject*>& taken)
    {
        for (const Transform* child : above.transform->Children())
            if (child->object->name == name && std::ranges::find(taken, child->object) == taken.end()) return child->object;
        if (base != Base::Plain) return nullptr;
        for (const Transform* child : above.transform->Children())
            if (SceneObject* found = FindChild(*child->object, name, base, taken)) return found;
        return nullptr;
    }

    void ReadMembers(const Given& given)
    {
        const ClassInfo& type = ClassInfo::Of(*given.component);
        const Inside place(*this, given.place), inside(*this, type.name);
        m_component = given.component;
        size_t next = 0;
        for (const auto& [name, value] : given.members->items()) {
            if (name == "disabled") {
                bool isDisabled = false;
                if (Read(&isDisabled, *TypeOf<bool>(), value)) given.component->SetEnabled(!isDisabled);
            } else if (name != "type" && name != "calls") {
                ReadMember(StartOf(*given.component), type.fields, name, value, next);
            }
        }
    }
    void ReadReference(void* ref, const TypeInfo& type, std::string_view path) override
    {
        if (path.starts_with('#')) {
            const SceneObject* object = FindInTree(path);
            if (!object) Tell(Quoted(path) + " leads nowhere");
            else if (!Assign(ref, type, const_cast<SceneObject&>(*object))) Tell(Quoted(path) + " has no component of that type");
            return;
        }
        auto* image = dynamic_cast<Image*>(m_component);
        const bool isSprite = image && ref == &image->sprite && path.starts_with('@');
        if (isSprite && !internal::FindAsset(path.substr(1), type)) internal::AwaitSprite(*image, std::string(path.substr(1)));
        else JsonReader::ReadReference(ref, type, path);
    }
    SceneObject* FindInTree(std::string_view path) const
    {
        if (path == "#") return m_root;
        const Transform* found = m_root->transform->Find(path.substr(1));
        return found ? found->object : nullptr;
    }

    void ReadCalls(const Given& given)
    {
        const Inside place(*this, given.place), inside(*this, ClassInfo::Of(*given.component).name);
        const Json* calls = ListIn(*given.members, "calls");
        for (size_t i = 0; calls && i < calls->size(); ++i) {
            const Inside list(*this, "calls"), entry(*this, i);
            if ((*calls)[i].is_object()) ReadCall((*calls)[i], *given.component);
            else Tell("no object");
        }
    }
    void ReadCall(const Json& json, Component& target)
    {
        CallValues values;
        std::optional<Value> argument;
        size_t next = 0;
        for (const auto& [name, value] : json.items()) {
            if (name == "argument") argument = ReadArgument(value);
            else ReadMember(&values, TypeOf<CallValues>()->fields(), name, value, next);
        }
        const SceneObject* of = values.of.empty() ? target.object : values.of.starts_with('#') ? FindInTree(values.of) : nullptr;
        if (!of) return Tell(Quoted(values.of) + " leads nowhere");
        Component* widget = WidgetOn(*of);
        const Method* method = FindMethod(target, values.call);
        if (!widget) Tell((values.of.empty() ? "its object" : Quoted(values.of)) + " has no widget");
        else if (!method) Tell("no method " + Quoted(values.call));
        else BindCall(*widget, target, *method, std::move(argument));
    }
    Value ReadArgument(const Json& json)
    {
        if (json.is_boolean()) return json.get<bool>();
        if (json.is_string()) {
            const std::string& text = json.get_ref<const std::string&>();
            if (SceneObject* object = text.starts_with('#') ? FindInTree(text) : nullptr) return object;
            return text;
        }
        int32_t number = 0;
        if (json.is_number_float()) return json.get<float>();
        if (!json.is_null()) Read(&number, *TypeOf<int32_t>(), json);
        return json.is_null() ? Value() : Value(number);
    }
    void Correct(const Given& given)
    {
        try {
            given.component->OnTemplateRead();
        } catch (const std::exception& error) {
            const Inside place(*this, given.place), inside(*this, ClassInfo::Of(*given.component).name);
            Tell(error.what());
        }
    }

    static inline std::vector<const SceneObject*> s_unfinished;     // those that are being read, the innermost last
    const std::string m_name;
    SceneObject* m_root = nullptr;
    Component* m_component = nullptr;               // whose members are being read
    std::vector<Given> m_given;
    int32_t m_depth = 0;
    size_t m_objects = 0;
};

// --- Writing ---

class TemplateWriter : internal::JsonWriter {
public:
    explicit TemplateWriter(const SceneObject& root) : m_root(const_cast<SceneObject&>(root)), m_scratch(internal::CreateTemplate("")) {}
    ~TemplateWriter() override { DestroyNow(m_scratch); }

    Json Write() { return WriteObject(m_root); }

private:
    Json WriteObject(SceneObject& object)
    {
        Json json{{"name", object.name}};
        const Transform& transform = *object.transform;
        if (object.layer) json["layer"] = LayerName(object.layer).empty() ? Json(object.layer) : Json(std::string(LayerName(object.layer)));
        if (object.tag != "Untagged") json["tag"] = object.tag;
        if (!object.IsActive()) json["active"] = false;
        const bool isPlacedByRect = object.Get<RectTransform>() != nullptr;
        const auto put = [&](const char* name, Vec3 value, Vec3 otherwise) {
            if (!(value == otherwise)) json[name] = JsonWriter::Write(&value, *TypeOf<Vec3>());
        };
        if (!isPlacedByRect) put("position", transform.LocalPosition(), {});
        put("rotation", transform.LocalRotation().Euler(), {});
        put("scale", transform.LocalScale(), {1, 1, 1});
        for (Component* component : object.Components()) {
            const ClassInfo& type = ClassInfo::Of(*component);
            if (ClassInfo::Find(type.name) == &type) json["components"].push_back(WriteComponent(*component, type));
            else Log::Warning("{}: files can't name the class {}", object.name, type.name);
        }
        for (const Transform* child : transform.Children()) json["children"].push_back(WriteObject(*child->object));
        return json;
    }
    Json WriteComponent(Component& component, const ClassInfo& type)
    {
        Json json{{"type", std::string(type.name)}};
        if (!component.IsEnabled()) json["disabled"] = true;
        Component& unchanged = NewOne(type);
        for (const Field& field : type.fields) {
            const void* value = static_cast<char*>(StartOf(component)) + field.offset;
            if (HoldsParts(field) && IsFoundByName(component, field, value)) continue;
            Json written = JsonWriter::Write(value, *field.type);
            if (written != JsonWriter::Write(static_cast<char*>(StartOf(unchanged)) + field.offset, *field.type)) json[std::string(field.name)] = std::move(written);
        }
        WriteCalls(component, json);
        return json;
    }
    // What a file need not say: it holds what differs from a new component.
    Component& NewOne(const ClassInfo& type)
    {
        Component*& component = m_unchanged[&type];
        if (!component) component = internal::CreateTemplate("", m_scratch->transform)->Add(type);
        return *component;
    }
    static bool IsFoundByName(const Component& component, const Field& field, const void* value)
    {
        const auto isFound = [&](const TypeInfo& type, const void* child, const std::string& name) {
            alignas(Ref<Object>) std::byte found[sizeof(Ref<Object>)]{};
            SceneObject* object = FindPart(*component.object, name, field.name);
            return object && Assign(found, type, *object) && type.target(found) == type.target(child);
        };
        if (field.type->kind == TypeInfo::Kind::Child) return isFound(*field.type, value, std::string(field.name));
        const size_t count = field.type->count(value);
        for (size_t i = 0; i < count; ++i)
            if (!isFound(*field.type->element(), field.type->at(const_cast<void*>(value), i), NameInList(field, i))) return false;
        return !FindPart(*component.object, NameInList(field, count), field.name);
    }
    void WriteCalls(Component& target, Json& json)
    {
        std::vector<std::pair<const Component*, std::string_view>> listed;
        EachListedCall(target, [&](Component& widget, const Method& method, const auto&) { listed.emplace_back(&widget, method.name); });
        EachComponentBelow(m_root, [&](Component& widget) {
            for (const BoundCall& call : internal::BoundCalls(*widget.object)) {
                if (call.widget != &widget || call.target != &target) continue;
                if (std::ranges::find(listed, std::pair(&std::as_const(widget), call.method->name)) != listed.end()) continue;
                Json entry{{"of", internal::PlaceInTree(widget, &m_root)}, {"call", std::string(call.method->name)}};
                if (call.argument) entry["argument"] = WriteArgument(*call.argument);
                json["calls"].push_back(std::move(entry));
            }
        });
    }
    Json WriteArgument(const Value& argument) const
    {
        return std::visit([&](const auto& value) -> Json {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, std::monostate>) return nullptr;
            else if constexpr (std::is_same_v<T, Object*>) return value ? WriteReference(*value) : Json();
            else return value;
        }, argument);
    }

    static bool IsShort(const TypeInfo& type)       // reads well as a list
    {
        if (type.kind != TypeInfo::Kind::Struct) return type.kind <= TypeInfo::Kind::Double && !type.names;
        return type.fields().size() <= 4 && std::ranges::all_of(type.fields(), [](const Field& field) { return IsShort(*field.type); });
    }
    Json WriteRecord(const void* record, const TypeInfo& type) const override
    {
        if (&type == TypeOf<Color>()) {
            const Color& color = *static_cast<const Color*>(record);
            const auto byte = [](float part) { return static_cast<int32_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
            const std::string text = fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
            const std::optional<Color> same = ParseColor(text);
            if (same && Difference(*same, color).empty()) return text;
        }
        const std::span<const Field> fields = type.fields();
        if (fields.size() == 1 && fields[0].type->kind == TypeInfo::Kind::List)
            return JsonWriter::Write(static_cast<const char*>(record) + fields[0].offset, *fields[0].type);
        if (!IsShort(type)) return JsonWriter::WriteRecord(record, type);
        Json list = Json::array();
        for (const Field& field : fields) list.push_back(JsonWriter::Write(static_cast<const char*>(record) + field.offset, *field.type));
        return list;
    }
    Json WriteReference(const Object& target) const override
    {
        const std::string place = internal::PlaceInTree(target, &m_root);
        if (!place.empty()) return place;
        Json path = JsonWriter::WriteReference(target);
        if (path.get_ref<const std::string&>().starts_with('@')) return path;
        Log::Warning("{}: a reference to {} leads out of the template", m_root.name, path.get_ref<const std::string&>());
        return nullptr;
    }

    SceneObject& m_root;
    SceneObject* m_scratch;
    std::unordered_map<const ClassInfo*, Component*> m_unchanged;
};
}

std::string internal::ButtonOf(const Method& click) { return "m_btn" + std::string(click.name.substr(Click.size())); }
std::vector<Part> internal::PartsOf(Component& component)
{
    std::vector<Part> parts;
    const auto add = [&](const TypeInfo& type, const void* child, const Field& field, int32_t number) {
        Object* target = type.target(child);
        auto* part = dynamic_cast<Component*>(target);
        if (target) parts.push_back({part ? part->object : dynamic_cast<SceneObject*>(target), field.name, number});
    };
    for (const Field& field : ClassInfo::Of(component).references) {
        void* value = static_cast<char*>(StartOf(component)) + field.offset;
        if (field.type->kind == TypeInfo::Kind::Child) add(*field.type, value, field, -1);
        else if (IsPartList(*field.type))
            for (size_t i = 0; i < field.type->count(value); ++i) add(*field.type->element(), field.type->at(value, i), field, static_cast<int32_t>(i));
    }
    return parts;
}
std::vector<const Method*> internal::UnboundClicks(Component& component)
{
    const std::vector<Method>& methods = ClassInfo::Of(component).methods;
    std::vector<const Method*> unbound;
    for (const Method& method : methods) {
        const bool isBound = std::ranges::any_of(methods, [&](const Method& each) { return each.name == method.name && !each.part.empty(); });
        const bool isKnown = std::ranges::find(unbound, method.name, &Method::name) != unbound.end();
        if (!method.name.starts_with(Click) || isBound || isKnown) continue;
        const std::string button = ButtonOf(method);
        if (!FindPart(*component.object, button, button)) unbound.push_back(&method);
    }
    return unbound;
}

void internal::BindParts(SceneObject& root, bool makeActive)
{
    std::vector<Part> made;
    EachComponentBelow(root, [&](Component& component) { PartBinder(component, made).Bind(); });
    if (!makeActive) for (const Part& part : made) {
        DressPart(part);
        part.object->SetActive(false);
    }
    EachComponentBelow(root, [&](Component& component) {
        EachListedCall(component, [&](Component& widget, const Method& method, std::optional<Value> argument) {
            BindCall(widget, component, method, std::move(argument));
        });
    });
}

SceneObject* Template::Read(const Json& json, std::string_view name, std::vector<std::string>* problems)
{
    return TemplateReader(name, problems).ReadTree(json);
}
Json Template::Write(const SceneObject& object) { return TemplateWriter(object).Write(); }

std::optional<std::vector<SceneObject*>> internal::ReadScene(std::string_view scene)
{
    const std::string path = "scenes/" + std::string(scene);
    const std::optional<std::string> text = FindText(path);
    if (!text) return {};
    std::vector<SceneObject*> roots;
    try {
        const Json json = ParseJson(*text);
        if (!json.is_array()) throw std::runtime_error("a scene is a list of objects");
        for (const Json& object : json) roots.push_back(Template::Read(object, path));
    } catch (const std::exception& error) {
        Log::Error("{}: {}", path, error.what());
        return {};
    }
    return roots;
}
std::vector<std::string> internal::PackagedScenes()
{
    std::vector<std::string> scenes = Files::List(Resources::PackagedFile("scenes"), "*.json");
    for (std::string& scene : scenes) scene.resize(scene.size() - 5);
    return scenes;
}
}
