#include "battle/entities/stage/RigSetUp.h"

#include "battle/combat/movement/Movement.h"
#include "battle/entities/base/MovingEntity.h"
#include "battle/entities/stage/MovingWallCenterPosition.h"
#include "core/ids/scenes.h"
#include "core/time/SyncClock.h"

static bool IsRoundRunning()
{
    return SyncClock::current->m_enableSync;
}

void RigSetUp::TiltFighters(float pitch)
{
    if (IsRoundRunning())
        return;
    Movement::RootRotationSlope = Quat::Euler(0, 0, pitch);
    Movement::RootRotationSlopeInvert = Quat::Euler(0, -180, -180) * Movement::RootRotationSlope;
}

void RigSetUp::EncloseFighters(const MovingWallCenterPosition* wall, const MovingEntity* target,
                               const MovingEntity* other)
{
    constexpr int32_t rigWalls = 1 << static_cast<int32_t>(GameDefine_Layer::Wall_VS);
    if (IsRoundRunning())
        return;
    for (const MovingEntity* fighter : {target, other})
        if (Movement* movement = fighter ? WithoutConst(fighter->movement.Get()) : nullptr)
            movement->SetWallLayer(movement->wallLayer() | rigWalls);
    if (wall)
        WithoutConst(wall)->SetTarget(target, other);
}

bool RigSetUp::SpreadWalls(const MovingWallCenterPosition& wall, float distance)
{
    if (IsRoundRunning())
        return false;
    WithoutConst(&wall)->SetWallDistance(distance / 2);
    return true;
}
