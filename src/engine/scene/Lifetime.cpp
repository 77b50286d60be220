// The slots that every Ref reads, and the end of objects: what Destroy does depends on what the object is.
#include "engine/base/Assert.h"
#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/scene/Life.h"

namespace engine {
namespace {
struct Slots {
    std::vector<int32_t> living{0};
    std::vector<Object*> objects{nullptr}; // who is or was there
    std::vector<uint32_t> free;
    int32_t lastId = 0;

    std::vector<Object*> buried;             // destroyed, but their memory is still there
    std::vector<Ref<SceneObject>> requested; // go at the end of the frame
};

Slots& AllSlots()
{
    static Slots& slots = *new Slots; // statics may hold objects: it outlives them all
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
        Life::End(Life::Trees(&sceneObject, 1));
    else if (auto* component = dynamic_cast<Component*>(object))
        Life::End(*component);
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
    for (size_t i = 0; i < buried.size(); ++i)
        delete buried[i]; // a destructor may destroy others
    buried.clear();
}

void Life::ForgetAssets()
{
    const Slots& slots = AllSlots();
    for (size_t slot = 1; slot < slots.objects.size(); ++slot)
        if (slots.living[slot] && dynamic_cast<Asset*>(slots.objects[slot]))
            Bury(*slots.objects[slot]);
}

void Life::DestroyRequested()
{
    std::vector<Ref<SceneObject>>& requested = AllSlots().requested;
    for (size_t i = 0; i < requested.size(); ++i)
        DestroyNow(requested[i]); // hooks may ask for more
    requested.clear();
}
} // namespace engine
