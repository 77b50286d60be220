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

// The running lists that a class belongs to, worked out with its first component.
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

auto PlaceIn(RunningList& list, const Component& component)
{
    return std::ranges::lower_bound(list.components, component.InstanceId(), {}, &Component::InstanceId);
}
} // namespace

// The running components that have one of the hooks of a frame, by step order, then in order of creation.
struct Life::StepList {
    struct Entry {
        uint64_t place;
        Component* component; // null when it has left
    };

    uint32_t hook;
    std::vector<Entry> running, joining; // joining: they take part from the next run on
    bool hasGaps = false;

    static uint64_t PlaceOf(const Component& component)
    {
        const auto order = static_cast<uint32_t>(component.m_type->stepOrder) ^ 0x80000000u;
        return uint64_t(order) << 32 | static_cast<uint32_t>(component.InstanceId());
    }

    // A component without the hook takes part until it has been started.
    bool Takes(const Component& component) const { return !component.m_isStarted || component.m_type->hooks & hook; }

    void Join(Component& component)
    {
        if (!Takes(component))
            return;
        const uint64_t place = PlaceOf(component);
        if (joining.empty() || joining.back().place < place)
            joining.push_back({place, &component});
        else
            joining.insert(std::ranges::lower_bound(joining, place, {}, &Entry::place), {place, &component});
    }

    void Leave(const Component& component)
    {
        const uint64_t place = PlaceOf(component);
        const auto waiting = std::ranges::lower_bound(joining, place, {}, &Entry::place);
        if (waiting != joining.end() && waiting->place == place) {
            joining.erase(waiting);
            return;
        }
        const auto entry = std::ranges::lower_bound(running, place, {}, &Entry::place);
        if (entry == running.end() || entry->place != place)
            return;
        entry->component = nullptr;
        hasGaps = true;
    }

    void Settle()
    {
        if (hasGaps)
            std::erase_if(running, [](const Entry& entry) { return !entry.component; });
        hasGaps = false;
        size_t old = running.size(), to = old + joining.size(); // merged from the back, which takes no other memory
        running.resize(to);
        while (!joining.empty()) {
            if (old > 0 && running[old - 1].place > joining.back().place) {
                running[--to] = running[--old];
            } else {
                running[--to] = joining.back();
                joining.pop_back();
            }
        }
    }

    template <void (Component::*Hook)()>
    void Run(std::string_view name)
    {
        Settle();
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

    static void Start(Component& component);
};

void Life::LogHook(const Component& component, std::string_view name)
{
    LogException(fmt::format("{}.{}", component.m_type->name, name));
}

namespace {
Life::StepList s_steps{ClassInfo::FixedStep}, s_frames{ClassInfo::Frame}, s_lateFrames{ClassInfo::LateFrame};
Life::StepList* const s_stepLists[] = {&s_steps, &s_frames, &s_lateFrames};
} // namespace

void Life::StepList::Start(Component& component)
{
    component.m_isStarted = true;
    for (StepList* list : s_stepLists)
        if (!list->Takes(component))
            list->Leave(component);
    Try(component, "OnStarted", [&] { component.OnStarted(); });
}

void Life::RunFixedSteps()
{
    s_steps.Run<&Component::OnFixedStep>("OnFixedStep");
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

void Life::Wake(Component& component)
{
    List(component);
    Activate(component);
    Create(component);
    Enable(component);
}

// Those whose OnCreated is under way. They are enabled right after it, whatever switches them on in there.
static std::vector<const Component*> s_beingCreated;

void Life::Create(Component& component)
{
    if (component.m_isCreated || component.m_isEnding || !component.object->m_isActiveInHierarchy)
        return;
    component.m_isCreated = true;
    s_beingCreated.push_back(&component);
    Try(component, "OnCreated", [&] { component.OnCreated(); });
    s_beingCreated.pop_back();
}

void Life::Enable(Component& component)
{
    if (component.m_isOn || !component.m_isCreated || !Runs(component))
        return;
    if (std::ranges::find(s_beingCreated, &component) != s_beingCreated.end())
        return;
    component.m_isOn = true;
    for (StepList* list : s_stepLists)
        list->Join(component);
    Try(component, "OnEnabled", [&] { component.OnEnabled(); });
}

void Life::Disable(Component& component)
{
    if (!component.m_isOn || Runs(component))
        return;
    component.m_isOn = false;
    for (StepList* list : s_stepLists)
        if (list->Takes(component))
            list->Leave(component);
    Try(component, "OnDisabled", [&] { component.OnDisabled(); });
}

// Its last hook. After it nothing finds the component any more.
void Life::Finish(Component& component)
{
    if (!component.m_isCreated || IsGone(component))
        return;
    component.m_isCreated = false;
    Try(component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

void Life::List(Component& component)
{
    if (component.m_isListed || !Runs(component))
        return;
    component.m_isListed = true;
    for (RunningList* list : ListsOf(component, *component.m_type))
        list->components.insert(PlaceIn(*list, component), &component);
}

void Life::Unlist(Component& component)
{
    if (!component.m_isListed)
        return;
    component.m_isListed = false;
    for (RunningList* list : ListsOf(component, *component.m_type))
        list->components.erase(PlaceIn(*list, component));
}

void Life::End(Component& component)
{
    if (component.m_isEnding || &component == component.transform)
        return; // a transform goes with its object
    component.m_isEnding = true;
    Unlist(component);
    Disable(component);
    Finish(component);
    EndOrphanedRoutines(); // whose locals still find everything
    if (IsGone(component))
        return; // its hook has destroyed the object
    std::erase(component.object->m_components, &component);
    Bury(component);
}

RunningList* internal::AddRunningList(bool (*is)(const Component&))
{
    return RunningLists().emplace_back(new RunningList{is, {}}).get();
}

bool Life::Runs(const Component& component)
{
    const SceneObject* object = component.object;
    return component.m_enabled && !component.m_isEnding && object && object->m_isActiveInHierarchy &&
           !object->m_isTemplate;
}

void Life::ForgetComponents()
{
    for (StepList* list : s_stepLists)
        list->running.clear(), list->joining.clear();
    for (const auto& list : RunningLists())
        list->components.clear();
}

bool Component::IsEnabled() const
{
    return m_enabled;
}

bool Component::IsRunning() const
{
    return Life::Runs(*this);
}

void Component::SetEnabled(bool enabled)
{
    if (m_enabled == enabled)
        return;
    m_enabled = enabled;
    if (enabled) {
        Life::List(*this);
        Life::Enable(*this);
    } else {
        Life::Unlist(*this);
        Life::Disable(*this);
    }
}

void Component::OnImage(Texture& source, Texture& target)
{
    Display::Copy(source, target);
}
} // namespace engine
