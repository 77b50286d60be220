#include "battle/entities/base/PetInitializer.h"

#include "battle/combat/controllers/PetBattleController.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/entities/animation/PetAnimationController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/states/pet/PetStates.h"
#include "battle/entities/traits/ActorTraits.h"
#include "core/scene/ToolsModels.h"

static Pet& PetToBuild(BaseEntity* entity)
{
    return dynamic_cast<Pet&>(*entity);
}

void PetInitializer::SetTag(BaseEntity* entity)
{
    entity->object->tag = "Player";
}

void PetInitializer::SetMovement(BaseEntity* entity)
{
    Pet& pet = PetToBuild(entity);
    auto* movement = pet.ChangeMovement<PetMovement>();
    if (const Actor* owner = pet.Owner())
        movement->m_moveTarget = pet.m_moveTarget.empty() ? owner->m_defaultPetPos : pet.m_moveTarget;
    movement->SetOwner(pet.Owner(), &pet);
    SetSteeringValue(*movement, pet);
    movement->m_gravityWeightTest = false;
    movement->ActiveCollider(false);
}

void PetInitializer::SetFSM(BaseEntity* entity)
{
    Pet& pet = PetToBuild(entity);
    pet.FSM = std::make_unique<StateMachine<Pet>>(pet);
    pet.FSM->Initialize(PetIdle::Instance(), PetGlobal::Instance());
}

void PetInitializer::SetPelvis(BaseEntity* entity)
{
    Transform* head = Ombrine::Tools::FindChild(entity->transform, "Bip001 Head");
    SetBones(ActorOf(entity), head ? head : Ombrine::Tools::FindChild(entity->transform, "Bip002 Head"));
}

void PetInitializer::SetAnimation(BaseEntity* entity)
{
    Pet& pet = PetToBuild(entity);
    pet.AnimationController = pet.object->GetOrAdd<PetAnimationController>();
    SetDriver(pet);
    pet.AnimationController->Initialize();

    // The CharacterManager steps each pet, and so its animator too.
    pet.AnimationController->EnableAniamtor(false);
}

void PetInitializer::SetBattle(BaseEntity* entity)
{
    Actor& pet = ActorOf(entity);
    auto* battle = pet.AddBattleController<PetBattleController>();
    battle->Initialize(&pet);
    battle->InitializeSkills();
}

void PetInitializer::SetRenderer(BaseEntity* entity)
{
    constexpr Color Orange{253 / 255.0f, 87 / 255.0f, 0, 1};
    Actor& pet = ActorOf(entity);
    CollectRenderers(pet);
    pet.materials.SetDefaultRimLightData(Orange, 1, 0);
    RememberMaterials(pet);
}

void PetInitializer::SetTimer(BaseEntity* entity)
{
    Actor& pet = ActorOf(entity);
    AddTimers(pet);
    pet.battle->InitTimer(entity);
}

void PetInitializer::SetTraits(BaseEntity* entity)
{
    auto& traits = entity->traits();
    traits.Add<ActorShakeCamera>();
    traits.Add<ActorZoomCamera>();
    traits.Add<ActorDirectionChange>();
    traits.Add<ActorPresetChange>();
}
