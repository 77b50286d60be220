#include "battle/ui/input/InputControllerIKS.h"

#include "battle/entities/actor/Actor.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/AnimationStateEnum.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/messages.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "data/model/fighters/CharacterCard.h"
#include "engine/math/Random.h"

REGISTER(InputControllerIKS);

static constexpr AnimationState PracticeOpponentActions[] = {
    AnimationState::Roll,
    AnimationState::Guard,
    AnimationState::Combo,
    AnimationState::Skill01,
    AnimationState::Skill02,
    AnimationState::Skill03,
    AnimationState::Skill04,
    AnimationState::Skill05,
    AnimationState::Skill06,
    AnimationState::Skill07,
    AnimationState::Skill08,
    AnimationState::Skill09,
    AnimationState::Skill10,
    AnimationState::FinishSkill01,
    AnimationState::FinishSkill02,
    AnimationState::UltimateSkill01,
    AnimationState::UltimateSkill02,
    AnimationState::Awakening,
    AnimationState::EscapeSkill,
    AnimationState::UltimateSkill,
    AnimationState::DerivedSkill,
};

void InputControllerIKS::OnFrame()
{
    if (IsIgnoreUpdate)
        return;
    InputController::OnFrame();
    const UIActionButton* button = GetPressedActionIKS();
    const bool isAction = button && Ombrine::AnimationStateEnum::HasDuelButton(button->state);
    NetCodeManager::GetService()->CurrentInputData.animationState = isAction ? button->state : AnimationState::None;
}

void InputControllerIKS::UpdateAction()
{
    const AnimationState action = m_IKSInputData.animationState;
    if (action != AnimationState::None && !IsIgnoreInputController())
        SendToOwner(Ombrine::AnimationStateEnum::ToActorTelegram(action), ReceiveButton());
}

UIActionButton* InputControllerIKS::GetPressedAction()
{
    return IsIgnoreInputController() ? nullptr : ReceiveButton();
}

bool InputControllerIKS::IsJoystickInput() const
{
    return FloatCompare::NotEqual(m_IKSInputData.joystickDir.x, 0);
}

InputController::Direction InputControllerIKS::GetMovementDir() const
{
    return GetMovementDir(m_IKSInputData.joystickDir.x);
}

void InputControllerIKS::Move()
{
    ProcessMove({m_IKSInputData.joystickDir.x, m_IKSInputData.joystickDir.y, 0});
}

// The draws are no part of the simulation: their result is an input like any other.
void InputControllerIKS::UpdateORUInput()
{
    AnimationState action = ChooseRandomAction();
    const Vec2 walk = ChooseRandomWalk();
    elapsedMoveTime -= Time::deltaTime();
    elapsedGuardTime -= Time::deltaTime();

    const CharacterData::Character* card = m_owner ? m_owner->CharacterData() : nullptr;
    if (action == AnimationState::Guard && card && card->UseAutoGuard)
        action = AnimationState::None;
    lastRandomState = action;

    SyncSimulation::InputData& input = NetCodeManager::GetService()->CurrentInputData;
    input.joystickDir = walk;
    input.animationState = action;
}

AnimationState InputControllerIKS::ChooseRandomAction()
{
    constexpr float choiceInterval = 0.1f; // seconds
    AnimationState action = AnimationState::None;
    elapsedTime += Time::deltaTime();
    if (FloatCompare::GreaterThan(elapsedTime, choiceInterval)) {
        action = PracticeOpponentActions[Random::Show.Range(0, int32_t{std::size(PracticeOpponentActions)})];
        elapsedTime = 0;
    }
    if (lastRandomState != AnimationState::Guard)
        return action;
    if (FloatCompare::GreaterThan(elapsedGuardTime, 0))
        return AnimationState::Guard;
    elapsedGuardTime = Random::Show.Range(1.0f, 3.0f);
    return action;
}

Vec2 InputControllerIKS::ChooseRandomWalk()
{
    constexpr float stickOfDirection[] = {0, -1, 1};
    if (FloatCompare::LessOrEqualTo(elapsedMoveTime, 0)) {
        elapsedMoveTime = Random::Show.Range(0.0f, 2.0f);
        direction = Random::Show.Range(0, 3);
    }
    return {stickOfDirection[direction], 0};
}
