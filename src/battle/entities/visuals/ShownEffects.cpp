#include "battle/entities/visuals/ShownEffects.h"

#include "battle/netcode/loop/NetCodeBase.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "core/time/SyncClock.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <array>

bool IsShownAgain(const SceneObject& effect, Vec3 position)
{
    struct ShownEffect {
        int32_t round = 0; // each counts its frames from 0
        int32_t frame = 0;
        int32_t effect = 0;
        Vec3 position;
        bool operator==(const ShownEffect&) const = default;
    };

    static std::array<ShownEffect, 64> shown;
    static size_t next = 0;
    const ShownEffect now{NetCodeManager::View()->currentRound, SyncClock::current->m_currentFrame, effect.InstanceId(),
                          position};
    if (NetCodeManager::View()->IsSimulation && std::ranges::count(shown, now))
        return true;
    shown[next++ % shown.size()] = now;
    return false;
}
