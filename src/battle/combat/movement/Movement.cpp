#include "battle/combat/movement/Movement.h"

#include "battle/combat/movement/SteeringBehavior.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Reset.h"
#include "engine/scene/Transform.h"

Quat Movement::RotationLeft;
Quat Movement::RotationRight;
Quat Movement::RootRotation;
Quat Movement::RootRotationInvert;
Quat Movement::RootRotationSlope;
Quat Movement::RootRotationSlopeInvert;
const Vec3 Movement::ScaleInvert{-1, -1, -1};

static const bool s_setsFacingRotations = [] {
    Movement::ResetMovementDirctionDefault();
    return OnReset(Movement::ResetMovementDirctionDefault);
}();

void Movement::ResetMovementDirctionDefault()
{
    const Quat invert = Quat::Euler(0, -180, -180);
    RotationLeft = Quat::Euler(0, 90, 0);
    RotationRight = Quat::Euler(0, -90, 0);
    RootRotation = {};
    RootRotationInvert = invert * RootRotation;
    RootRotationSlope = Quat::Euler(0, 0, 12);
    RootRotationSlopeInvert = invert * RootRotationSlope;
}

Movement::Movement() = default;
Movement::~Movement() = default;

void Movement::LocalUpdate()
{
    Calculate();
    Translate();
}

// At normal speed and outside a round, a step lasts one fixed step wherever it is called from.
static bool MovesByFixedStep()
{
    return !SyncClock::current->m_enableSync && FloatCompare::Equal(Time::timeScale(), 1);
}

float Movement::deltaTime() const
{
    if (m_state.unscaledTime)
        return unscaledDeltaTime();
    return (MovesByFixedStep() ? Time::fixedDeltaTime() : Time::deltaTime()) * m_state.adjustDeltaTime;
}

float Movement::unscaledDeltaTime() const
{
    return (MovesByFixedStep() ? Time::fixedDeltaTime() : Time::unscaledDeltaTime()) * m_state.adjustDeltaTime;
}

Vec3 Movement::position() const
{
    return transform->Position();
}

void Movement::WritePosition(Vec3 position)
{
    transform->SetPosition(position);
}

void Movement::SetSteering(std::unique_ptr<AI::SteeringBehavior> steering)
{
    m_steering = std::move(steering);
}

void Movement::SetWallLayer(int32_t mask)
{
    m_wallLayer = mask;
    if (m_steering)
        m_steering->wallLayer = mask;
}

// Goes from 0 to 1 in `duration`, fast at first. It stays at 1 from then on.
static float EaseOutOver(float elapsed, float duration)
{
    if (duration == 0)
        return 1;
    const float rest = elapsed / duration - 1;
    return std::clamp(rest * rest * rest + 1, 0.0f, 1.0f);
}

float Movement::GetFallingMassWeight() const
{
    if (!m_gravityWeightTest || !m_state.useGravityWeight || FloatCompare::Equal(m_state.elapsedFalling, 0))
        return 0;
    const float weight = m_state.gravityWeightValue;
    return weight * EaseOutOver(m_state.elapsedFalling, m_state.gravityWeightTime) - weight;
}

float Movement::GetUpwardMassWeight() const
{
    if (!m_gravityWeightTest || !m_state.useGravityWeight || FloatCompare::Equal(m_state.elapsedUpward, 0))
        return 0;
    return 0 - m_state.gravityWeightValue * EaseOutOver(m_state.elapsedUpward, m_state.gravityWeightTime);
}

void Movement::ApplyFixedAxisLocalVelocity(Vec3& velocity) const
{
    if (m_isFixedAxisZ)
        velocity.x = 0;
}

void Movement::ApplyFixedAxisWorldVelocity(Vec3& velocity) const
{
    if (m_isFixedAxisZ)
        velocity.z = 0;
}

void Movement::ApplyFixedAxisPosition(Vec3& position) const
{
    if (m_isFixedAxisZ)
        position.z = this->position().z;
}

void Movement::ResetFixedAxisZPosition()
{
    m_state.IsSetFixedAxisZ = false;
    m_state.FixedAxisZPosition = {};
}

void Movement::SetFixedAxisZPosition(Vec3 position)
{
    if (m_state.IsSetFixedAxisZ)
        return;
    m_state.IsSetFixedAxisZ = true;
    m_state.FixedAxisZPosition = position;
}

void Movement::SetApplyRootSlope(bool isApplySlope)
{
    if (!m_state.isRootSlopeLock)
        m_state.isApplyRootSlope = isApplySlope;
}

void Movement::SetRootSlope(bool isApplySlope, bool isLock)
{
    m_state.isApplyRootSlope = isApplySlope;
    m_state.isRootSlopeLock = isLock;
}

Quat Movement::GetRootRotation() const
{
    return m_state.isApplyRootSlope ? RootRotationSlope : RootRotation;
}

Quat Movement::GetRootRotationInvert() const
{
    return m_state.isApplyRootSlope ? RootRotationSlopeInvert : RootRotationInvert;
}
