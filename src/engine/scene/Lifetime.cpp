// The table that every Ref checks, and the end of objects of all kinds.
#include "engine/base/Assert.h"
#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/scene/Life.h"

namespace engine {
namespace {
struct Slots {
    // For each slot, the instance id of the living object in it, or 0. Object::s_living points to this list.
    std::vector<int32_t> living{0};

    // For each slot, the object that was last created in it. The pointer dangles once that object is deleted.
    std::vector<Object*> objects{nullptr};

    // The slots that a new object may take.
    std::vector<uint32_t> free;

    int32_t lastId = 0;

    // Destroyed objects whose memory is freed at the end of the frame.
    std::vector<Object*> buried;

    // The objects that Destroy was called for. They are destroyed at the end of the frame.
    std::vector<Ref<SceneObject>> requested;
};

Slots& AllSlots()
{
    // The table is never freed, because statics may hold objects until the program ends.
    static Slots& slots = *new Slots;
    return slots;
}
} // namespace

Object::Object() : m_id(++AllSlots().lastId)
{
    ASSERT(IsMainThread(), "objects live on the main thread: hand the work over with World::Post");
    Slots& slots = AllSlots();
    if (slots.free.empty()) {
        m_slot = static_cast<uint32_t>(slots.living.size());
        slots.living.push_back(m_id);
        slots.objects.push_back(this);
        s_living = slots.living.data();
    } else {
        m_slot = slots.free.back();
        slots.free.pop_back();
        slots.living[m_slot] = m_id;
        slots.objects[m_slot] = this;
    }
}

Object::~Object()
{
    Life::Forget(*this);
    AllSlots().free.push_back(m_slot);
}

void ThrowMissingObject(const std::type_info& type)
{
    throw MissingObject(fmt::format("there is no {}", Lists::ReadableName(type)));
}

void Destroy(Object* object)
{
    if (!object || Life::IsGone(*object))
        return;
    if (auto* sceneObject = dynamic_cast<SceneObject*>(object))
        AllSlots().requested.push_back(sceneObject);
    else
        DestroyNow(object);
}

void DestroyNow(Object* object)
{
    if (!object || Life::IsGone(*object))
        return;
    if (auto* sceneObject = dynamic_cast<SceneObject*>(object))
        Life::DestroyTrees(Life::Trees(&sceneObject, 1));
    else if (auto* component = dynamic_cast<Component*>(object))
        Life::DestroyComponent(*component);
    else
        Life::Bury(*object);
}

void Life::Bury(Object& object)
{
    Forget(object);
    AllSlots().buried.push_back(&object);
}

void Life::FreeBuried()
{
    std::vector<Object*>& buried = AllSlots().buried;

    // The list may grow in the loop, because a destructor may destroy other objects.
    for (size_t i = 0; i < buried.size(); ++i)
        delete buried[i];
    buried.clear();
}

void Life::DestroyRequested()
{
    std::vector<Ref<SceneObject>>& requested = AllSlots().requested;

    // The list may grow in the loop, because hooks may call Destroy.
    for (size_t i = 0; i < requested.size(); ++i)
        DestroyNow(requested[i]);
    requested.clear();
}

// --- Only tests call these, and benchmarks, through Application::Reset ---

void Life::ForgetAssets()
{
    const Slots& slots = AllSlots();
    for (size_t slot = 1; slot < slots.objects.size(); ++slot)
        if (slots.living[slot] && dynamic_cast<Asset*>(slots.objects[slot]))
            Bury(*slots.objects[slot]);
}
} // namespace engine
