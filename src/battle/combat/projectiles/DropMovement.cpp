#include "battle/combat/projectiles/DropMovement.h"

#include "battle/combat/ToolsBattle.h"
#include "core/math/FloatCompare.h"
#include "core/math/ToolsSpace.h"
#include "core/text/StringDefine.h"
#include "core/time/Time.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"

REGISTER(DropMovement);

void DropMovement::OnCreated()
{
    ProjectileMovement::OnCreated();
    isUsedAnimationCurve = true;
}

void DropMovement::Initialize(int64_t ownerId)
{
    ProjectileMovement::Initialize(ownerId);
    state = State::None;
    ResetElapsedTime();
    ResetForce();
    transform->SetLocalScale({1, 1, 1});
}

void DropMovement::ResetForce()
{
    m_state.velocityForce = {};
    SetForceThreshold(Vec3{1, 1, 1} * std::numeric_limits<float>::max());
}

void DropMovement::Calculate()
{
    if (state == State::Drop)
        CalculateDrag(m_state.velocityForce, {}, forceDrag() * Time::unscaledDeltaTime());
}

void DropMovement::CalculateDrag(Vec3& velocity, Vec3 targetLocal, float drag) const
{
    const Vec3 wanted = transform->VectorToWorld(targetLocal) * drag - velocity * Time::unscaledDeltaTime();
    const auto limit = [drag](float value) { return std::max(-drag, std::min(value, drag)); };
    const Vec3 change{limit(wanted.x), limit(wanted.y), limit(wanted.z)};
    if (FloatCompare::GreaterThan(SquaredLength(change), 0))
        velocity = velocity + change;
}

void DropMovement::Translate()
{
    if (state == State::Drop)
        return TranslateDrop();
    if (state != State::Move)
        return;
    if (!FloatCompare::GreaterThan(m_moveDuration, m_flight.elapsedTime)) {
        state = State::Get;
        return;
    }
    m_flight.elapsedTime += 1 / m_moveDuration * Time::unscaledDeltaTime();
    TranslateMoveTarget();
}

void DropMovement::TranslateDrop()
{
    AddTranslate(m_state.velocityForce * Time::unscaledDeltaTime());
    m_flight.instantAccel = transform->Position() - m_flight.lastPosition;
    if (!CheckForceHeight())
        CheckGround();
    m_flight.lastPosition = transform->Position();
}

void DropMovement::TranslateMoveTarget()
{
    const float progress = m_animationCurve.Evaluate(m_flight.elapsedTime);
    const float rest = 1 - progress;
    const Vec3 position = ItemMoveType == MoveType::Line
                              ? Lerp(m_moveStartPosition, m_moveTargetPosition, progress)
                              : m_moveStartPosition * (rest * rest) + m_moveBezierPoint * (2 * rest * progress) +
                                    m_moveTargetPosition * (progress * progress);
    m_flight.instantAccel = position - transform->Position();
    m_flight.lastPosition = position;
    transform->SetPosition(position);
}

bool DropMovement::CheckForceHeight()
{
    const Vec3 position = transform->Position();
    if (m_holdHeight <= 0 || position.y < m_holdHeight)
        return false;
    transform->SetPosition({position.x, m_holdHeight, position.z});
    return true;
}

void DropMovement::CheckGround()
{
    float& rise = m_state.velocityForce.y;
    if (FloatCompare::GreaterThan(rise, 0)) {
        m_state.IsTouchGround = false;
        m_state.elapsedFalling = 0;
    } else {
        const Vec3 start = m_flight.lastPosition + Vec3{0, m_distanceToGround, 0};
        const float depth = Length(m_flight.instantAccel) + m_collisionMargin;
        m_state.IsTouchGround =
            CheckCollisionAndFixed(start, {0, -1, 0}, depth, LayersOf({StringDefine::Layer_Ground}));
    }

    // The item bounces up as fast as it came down.
    if (m_state.IsTouchGround) {
        m_state.elapsedFalling = 0;
        m_state.elapsedUpward = 0;
        if (FloatCompare::LessThan(rise, 0))
            rise = -rise;
        return;
    }
    const float dt = Time::unscaledDeltaTime();
    rise -= Ombrine::Tools::CalculateGravityAccel(mass()) * std::clamp(dt, 0.0f, 1.0f);
    (FloatCompare::LessThan(rise, 0) ? m_state.elapsedFalling : m_state.elapsedUpward) += dt;
}

bool DropMovement::CheckCollisionAndFixed(Vec3 start, Vec3 dir, float distance, int32_t mask)
{
    const Vec3 way = Normalize(dir);
    const std::optional<RayHit> hit = Physics::Raycast(start, way, distance + m_collisionMargin, mask);
    if (!hit || IsThroughWalls(hit->collider->object, dir))
        return false;

    Vec3 position = transform->Position();
    if (FloatCompare::LessThan(dir.y, 0))
        position.y = hit->point.y;
    if (FloatCompare::NotEqual(dir.x, 0))
        position.x = m_flight.lastPosition.x;
    if (FloatCompare::NotEqual(dir.z, 0))
        position.z = m_flight.lastPosition.z;

    // What is left of the step slides along the obstacle, up to the next one.
    const Vec3 slide = Normalize(Scale(ProjectOnPlane(way, hit->collider->transform->Forward()), {1, 0, 1}));
    if (const std::optional<RayHit> next = Physics::Raycast(start, slide, distance, mask))
        distance = std::max(next->distance - 0.1f, 0.0f);
    position.x += distance * slide.x;
    if (!m_isFixedAxisZ)
        position.z += distance * slide.z;
    transform->SetPosition(position);
    return true;
}

bool DropMovement::IsThroughWalls(const SceneObject* wall, Vec3 dir) const
{
    return wall->layer == wallLayer() && Dot(dir, wall->transform->Forward()) > 0;
}

// --- Nothing calls these yet ---

void DropMovement::Drop(Vec3 position)
{
    state = State::Drop;
    m_flight.lastPosition = transform->Position();
    ResetElapsedTime();
    transform->SetPosition(position);
}

bool DropMovement::CheckCollisionGround()
{
    if (Ombrine::Tools::IsZero(transform->Position() - m_flight.lastPosition))
        return false;
    const Vec3 step = m_flight.instantAccel;
    return CheckCollisionAndFixed(m_flight.lastPosition, step, Length(step), wallLayer());
}
