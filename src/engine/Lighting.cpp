#include "engine/Lighting.h"

#include "engine/Application.h"
#include "engine/Internal.h"

namespace engine {
REGISTER(Light);
REGISTER(EffectVolume);
RUNNING_LIST(Light);

Lighting& Lighting::Now()
{
    static Lighting now;
    return now;
}

static const bool reset = OnReset([] { Lighting::Now() = {}; }, true);
} // namespace engine
