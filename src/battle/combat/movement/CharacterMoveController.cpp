#include "battle/combat/movement/CharacterMoveController.h"

#include "app/messages/MessageDispatcher.h"
#include "app/services/GameDefine.h"
#include "battle/combat/movement/SteeringBehavior.h"
#include "core/math/FloatCompare.h"
#include "core/math/ToolsSpace.h"
#include "engine/scene/SceneObject.h"

REGISTER(CharacterMoveController);

void CharacterMoveController::Initialize(int64_t ownerId)
{
    m_state.IsTouchGround = false;
    SetRootSlope(true, false);
    m_state.lastPosition = position();
    m_ownerID.Set(ownerId);
    SetRight(RotationRight * Vec3{0, 0, 1});
    SetLeft(RotationLeft * Vec3{0, 0, 1});
    ResetForce();
    ResetFixedAxisZPosition();
}

// A stall never counts for more than a second.
float CharacterMoveController::ClampedDeltaTime() const
{
    return std::clamp(deltaTime(), 0.0f, 1.0f);
}

void CharacterMoveController::Calculate()
{
    CalculateDrag(m_state.velocityInput, m_state.currentInputLocal, speed());
    CalculateDrag(m_state.velocityForce, {}, forceDrag() * ClampedDeltaTime());
}

void CharacterMoveController::CalculateDrag(Vec3& velocity, Vec3 targetLocal, float drag) const
{
    // The limits may be the wrong way round, which std::clamp doesn't allow.
    const auto limit = [drag](float change) { return change < -drag ? -drag : std::min(change, drag); };
    const Vec3 target = transform->VectorToWorld(targetLocal);
    const float changeX = limit(target.x * drag - velocity.x);
    const float changeZ = limit(target.z * drag - velocity.z);
    if (!FloatCompare::GreaterThan(changeX * changeX + changeZ * changeZ, 0))
        return;
    velocity.x += changeX;
    velocity.z += changeZ;
}

void CharacterMoveController::Translate()
{
    const Vec3 added = m_state.addTranslate;
    const Vec3 inputStep = TakeVelocityAtFixedTime(m_state.velocityInput);
    const Vec3 forceStep = CheckForceThreshold(TakeVelocityAtFixedTime(m_state.velocityForce));
    WritePosition(added + inputStep + forceStep + position());
    m_state.addTranslate = {};
    SetInstantAccel(position() - m_state.lastPosition);
    CheckGround();
    KeepInsideStage();
    KeepDepth();
    m_state.lastPosition = position();
}

Vec3 CharacterMoveController::TakeVelocityAtFixedTime(Vec3& velocity) const
{
    const Vec3 step = velocity * ClampedDeltaTime();
    velocity = velocity - step;
    return step;
}

Vec3 CharacterMoveController::CheckForceThreshold(Vec3 step)
{
    if (FloatCompare::Equal(forceThreshold().x, InitialForceThreshold.x))
        return step;
    const float distance = Length(position() + step - forceThreshold());
    if (!FloatCompare::LessThan(m_state.lastDistFromForceThreshold, distance)) {
        m_state.lastDistFromForceThreshold = distance;
        return step;
    }
    const Vec3 shortened = Normalize(step) * m_state.lastDistFromForceThreshold;
    ResetForce();
    return shortened;
}

void CharacterMoveController::CheckGround()
{
    if (FloatCompare::GreaterThan(m_state.velocityForce.y, 0)) {
        m_state.elapsedFalling = 0;
        m_state.IsTouchGround = false;
    } else {
        m_state.elapsedUpward = 0;
        m_state.IsTouchGround = ResetPositionY();
        if (m_state.IsTouchGround)
            return Land();
    }
    m_state.velocityForce.y -= Ombrine::Tools::CalculateGravityAccel(mass()) * ClampedDeltaTime();
    const bool isFalling = FloatCompare::LessThan(m_state.velocityForce.y, 0);
    (isFalling ? m_state.elapsedFalling : m_state.elapsedUpward) += deltaTime();
}

void CharacterMoveController::Land()
{
    if (FloatCompare::LessThan(m_state.velocityForce.y, 0)) {
        // The fall ends before the owner hears of it, because the owner may answer with a bounce.
        const Vec3 impact = m_state.velocityForce;
        m_state.velocityForce.y = 0;
        m_state.useGravityWeight = false;
        MessageDispatcher::DispatchMessage(0, m_ownerID.value(), TelegramMessage::Actor::Grounded, impact);
    }
    m_state.elapsedFalling = 0;
    m_state.elapsedUpward = 0;
}

bool CharacterMoveController::ResetPositionY()
{
    const Vec3 place = position();
    if (!FloatCompare::LessOrEqualTo(place.y, 0))
        return false;
    WritePosition({place.x, 0, place.z});
    return true;
}

// A step towards a limit that ends within the margin is taken back. A fighter beyond a limit can still walk back in.
void CharacterMoveController::KeepInsideStage()
{
    Vec3 place = position();
    const Vec3 last = m_state.lastPosition;
    if (FloatCompare::Equal(last.x, place.x) && FloatCompare::Equal(last.z, place.z))
        return;
    const float lowest = GameDefine::RightRestrictPosition + m_state.flexibleRestrict;
    const float highest = GameDefine::LeftRestrictPosition - m_state.flexibleRestrict;
    if (FloatCompare::LessThan(place.x, last.x) && FloatCompare::LessOrEqualTo(place.x, lowest))
        place.x = last.x;
    if (FloatCompare::GreaterThan(place.x, last.x) && FloatCompare::GreaterOrEqualTo(place.x, highest))
        place.x = last.x;
    WritePosition(place);
}

void CharacterMoveController::KeepDepth()
{
    const Vec3 place = position();
    SetFixedAxisZPosition(place);
    if (FloatCompare::NotEqual(place.z, m_state.FixedAxisZPosition.z))
        WritePosition({place.x, place.y, m_state.FixedAxisZPosition.z});
}

void CharacterMoveController::SetPosition(Vec3 position)
{
    ApplyFixedAxisPosition(position);
    WritePosition(position);
}

bool CharacterMoveController::TrySetPosition(Vec3 desired)
{
    if (FloatCompare::LessOrEqualTo(desired.y, 0))
        return false;
    ApplyFixedAxisPosition(desired);
    WritePosition(desired);
    m_state.IsTouchGround = ResetPositionY();
    return true;
}

void CharacterMoveController::SetRotation(Quat rotation)
{
    transform->SetRotation(rotation);
}

void CharacterMoveController::AddTranslate(Vec3 translation)
{
    m_state.addTranslate = m_state.addTranslate + translation;
}

float CharacterMoveController::Distance(const Movement* other) const
{
    return other ? Length(other->position() - position()) : 0;
}

void CharacterMoveController::SetInputLocal(Vec3 input)
{
    ApplyFixedAxisLocalVelocity(input);
    m_state.currentInputLocal = input;
}

void CharacterMoveController::SetInputWorld(Vec3 input)
{
    ApplyFixedAxisWorldVelocity(input);
    m_state.currentInputLocal = transform->VectorToLocal(input);
}

void CharacterMoveController::Stop()
{
    m_state.currentInputLocal = {};
    m_state.velocityInput = {};
}

bool CharacterMoveController::SetDestination(Vec3 point)
{
    if (!steering())
        return false;
    steering()->SetTargetPosition(point);
    steering()->ArriveOn();
    return true;
}

void CharacterMoveController::ClearDestination()
{
    if (!steering())
        return;
    steering()->ArriveOff();
    steering()->SetTargetPosition(position());
}

bool CharacterMoveController::IsReached(float tolerance) const
{
    if (!steering())
        return false;
    const Vec3 target = steering()->targetPosition();
    const bool isLastLeg = SquaredLength(target - steering()->nextPosition()) < NegligibleSquaredLength;
    return isLastLeg && Ombrine::Tools::IsNearInPlane(position(), target, tolerance);
}

float CharacterMoveController::mass() const
{
    if (FloatCompare::LessThan(velocity().y, 0))
        return m_state.mass + GetFallingMassWeight();
    if (FloatCompare::GreaterThan(velocity().y, 0))
        return m_state.mass + GetUpwardMassWeight();
    return m_state.mass;
}

float CharacterMoveController::forceDrag() const
{
    if (m_gravityWeightTest && !isGrounded())
        return m_state.forceDrag * (1 - m_reduceDragFromAirborne);
    return m_state.forceDrag;
}

void CharacterMoveController::SetForceThreshold(Vec3 point)
{
    m_state.forceThreshold = point;
    m_state.lastDistFromForceThreshold = Length(point - position());
}

void CharacterMoveController::AddForce(Vec3 force)
{
    const float previousY = m_state.velocityForce.y;
    ApplyFixedAxisWorldVelocity(force);
    m_state.velocityForce = m_state.velocityForce + force;
    NoteLaunch(previousY);
}

void CharacterMoveController::SetForce(Vec3 force)
{
    const float previousY = m_state.velocityForce.y;
    ApplyFixedAxisWorldVelocity(force);
    m_state.velocityForce = force;
    m_state.elapsedFalling = 0;
    m_state.elapsedUpward = 0;
    NoteLaunch(previousY);
}

// A force that turns upwards starts a new flight, whose time to the top sets the pace of the gravity weighting.
void CharacterMoveController::NoteLaunch(float previousForceY)
{
    const float forceY = m_state.velocityForce.y;
    if (FloatCompare::LessOrEqualTo(previousForceY, 0) && FloatCompare::GreaterThan(forceY, 0))
        m_state.gravityWeightTime = Ombrine::Tools::CalculateTimeThatReachTheTop(forceY, mass());
}

void CharacterMoveController::ResetForce()
{
    m_state.velocityForce = {};
    SetForceThreshold(InitialForceThreshold);
    CheckGround();
}

bool CharacterMoveController::isGrounded() const
{
    return m_state.IsTouchGround && FloatCompare::LessOrEqualTo(m_state.velocityForce.y, 0);
}

bool CharacterMoveController::isStopped() const
{
    const auto isStill = [](Vec3 vector) { return FloatCompare::LessThan(SquaredLength(vector), 0.0001f); };
    return isStill(m_state.currentInputLocal) && isStill(m_state.velocityInput) && isStill(m_state.velocityForce);
}

void CharacterMoveController::CreateMementoBase(AIMoveControllerMemento& memento) const
{
    memento = m_state;
    memento.position = position();
}

void CharacterMoveController::SetMementoBase(const AIMoveControllerMemento& memento)
{
    m_state = memento;
    WritePosition(memento.position);
}

// --- Nothing calls these yet ---

bool CharacterMoveController::IsThroughWalls(const SceneObject* wall, Vec3 direction) const
{
    if (!wall || !(wallLayer() >> wall->layer & 1) || wall->tag == "SceneWall")
        return false;
    return FloatCompare::GreaterThan(Dot(direction, wall->transform->Forward()), 0);
}
