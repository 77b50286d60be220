#include "battle/entities/base/MovingEntity.h"

#include "app/scenes/ContentGuideBase.h"
#include "app/scenes/SceneManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/traits/Traits.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/math/ToolsSpace.h"

#include <limits>

REGISTER(MovingEntity);

void MovingEntity::SetSpeedTweak(float tweak)
{
    m_speedTweak = tweak;
    if (movement)
        movement->SetSpeed(RunSpeed() * tweak);
}

void MovingEntity::ResetPosition(Vec3 position)
{
    if (!movement)
        return transform->SetPosition(position);
    const bool wasFixed = std::exchange(movement->m_isFixedAxisZ, false);
    movement->SetPosition(position);
    movement->Initialize(entityID());
    movement->m_isFixedAxisZ = wasFixed;
}

void MovingEntity::SetDirection(Movement_Direction dir)
{
    if (!movement || dontSetDirection)
        return;
    if (dir == Movement_Direction::Left || dir == Movement_Direction::Right) {
        movement->SetRotation(dir == Movement_Direction::Left ? Movement::RotationLeft : Movement::RotationRight);
        m_currentDir = dir;
    }
    for (IDirectionChange* trait : traits().WithInterface<IDirectionChange>())
        trait->DirectionChange(dir, this);
}

void MovingEntity::SetDirection(Vec3 dir)
{
    if (movement)
        movement->SetRotation(Quat::Euler(0, 180, 0) * Quat::AngleAxis(dir.y, {0, 1, 0}));
}

void MovingEntity::SetDirection(SkillEffectActorTurn_Direction dir)
{
    if (!movement)
        return;
    if (dir == SkillEffectActorTurn_Direction::None)
        movement->SetRotation({});
    else
        SetDirection(static_cast<Movement_Direction>(dir));
}

void MovingEntity::Move(Vec3 inputLocal)
{
    if (!movement)
        return;
    movement->SetSpeed(RunSpeed() * m_speedTweak);
    movement->SetInputLocal(inputLocal);
}

bool MovingEntity::IsAtPosition(Vec3 pos) const
{
    return Ombrine::Tools::IsNearInPlane(position(), pos, Movement::DefaultReachTolerance);
}

void MovingEntity::SetAIMoveFixedAxisZ(bool isFixedAxisZ)
{
    if (movement)
        movement->m_isFixedAxisZ = isFixedAxisZ;
}

void MovingEntity::SetAIMoveFixedAxisZ()
{
    if (const ContentGuideBase* guide = SceneManager::CurrentContentGuide())
        SetAIMoveFixedAxisZ(guide->IsFixedAxisZ());
}

void MovingEntity::StartMovement(Movement* started)
{
    movement = started;
    movement->SetEnabled(true);
    movement->Initialize(entityID());
}

void MovingEntity::DestroyMovement()
{
    Destroy(object->Get<Movement>());
}

// --- Nothing calls these yet ---

void MovingEntity::MoveForward(float tweak)
{
    Move({0, 0, tweak});
}

bool MovingEntity::IsReachedMovementTarget() const
{
    return movement && movement->IsReached(Movement::DefaultReachTolerance);
}

float MovingEntity::CalculateTimeToReachPosition(Vec3 pos) const
{
    return CalculateTimeToReachPosition(Length(pos - position()));
}

float MovingEntity::CalculateTimeToReachPosition(float distance) const
{
    const float speed = RunSpeed();
    return FloatCompare::Equal(speed, 0) ? std::numeric_limits<float>::max() : distance / speed;
}
