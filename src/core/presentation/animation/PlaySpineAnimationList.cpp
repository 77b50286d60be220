#include "core/presentation/animation/PlaySpineAnimationList.h"

#include "engine/ui/SkeletonGraphic.h"

REGISTER(PlaySpineAnimationList);

void PlaySpineAnimationList::PlaySpineAnimaition()
{
    for (const Ref<SkeletonGraphic>& each : m_spine) {
        if (!each || !each->data)
            continue;
        float before = 0; // each begins when the one before has run through
        for (const auto& [name, seconds] : each->data->animations) {
            each->Play(0, name, true, before);
            before = seconds;
        }
    }
}
