#include "battle/combat/movement/AIMoveController.h"

#include "app/services/GameDefine.h"
#include "battle/entities/fighter/Character.h"
#include "core/math/FloatCompare.h"

REGISTER(AIMoveController);

void AIMoveController::Initialize(int64_t ownerId)
{
    CharacterMoveController::Initialize(ownerId);

    // The initializer adds the movement before the entity has its id, and ids needn't be unique in the lobby.
    m_owner = object->Get<MovingEntity>();
    if (!m_owner)
        m_owner = dynamic_cast<MovingEntity*>(BaseEntity::Find(ownerId));
}

void AIMoveController::Calculate()
{
    const auto* actor = dynamic_cast<const Actor*>(m_owner.Get());
    const bool isLow = FloatCompare::LessThan(position().y, 0.5f) || isGrounded();
    m_state.airbonePushedEnable = m_state.activeCollider && (isLow || (actor && actor->IsBouncing()));
    CharacterMoveController::Calculate();
}

void AIMoveController::Translate()
{
    const auto* fighter = dynamic_cast<const Character*>(m_owner.Get());
    if (fighter && fighter->HasLookAlwaysTarget())
        AddTranslate(
            EnforceNonPenetrationConstraintInput(dynamic_cast<const MovingEntity*>(fighter->LookAlwaysTarget())));
    CharacterMoveController::Translate();
}

Vec3 AIMoveController::EnforceNonPenetrationConstraintInput(const MovingEntity* other) const
{
    if (!other || !activeCollider() || !isGrounded())
        return {};
    const auto* body = dynamic_cast<const AIMoveController*>(other->movement.Get());
    if (!body || !body->activeCollider() || !body->isGrounded())
        return {};
    Vec3 away = position() - other->position();
    away.y = 0;
    const float overlap = body->AgentSize + AgentSize - Length(away);
    return FloatCompare::GreaterOrEqualTo(overlap, 0) ? Normalize(away) * overlap : Vec3{};
}

bool AIMoveController::TrySetPosition(Vec3 desired)
{
    ApplyFixedAxisPosition(desired);
    if (FloatCompare::LessOrEqualTo(desired.x, GameDefine::RightRestrictPosition + m_state.flexibleRestrict))
        desired.x = GameDefine::RightRestrictPosition;
    if (FloatCompare::GreaterOrEqualTo(desired.x, GameDefine::LeftRestrictPosition - m_state.flexibleRestrict))
        desired.x = GameDefine::LeftRestrictPosition;
    WritePosition(desired);
    m_state.IsTouchGround = ResetPositionY();

    // The next step would take the way to a limit for a walk beyond it, and undo it.
    m_state.lastPosition = position();
    return true;
}

void AIMoveController::ActiveCollider(bool on)
{
    if (IsEnabled())
        m_state.activeCollider = on;
}

void AIMoveController::SetAgentValue(const Actor* actor)
{
    AgentSize = actor->m_agentSizeRadius;
}

void AIMoveController::CreateMemento(AIMoveControllerMemento& memento) const
{
    CreateMementoBase(memento);
    memento.enable = IsEnabled();
}

void AIMoveController::SetMemento(const AIMoveControllerMemento& memento)
{
    SetMementoBase(memento);
    SetEnabled(memento.enable);
}

void AIMoveController::SetMementoPost(const AIMoveControllerMemento& memento)
{
    SetEnabled(memento.enable);
    m_state.constraintInput = memento.constraintInput;
    m_state.flexibleRestrict = memento.flexibleRestrict;
    m_state.activeCollider = memento.activeCollider;
    m_state.airbonePushEnable = memento.airbonePushEnable;
    m_state.airbonePushedEnable = memento.airbonePushedEnable;
}
