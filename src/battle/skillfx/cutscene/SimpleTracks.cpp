#include "battle/skillfx/cutscene/SimpleTracks.h"

#include "battle/skillfx/cutscene/items/SimpleGlobalEvents.h"

#include <algorithm>

REGISTER(SimpleLayerTrack);
REGISTER(SimpleEmptyTrack);
REGISTER(SimpleSoundTrack);

void SimpleLayerTrack::UpdateTrack(float time, float deltaTime)
{
    if (IsInPlayingLayer(*this, m_applyLayer))
        Track::UpdateTrack(time, deltaTime);
}

void SimpleLayerTrack::SetTime(float time)
{
    if (IsInPlayingLayer(*this, m_applyLayer))
        Track::SetTime(time);
}

std::vector<float> SimpleEmptyTrack::Milestones(float from, float to)
{
    const std::vector<Ref<TimelineItem>> items = Items();
    const auto isNeeded = [&](float moment) {
        return std::ranges::any_of(items, [&](TimelineItem* item) {
            if (!item || dynamic_cast<SimpleSkipItem*>(item))
                return false;
            const auto* action = dynamic_cast<TimelineAction*>(item);
            return item->fireTime == moment || (action && action->fireTime + action->duration == moment);
        });
    };
    std::vector<float> moments = Track::Milestones(from, to);
    std::erase_if(moments, std::not_fn(isNeeded));
    return moments;
}
