#include "battle/entities/states/fighter/RoundStates.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/states/StateSteps.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/states/pet/PetFSMSelector.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/ids/scenes.h"

constexpr auto BenchRendererLayer = static_cast<int32_t>(GameDefine_Layer::Gallery);
constexpr auto StageRendererLayer = static_cast<int32_t>(GameDefine_Layer::Character);

static void SelectForPets(Character& fighter, void (*select)(Pet&))
{
    for (Pet* pet : fighter.m_petList)
        if (pet)
            select(*pet);
}

static bool IsLocallyControlled(const Character& fighter)
{
    return InGameManager::Instance()->currentControlCharacter() == &fighter;
}

// Enters with the fighter's skill for that, or else with the plain animation.
static void PlayEntrance(Character& fighter)
{
    if (fighter.battle->GetSkill(AnimationState::Tag_In))
        fighter.Attack(AnimationState::Tag_In, false);
    else
        fighter.AnimationController->OnTagIn();
}

static bool IsEndOfEntrance(const Telegram& msg)
{
    return StateSteps::IsEndOf(msg, {AnimationState::Tag_In, AnimationState::Attack});
}

void PlayableCharacterGameWait::Enter(Character& fighter)
{
    StateSteps::CancelSkill(fighter);
    StateSteps::EnableInput(fighter, false);
    StateSteps::ClearReservedData(fighter);
    fighter.SwitchColliders(false, /*isIgnoreSkilCollider=*/false);
    fighter.CancelMoveForSkillCasting(false);
    fighter.SetWait(true);
}

void PlayableCharacterGameWait::Exit(Character& fighter)
{
    fighter.SetWait(false);
    fighter.SetInvincible(false);
    StateSteps::EnableInput(fighter, true);
    fighter.SwitchColliders(true, /*isIgnoreSkilCollider=*/false);
    StateSteps::ClearReservedData(fighter);
}

static void LandWhileWaiting(Character& fighter, Vec3 velocity)
{
    if (!fighter.AnimationController->IsDamaged())
        return fighter.AnimationController->OnLanding(true);
    if (StateSteps::BounceIfFast(fighter, velocity))
        fighter.SetInvincible(false);
    fighter.CastingFloatBounce();
}

// The two active fighters begin, and all others go to the bench.
static void BeginRound(Character& fighter)
{
    const auto game = InGameManager::Instance();
    if (!IsLocallyControlled(fighter) && game->currentOtherTeam() && game->currentOtherCharacter() != &fighter)
        fighter.FSM->ChangeState(PlayableCharacterGallery::Instance());
    else
        CharacterFSMSelector::Idle(fighter);
}

bool PlayableCharacterGameWait::OnMessage(Character& fighter, const Telegram& msg)
{
    if (StateSteps::IsEndOf(msg, {AnimationState::Float_Bounce}))
        fighter.AnimationController->OnDownRecover();
    switch (msg.message.As<ActorMessage>()) {
    case ActorMessage::Grounded: LandWhileWaiting(fighter, msg.dataVector); return true;
    case ActorMessage::GameStart: BeginRound(fighter); return true;
    default: return msg.message == TelegramMessage::Animation::EndAnimation;
    }
}

void PlayableCharacterGallery::Enter(Character& fighter)
{
    fighter.SetWait(true);
    fighter.SetActiveObject(false);
    fighter.ClearLookAlwaysTarget();
    if (fighter.battle) {
        fighter.SetDirection(Movement_Direction::Right);
        fighter.ActiveCollider(false);
        fighter.VisibleShadow(true);
    }
    fighter.SetRendererLayer(BenchRendererLayer);
    fighter.AnimationController->EnableAniamtor(false);
    StateSteps::EnableMovement(fighter, false);
}

void PlayableCharacterGallery::Exit(Character& fighter)
{
    fighter.SetWait(false);
    fighter.SetActivated(true);
    fighter.SetActiveObject(true);
    fighter.ActiveCollider(true);
    fighter.SetRendererLayer(StageRendererLayer);
    StateSteps::EnableMovement(fighter, true);
}

void PlayableCharacterTagOut::Enter(Character& fighter)
{
    fighter.SetTagOutEnd(false);
    fighter.SetTagOuting(true);
    StateSteps::EnableInput(fighter, false);
    fighter.battle->CancelCurrentSkill();
    StateSteps::ClearReservedData(fighter);
    fighter.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
    fighter.AnimationController->OnTagOut();
    StateSteps::EnableMovement(fighter, false);
    fighter.SetActivated(false);
    fighter.SetInvincible(true);
    fighter.SwitchColliders(false, /*isIgnoreSkilCollider=*/false);
    InGameManager::Instance()->RemoveActivatedActor(&fighter);
    SelectForPets(fighter, PetFSMSelector::TagOut);
}

void PlayableCharacterTagOut::Update(Character& fighter)
{
    if (fighter.IsTagOutEnd())
        EndTagOut(fighter);
    else
        StateSteps::CheckTagOutEnd(fighter);
}

void PlayableCharacterTagOut::EndTagOut(Character& fighter)
{
    StateSteps::Park(fighter);
}

bool PlayableCharacterTagOut::OnMessage(Character& fighter, const Telegram& msg)
{
    if (StateSteps::IsEndOf(msg, {AnimationState::Tag_Out})) {
        fighter.SetTagOutEnd(true);
        fighter.SetTagOuting(false);
        EndTagOut(fighter);
    }
    return msg.message == ActorMessage::Tag_In || msg.message == TelegramMessage::Animation::EndAnimation;
}

void CommonCharacterTagIn::Update(Character& fighter)
{
    CheckPreInput(fighter);
}

void CommonCharacterTagIn::CheckPreInput(Character& fighter)
{
    Skill* skill = fighter.currentSkill();
    if (!skill || !skill->isAvailablePreInputFromTemplate())
        return;
    const UIActionButton* button = StateSteps::PressedButton(fighter);
    const bool hasAction = button && button->state != AnimationState::Tag_Out;
    if (!hasAction && !StateSteps::IsStickHeld(fighter))
        return;
    skill->CancelSkill(false, false);
    CharacterFSMSelector::Idle(fighter);
    CameraManager::Instance()->SetTarget(&fighter);
}

bool CommonCharacterTagIn::OnMessage(Character& fighter, const Telegram& msg)
{
    if (IsEndOfEntrance(msg))
        CharacterFSMSelector::Idle(fighter);
    if (msg.message != ActorMessage::Tag_In)
        return msg.message == TelegramMessage::Animation::EndAnimation;

    if (const auto* replaced = dynamic_cast<const MovingEntity*>(msg.data.Get())) {
        fighter.ResetPosition(replaced->position());
        fighter.SetDirection(replaced->currentDir());
    }
    fighter.ResetShadow();
    InGameManager::Instance()->AddActivatedActor(&fighter);
    return true;
}

static void Confront(Character& fighter, Character& opponent)
{
    fighter.SetTarget(&opponent);
    fighter.SetTargetToLookAlways(&opponent);
    fighter.LookAt(&opponent);
}

void PlayableCharacterTagIn::Enter(Character& fighter)
{
    StateSteps::EnableMovement(fighter, true);
    fighter.SetActivated(true);
    fighter.SetInvincible(true);
    fighter.SwitchColliders(false, /*isIgnoreSkilCollider=*/true);
    fighter.ResetHitDelayAnimation();
    StateSteps::EnableInput(fighter, true);
    StateSteps::ClearReservedData(fighter);
    InGameManager::Instance()->AddActivatedActor(&fighter);

    if (Character* opponent = InGameManager::Instance()->currentOtherCharacter(); opponent && opponent != &fighter) {
        Confront(fighter, *opponent);
        Confront(*opponent, fighter);
    }
    fighter.AnimationController->SetBool(AnimatorFlag::GoToIdle, false);
    PlayEntrance(fighter);
    SelectForPets(fighter, PetFSMSelector::TagIn);
}

void PlayableCharacterTagIn::Exit(Character& fighter)
{
    fighter.SetInvincible(false);
    fighter.SwitchColliders(true, /*isIgnoreSkilCollider=*/false);
}

void PlayableCharacterRevival::Enter(Character& fighter)
{
    fighter.SetActivated(false);
    fighter.SetInvincible(true);
    StateSteps::EnableMovement(fighter, false);
    StateSteps::EnableInput(fighter, false);
    fighter.SetTagOuting(false);
    fighter.ForgetDeathReport();
    fighter.AnimationController->OnTagOut();
    StateSteps::EnableMovementCollider(fighter, false);
    fighter.SwitchColliders(false, /*isIgnoreSkilCollider=*/false);
    fighter.materials.SetShaderDefault();
    InGameManager::Instance()->RemoveActivatedActor(&fighter);
    SelectForPets(fighter, [](Pet& pet) {
        pet.object->SetActive(true);
        PetFSMSelector::Revival(pet);
    });
}

void PlayableCharacterRevival::Exit(Character& fighter)
{
    fighter.SetActivated(true);
    fighter.SetInvincible(false);
    StateSteps::EnableMovement(fighter, true);
    if (IsLocallyControlled(fighter))
        StateSteps::EnableInput(fighter, true);
    StateSteps::EnableMovementCollider(fighter, true);
    fighter.SwitchColliders(true, /*isIgnoreSkilCollider=*/false);
}

static void ComeBack(Character& fighter, const Telegram& msg)
{
    fighter.object->SetActive(true);
    if (const auto* guide = dynamic_cast<const MovingEntity*>(msg.data.Get()))
        fighter.SetDirection(guide->currentDir());
    fighter.ResetShadow();
    fighter.SetActivated(true);
    PlayEntrance(fighter);

    // Refreshing the card alone would drop the bonuses of mastery and jewels.
    if (fighter.CharacterData())
        fighter.RefreshingProperty();
    if (IsLocallyControlled(fighter))
        CameraManager::Instance()->SetTarget(&fighter);
}

bool PlayableCharacterRevival::OnMessage(Character& fighter, const Telegram& msg)
{
    if (msg.message == ActorMessage::Revival) {
        ComeBack(fighter, msg);
        return true;
    }
    if (StateSteps::IsEndOf(msg, {AnimationState::Tag_Out}))
        fighter.object->SetActive(false);
    else if (IsEndOfEntrance(msg))
        CharacterFSMSelector::Idle(fighter);
    return msg.message == TelegramMessage::Animation::EndAnimation;
}
