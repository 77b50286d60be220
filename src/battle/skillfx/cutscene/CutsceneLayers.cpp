#include "battle/skillfx/cutscene/CutsceneLayers.h"

#include "battle/skillfx/cutscene/SimpleCutscene.h"

bool IsInPlayingLayer(const Component& part, int32_t applyLayer)
{
    const SimpleCutscene* cutscene = part.object->FindAbove<SimpleCutscene>();
    return cutscene && cutscene->IsValidLayer(applyLayer);
}
