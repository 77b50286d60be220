#include "battle/entities/animation/PetAnimationController.h"

#include "battle/entities/fighter/Pet.h"

REGISTER(PetAnimationController);

void PetAnimationController::Initialize()
{
    ActorAnimationDriver::Initialize();
    InitializeAnimatorController(StringDefine::VYRPetController, StringDefine::VYRControllerPath, {});
}

// --- Nothing calls these yet ---

Pet* PetAnimationController::m_pet() const
{
    return dynamic_cast<Pet*>(m_owner.Get());
}
