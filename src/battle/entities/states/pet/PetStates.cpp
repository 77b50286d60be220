#include "battle/entities/states/pet/PetStates.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/PetAnimationController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/states/ButtonGroup.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/pet/PetFSMSelector.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

static void SetPetFollowing(Pet& pet, bool follows)
{
    pet.movement->SetEnableMovement(follows);
}

static void UpdateDirection(Pet& pet)
{
    constexpr Vec3 Forward{0, 0, 1};
    const Actor* owner = pet.Owner();
    if (owner && SquaredLength(owner->TransformDirection(Forward) - pet.TransformDirection(Forward)) >= 1e-10f)
        pet.SetDirection(owner->GetDirection());
}

static void TakeOwnersFacing(Pet& pet)
{
    if (const Actor* owner = pet.Owner())
        pet.SetDirection(owner->currentDir());
}

static void PlaceBesideOwner(Pet& pet)
{
    pet.ResetPosition(pet.PetMovement()->TargetPosition());
}

static bool HasFallenBehind(const Pet& pet)
{
    const Actor* owner = pet.Owner();
    return owner && FloatCompare::GreaterThan(pet.movement->Distance(owner->movement), pet.PlayRunDistance());
}

void PetGlobal::Update(Pet& pet)
{
    CheckDead(pet);
}

bool PetGlobal::CheckDead(Pet& pet)
{
    Actor* owner = pet.Owner();
    if (!owner || Battle::IsAttackerSkillSpecialSkill(owner) || !pet.animationDriver ||
        StateSteps::HasHitPoints(*owner))
        return false;
    StateSteps::DropSpeedOverrides(pet);
    const bool liesStill = StateSteps::IsInDyingPose(pet) && StateSteps::HasPlayedOut(pet);
    const bool stands = pet.animationDriver->IsIdle() || pet.animationDriver->IsGuard();
    if (!liesStill && !(stands && owner->IsGrounded()))
        return false;
    PetFSMSelector::Dead(pet);
    return true;
}

bool PetGlobal::OnMessage(Pet& pet, const Telegram& msg)
{
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Dead: PetFSMSelector::Dead(pet); return true;
    case ActorMessage::GameWait:
        if (pet.Owner() && StateSteps::HasHitPoints(*pet.Owner()))
            PetFSMSelector::GameWait(pet);
        return true;
    default: return false;
    }
}

void PetIdle::Enter(Pet& pet)
{
    pet.object->SetActive(true);
    pet.AnimationController->RestoreStunAnimation(true);
    SetPetFollowing(pet, false);
    UpdateDirection(pet);
}

void PetIdle::Update(Pet& pet)
{
    UpdateDirection(pet);
    if (HasFallenBehind(pet))
        PetFSMSelector::Move(pet);
}

void PetIdle::Exit(Pet& pet)
{
    pet.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
    SetPetFollowing(pet, true);
    pet.battle->SetReservedSkill(AnimationState::MAX);
}

void PetMove::Enter(Pet& pet)
{
    pet.Run();
    UpdateDirection(pet);
    pet.ResetHitDelayAnimation();
    pet.SetHoldAnyUpdate(true);
    SetPetFollowing(pet, true);
}

void PetMove::Update(Pet& pet)
{
    // The squared velocity at which the animator's "Speed" is 1.
    constexpr float FullPace = 48;

    UpdateDirection(pet);
    if (!HasFallenBehind(pet))
        PetFSMSelector::Idle(pet);
    pet.Speed(SquaredLength(pet.movement->velocity()) / FullPace);
}

void PetMove::Exit(Pet& pet)
{
    pet.StopRun();
    pet.SetHoldAnyUpdate(false);
    SetPetFollowing(pet, false);
    pet.m_lastForward = 0;
}

void PetSkill::Enter(Pet& pet)
{
    pet.SetHoldAnyUpdate(true);
    pet.battle->ResetReservesAction();
    pet.battle->SetAttackStartSkill(pet.currentSkill());
    pet.battle->CastingSkill(pet.currentSkill(), false);
}

void PetSkill::Update(Pet& pet)
{
    if (pet.AnimationController->IsIdle())
        PetFSMSelector::Idle(pet);
    else if (!pet.AnimationController->IsAttack() && !pet.currentSkill())
        EndAttack(pet);
}

void PetSkill::EndAttack(Pet& pet)
{
    const AnimationState reserved = pet.battle->ReservedSkill();
    if (!Ombrine::Tools::IsSkillButton(reserved))
        return PetFSMSelector::Idle(pet);
    if (!ProcessAttack(pet, reserved, true))
        PetFSMSelector::Idle(pet);
    pet.battle->SetReservedSkill(AnimationState::MAX);
}

bool PetSkill::ProcessAttack(Pet& pet, AnimationState state, bool isLinked)
{
    if (!Ombrine::Tools::CheckAvailableSkill(&pet, state))
        return false;
    StateSteps::CancelSkill(pet);
    switch (ButtonGroupOf(state)) {
    case ButtonGroup::Attack: return state == AnimationState::Attack && pet.Attack(AnimationState::Combo, isLinked);
    case ButtonGroup::Skill:
        if (const Actor* owner = pet.Owner())
            pet.SetDirection(owner->GetDirection());
        pet.movement->ClearDestination();
        pet.StopRun();
        return pet.Attack(state, isLinked);
    case ButtonGroup::Ultimate:
        // If this fails, the next update finds the pet idle.
        pet.Attack(state, isLinked);
        return true;
    default: return false;
    }
}

void PetSkill::Exit(Pet& pet)
{
    StateSteps::CancelSkill(pet);
    pet.battle->willTagCharacter = 0;
    pet.SetHoldAnyUpdate(false);
}

bool PetSkill::OnMessage(Pet& pet, const Telegram& msg)
{
    if (StateSteps::IsEndOf(msg, {AnimationState::Attack}))
        pet.materials.ChangeDefaultRimLightData();
    if (msg.message != ActorMessage::GoIdle)
        return false;
    PetFSMSelector::Idle(pet);
    return true;
}

void PetDead::Enter(Pet& pet)
{
    StateSteps::CancelSkill(pet);
    pet.AnimationController->OnDead();
}

void PetDead::Update(Pet& pet)
{
    if (!pet.GetAnimationMechanim())
        return;
    const bool isAtRest = pet.Owner()->IsDown() || pet.Owner()->IsIdle() || pet.AnimationController->IsDead();
    if (isAtRest && StateSteps::HasPlayedOut(pet))
        StateSteps::ReportDeath(pet);
}

void PetGameWait::Enter(Pet& pet)
{
    StateSteps::CancelSkill(pet);
    StateSteps::EnableInput(pet, false);
    StateSteps::ClearReservedData(pet);
    pet.CancelMoveForSkillCasting(false);
    pet.SetWait(true);
}

void PetGameWait::Exit(Pet& pet)
{
    pet.SetWait(false);
    StateSteps::ClearReservedData(pet);
}

bool PetGameWait::OnMessage(Pet& pet, const Telegram& msg)
{
    if (msg.message != ActorMessage::GameStart)
        return false;
    if (!Pet::IsFollowAnimation(pet.AnimationController->currentState()))
        PetFSMSelector::Idle(pet);
    return true;
}

void PetGallery::Enter(Pet& pet)
{
    pet.object->SetActive(true);
    pet.SetDirection(Movement_Direction::Right);
    pet.movement->SetPosition(pet.PetMovement()->TargetPosition());
    pet.VisibleShadow(true);
    if (pet.battle->LoseDuelMode)
        pet.AnimationController->OnGalleryDead();
    else
        pet.AnimationController->OnGalleryIdle();
}

void PetGallery::Update(Pet& pet)
{
    if (pet.battle->LoseDuelMode || InGameManager::Instance()->gameEnd())
        return;
    auto& animation = pet.AnimationController;
    const bool hasReacted = animation->IsPlaying({AnimationState::Gallery_Win, AnimationState::Gallery_Fail}) &&
                            StateSteps::HasPlayedOut(pet);
    if (hasReacted || animation->IsPlaying(AnimationState::Idle_Battle))
        animation->OnGalleryIdle();
}

void PetGallery::Exit(Pet& pet)
{
    pet.SetActivated(true);
}

bool PetGallery::OnMessage(Pet& pet, const Telegram& msg)
{
    if (msg.message != ActorMessage::SkillHit)
        return false;
    if (pet.battle->LoseDuelMode)
        return true;
    if (pet.Team && pet.Team->GetCharacterByID(msg.sender))
        pet.AnimationController->OnGalleryWin();
    else
        pet.AnimationController->OnGalleryFail();
    return true;
}

void PetTagIn::Enter(Pet& pet)
{
    SetPetFollowing(pet, true);
    TakeOwnersFacing(pet);
    PlaceBesideOwner(pet);
    StateSteps::ClearReservedData(pet);
    pet.AnimationController->OnTagIn();
    StateSteps::EnableMovement(pet, true);
    pet.SetActivated(true);
    pet.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
    if (pet.battle->GetSkill(AnimationState::Tag_In))
        pet.Attack(AnimationState::Tag_In, false);
}

bool PetTagIn::OnMessage(Pet& pet, const Telegram& msg)
{
    if (StateSteps::IsEndOf(msg, {AnimationState::Tag_In, AnimationState::Attack}))
        PetFSMSelector::Idle(pet);
    if (msg.message != ActorMessage::Tag_In)
        return false;
    PlaceBesideOwner(pet);
    TakeOwnersFacing(pet);
    pet.ResetShadow();
    return true;
}

void PetTagOut::Enter(Pet& pet)
{
    SetPetFollowing(pet, false);
    StateSteps::ClearReservedData(pet);
    pet.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
    pet.AnimationController->OnTagOut();
    StateSteps::EnableMovement(pet, false);
    pet.SetActivated(false);
}

void PetTagOut::Update(Pet& pet)
{
    if (pet.IsTagOutEnd())
        StateSteps::Park(pet);
    else
        StateSteps::CheckTagOutEnd(pet);
}

void PetTagOut::Exit(Pet& pet)
{
    pet.SetTagOutEnd(false);
}

bool PetTagOut::OnMessage(Pet&, const Telegram& msg)
{
    return msg.message == ActorMessage::Tag_In;
}

void PetRevival::Enter(Pet& pet)
{
    pet.SetActivated(false);
    StateSteps::EnableMovement(pet, false);
    pet.materials.SetShaderDefault();
    TakeOwnersFacing(pet);
    PlaceBesideOwner(pet);
}

void PetRevival::Update(Pet& pet)
{
    PetFSMSelector::Idle(pet);
}

void PetRevival::Exit(Pet& pet)
{
    pet.SetActivated(true);
    StateSteps::EnableMovement(pet, true);
    pet.object->SetActive(true);
}
