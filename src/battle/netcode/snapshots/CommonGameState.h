#pragma once
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

namespace SyncSimulation {
// What belongs to the whole battle at the end of a frame.
struct CommonGameState {
    // The projectiles that are alive. The list is emptied and filled again, so it keeps its room.
    std::vector<int32_t> activeProjectileID;

    float battleSpeed = 1;

    // The engine's time scale, without the battle speed.
    float timeScale = 1;

    float realtimeSinceStartup = 0;
    bool isUltimate = false;
    Vec3 centerWallPosition;

    // The round's clock stands still.
    bool isPause = false;

    // The id that the next projectile gets.
    int32_t projectileIDIssuance = 0;

    // The stage limits.
    float restrictLeft = 0;
    float restrictRight = 0;

    // A running skill hides the hit delay.
    bool hideHitDelay = false;

    FIELDS(CommonGameState, activeProjectileID, battleSpeed, timeScale, realtimeSinceStartup, isUltimate,
           centerWallPosition, isPause, projectileIDIssuance, restrictLeft, restrictRight, hideHitDelay)
};
} // namespace SyncSimulation
