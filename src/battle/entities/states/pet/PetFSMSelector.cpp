#include "battle/entities/states/pet/PetFSMSelector.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/PetAnimationController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/states/pet/PetStates.h"

template <class State>
static void ChangePetState(Pet& pet)
{
    if (pet.FSM)
        pet.FSM->ChangeState(State::Instance());
}

void PetFSMSelector::Idle(Pet& pet)
{
    ChangePetState<PetIdle>(pet);
}

void PetFSMSelector::Move(Pet& pet)
{
    ChangePetState<PetMove>(pet);
}

void PetFSMSelector::Dead(Pet& pet)
{
    ChangePetState<PetDead>(pet);
}

void PetFSMSelector::Revival(Pet& pet)
{
    ChangePetState<PetRevival>(pet);
}

void PetFSMSelector::Gallery(Pet& pet)
{
    ChangePetState<PetGallery>(pet);
}

void PetFSMSelector::TagIn(Pet& pet)
{
    ChangePetState<PetTagIn>(pet);
}

void PetFSMSelector::TagOut(Pet& pet)
{
    ChangePetState<PetTagOut>(pet);
}

void PetFSMSelector::Skill(Pet& pet, ::Skill* skill)
{
    pet.battle->SetCurrentSkill(skill);
    ChangePetState<PetSkill>(pet);
}

void PetFSMSelector::GameWait(Pet& pet)
{
    if (pet.AnimationController && !Pet::IsFollowAnimation(pet.AnimationController->currentState()))
        ChangePetState<PetGameWait>(pet);
}
