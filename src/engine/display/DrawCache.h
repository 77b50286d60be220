#pragma once
#include "engine/base/Object.h"

#include <string_view>
#include <unordered_map>

namespace engine {
// What drawing keeps about objects from one frame to the next. An entry goes with its object.
template <class Entry>
class DrawCache {
public:
    // Makes the entry when there is none.
    Entry& operator[](const Object& object)
    {
        Slot& slot = m_slots[object.InstanceId()];
        slot.owner = &object;
        return slot.entry;
    }

    void DropDestroyed()
    {
        std::erase_if(m_slots, [](const auto& each) { return !each.second.owner; });
    }

private:
    struct Slot {
        Ref<const Object> owner;
        Entry entry;
    };

    std::unordered_map<int32_t, Slot> m_slots;
};

// Logs why an asset or component can't be drawn as it should. Each object is logged once, however many frames follow.
void TellUndrawable(const Object& object, std::string_view reason);
} // namespace engine
