#include "battle/skillfx/actor/PetEffects.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/states/pet/PetFSMSelector.h"
#include "battle/skillfx/move/SkillMove.h"
#include "core/text/StringDefine.h"
#include "engine/physics/Physics.h"

REGISTER(SkillEffectFixingPetPosition);
REGISTER(SkillEffectPetMovePosition);
REGISTER(SkillEffectPetMoveFactor);
REGISTER(SkillEffectPetSkillCast);

// Null unless the actor is a pet.
static PetMovement* MovementOfPet(Actor* actor)
{
    return actor ? dynamic_cast<PetMovement*>(actor->movement.Get()) : nullptr;
}

// Empty unless the actor is a fighter.
static std::span<Part<Pet>> PetsOfFighter(Actor* actor)
{
    if (!dynamic_cast<Character*>(actor))
        return {};
    return actor->m_petList;
}

void SkillEffectFixingPetPosition::StartEffect()
{
    if (Owner() && Owner()->movement)
        Owner()->movement->SetEnabled(false);
}

void SkillEffectFixingPetPosition::UpdateEffect()
{
    if (PetMovement* movement = MovementOfPet(Owner()))
        movement->SetPosition(movement->TargetPosition());
}

void SkillEffectFixingPetPosition::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (Owner() && Owner()->movement)
        Owner()->movement->SetEnabled(true);
}

void SkillEffectPetMovePosition::Run()
{
    SkillEffectBase::Run();
    auto* pet = dynamic_cast<Pet*>(Owner());
    if (!pet || !pet->Owner())
        return;
    if (m_moveType == MoveType::SkillMoveLastPosition) {
        m_destination = FindDestination(*pet);
        if (!m_destination)
            return;
    }
    m_timeline.endNormalizedTime = 1;
}

std::optional<Vec3> SkillEffectPetMovePosition::FindDestination(const Pet& pet) const
{
    const auto* movement = dynamic_cast<const PetMovement*>(pet.movement.Get());
    if (!GetSkill() || !movement)
        return std::nullopt;
    for (SkillEffectBase* effect : GetSkill()->CastingEffects())
        if (auto* move = dynamic_cast<SkillMove*>(effect))
            return movement->TargetPosition() + move->GetDeltaPosition_FirstToLast() +
                   pet.TransformVector(m_offsetPosition);
    return std::nullopt;
}

void SkillEffectPetMovePosition::StartEffect()
{
    if (m_immediateAccept)
        Execute();
}

void SkillEffectPetMovePosition::EndEffect()
{
    if (!m_immediateAccept)
        Execute();
    SkillEffectBase::EndEffect();
}

void SkillEffectPetMovePosition::Execute()
{
    PetMovement* movement = MovementOfPet(Owner());
    if (!movement)
        return;
    if (m_moveType == MoveType::ResetPosition) {
        movement->SetPositionForce(movement->TargetPosition());
    } else if (m_moveType == MoveType::SkillMoveLastPosition && m_destination) {
        const Vec3 from = movement->position();
        if (!Physics::Raycast(from, Owner()->transform->Forward(), Length(*m_destination - from),
                              LayersOf({StringDefine::Layer_Wall})))
            movement->SetPositionForce(*m_destination);
    }
}

void SkillEffectPetMoveFactor::UpdateEffect()
{
    m_holdsPets = true;
    for (Pet* pet : PetsOfFighter(Owner()))
        if (PetMovement* movement = MovementOfPet(pet))
            movement->SetMoveFactor(false, m_changeFactor);
}

void SkillEffectPetMoveFactor::RestoreFactors()
{
    m_holdsPets = false;
    for (Pet* pet : PetsOfFighter(Owner()))
        if (PetMovement* movement = MovementOfPet(pet))
            movement->SetMoveFactor(true, 0);
}

void SkillEffectPetMoveFactor::EndEffect()
{
    SkillEffectBase::EndEffect();
    RestoreFactors();
}

void SkillEffectPetMoveFactor::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    if (m_holdsPets)
        RestoreFactors();
}

void SkillEffectPetSkillCast::StartEffect()
{
    if (m_petSkillString.empty())
        return;
    for (Pet* pet : PetsOfFighter(Owner())) {
        Skill* skill = pet && pet->battle ? pet->battle->GetSkill(m_petSkillString) : nullptr;
        if (!skill)
            continue;
        pet->LookAt(Owner()->Target());
        PetFSMSelector::Skill(*pet, skill);
    }
}

void SkillEffectPetSkillCast::EndEffect()
{
    SkillEffectBase::EndEffect();
    for (Pet* pet : PetsOfFighter(Owner())) {
        if (!pet || !pet->currentSkill())
            continue;
        pet->currentSkill()->CancelSkill(false, false);
        MessageDispatcher::DispatchMessage(0, pet->entityID(), TelegramMessage::Actor::GoIdle);
    }
}
