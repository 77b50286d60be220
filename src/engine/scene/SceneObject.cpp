#include "engine/scene/SceneObject.h"

#include "engine/scene/Life.h"
#include "engine/scene/SceneInternal.h"

#include <algorithm>

namespace engine {
using internal::BoundCall;
using internal::Scene;

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(std::string name, Transform* parent)
{
    SceneObject* object = Life::Make(parent ? parent->object->m_isTemplate : false);
    object->name = std::move(name);
    Life::InsertIntoTree(*object, parent);
    Life::UpdateActiveState(*object);
    return object;
}

SceneObject* internal::CreateTemplate(std::string name, Transform* parent)
{
    SceneObject* object = Life::Make(true);
    object->name = std::move(name);
    Life::InsertIntoTree(*object, parent);
    Life::UpdateActiveState(*object);
    return object;
}

SceneObject* Life::Make(bool isTemplate)
{
    auto* object = new SceneObject;
    object->m_isTemplate = isTemplate;
    object->m_transform.object = object;
    object->m_transform.transform = &object->m_transform;
    object->m_transform.m_type = &ClassOf<Transform>();
    return object;
}

bool internal::IsTemplate(const SceneObject& object)
{
    return Life::IsTemplate(object);
}

bool Life::IsTemplate(const SceneObject& object)
{
    return object.m_isTemplate;
}

// --- The object's place in the tree ---

std::vector<Transform*>& Life::Siblings(const SceneObject& object)
{
    Transform* parent = object.transform->m_parent;
    return parent ? parent->m_children : object.m_scene->roots;
}

void Life::InsertIntoTree(SceneObject& object, Transform* parent, Scene* scene)
{
    if (!parent && !scene)
        scene = object.m_isTemplate ? &Templates() : &ActiveScene();
    object.transform->m_parent = parent;
    object.m_scene = parent ? nullptr : scene;
    Siblings(object).push_back(object.transform);
}

void Life::RemoveFromTree(SceneObject& object)
{
    std::vector<Transform*>& siblings = Siblings(object);

    // The search begins at the end, because most objects that go were among the last to come.
    const auto at = std::find(siblings.rbegin(), siblings.rend(), object.transform);
    siblings.erase(std::next(at).base());
}

std::string SceneObject::SceneName() const
{
    return m_isTemplate ? std::string() : transform->Root()->object->m_scene->name;
}

void SceneObject::SetLayerBelow(int32_t number)
{
    layer = number;
    for (Transform* child : transform->Children())
        child->object->SetLayerBelow(number);
}

// --- Switching on and off ---

namespace {
// The components that a function takes through several steps, one step after the other.
//
// All batches share one array, so that making one allocates nothing. A hook may call a function that makes a batch of
// its own: that batch lies behind this one in the array, and is gone when the hook returns.
struct Batch {
    static inline auto& s_all = *new std::vector<Component*>;
    const size_t first = s_all.size();
    size_t end = first;

    ~Batch() { s_all.resize(first); }

    void Add(const std::vector<Component*>& components)
    {
        s_all.insert(s_all.end(), components.begin(), components.end());
        end = s_all.size();
    }

    template <class Call>
    void Each(const Call& call) const
    {
        for (size_t i = first; i < end; ++i)
            call(*s_all[i]);
    }
};

// Calls `visit` for every object of a tree, depth-first, with parents before their children. Where `visit` returns
// false, the walk skips what lies below that object.
template <class Visit>
void Walk(SceneObject& top, const Visit& visit)
{
    if (!visit(top))
        return;
    for (Transform* child : top.transform->Children())
        Walk(*child->object, visit);
}
} // namespace

void SceneObject::SetActive(bool active)
{
    if (m_isActive == active || m_isEnding)
        return;
    m_isActive = active;
    Life::UpdateActiveState(*this);
}

void Life::UpdateActiveState(SceneObject& top)
{
    // An OnDisabled hook may be switching its own object on again. The routines of what was switched off end for good
    // nevertheless, so they must go before the object is active again.
    if (s_deactivationsUnderWay > 0)
        EndInactiveRoutines();
    const Transform* parent = top.transform->m_parent;
    SceneObject* tops[] = {&top};

    // What is put below an object that is being destroyed shares its end.
    if (parent && parent->object->m_isEnding) {
        if (IsGone(*parent->object))
            DestroyTrees(tops);
        else
            RunLastHooks(tops);
        return;
    }
    const bool active = top.m_isActive && (!parent || parent->object->m_isActiveInHierarchy);
    if (active == top.m_isActiveInHierarchy)
        return;
    if (active)
        ActivateTrees(tops);
    else
        DeactivateTrees(tops);
}

void Life::ActivateTrees(Trees trees)
{
    Batch batch;
    for (SceneObject* top : trees)
        Walk(*top, [&](SceneObject& object) {
            if (!object.m_isActive || object.m_isEnding)
                return false;
            object.m_isActiveInHierarchy = true;
            if (!object.m_isTemplate)
                batch.Add(object.m_components);
            return true;
        });

    // The order of these steps is promised at Instantiate. The first two come before any hook of the game, so that
    // look-ups and the engine's own components work from the first OnCreated on.
    batch.Each(AddToRunningLists);
    batch.Each(RunOnActivated);
    batch.Each(RunOnCreated);
    batch.Each(RunOnEnabled);
}

void Life::DeactivateTrees(Trees trees)
{
    Batch batch;
    for (SceneObject* top : trees)
        Walk(*top, [&](SceneObject& object) {
            if (!object.m_isActiveInHierarchy)
                return false;
            object.m_isActiveInHierarchy = false;
            if (!object.m_isTemplate)
                batch.Add(object.m_components);
            return true;
        });
    ++s_deactivationsUnderWay;
    batch.Each(RemoveFromRunningLists);
    batch.Each(RunOnDisabled);
    --s_deactivationsUnderWay;
    EndInactiveRoutines();
}

void Life::SetTemplate(SceneObject& top, bool isTemplate)
{
    Batch batch;
    Walk(top, [&](SceneObject& object) {
        object.m_isTemplate = isTemplate;
        object.m_isActiveInHierarchy = false;
        object.m_transform.m_template = object.m_transform.m_own;
        object.m_transform.m_hasTemplate = true;
        batch.Add(object.m_components);
        return true;
    });
    batch.Each(RemoveFromRunningLists);
    batch.Each(RunOnDisabled);
    EndInactiveRoutines();
}

// --- Destroying ---

void Life::DestroyTrees(Trees trees)
{
    RunLastHooks(trees);
    for (SceneObject* top : trees) {
        // A hook may have destroyed a tree that contains this one.
        if (IsGone(*top))
            continue;
        RemoveFromTree(*top);
        BuryTree(*top);
    }
}

void Life::RunLastHooks(Trees trees)
{
    Batch batch;
    for (SceneObject* top : trees)
        Walk(*top, [&](SceneObject& object) {
            object.m_isEnding = true;
            object.m_isActiveInHierarchy = false;
            for (Component* component : object.m_components)
                component->m_isEnding = true;
            batch.Add(object.m_components);
            return true;
        });
    batch.Each(RemoveFromRunningLists);
    batch.Each(RunOnDisabled);
    batch.Each(RunOnDestroyed);

    // Routines end before anything is buried, so that their locals' destructors still find everything.
    EndOrphanedRoutines();
}

void Life::BuryTree(SceneObject& top)
{
    Walk(top, [](SceneObject& object) {
        object.m_isEnding = true;
        for (Component* component : object.m_components) {
            component->m_isEnding = true;
            Bury(*component);
        }
        Forget(object.m_transform);
        Bury(object);
        return true;
    });
}

// --- Components ---

Component* SceneObject::Add(const ClassInfo& type)
{
    if (Life::IsGone(*this))
        return nullptr;
    Component* component = Life::Attach(type, *this);
    if (component && Life::IsRunning(*component))
        Life::ActivateComponent(*component);
    return component;
}

bool SceneObject::Search(const Look& look) const
{
    if (look.forTransform)
        return look.take(*transform, look.found);
    return std::ranges::any_of(m_components, [&](Component* component) { return look.take(*component, look.found); });
}

bool SceneObject::SearchBelow(const Look& look, Which which) const
{
    if (which == Which::Active && !m_isActiveInHierarchy)
        return false;
    return Search(look) || std::ranges::any_of(transform->Children(), [&](const Transform* child) {
               return child->object->SearchBelow(look, which);
           });
}

bool SceneObject::SearchAbove(const Look& look) const
{
    return Search(look) || (transform->Parent() && transform->Parent()->object->SearchAbove(look));
}

bool SceneObject::Call(std::string_view method, const Value& argument)
{
    bool isKnown = false;

    // The loop needs a copy of the list, because a call may add and destroy components.
    Batch batch;
    batch.Add(m_components);
    batch.Each([&](Component& component) {
        if (Life::IsGone(component))
            return;
        const std::vector<Method>& methods = ClassInfo::Of(component).methods;

        // The search begins at the end, where a class's own methods stand behind those of its base.
        const auto found =
            std::find_if(methods.rbegin(), methods.rend(), [&](const Method& each) { return each.name == method; });
        if (found == methods.rend())
            return;
        isKnown = true;
        found->call(component, argument);
    });
    return isKnown;
}

void SceneObject::Broadcast(std::string_view method, const Value& argument)
{
    // The objects are collected first, because a call may move and destroy them.
    std::vector<Ref<SceneObject>> all;
    Walk(*this, [&](SceneObject& object) {
        all.push_back(&object);
        return true;
    });
    for (const Ref<SceneObject>& each : all)
        if (each)
            each->Call(method, argument);
}

std::vector<BoundCall>& internal::BoundCalls(SceneObject& object)
{
    return Life::Calls(object);
}

std::vector<BoundCall>& Life::Calls(SceneObject& object)
{
    if (!object.m_calls)
        object.m_calls = std::make_unique<std::vector<BoundCall>>();
    return *object.m_calls;
}

void internal::CallBound(Component& widget, const Value& value)
{
    Life::CallBound(widget, value);
}

void Life::CallBound(Component& widget, const Value& value)
{
    if (!widget.object->m_calls)
        return;

    // The loop needs a copy of the list, because a call may bind others.
    const std::vector<BoundCall> calls = *widget.object->m_calls;
    for (const BoundCall& call : calls) {
        if (call.widget != &widget || !call.target)
            continue;
        Try(*call.target, call.method->name, [&] { call.method->call(*call.target, call.argument.value_or(value)); });
    }
}

// --- Copies ---

namespace {
// Maps each original to its copy while a tree is copied. The entries go with the CopyMap that was alive when they were
// added. All copies share the two arrays, so that copying a tree doesn't allocate them anew.
struct CopyMap {
    // The copies, each at the slot of its original. Slots without a copy hold null.
    static inline auto& s_copies = *new std::vector<Object*>;

    // The slots that have a copy.
    static inline auto& s_slots = *new std::vector<uint32_t>;

    const size_t first = s_slots.size();

    ~CopyMap()
    {
        for (size_t i = first; i < s_slots.size(); ++i)
            s_copies[s_slots[i]] = nullptr;
        s_slots.resize(first);
    }

    static void Add(uint32_t slot, Object* copy)
    {
        if (slot >= s_copies.size())
            s_copies.resize(slot * 2 + 1);
        s_copies[slot] = copy;
        s_slots.push_back(slot);
    }

    static Object* Of(uint32_t slot) { return slot < s_copies.size() ? s_copies[slot] : nullptr; }
};
} // namespace

Object* Life::CopyOf(Object* original)
{
    Object* copy = original ? CopyMap::Of(original->m_slot) : nullptr;
    return copy ? copy : original;
}

SceneObject* Life::CopyObjects(const SceneObject& original, bool isTemplate)
{
    SceneObject* copy = Make(isTemplate);
    copy->name = original.name;
    copy->tag = original.tag;
    copy->layer = original.layer;
    copy->m_isActive = original.m_isActive;
    const Transform& from = original.m_transform;
    copy->m_transform.m_own = from.m_own;
    copy->m_transform.m_template = original.m_isTemplate ? from.m_own : from.m_template;
    copy->m_transform.m_hasTemplate = original.m_isTemplate || from.m_hasTemplate;
    CopyMap::Add(original.m_slot, copy);
    CopyMap::Add(from.m_slot, &copy->m_transform);

    copy->m_components.reserve(original.m_components.size());
    for (Component* each : original.m_components) {
        Component* component = Attach(*each->m_type, *copy);
        component->m_enabled = each->m_enabled;
        CopyMap::Add(each->m_slot, component);
        const char* source = static_cast<const char*>(dynamic_cast<const void*>(each));
        char* target = static_cast<char*>(dynamic_cast<void*>(component));
        for (const Field& field : each->m_type->fields)
            field.copy(target + field.offset, source + field.offset);
    }
    copy->m_transform.m_children.reserve(from.m_children.size());
    for (Transform* child : from.m_children)
        InsertIntoTree(*CopyObjects(*child->object, isTemplate), &copy->m_transform);
    return copy;
}

SceneObject* Life::Copy(const SceneObject& original, Transform* parent, bool isTemplate)
{
    SceneObject* copy;
    {
        const CopyMap copies;
        copy = CopyObjects(original, isTemplate);
        static const std::function<Object*(Object*)> toCopy = CopyOf;
        Walk(*copy, [](SceneObject& object) {
            for (Component* component : object.m_components)
                internal::MapReferences(*component, toCopy);
            return true;
        });
        CopyCalls(original, *copy);
    }
    InsertIntoTree(*copy, parent);
    return copy;
}

void Life::CopyCalls(const SceneObject& original, SceneObject& copy)
{
    if (original.m_calls) {
        for (BoundCall call : *original.m_calls) {
            call.widget = static_cast<Component*>(CopyOf(call.widget));
            call.target = static_cast<Component*>(CopyOf(call.target));
            if (call.argument)
                if (auto* object = std::get_if<Object*>(&*call.argument))
                    *object = CopyOf(*object);
            Calls(copy).push_back(std::move(call));
        }
    }
    for (size_t i = 0; i < original.m_transform.m_children.size(); ++i)
        CopyCalls(*original.m_transform.m_children[i]->object, *copy.m_transform.m_children[i]->object);
}

SceneObject* Instantiate(SceneObject* original, Transform* parent)
{
    if (!original)
        return nullptr;
    SceneObject* copy = Life::Copy(*original, parent, parent && internal::IsTemplate(*parent->object));
    Life::UpdateActiveState(*copy);
    return copy;
}

SceneObject* internal::CopyTemplate(const SceneObject& original, Transform* parent)
{
    SceneObject* copy = Life::Copy(original, parent, true);
    Life::UpdateActiveState(*copy);
    return copy;
}
} // namespace engine
