// Whom the actor aims at and faces, and how that changes its walking speed.
#include "battle/combat/movement/AIMoveController.h"
#include "battle/combat/movement/SmootherVector3.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Pet.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/presentation/camera/GameCameras.h"
#include "core/text/StringDefine.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/system/Application.h"

void Actor::SetTarget(Actor* newTarget)
{
    Actor* previous = Target();
    if (newTarget == previous)
        return;
    if (previous)
        previous->SetAttacker(nullptr);
    m_state._target = newTarget;
}

void Actor::SetTargetToLookAlways(BaseEntity* target)
{
    if (dontSetDirection)
        return;
    if (target || IsDontTargetState() || IsGameWaitState())
        m_state.lookAlwaysTarget = target;
}

void Actor::SetAutoTargeting()
{
    auto* faced = dynamic_cast<Actor*>(LookAlwaysTarget());
    if (faced && faced->IsActivated() && !faced->IsGalleryState() && !faced->IsTagState())
        SetTarget(faced);
}

void Actor::LookAt(BaseEntity* target)
{
    if (!target)
        return;
    const Vec3 point = target->position();
    transform->LookAt({point.x, position().y, point.z});
    if (!m_smoother)
        return;
    m_smoother->ClearAll();
    m_smoother->Sampling(transform->Forward());
}

void Actor::LookAt(Vec3 dir)
{
    if (SquaredLength(dir) >= 9.9999994e-11f)
        transform->SetRotation(Quat::Look(Normalize(dir)));
}

void Actor::FixDirection(Movement_Direction dir)
{
    m_state.AnimationCameraFixedDirection = currentDir();
    SetDirection(dir);
}

void Actor::RestoreDirection()
{
    const Movement_Direction before = m_state.AnimationCameraFixedDirection;
    if (before == Movement_Direction::None)
        return;
    SetDirection(before);
    m_state.AnimationCameraFixedDirection = Movement_Direction::None;
}

void Actor::LookAtTarget()
{
    if (!HasTarget())
        return;
    const bool isAtGreaterX = FloatCompare::GreaterThan(Target()->position().x, position().x);
    const Movement_Direction wanted = isAtGreaterX ? Movement_Direction::Left : Movement_Direction::Right;
    if (wanted != currentDir())
        SetDirection(wanted);
}

void Actor::LookAtAlwaysTarget()
{
    if (HasLookAlwaysTarget())
        LookAt(LookAlwaysTarget());
}

void Actor::SetForwardValue(float forward)
{
    if (animationDriver)
        animationDriver->SetFloat(StringDefine::Forward, forward);
    for (Pet* pet : m_petList)
        if (pet && pet->animationDriver)
            pet->animationDriver->SetFloat(StringDefine::Forward, forward);
}

// Tells whether the actor moves away from the entity that it keeps facing.
static bool IsRetreating(const Actor& actor)
{
    const BaseEntity* faced = actor.LookAlwaysTarget();
    if (!faced || !actor.movement)
        return false;
    const Vec3 velocity = actor.movement->velocity();
    return FloatCompare::GreaterThan(SquaredLength(velocity), 0.0001f) &&
           FloatCompare::LessThan(Dot(faced->position() - actor.position(), velocity), 0);
}

static float ContactRadius(const Actor& actor)
{
    const auto* agent = dynamic_cast<const AIMoveController*>(actor.movement.Get());
    return agent ? std::max(actor.constraintRadius(), agent->AgentSize) : actor.constraintRadius();
}

static bool AreInContact(const Actor& first, const Actor& second)
{
    const Vec3 gap = second.position() - first.position();
    const float distance = Length({gap.x, 0, gap.z});
    return FloatCompare::GreaterOrEqualTo(ContactRadius(first) + ContactRadius(second) - distance, 0);
}

void Actor::ProcessLookAlways()
{
    if (m_isRemoted)
        return;
    SetForwardValue(IsRetreating(*this) ? -1 : 1);
    UpdateSpeedTweak();
}

void Actor::UpdateSpeedTweak()
{
    using TableData::GameInfoModeTable;
    if (!HasLookAlwaysTarget() || !HasTarget())
        return;
    float factor = 1;
    if (IsRetreating(*this))
        factor = std::min(factor, GameInfoModeTable::GetFloat(GameInfoModeType::BackWalkSpeed, 0.5f));
    if (Target()->currentDir() != currentDir() && AreInContact(*this, *Target()))
        factor = std::min(factor, GameInfoModeTable::GetFloat(GameInfoModeType::DuelPushSpeed, 0.5f));
    SetSpeedTweak(factor);
}

void Actor::CancelMoveForSkillCasting(bool isStopRun)
{
    if (movement) {
        movement->SetSpeed(RunSpeed());
        movement->ClearDestination();
    }
    if (isStopRun)
        StopRun();
    m_processMoveForSkillCasting.Stop();
}

// --- Nothing calls these yet ---

bool Actor::CheckInCameraRange() const
{
    if (!GameCameras::current)
        return false;
    const Vec3 point = GameCameras::current->WorldToScreen(position());
    const auto isInside = [](float value, int32_t size) {
        return FloatCompare::GreaterThan(value, 0) && FloatCompare::LessThan(value, static_cast<float>(size));
    };
    return isInside(point.x, Application::Machine().width) && isInside(point.y, Application::Machine().height);
}
