#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/display/Display.h"
#include "engine/scene/Life.h"
#include "engine/scene/RunningList.h"

#include <algorithm>

namespace engine {
using internal::RunningList;

namespace {
std::vector<std::unique_ptr<RunningList>>& RunningLists()
{
    static auto& lists = *new std::vector<std::unique_ptr<RunningList>>;
    return lists;
}

// The running lists that the component's class belongs to. They are found with the first component of the class.
const std::vector<RunningList*>& ListsOf(const Component& component, const ClassInfo& type)
{
    if (!type.lists) {
        auto* lists = new std::vector<RunningList*>;
        for (const auto& list : RunningLists())
            if (list->is(component))
                lists->push_back(list.get());
        type.lists = lists;
    }
    return *type.lists;
}

// Where the component stands in the list, or would have to be inserted.
auto PlaceIn(RunningList& list, const Component& component)
{
    return std::ranges::lower_bound(list.components, component.InstanceId(), {}, &Component::InstanceId);
}
} // namespace

// The running components that override one of the hooks OnFixedStep, OnFrame and OnLateFrame.
//
// A hook may switch components on and off while the list is being run. So a component that is removed only leaves a gap
// in `running`, and one that is added waits in `added` for the next run.
struct Life::StepList {
    struct Entry {
        uint64_t sortKey;

        // Is null for a gap.
        Component* component;
    };

    // The bit of the hook in ClassInfo::hooks.
    uint32_t hook;

    // Both lists are sorted by key.
    std::vector<Entry> running;
    std::vector<Entry> added;

    bool hasGaps = false;

    // Orders components by the step order of their class, then by their creation. The highest bit is flipped so that
    // negative step orders come first.
    static uint64_t SortKeyOf(const Component& component)
    {
        const auto order = static_cast<uint32_t>(component.m_type->stepOrder) ^ 0x80000000u;
        return uint64_t(order) << 32 | static_cast<uint32_t>(component.InstanceId());
    }

    // A component that has yet to run OnStarted belongs to all three lists, because OnStarted runs just before
    // whichever hook comes first.
    bool Includes(const Component& component) const { return !component.m_isStarted || component.m_type->hooks & hook; }

    void Add(Component& component)
    {
        if (!Includes(component))
            return;
        const uint64_t key = SortKeyOf(component);
        if (added.empty() || added.back().sortKey < key)
            added.push_back({key, &component});
        else
            added.insert(std::ranges::lower_bound(added, key, {}, &Entry::sortKey), {key, &component});
    }

    void Remove(const Component& component)
    {
        const uint64_t key = SortKeyOf(component);
        const auto waiting = std::ranges::lower_bound(added, key, {}, &Entry::sortKey);
        if (waiting != added.end() && waiting->sortKey == key) {
            added.erase(waiting);
            return;
        }
        const auto entry = std::ranges::lower_bound(running, key, {}, &Entry::sortKey);
        if (entry == running.end() || entry->sortKey != key)
            return;
        entry->component = nullptr;
        hasGaps = true;
    }

    // Closes the gaps and merges `added` into `running`. The merge goes from the back to the front, so that it needs no
    // third list.
    void ApplyChanges()
    {
        if (hasGaps)
            std::erase_if(running, [](const Entry& entry) { return !entry.component; });
        hasGaps = false;
        size_t source = running.size();
        size_t target = source + added.size();
        running.resize(target);
        while (!added.empty()) {
            if (source > 0 && running[source - 1].sortKey > added.back().sortKey) {
                running[--target] = running[--source];
            } else {
                running[--target] = added.back();
                added.pop_back();
            }
        }
    }

    // Runs the hook on all components, and OnStarted before it where that is due. An exception leaves the inner loop;
    // the outer one then goes on with the next component.
    template <void (Component::*Hook)()>
    void Run(std::string_view name)
    {
        ApplyChanges();
        const Entry* at = running.data();
        const Entry* const end = at + running.size();
        while (at != end) {
            Component* component = nullptr;
            try {
                for (; at != end; ++at) {
                    component = at->component;
                    if (!component)
                        continue;
                    if (!component->m_isStarted) {
                        Start(*component);

                        // OnStarted may have switched the component off, or the class doesn't override this hook.
                        if (!at->component)
                            continue;
                    }
                    (component->*Hook)();
                }
            } catch (...) {
                LogHook(*component, name);
                ++at;
            }
        }
    }

    // Runs OnStarted, and removes the component from the lists whose hook its class doesn't override.
    static void Start(Component& component);
};

void Life::LogHook(const Component& component, std::string_view name)
{
    LogException(fmt::format("{}.{}", component.m_type->name, name));
}

namespace {
Life::StepList s_fixedSteps{ClassInfo::FixedStep};
Life::StepList s_frames{ClassInfo::Frame};
Life::StepList s_lateFrames{ClassInfo::LateFrame};
Life::StepList* const s_stepLists[] = {&s_fixedSteps, &s_frames, &s_lateFrames};
} // namespace

void Life::StepList::Start(Component& component)
{
    component.m_isStarted = true;
    for (StepList* list : s_stepLists)
        if (!list->Includes(component))
            list->Remove(component);
    Try(component, "OnStarted", [&] { component.OnStarted(); });
}

void Life::RunFixedSteps()
{
    s_fixedSteps.Run<&Component::OnFixedStep>("OnFixedStep");
}

void Life::RunFrames()
{
    s_frames.Run<&Component::OnFrame>("OnFrame");
}

void Life::RunLateFrames()
{
    s_lateFrames.Run<&Component::OnLateFrame>("OnLateFrame");
}

Component* Life::Attach(const ClassInfo& type, SceneObject& object)
{
    if (!type.create) {
        Log::Error("{} can't be added: it is no complete class", type.name);
        return nullptr;
    }
    Component* component = type.create();
    component->object = &object;
    component->transform = object.transform;
    component->m_type = &type;
    component->m_isStarted = !(type.hooks & ClassInfo::Started);
    component->m_isEnding = object.m_isEnding;
    component->OnAttached();
    object.m_components.push_back(component);
    return component;
}

void Life::ActivateComponent(Component& component)
{
    AddToRunningLists(component);
    RunOnActivated(component);
    RunOnCreated(component);
    RunOnEnabled(component);
}

// The components whose OnCreated is running. Their OnEnabled waits until OnCreated has returned, even if something in
// there switches them on.
static std::vector<const Component*> s_beingCreated;

void Life::RunOnCreated(Component& component)
{
    if (component.m_isCreated || component.m_isEnding || !component.object->m_isActiveInHierarchy)
        return;
    component.m_isCreated = true;
    s_beingCreated.push_back(&component);
    Try(component, "OnCreated", [&] { component.OnCreated(); });
    s_beingCreated.pop_back();
}

void Life::RunOnEnabled(Component& component)
{
    if (component.m_isOn || !component.m_isCreated || !IsRunning(component))
        return;
    if (std::ranges::find(s_beingCreated, &component) != s_beingCreated.end())
        return;
    component.m_isOn = true;
    for (StepList* list : s_stepLists)
        list->Add(component);
    Try(component, "OnEnabled", [&] { component.OnEnabled(); });
}

void Life::RunOnDisabled(Component& component)
{
    if (!component.m_isOn || IsRunning(component))
        return;
    component.m_isOn = false;
    for (StepList* list : s_stepLists)
        if (list->Includes(component))
            list->Remove(component);
    Try(component, "OnDisabled", [&] { component.OnDisabled(); });
}

void Life::RunOnDestroyed(Component& component)
{
    if (!component.m_isCreated || IsGone(component))
        return;
    component.m_isCreated = false;
    Try(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

void Life::AddToRunningLists(Component& component)
{
    if (component.m_isListed || !IsRunning(component))
        return;
    component.m_isListed = true;
    for (RunningList* list : ListsOf(component, *component.m_type))
        list->components.insert(PlaceIn(*list, component), &component);
}

void Life::RemoveFromRunningLists(Component& component)
{
    if (!component.m_isListed)
        return;
    component.m_isListed = false;
    for (RunningList* list : ListsOf(component, *component.m_type))
        list->components.erase(PlaceIn(*list, component));
}

void Life::DestroyComponent(Component& component)
{
    if (component.m_isEnding || &component == component.transform)
        return;
    component.m_isEnding = true;
    RemoveFromRunningLists(component);
    RunOnDisabled(component);
    RunOnDestroyed(component);

    // Routines end before the component is buried, so that their locals' destructors still find everything.
    EndOrphanedRoutines();

    // A hook may have destroyed the whole object.
    if (IsGone(component))
        return;
    std::erase(component.object->m_components, &component);
    Bury(component);
}

RunningList* internal::AddRunningList(bool (*is)(const Component&))
{
    return RunningLists().emplace_back(new RunningList{is, {}}).get();
}

bool Life::IsRunning(const Component& component)
{
    const SceneObject* object = component.object;
    return component.m_enabled && !component.m_isEnding && object && object->m_isActiveInHierarchy &&
           !object->m_isTemplate;
}

bool Component::IsEnabled() const
{
    return m_enabled;
}

bool Component::IsRunning() const
{
    return Life::IsRunning(*this);
}

void Component::SetEnabled(bool enabled)
{
    if (m_enabled == enabled)
        return;
    m_enabled = enabled;
    if (enabled) {
        Life::AddToRunningLists(*this);
        Life::RunOnEnabled(*this);
    } else {
        Life::RemoveFromRunningLists(*this);
        Life::RunOnDisabled(*this);
    }
}

void Component::OnImage(Texture& source, Texture& target)
{
    Display::Copy(source, target);
}

// --- Only tests call these, and benchmarks, through Application::Reset ---

void Life::ForgetComponents()
{
    for (StepList* list : s_stepLists) {
        list->running.clear();
        list->added.clear();
    }
    for (const auto& list : RunningLists())
        list->components.clear();
}
} // namespace engine
