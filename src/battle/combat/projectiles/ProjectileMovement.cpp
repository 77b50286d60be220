#include "battle/combat/projectiles/ProjectileMovement.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/movement/CharacterMoveController.h"
#include "battle/combat/projectiles/Projectile.h"
#include "core/math/FloatCompare.h"

#include <numbers>

REGISTER(ProjectileMovement);
REGISTER(ThrowMovement);

void ProjectileMovement::OnCreated()
{
    if (const Projectile* projectile = object->Get<Projectile>())
        SetDurationTime(projectile->m_durationTime);
    if (SkillImpactInfo* impact = object->FindBelow<SkillImpactInfo>(); impact && m_useUnscaledDeltaTime)
        impact->IgnorePeridicPause = true;
}

void ProjectileMovement::Initialize(int64_t ownerId)
{
    m_ownerID.Set(ownerId);
    m_flight.velocity = {};
    m_flight.instantAccel = {};
    m_right = RotationRight * Vec3{0, 0, 1};
    m_left = RotationLeft * Vec3{0, 0, 1};
}

void ProjectileMovement::Translate()
{
    if (CheckWall())
        return;
    const float dt = m_useUnscaledDeltaTime ? unscaledDeltaTime() : deltaTime();
    float factor = 1;
    if (isUsedAnimationCurve && !m_animationCurve.keys.empty() && FloatCompare::GreaterThan(m_flight.durationTime, 0)) {
        m_flight.elapsedTime += dt;
        factor = m_animationCurve.Evaluate(m_flight.elapsedTime / m_flight.durationTime);
    }
    AddTranslate(m_flight.velocity * speed() * dt * factor);
}

void ProjectileMovement::SetPosition(Vec3 position)
{
    transform->SetPosition(position);
}

void ProjectileMovement::SetRotation(Quat rotation)
{
    transform->SetRotation(rotation);
}

void ProjectileMovement::AddTranslate(Vec3 translation)
{
    transform->SetPosition(transform->Position() + translation);
}

float ProjectileMovement::Distance(const Movement* other) const
{
    if (!dynamic_cast<const ProjectileMovement*>(other) && !dynamic_cast<const CharacterMoveController*>(other))
        return std::numeric_limits<float>::quiet_NaN();
    return Length(other->position() - transform->Position());
}

void ProjectileMovement::SetInputLocal(Vec3 input)
{
    m_flight.velocity = transform->Rotation() * input;
}

bool ProjectileMovement::isGrounded() const
{
    return FloatCompare::LessThan(transform->Position().y, 0);
}

bool ProjectileMovement::isStopped() const
{
    return FloatCompare::LessThan(SquaredLength(m_flight.velocity), 0.0001f);
}

void ProjectileMovement::SetDurationTime(float seconds)
{
    m_flight.elapsedTime = 0;
    m_flight.durationTime = seconds;
}

void ProjectileMovement::SetCheckWallData(bool isCheckWall, float radius)
{
    m_isCheckWall = isCheckWall;
    m_radius = radius;
}

bool ProjectileMovement::CheckWall() const
{
    return m_isCheckWall && !Ombrine::Tools::IsPlayableArea(transform->Position().x);
}

void ThrowMovement::OnEnabled()
{
    m_flight.startPos = transform->Position();
    m_flight.posLerp = 0;
    m_flight.isFly = true;
}

void ThrowMovement::Translate()
{
    if (!FloatCompare::LessThan(m_flight.posLerp, 1))
        return;
    m_flight.posLerp = std::clamp(m_flight.posLerp + deltaTime() * speed(), 0.0f, 1.0f);
    Vec3 position = Mix(m_flight.startPos, m_flight.targetPos, m_flight.posLerp);
    position.y += m_flight.trajectoryHeight * Sin(m_flight.posLerp * std::numbers::pi_v<float>);
    transform->SetPosition(position);
}

bool ThrowMovement::isGrounded() const
{
    return m_flight.isFly && FloatCompare::GreaterOrEqualTo(m_flight.posLerp, 1);
}
