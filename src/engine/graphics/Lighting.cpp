#include "engine/graphics/Lighting.h"

#include "engine/base/Reset.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Application.h"

namespace engine {
REGISTER(Light);
REGISTER(SceneLighting);
RUNNING_LIST(Light);

Lighting& Lighting::Now()
{
    static Lighting now;
    return now;
}

static const bool s_resetsLighting = OnReset([] { Lighting::Now() = {}; }, true);
} // namespace engine
