#include "battle/entities/fighter/Pet.h"

#include "app/messages/Telegram.h"
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/movement/PetMovement.h"
#include "battle/combat/stats/ComboManager.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/animation/PetAnimationController.h"
#include "battle/entities/fighter/Character.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/states/pet/PetFSMSelector.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "battle/entities/visuals/DrawnBody.h"
#include "battle/netcode/statistics/NetCodeDebugger_BalanceQALog.h"
#include "core/ids/battle.h"
#include "engine/base/Reset.h"

REGISTER(Pet);

// The serial number of the next pet.
static int32_t m_monsterGUID = 0;
static const bool s_resetsPetSerial = OnReset([] { m_monsterGUID = 0; });

void Pet::Initialize(Actor* owner, int32_t id)
{
    m_owner = owner;
    m_guid = {static_cast<int32_t>(EntityType::Pet) + m_monsterGUID++, id};

    m_instanceModelPreset = GetModelPreset();
    if (m_instanceModelPreset) {
        m_instanceModelPreset->ApplyPreset(0);
        if (const ModelPreset::Preset* preset = m_instanceModelPreset->GetPreset(0)) {
            NodeEffectInitialize(preset->m_nodeEffectListIndex);
            InitializeTextureVariation(preset->m_textureVariationInfo);
        }
    }

    Actor::Initialize(m_guid.index());
    Immotal = true;
    object->GetOrAdd<DrawnBody>()->SetActor(this);
    m_petMovement = dynamic_cast<::PetMovement*>(movement.Get());
    if (m_petMovement)
        m_petMovement->SetNormalFactor(std::max(m_normalFactor, 0.01f));
}

void Pet::SetTeam(::Team* team)
{
    Team = team;
    if (team)
        m_group.Set(team->groupID());
}

void Pet::Release(bool /*excludeMesh*/)
{
    m_owner = nullptr;
    m_petMovement = nullptr;
    AnimationController = nullptr;
    FSM.reset();
    m_modelPreset = nullptr;
}

void Pet::LocalUpdate()
{
    if (FSM)
        FSM->Update();
}

bool Pet::HandleMessage(const Telegram& msg)
{
    Actor::HandleMessage(msg);
    const auto state = static_cast<AnimationState>(msg.dataInt);
    if (animEffectController && msg.message == TelegramMessage::Animation::EndAnimation)
        animEffectController->Stop(state);
    else if (animEffectController && msg.message == TelegramMessage::Animation::StartAnimation)
        animEffectController->StartEffect(state);
    return FSM && FSM->HandleMessage(msg);
}

void Pet::OnDead()
{
    ResetTimer();
    if (battle)
        battle->ReleaseEffectObject();
    m_state.m_enable = false;
    m_state.IsOnDead = true;
    if (movement)
        movement->SetEnabled(false);
}

void Pet::Revival()
{
    if (AnimationController)
        AnimationController->SetBool(AnimatorFlag::Dead, false);
    m_state.m_enable = true;
    m_state.IsOnDead = false;
    if (movement)
        movement->SetEnabled(true);
}

CharacterData::Character* Pet::CharacterData() const
{
    return m_owner ? m_owner->CharacterData() : nullptr;
}

GameData::BattleData* Pet::BattleData() const
{
    return m_owner ? m_owner->BattleData() : nullptr;
}

BattleStats* Pet::Stats() const
{
    return m_owner ? m_owner->Stats() : nullptr;
}

const CharacterAnimationController* Pet::GetAnimationMechanim() const
{
    const auto* fighter = dynamic_cast<const Character*>(m_owner.Get());
    return fighter ? fighter->AnimationController.Get() : nullptr;
}

ModelPreset* Pet::GetModelPreset()
{
    return GetOrMakeModelPreset();
}

void Pet::SetDirection(Movement_Direction dir)
{
    const Movement_Direction previous = GetDirection();
    Actor::SetDirection(dir);
    if (!mirror.Face(dir, Movement_Direction::Left))
        return;

    if (dir == previous || !m_nodeEffectInstance)
        return;
    if (ActorNodeEffectList* effects = m_nodeEffectInstance->GetCurrentNodeEffect())
        effects->RefreshNodeEffect();
}

bool Pet::IsIdle() const
{
    return AnimationController && AnimationController->IsIdle();
}

void Pet::Run()
{
    if (AnimationController)
        AnimationController->OnRun(true);
}

void Pet::StopRun()
{
    if (AnimationController)
        AnimationController->OnRun(false);
}

void Pet::Speed(float speed)
{
    if (AnimationController)
        AnimationController->Speed(speed);
}

bool Pet::IsFollowAnimation(AnimationState state)
{
    using enum ids::Ombrine_AnimationState;
    constexpr AnimationState m_followAnimTypes[] = {Intro,        Win_Action,   Fail_Action, Gallery_Dead,
                                                    Gallery_Fail, Gallery_Idle, Gallery_Win};
    return std::ranges::count(m_followAnimTypes, state) > 0;
}

void Pet::OwnerStartAnimation(AnimationState animState)
{
    if (!m_petMovement || !m_owner || !IsFollowAnimation(animState))
        return;
    m_petMovement->SetEnableMovement(false);
    m_petMovement->IsPlayingAnim = true;
    m_petMovement->SetPositionForce(m_petMovement->TargetPosition());
    SetDirection(m_owner->currentDir());
    AnimationController->PlayAnimation(animState);
}

void Pet::OwnerEndAnimation(AnimationState animState)
{
    if (!m_petMovement || !IsFollowAnimation(animState))
        return;
    m_petMovement->IsPlayingAnim = false;
    AnimationController->PlayAnimation(AnimationState::Idle_Battle);
    PetFSMSelector::Idle(*this);
}

// --- Nothing calls these yet ---

void Pet::ProcessCombo()
{
    auto* fighter = dynamic_cast<Character*>(m_owner.Get());
    if (!fighter || fighter->m_petList.empty() || !fighter->Team)
        return;
    ComboManager* combo = fighter->Team->ComboMgr();
    if (!combo)
        return;
    combo->AddCombo(1);
    fighter->ResetComboCountTimer();
    NetCodeDebugger_BalanceQALog::AddCombo(entityID(), combo->CurrCombo());
}
