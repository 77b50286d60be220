#include "battle/entities/fighter/Character.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/fighter/Team.h"
#include "battle/entities/states/fighter/CharacterFSMSelector.h"
#include "battle/entities/traits/RimFlash.h"
#include "battle/entities/traits/Traits.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "battle/entities/visuals/DrawnBody.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"
#include "battle/ui/input/ControllerOptionData.h"
#include "battle/ui/input/InputController.h"
#include "core/ids/battle.h"
#include "core/ids/goods.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/model/account/User.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryIngameData.h"
#include "data/model/mastery/JewelIngameData.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "data/tables/fighters/CharacterProto.h"
#include "net/realtime/records.pb.h"

REGISTER(Character);

Character::Character() : m_controllerOptionData(std::make_shared<ControllerOptionData>()) {}

Character::~Character() = default;

void Character::SetCharacterData(std::shared_ptr<::CharacterData::Character> charData)
{
    m_characterData = std::move(charData);
    m_sight = 100;
    if (!m_characterData)
        return;
    if (UserInfo && m_characterData->OwnerAccountID.empty())
        m_characterData->OwnerAccountID = UserInfo->AccountID;
    m_characterHelperAttack = TableRow().characterHelperAttack;
    m_healHp = MaxHp();
}

void Character::Initialize(int32_t uid)
{
    Initialize(EntityID::OfFighter(m_characterData ? std::string_view(m_characterData->OwnerAccountID) : "", uid));
    InitializeOptionValues();
}

void Character::Initialize(EntityID id)
{
    InitializeLook(m_characterData ? m_characterData->LookPreset() : 0);
    Actor::Initialize(id.index());
    m_guid = id;
    m_state.m_enable = true;
    m_state.IsTagOuting = false;
    onDamage = [this](Actor* attacker, SkillImpactInfo* impact, Fixed64 damage, bool isCritical, bool isGuard) {
        OnDamage(attacker, impact, damage, isCritical, isGuard);
    };

    // These would otherwise be made in the middle of a fight.
    FindRollSkillMove();
    object->GetOrAdd<RimFlash>();
    object->GetOrAdd<DrawnBody>()->SetActor(this);

    if (!m_characterData)
        return;
    m_characterData->SetEntityID(m_guid);
    m_characterData->SetGroupID(m_group);
    if (InGameManager::Instance()->playStarted)
        RefreshingProperty();
}

void Character::InitializeLook(int32_t presetIndex)
{
    m_instanceModelPreset = GetModelPreset();
    if (!m_instanceModelPreset)
        return;
    m_instanceModelPreset->ApplyPreset(presetIndex);
    const ModelPreset::Preset* preset = m_instanceModelPreset->GetPreset(presetIndex);
    if (!preset)
        return;
    NodeEffectInitialize(preset->m_nodeEffectListIndex);
    InitializeTextureVariation(preset->m_textureVariationInfo);
    InitializeInverseTextureVariation(preset->m_inverseTextureVariationInfo);
}

ModelPreset* Character::GetModelPreset()
{
    return GetOrMakeModelPreset();
}

void Character::RefreshNodeEffect()
{
    if (!m_instanceModelPreset)
        return;
    if (const ModelPreset::Preset* preset = m_instanceModelPreset->GetPreset(GetModelPresetIndex()))
        NodeEffectInitialize(preset->m_nodeEffectListIndex);
}

static ComboToActionType ComboToActionTypeOf(int32_t setting)
{
    const auto type = static_cast<ComboToActionType>(setting);
    const bool isKnown = type == ComboToActionType::MovingFrame || type == ComboToActionType::EndFrame ||
                         type == ComboToActionType::None;
    return isKnown ? type : ComboToActionType::PreInputStartFrame;
}

void Character::InitializeOptionValues()
{
    using TableData::GameInfoModeTable;
    m_state.comboKeepTime = GameInfoModeTable::GetFloat(GameInfoModeType::ComboKeepTime, 1);
    RollCooltime = RollData.CoolTime;
    EmergencyRollCooltime = EscapeRollData.CoolTime;
    if (battle)
        battle->SetEmergencyRollTime(-EmergencyRollCooltime);
    ComboToActionType = ComboToActionTypeOf(GameInfoModeTable::GetInt(GameInfoModeType::ComboToAction));
    m_state.RollTiming = GameInfoModeTable::GetFloat(GameInfoModeType::Roll_Timing, 1);
    m_state.BackStepTiming = GameInfoModeTable::GetFloat(GameInfoModeType::Backstep_Timing, 1);
    m_state.RollTimingCombo = GameInfoModeTable::GetFloat(GameInfoModeType::Roll_Timing_Combo, 1);
    m_state.RollTimingSkill = GameInfoModeTable::GetFloat(GameInfoModeType::Roll_Timing_Skill, 1);
}

void Character::InitializeMastery(AccountTierGrade applyGrade)
{
    if (!m_characterData || !m_characterData->MasteryData)
        return;
    m_masteryIngameData =
        std::make_shared<FighterMasteryIngameData>(m_characterData->MasteryData->GetIngameApplyData(applyGrade));
    ApplyMasteryProperty();
}

void Character::ApplyMasteryStat()
{
    if (m_masteryIngameData)
        m_masteryIngameData->ApplyStat(*this);
}

void Character::ApplyMasteryProperty()
{
    if (m_masteryIngameData)
        m_masteryIngameData->ApplyProperty(*this);
}

void Character::ApplyJewelStat()
{
    if (!m_jewelIngameData || !m_masteryIngameData)
        return;
    for (auto type : {AccountJewelStatType::Attack, AccountJewelStatType::Defence, AccountJewelStatType::HP})
        m_masteryIngameData->ApplyJewelStat(*this, m_jewelIngameData->Get(type));
}

void Character::RefreshingProperty()
{
    if (!m_characterData)
        return;
    m_characterData->RefreshingProperty();
    ApplyJewelStat();
    ApplyMasteryStat();
    if (AbilityManager)
        AbilityManager->OnStatsRefreshed();
}

void Character::ResetStats()
{
    RefreshingProperty();
}

void Character::SetTeam(::Team* team)
{
    Team = team;
    if (!team)
        return;
    m_group = team->m_group;
    if (m_characterData)
        m_characterData->SetGroupID(m_group);
    for (Pet* pet : m_petList)
        if (pet)
            pet->SetTeam(team);
}

void Character::InitializeInputKeySync()
{
    if (AbilityManager)
        AbilityManager->OnFramesRestarted();
    Animator* animator = animationDriver ? animationDriver->animator() : nullptr;
    if (!animator)
        return;
    if (!IsGalleryState())
        animationDriver->PlayAnimation(AnimationState::Idle_Battle);
    animator->mode = Animator::Mode::Frame;
    animator->SetEnabled(false);
    if (m_catchActor)
        m_catchActor->InitializeInputKeySync();
}

void Character::LocalUpdate()
{
    Actor::LocalUpdate();
    if (FSM)
        FSM->Update();
    materials.UpdateCameraFOV();
}

bool Character::HandleMessage(const Telegram& msg)
{
    Actor::HandleMessage(msg);
    if (msg.message == TelegramMessage::Actor::Guard && battle && m_state.isGuardCrash)
        return true;
    if (msg.message == TelegramMessage::Actor::Grounded) {
        ResetDrag();
        ResetShadow();
    }
    if (msg.message == TelegramMessage::Animation::StartAnimation && animEffectController)
        animEffectController->StartEffect(static_cast<AnimationState>(msg.dataInt));
    if (msg.message == TelegramMessage::Animation::EndAnimation && animEffectController)
        animEffectController->Stop(static_cast<AnimationState>(msg.dataInt));
    return FSM && FSM->HandleMessage(msg);
}

void Character::Release(bool excludeMesh)
{
    Actor::Release(excludeMesh);
    if (!excludeMesh) {
        if (AnimationController)
            AnimationController->Release();
        AnimationController = nullptr;
        m_modelPreset = nullptr;
        FSM.reset();
        Team = nullptr;
        m_characterData.reset();
    }
    if (InGameManager::IsInstantiated())
        InGameManager::Instance()->ShowAICharacterFollow(false, this);
    for (Pet* pet : m_petList)
        if (pet)
            pet->Release(false);
    m_petList.clear();
}

void Character::OnDestroyed()
{
    Actor::OnDestroyed();
    Release(false);
}

const CharacterBattleController* Character::BattleController() const
{
    if (m_battleController.Get() != battle.Get())
        m_battleController = dynamic_cast<const CharacterBattleController*>(battle.Get());
    return m_battleController;
}

void Character::SetDirection(Movement_Direction dir)
{
    const Movement_Direction previous = GetDirection();
    Actor::SetDirection(dir);
    if (!mirror.Face(dir, Movement_Direction::Left))
        return;

    const ActorNodeEffectList* effects = m_nodeEffectInstance ? m_nodeEffectInstance->GetCurrentNodeEffect() : nullptr;
    if (dir == previous || !effects)
        return;
    for (SkillEffectBase* effect : effects->m_refreshEffect)
        if (auto* creator = dynamic_cast<SkillEffectCreateTemplate*>(effect))
            creator->UpdateSkillEffectScale(dir);
}

Movement_Direction Character::GetDirection() const
{
    const BaseEntity* faced = LookAlwaysTarget();
    if (!faced)
        return currentDir();
    const float ahead = Dot(faced->position() - position(), Movement::RotationRight * Vec3{0, 0, 1});
    return FloatCompare::GreaterThan(ahead, 0) ? Movement_Direction::Right : Movement_Direction::Left;
}

void Character::LookAt(BaseEntity* target)
{
    if (target)
        LookAt(target->position() - position());
}

void Character::LookAt(Vec3 dir)
{
    if (FloatCompare::NotEqual(dir.x, 0))
        SetDirection(dir.x < 0 ? Movement_Direction::Right : Movement_Direction::Left);
}

void Character::Run()
{
    if (!AnimationController)
        return;
    AnimationController->OnRun(true);
    bool isForward = true;
    if (HasLookAlwaysTarget() && inputController) {
        isForward = inputController->GetMovementDir() == GetDirection();
        AnimationController->SetFloat(StringDefine::Forward, isForward ? 1 : -1);
    }
    AnimationController->ChangeState(isForward ? AnimationState::Run : AnimationState::Back_Walk);
}

void Character::StopRun()
{
    if (movement)
        movement->Stop();
    if (AnimationController)
        AnimationController->OnRun(false);
}

void Character::SetPositionY(float y)
{
    transform->SetPosition(EngineExts::SetY(position(), y));
}

bool Character::Bounce(Vec3 velocity)
{
    if (!Actor::Bounce(velocity))
        return false;
    ResetDrag();
    return true;
}

void Character::ChangeAnimationCameraSpeed(float speed)
{
    CameraManager::Instance()->ChangeAnimationCamera(speed);
}

float Character::CharacterMotion(AnimationState state, bool introOnly)
{
    static constexpr SkillEffectBase_SkillBehaviour introEffects[] = {SkillEffectBase_SkillBehaviour::Sound,
                                                                      SkillEffectBase_SkillBehaviour::Effect};
    if (introOnly && animEffectController)
        animEffectController->NoSkipAnimationEffect(state, introEffects);
    if (!animationDriver)
        return 0;
    animationDriver->PlayAnimation(state);
    const AnimationClip* clip = animationDriver->GetAnimationClip(state);
    return clip ? clip->length : 0;
}

void Character::SetCurrentHP(Fixed64 value)
{
    if (!NetCodeManager::GetService()->m_sendRoundEnd)
        Actor::SetCurrentHP(value);
}

void Character::OnDamage(Actor* attacker, SkillImpactInfo* impactInfo, Fixed64 damage, bool isCritical, bool isGuard)
{
    Actor::OnDamage(attacker, impactInfo, damage, isCritical, isGuard);
    if (battle)
        battle->CatchProcess(impactInfo);

    // The hit points are already lower. This flashes the body and tells the HUD.
    DamageApply(impactInfo, damage, isCritical, isGuard);
    if (isGuard) {
        for (IOnDamageGuardPoint* trait : traits().WithInterface<IOnDamageGuardPoint>())
            trait->UpdateTriggerGuardPoint(this, impactInfo, damage);
        if (battle)
            battle->SetLastGuardFrame(SyncClock::current->m_currentFrame);
    }
    MessageDispatcher::DispatchMessageToScene(entityID(), TelegramMessage::Actor::Damaged);
    OnDeadCheck(attacker, impactInfo->GetSkill());
}

void Character::OnDeadCheck(Actor* attacker, Skill*)
{
    if (!IsBeaten() || m_state.isAlreadyDead)
        return;
    m_state.isAlreadyDead = true;
    if (!ShownEffects::IsShownAgain(*this, ShownEffects::Kind::LastCry))
        voices.PlayDeadVoice();
    m_state.lastDamagedSkill = attacker ? attacker->currentSkill() : nullptr;
}

void Character::OnDead()
{
    if (NetCodeManager::GetService()->m_isPredictionState)
        return;
    Actor::OnDead();
    m_state.m_enable = false;
    m_state.IsOnDead = true;
    SetTarget(nullptr);
}

void Character::Revival()
{
    m_state.isAlreadyDead = false;
    m_state.isInvincible = false;
    m_state.IsOnDead = false;
    Immotal = false;
    SetCurrentHP(MaxHp());
    VisibleShadow(true);
    SwitchColliders(true, /*isIgnoreSkilCollider=*/false);
    if (CharacterBattleController* controller = BattleController()) {
        controller->InitSkillCoolTime();
        controller->LoseDuelMode = false;
        controller->WinDuelMode = false;
        controller->ResetEscapeRollCoolTime();
        controller->ResetRagePoint();
    }
    EngineExts::SafeSetEnable(movement, true);
    m_state.m_enable = true;
    if (animationDriver) {
        animationDriver->SetBool(StringDefine::Dead, false);
        animationDriver->PlayAnimation(AnimationState::Idle);
    }
    if (FSM)
        CharacterFSMSelector::Idle(*this);
    for (Pet* pet : m_petList)
        if (pet)
            pet->Revival();
}

void Character::StopGuardPointRecoveryTimer()
{
    if (Timer* timer = battle ? battle->GuardPointRecoveryTimer() : nullptr)
        timer->Stop();
}

void Character::SyncBattleData(const TAV::C2S::Protocol::User_Check_Data* data)
{
    if (!data)
        return;
    if (currentHp() <= 0 && data->hp() > 0)
        Revival();
    SyncHP(data->hp());
    if (CharacterBattleController* controller = BattleController())
        controller->SyncBattleControllerValue(data->rage(), data->guard());
}

// --- Nothing calls these yet ---

void Character::InitializeJewel(std::shared_ptr<JewelIngameData> data)
{
    m_jewelIngameData = std::move(data);
}

void Character::DieEffect()
{
    SetTarget(nullptr);
}
