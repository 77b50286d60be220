#include "battle/netcode/roles/PracticeRole.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "battle/ui/hud/UIView_DuelInterface.h"
#include "battle/ui/input/InputControllerIKS.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/netcode.h"
#include "core/time/Time.h"
#include "data/tables/system/ConfigTable.h"
#include "modes/tutorial/TutorialController.h"

void NetCodeAction_Practice::InitializeCharacter()
{
    NetCodeAction_Base::InitializeCharacter();
    for (Character* fighter : {netCode->m_myActiveCharacter.Get(), netCode->m_otherActiveCharacter.Get()})
        if (fighter)
            fighter->limitMinimumHp = 1;
}

void NetCodeCondition_Practice::CheckRoundEnd(bool)
{
    if (IsRoundEndDue())
        SettleRoundEnd();
}

NetCodeUpdate_Practice::NetCodeUpdate_Practice(NetCodeBase* code)
    : NetCodeUpdate_Base(code),
      recoveryTime(TableData::ConfigTable::GetFloat(TableData::ConfigType::PracticeRecoveryTime, 0))
{}

void NetCodeUpdate_Practice::Update()
{
    if (!netCode->m_enableSync || NetCodeController_Practice::IsPauseUpdate)
        return;
    netCode->IsSync = SyncSimulation::SyncState::Success;
    if (++netCode->m_currentFrame >= netCode->maxSyncFrame) {
        netCode->m_currentFrame = 0;
        netCode->input->Reset();
    }
    SimulationUpdate();
    UpdatePractice();
    UpdateTutorial();
}

void NetCodeUpdate_Practice::UpdatePractice()
{
    Recover(netCode->m_myActiveCharacter, lastDamageTimeLeft);
    Recover(netCode->m_otherActiveCharacter, lastDamageTimeRight);
    const NetCodePracticeType behaviour = NetCodeController_Practice::PracticeAI();
    if (std::exchange(currentAI, behaviour) != behaviour)
        SetOpponentCooltimes(behaviour);
}

void NetCodeUpdate_Practice::Recover(Character* fighter, float& lastDamageTime) const
{
    if (!fighter)
        return;
    const bool isHurt = fighter->IsDamaged() || fighter->HasCondition(ActorConditions::Freeze) ||
                        fighter->HasCondition(ActorConditions::InputHold) || FSMChecker::IsStun(fighter);
    if (isHurt)
        lastDamageTime = 0;
    lastDamageTime += Time::deltaTime();
    if (isHurt || lastDamageTime < recoveryTime || fighter->normalizedHp() >= 1)
        return;
    fighter->SetCurrentHP(fighter->MaxHp());
    UpdateUI();
}

// An opponent who repeats one attack leaves the player time in between.
void NetCodeUpdate_Practice::SetOpponentCooltimes(NetCodePracticeType behaviour) const
{
    constexpr int32_t pause = 6; // seconds
    Character* opponent = netCode->m_otherActiveCharacter;
    if (!opponent)
        return;
    if (Skill* combo = opponent->battle->GetComboSkill())
        combo->SetBaseCoolTime(behaviour == NetCodePracticeType::AutoPlay ? 0 : pause);
    if (Skill* finish = opponent->battle->GetSkillBySlotType(SkillSlotType::FinishSKill))
        finish->SetBaseCoolTime(pause);
}

void NetCodeUpdate_Practice::UpdateUI() const
{
    UIView_DuelInterface* hud = InGameManager::Instance()->DuelInterface();
    if (!hud)
        return;
    for (Character* fighter : {netCode->m_myActiveCharacter.Get(), netCode->m_otherActiveCharacter.Get()})
        if (fighter)
            hud->SetCharacterHp(fighter, true);
}

void NetCodeUpdate_Practice::UpdateTutorial()
{
    if (!TutorialController::Processing)
        return;
    if (!std::exchange(tutorialStartFlag, true))
        TutorialController::Start();
    TutorialController::Update();
}

void NetCodeInput_Practice::Reset()
{
    NetCodeInput::Reset();
    for (SyncSimulation::SideInputs& inputs : netCode->m_syncCharacterInputBuffers)
        inputs.StartOver(netCode->delayBufferSize);
}

void NetCodeInput_Practice::EnqueueInputData()
{
    if (!SampleMyInput())
        return;
    SyncSimulation::InputData input{.syncFrame = netCode->CurrentInputData.syncFrame};
    if (Character* opponent = netCode->m_otherActiveCharacter) {
        auto* controller = dynamic_cast<InputControllerIKS*>(opponent->inputController.Get());
        if (controller)
            controller->UpdateORUInput();
        input.animationState = ChooseOpponentAction(*opponent);

        // A skill that can be followed up takes its press for used, until the button is let go.
        if (controller && opponent->IsIdle() && controller->ReceiveButton()->isDirty)
            input.animationState = AnimationState::None;
    }
    netCode->OtherInputs().Set(input);
}

// The special skills come with the rage that they cost.
AnimationState NetCodeInput_Practice::ChooseOpponentAction(Character& opponent) const
{
    const auto withRage = [&](AnimationState skill) {
        opponent.BattleController()->AddRagePoint(1000);
        return skill;
    };
    switch (NetCodeController_Practice::PracticeAI()) {
    case NetCodePracticeType::AutoPlay: return netCode->CurrentInputData.animationState;
    case NetCodePracticeType::GuardOnly: return AnimationState::Guard;
    case NetCodePracticeType::RollOnly: return AnimationState::Roll;
    case NetCodePracticeType::ComboOnly: return AnimationState::Combo;
    case NetCodePracticeType::Skill1Only: return AnimationState::Skill01;
    case NetCodePracticeType::Skill2Only: return AnimationState::Skill02;
    case NetCodePracticeType::Skill3Only: return AnimationState::Skill03;
    case NetCodePracticeType::FinishSkillOnly: return withRage(AnimationState::FinishSkill01);
    case NetCodePracticeType::UltimateSkillOnly: return withRage(AnimationState::UltimateSkill);
    case NetCodePracticeType::EscapeOnly: return withRage(AnimationState::EscapeSkill);
    case NetCodePracticeType::MaxModeOnly:
        return opponent.CheckMaxMode() ? AnimationState::None : withRage(AnimationState::MaxModeSkill);
    default: return AnimationState::None;
    }
}

void NetCodeInput_Practice::ProcessInputKey()
{
    if (netCode->m_currentFrame >= 1)
        NetCodeInput_Player::ProcessInputKey();
}
