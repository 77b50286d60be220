#include "battle/combat/projectiles/ProjectileMoveToTarget.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "data/tables/battle/GameInfoModeTable.h"

REGISTER(ProjectileMoveToTarget);

void ProjectileMoveToTarget::SetData(Actor* target, Actor* owner, ProjectileMovement* movement,
                                     std::string_view targetNodeName)
{
    m_state.target = target;
    m_state.owner = owner;
    m_movement = movement;
    m_targetNodeName = targetNodeName;
    m_isIgnorePosY = targetNodeName.empty();
    m_isCheckNoneTargetState =
        !targetNodeName.empty() &&
        TableData::GameInfoModeTable::GetBool(GameInfoModeType::ProjectileMoveToTarget_NonTargetDestroy_Use, true);
    SetTargetTransform();
}

void ProjectileMoveToTarget::SetTargetTransform()
{
    Transform* body = m_state.target ? m_state.target->transform : nullptr;
    m_state.targetTransform = body;
    if (!body || m_targetNodeName.empty())
        return;
    if (Transform* node = body->FindBelow(m_targetNodeName))
        m_state.targetTransform = node;
    else if (Transform* spine = body->FindBelow("Bip001 Spine"))
        m_state.targetTransform = spine;
}

bool ProjectileMoveToTarget::IsAttackable() const
{
    if (!m_state.target || m_state.target->currentHp() <= 0)
        return false;
    const auto* fighter = dynamic_cast<Character*>(m_state.target.Get());
    return !fighter || !(fighter->IsTagOut() || fighter->IsDontTargetState());
}

void ProjectileMoveToTarget::SearchTarget()
{
    std::optional<float> nearest;
    for (Actor* actor : InGameManager::Instance()->ActivatedActorIter()) {
        const auto* fighter = dynamic_cast<Character*>(actor);
        if (!fighter || fighter->currentHp() <= 0 || fighter->IsTagOut() || fighter->IsAllied(m_state.owner))
            continue;
        const float distance = SquaredLength(fighter->position() - m_state.thisPosition);
        if (!nearest || FloatCompare::LessThan(distance, *nearest)) {
            nearest = distance;
            m_state.target = actor;
        }
    }
}

void ProjectileMoveToTarget::LocalUpdate()
{
    if (!m_state.isWorking || !m_movement)
        return;
    if (!IsAttackable()) {
        SearchTarget();
        SetTargetTransform();
    }
    if (!m_state.targetTransform)
        return;

    Vec3 targetPosition = m_state.targetTransform->Position();
    m_state.thisPosition = transform->Position();
    if (m_isIgnorePosY) {
        targetPosition.y = 0;
        m_state.thisPosition.y = 0;
    }
    m_movement->SetInputWorld(Normalize(targetPosition - m_state.thisPosition));
}

bool ProjectileMoveToTarget::CheckNoneTargetState()
{
    if (!m_isCheckNoneTargetState || IsAttackable())
        return false;
    m_state.target = nullptr;
    SearchTarget();
    SetTargetTransform();
    if (m_state.targetTransform)
        return false;
    EndMove();
    if (m_movement)
        m_movement->Stop();
    return true;
}
