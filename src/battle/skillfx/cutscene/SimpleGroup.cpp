#include "battle/skillfx/cutscene/SimpleGroup.h"

#include "battle/skillfx/cutscene/items/SimpleGlobalEvents.h"

REGISTER(SimpleGroup);
REGISTER(SimpleObjectGroup);
REGISTER(SimpleSoundGroup);

std::vector<Ref<SimpleSkipItem>> SimpleGroup::GetSkipItems()
{
    std::vector<Ref<SimpleSkipItem>> skipItems;
    for (Track* track : GetTracks()) {
        if (!track)
            continue;
        for (TimelineItem* item : track->Items())
            if (item && typeid(*item) == typeid(SimpleSkipItem))
                skipItems.push_back(static_cast<SimpleSkipItem*>(item));
    }
    return skipItems;
}

// --- Nothing calls these yet ---

Ref<engine::Cutscene> SimpleGroup::Cutscene() const
{
    const Transform* parent = transform->Parent();
    return parent ? parent->object->Get<engine::Cutscene>() : nullptr;
}
