#include "engine/templates/Template.h"

#include "engine/assets/AssetReaders.h"
#include "engine/assets/Assets.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/graphics/Icons.h"
#include "engine/graphics/Texture.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneInternal.h"
#include "engine/templates/ShortMembers.h"
#include "engine/templates/TemplateParts.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiInternal.h"

#include <unordered_map>
#include <unordered_set>

#include <nlohmann/json.hpp>

namespace engine {
namespace {
using internal::BoundCall;
using internal::Part;
using internal::Quoted;

// Limits for one template. Without them, templates that use each other in `like` could grow without end.
constexpr int32_t MaxDepth = 200;
constexpr size_t MaxObjects = 30'000;

// The members of an object in a file, without those that take more than a plain value.
struct ObjectValues {
    std::string name;
    std::string tag;
    bool active = true;
    Vec3 position;
    Vec3 rotation;
    Vec3 scale{1, 1, 1};
    FIELDS(ObjectValues, name, tag, active, position, rotation, scale)
};

// An entry of "calls", without its argument.
struct CallValues {
    std::string of;
    std::string call;
    FIELDS(CallValues, of, call)
};

// Counts the object itself and everything below it.
size_t CountBelow(const SceneObject& object)
{
    size_t count = 1;
    for (const Transform* child : object.transform->Children())
        count += CountBelow(*child->object);
    return count;
}

int32_t LevelsBelow(const SceneObject& object)
{
    int32_t levels = 0;
    for (const Transform* child : object.transform->Children())
        levels = std::max(levels, 1 + LevelsBelow(*child->object));
    return levels;
}

bool IsBelow(const SceneObject& object, const SceneObject& above)
{
    const Transform* at = object.transform->Parent();
    while (at && at != above.transform)
        at = at->Parent();
    return at;
}

std::string NameIn(const Json& json)
{
    const auto name = json.is_object() ? json.find("name") : json.end();
    return name != json.end() && name->is_string() ? name->get<std::string>() : "";
}

// Reads one tree of objects. A reference may lead to any object of the tree, so ReadTree works in steps:
//
// 1. All objects are created with their components, and placed. What `like` names is copied.
// 2. The members of the components that this file lists are read, and then the short members of the objects.
// 3. All components of the tree are bound to their parts, and widgets to the methods that METHODS lists. Parts that the
//    file lacks are created and switched off.
// 4. The file's own "calls" are added.
// 5. OnTemplateRead runs on the components that this file lists.
class TemplateReader : internal::JsonReader {
public:
    TemplateReader(std::string_view name, std::vector<std::string>* problems)
        : JsonReader(problems, name), m_name(internal::LastPart(name))
    {}

    ~TemplateReader() override
    {
        std::erase(s_unfinished, m_root);
        s_depth = m_depthOfRoot;
    }

    // A file may hold several trees. `step` is then the name of this one in messages.
    SceneObject* ReadTree(const Json& json, std::string_view step = {})
    {
        const ClassInfo* type = HasContent(json) ? nullptr : ClassInfo::FindForTemplate(m_name);
        {
            const Inside inside(*this, step);
            m_root = type ? Template::Plain(*type, m_name) : MakeObject(json, nullptr);
            s_unfinished.push_back(m_root);
            internal::AnnounceAsset(*m_root);
            ReadObject(json, *m_root);
        }
        for (const ComponentEntry& entry : m_componentEntries)
            ReadMembers(entry);
        for (const ShortMembersEntry& entry : m_shortMembersEntries) {
            const Inside place(*this, entry.place);
            entry.members.ApplyTo(*entry.object, *this);
        }
        for (SceneObject* missing : internal::BindParts(*m_root))
            missing->SetActive(false);
        internal::BindCalls(*m_root);
        for (const ComponentEntry& entry : m_componentEntries)
            ReadCalls(entry);
        for (const ComponentEntry& entry : m_componentEntries)
            RunOnTemplateRead(entry);
        return m_root;
    }

private:
    // A component's entry in the file. Its members are read when the tree is complete.
    struct ComponentEntry {
        Component* component;
        const Json* members;

        // The path of the object, for messages.
        std::string place;
    };

    struct ShortMembersEntry {
        SceneObject* object;
        ShortMembers members;
        std::string place;
    };

    static bool HasContent(const Json& json)
    {
        return json.is_object() && (json.contains("components") || json.contains("children") || json.contains("like"));
    }

    // The path of the template that the object is a copy of, such as "@Prefabs/CloseButton", or null.
    static const std::string* LikeOf(const Json& json)
    {
        const auto like = json.is_object() ? json.find("like") : json.end();
        return like != json.end() && like->is_string() ? &like->get_ref<const std::string&>() : nullptr;
    }

    SceneObject* MakeObject(const Json& json, Transform* parent)
    {
        const std::string* like = LikeOf(json);
        SceneObject* object = like ? MakeCopy(*like, parent) : nullptr;
        if (!object)
            object = internal::CreateTemplate("Object", parent);
        if (!parent)
            object->name = m_name;
        return object;
    }

    SceneObject* MakeCopy(std::string_view like, Transform* parent)
    {
        const Inside inside(*this, "like");
        const std::string tooMany = fmt::format("more than {} objects", MaxObjects);
        if (m_objectCount > MaxObjects)
            return Refuse(tooMany);
        auto* original =
            like.starts_with('@')
                ? dynamic_cast<SceneObject*>(internal::FindAsset(like.substr(1), *TypeOf<Ref<SceneObject>>()))
                : nullptr;
        if (!original)
            return Refuse(Quoted(like) + " leads nowhere");
        if (std::ranges::find(s_unfinished, original) != s_unfinished.end())
            return Refuse(Quoted(like) + " leads back to itself");
        if (s_depth + LevelsBelow(*original) > MaxDepth) {
            TellTooDeep();
            return nullptr;
        }
        m_objectCount += CountBelow(*original);
        if (m_objectCount > MaxObjects)
            return Refuse(tooMany);
        return internal::CopyTemplate(*original, parent);
    }

    // Reports the problem. The null is for the caller to return.
    std::nullptr_t Refuse(std::string_view problem)
    {
        Tell(problem);
        return nullptr;
    }

    void TellTooDeep() { Tell(fmt::format("more than {} objects inside each other", MaxDepth)); }

    void ReadObject(const Json& json, SceneObject& object)
    {
        if (!json.is_object())
            return Tell("no object");
        const ObjectValues before{object.name,
                                  object.tag,
                                  object.IsActive(),
                                  object.transform->LocalPosition(),
                                  object.transform->LocalRotation().Euler(),
                                  object.transform->LocalScale()};
        ObjectValues values = before;
        ShortMembers members;
        size_t next = 0;
        for (const auto& [name, value] : json.items()) {
            if (name == "layer") {
                const Inside inside(*this, name);
                object.layer = ReadLayer(value).value_or(object.layer);
            } else if (ShortMembers::Includes(name)) {
                size_t first = 0;
                ReadMember(&members, TypeOf<ShortMembers>()->fields(), name, value, first);
            } else if (name != "like" && name != "components" && name != "children") {
                ReadMember(&values, TypeOf<ObjectValues>()->fields(), name, value, next);
            }
        }
        object.name = values.name;
        object.tag = values.tag;
        object.SetActive(values.active);
        if (!(values.position == before.position))
            object.transform->SetLocalPosition(values.position);
        if (!(values.rotation == before.rotation))
            object.transform->SetLocalRotation(Quat::Euler(values.rotation.x, values.rotation.y, values.rotation.z));
        if (!(values.scale == before.scale))
            object.transform->SetLocalScale(values.scale);
        if (const Json* components = ListIn(json, "components"))
            ReadComponents(*components, object);
        if (members.at)
            members.at->ApplyTo(object);
        if (members.text || members.localized || members.icon || members.color)
            m_shortMembersEntries.push_back({&object, std::move(members), Way()});
        if (const Json* children = ListIn(json, "children"))
            ReadChildren(*children, object);
    }

    const Json* ListIn(const Json& json, const char* name)
    {
        const auto found = json.find(name);
        if (found == json.end() || found->is_null())
            return nullptr;
        if (found->is_array())
            return &*found;
        return Refuse(fmt::format("{} is no list", name));
    }

    // Reads a layer's name or number.
    std::optional<int32_t> ReadLayer(const Json& json)
    {
        int32_t layer = json.is_string() ? LayerNumber(json.get_ref<const std::string&>()) : -1;
        if (json.is_null() || (!json.is_string() && !Read(layer, json)))
            return {};
        if (layer >= 0 && layer < 32)
            return layer;
        Tell((json.is_string() ? Quoted(json.get_ref<const std::string&>()) : std::to_string(layer)) + " is no layer");
        return {};
    }

    bool ReadMask(LayerMask& layers, const Json& names) override
    {
        layers = 0;
        for (size_t i = 0; i < names.size(); ++i) {
            const Inside inside(*this, i);
            if (const auto layer = ReadLayer(names[i]))
                layers |= static_cast<LayerMask>(1u << *layer);
        }
        return true;
    }

    // An object that began as a copy has components already. An entry then belongs to the first component of its type
    // that no earlier entry belongs to, and only adds a new one if there is none.
    void ReadComponents(const Json& list, SceneObject& object)
    {
        const std::string way = Way();
        std::unordered_map<const ClassInfo*, size_t> firstFree;
        for (size_t i = 0; i < list.size(); ++i) {
            const Inside inside(*this, "components");
            const Inside index(*this, i);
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
            m_componentEntries.push_back({FindOrAddComponent(object, *info, firstFree[info]), &list[i], way});
        }
    }

    // Searches from the index `firstFree` on, and moves that index behind the component that it returns.
    static Component* FindOrAddComponent(SceneObject& object, const ClassInfo& type, size_t& firstFree)
    {
        while (firstFree < object.Components().size()) {
            Component* component = object.Components()[firstFree++];
            if (&ClassInfo::Of(*component) == &type)
                return component;
        }
        Component* added = object.Add(type);
        firstFree = object.Components().size();
        return added;
    }

    // An object that began as a copy may have children already. An entry can then stand for one of them.
    void ReadChildren(const Json& list, SceneObject& object)
    {
        if (s_depth == MaxDepth)
            return TellTooDeep();
        ++s_depth;
        const bool isCopy = !object.transform->Children().empty();
        std::unordered_set<const SceneObject*> taken;
        for (size_t i = 0; i < list.size(); ++i) {
            const std::string name = NameIn(list[i]);
            const std::string step = name.empty() ? fmt::format("children[{}]", i) : name;
            const Inside inside(*this, step);
            if (!list[i].is_object()) {
                Tell("no object");
                continue;
            }
            SceneObject* child = isCopy && !name.empty() ? FindChild(object, name, taken) : nullptr;

            // An entry with a `like` of its own replaces the child by another object in the same place.
            if (child && LikeOf(list[i])) {
                const int32_t place = child->transform->SiblingIndex();
                Transform* parent = child->transform->Parent();
                DestroyNow(child);
                child = MakeObject(list[i], parent);
                child->transform->SetSiblingIndex(place);
            }
            if (!child)
                child = MakeObject(list[i], object.transform);
            taken.insert(child);
            ReadObject(list[i], *child);
            if (Toggle* toggle = child->Get<Toggle>(); toggle && !toggle->group)
                toggle->group = object.Get<ToggleGroup>();
        }
        --s_depth;
    }

    // Finds the object that an entry of "children" stands for. That is a child of that name, or else a part of that
    // name that a component of `above` has, however deep it lies. `taken` holds the objects that earlier entries stood
    // for.
    static SceneObject* FindChild(const SceneObject& above, std::string_view name,
                                  const std::unordered_set<const SceneObject*>& taken)
    {
        const auto isFree = [&](const SceneObject* object) { return object->name == name && !taken.contains(object); };
        for (const Transform* child : above.transform->Children())
            if (isFree(child->object))
                return child->object;
        for (Component* component : above.Components())
            for (const Part& part : internal::PartsOf(*component))
                if (isFree(part.object) && IsBelow(*part.object, above))
                    return part.object;
        return nullptr;
    }

    void ReadMembers(const ComponentEntry& entry)
    {
        const ClassInfo& type = ClassInfo::Of(*entry.component);
        const Inside place(*this, entry.place);
        const Inside inside(*this, type.name);
        m_component = entry.component;
        size_t next = 0;
        for (const auto& [name, value] : entry.members->items()) {
            if (name == "disabled") {
                bool isDisabled = false;
                if (Read(&isDisabled, *TypeOf<bool>(), value))
                    entry.component->SetEnabled(!isDisabled);
            } else if (name != "type" && name != "calls") {
                ReadMember(internal::StartOf(*entry.component), type.fields, name, value, next);
            }
        }
    }

    void ReadReference(void* ref, const TypeInfo& type, std::string_view path) override
    {
        if (path.starts_with('#')) {
            const SceneObject* object = FindInTree(path);
            if (!object)
                Tell(Quoted(path) + " leads nowhere");
            else if (!internal::Assign(ref, type, const_cast<SceneObject&>(*object)))
                Tell(Quoted(path) + " has no component of that type");
            return;
        }

        // If a sprite's atlas isn't loaded yet, the image asks for it when it is first shown.
        auto* image = dynamic_cast<Image*>(m_component);
        const bool isSprite = image && ref == &image->sprite && path.starts_with('@');
        if (isSprite && !path.substr(1).starts_with(Icons::Folder) && !HasAtlas(path.substr(1)))
            internal::AwaitSprite(*image, std::string(path.substr(1)));
        else
            JsonReader::ReadReference(ref, type, path);
    }

    static bool HasAtlas(std::string_view sprite)
    {
        const size_t slash = sprite.rfind('/');
        return slash != sprite.npos && internal::FindAsset(sprite.substr(0, slash), *TypeOf<Ref<SpriteAtlas>>());
    }

    SceneObject* FindInTree(std::string_view path) const
    {
        if (path == "#")
            return m_root;
        const Transform* found = m_root->transform->Find(path.substr(1));
        return found ? found->object : nullptr;
    }

    void ReadCalls(const ComponentEntry& entry)
    {
        const Inside place(*this, entry.place);
        const Inside inside(*this, ClassInfo::Of(*entry.component).name);
        const Json* calls = ListIn(*entry.members, "calls");
        for (size_t i = 0; calls && i < calls->size(); ++i) {
            const Inside list(*this, "calls");
            const Inside index(*this, i);
            if ((*calls)[i].is_object())
                ReadCall((*calls)[i], *entry.component);
            else
                Tell("no object");
        }
    }

    void ReadCall(const Json& json, Component& target)
    {
        CallValues values;
        std::optional<Value> argument = JsonReader::ReadCall(values, json);
        SceneObject* of = values.of.empty()            ? target.object
                          : values.of.starts_with('#') ? FindInTree(values.of)
                                                       : nullptr;
        if (!of)
            return Tell(Quoted(values.of) + " leads nowhere");
        Component* widget = internal::WidgetOn(*of);
        const Method* method = internal::FindMethod(target, values.call);
        if (!widget)
            return Tell((values.of.empty() ? "its object" : Quoted(values.of)) + " has no widget");
        if (!method)
            return Tell("no method " + Quoted(values.call));
        const BoundCall call{widget, &target, method, std::move(argument)};

        // METHODS or the template that `like` names may have bound the call already. The file can then only change its
        // argument.
        BoundCall* bound = internal::FindCall(call);
        if (!bound)
            internal::BoundCalls(*of).push_back(call);
        else if (call.argument)
            bound->argument = call.argument;
    }

    Value ReadArgument(const Json& json) override
    {
        const bool isPlace = json.is_string() && json.get_ref<const std::string&>().starts_with('#');
        const SceneObject* object = isPlace ? FindInTree(json.get_ref<const std::string&>()) : nullptr;
        return object ? Value(const_cast<SceneObject*>(object)) : JsonReader::ReadArgument(json);
    }

    void RunOnTemplateRead(const ComponentEntry& entry)
    {
        try {
            entry.component->OnTemplateRead();
        } catch (const std::exception& error) {
            const Inside place(*this, entry.place);
            const Inside inside(*this, ClassInfo::Of(*entry.component).name);
            Tell(error.what());
        }
    }

    // The roots of all trees that are being read. Reading one may load others that `like` names, which stand behind it.
    static inline std::vector<const SceneObject*> s_unfinished;

    // The depth of the object that is being read. It goes on counting in a template that `like` names.
    static inline int32_t s_depth = 0;

    const int32_t m_depthOfRoot = s_depth;
    const std::string m_name;
    SceneObject* m_root = nullptr;

    // The component whose members are being read.
    Component* m_component = nullptr;

    std::vector<ComponentEntry> m_componentEntries;
    std::vector<ShortMembersEntry> m_shortMembersEntries;

    // The number of objects that `like` has added to the tree.
    size_t m_objectCount = 0;
};
} // namespace

SceneObject* Template::Read(const Json& json, std::string_view name, std::vector<std::string>* problems)
{
    return TemplateReader(name, problems).ReadTree(json);
}

std::optional<std::vector<SceneObject*>> internal::ReadScene(std::string_view scene)
{
    const std::string path = "scenes/" + std::string(scene);
    const std::optional<std::string> text = FindText(path);
    if (!text) {
        Log::Error("The scene {} is missing", path);
        return {};
    }
    std::vector<SceneObject*> roots;
    try {
        const Json json = ParseJson(*text);
        if (!json.is_array())
            throw std::runtime_error("a scene is a list of objects");
        for (const Json& object : json) {
            if (object.is_object())
                roots.push_back(TemplateReader(path, nullptr).ReadTree(object, NameIn(object)));
            else
                Log::Warning("{}: an entry is no object", path);
        }
    } catch (const std::exception& error) {
        Log::Error("{}: {}", path, error.what());
        return {};
    }
    return roots;
}

std::vector<std::string> internal::PackagedScenes()
{
    std::vector<std::string> scenes = Files::List(Resources::PackagedFile("scenes"), "*.json");
    for (std::string& scene : scenes)
        scene.resize(scene.size() - 5);
    return scenes;
}
} // namespace engine
