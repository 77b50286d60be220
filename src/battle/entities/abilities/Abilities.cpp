#include "battle/entities/abilities/Abilities.h"

#include "assets/AssetBundleManager.h"
#include "battle/combat/controllers/BattleEffect.h"
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "data/model/fighters/BattleStats.h"

#include <cmath>

void AbilityStat::Initialize(Character* owner, ids::BattleStat battleStat, float value,
                             OptionalCondition activeCondition, OptionalCondition deactiveCondition)
{
    AbilityBase::Initialize(owner, activeCondition, deactiveCondition);
    BattleStat = battleStat;
    Value = value;
}

void AbilityStat::Active()
{
    AbilityBase::Active();
    AddToStat(Value);
}

void AbilityStat::Deactive()
{
    AbilityBase::Deactive();
    AddToStat(-Value);
}

void AbilityStat::OnStatsRefreshed()
{
    if (IsActive())
        AddToStat(Value);
}

void AbilityStat::AddToStat(Fixed64 amount) const
{
    if (BattleStats* stats = Owner ? Owner->Stats() : nullptr)
        stats->AddValue(BattleStat, amount);
}

void AbilityDot::Initialize(Character* owner, AbilityDotType dotType, float time, float value,
                            OptionalCondition activeCondition, OptionalCondition deactiveCondition)
{
    AbilityBase::Initialize(owner, activeCondition, deactiveCondition);
    DotType = dotType;
    Value = value;
    const float framesPerSecond = std::round(1 / SyncClock::current->m_fixedTime);
    CheckFrame = std::max(FloatConvert::RoundToInt(time * framesPerSecond), 1);
}

// The phase of the ticks follows from the sum of the two frames, and stays when the ability goes off and on.
void AbilityDot::Update()
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    if (frame <= m_state.activeFrame || frame == m_state.lastActiveFrame)
        return;
    if ((m_state.activeFrame + frame) % CheckFrame == 0)
        Apply();
}

void AbilityDot::Apply()
{
    m_state.lastActiveFrame = SyncClock::current->m_currentFrame;
    if (!Owner)
        return;
    if (DotType == AbilityDotType::Hp)
        return Owner->SetCurrentHP(Owner->currentHp() - Value);
    CharacterBattleController* controller = Owner->BattleController();
    if (!controller)
        return;
    if (DotType == AbilityDotType::RagePoint) {
        controller->AddRagePoint(-Value);
    } else if (DotType == AbilityDotType::GuardPoint) {
        const int32_t wholePoints = ToInt32(FloatConvert::ToFourPlaces(float(Value)));
        controller->UpdateGuardPoint(controller->CurrentGuardPoint() - wholePoints);
    }
}

void AbilityActorCondition::Initialize(Character* owner, ActorConditions condition, OptionalCondition activeCondition,
                                       OptionalCondition deactiveCondition)
{
    AbilityBase::Initialize(owner, activeCondition, deactiveCondition);
    Condition = condition;
}

void AbilityActorCondition::Active()
{
    if (Owner)
        Owner->SetCondition(Condition);
    AbilityBase::Active();
}

void AbilityActorCondition::Deactive()
{
    if (Owner)
        Owner->RemoveCondition(Condition);
    AbilityBase::Deactive();
}

void AbilityCooltime::Initialize(Character* owner, OptionalCondition activeCondition,
                                 OptionalCondition deactiveCondition, std::vector<SkillSlotType> targetTypes)
{
    AbilityBase::Initialize(owner, activeCondition, deactiveCondition);
    m_targetTypes = std::move(targetTypes);
}

void AbilityCooltime::Active()
{
    AbilityBase::Active();
    if (!Owner || !Owner->battle)
        return;
    for (SkillSlotType slot : m_targetTypes) {
        const int32_t index = Owner->GetSkillIndex(slot);
        if (Skill* skill = index != 0 ? Owner->battle->GetSkill(index) : nullptr)
            skill->InitCooltime();
    }
}

void AbilityVisual::Initialize(Character* owner, OptionalCondition activeCondition, OptionalCondition deactiveCondition,
                               std::string_view effectPath)
{
    AbilityBase::Initialize(owner, activeCondition, deactiveCondition);
    m_effectPath = effectPath;
    m_template = nullptr;
}

SceneObject* AbilityVisual::EffectTemplate()
{
    if (!m_template && !m_effectPath.empty() && AssetBundleManager::Instance())
        m_template = AssetBundleManager::Instance()->GetAsset<SceneObject>(m_effectPath);
    return m_template;
}

void AbilityBattleEffect::Active()
{
    AbilityBase::Active();
    if (const SceneObject* effect = EffectTemplate())
        m_battleEffect = effect->Get<BattleEffect>();
    if (m_battleEffect && Owner)
        m_battleEffect->ActiveEffect(Owner);
}

void AbilityBattleEffect::Deactive()
{
    AbilityBase::Deactive();
    if (m_battleEffect && Owner)
        m_battleEffect->DeactiveEffect(Owner);
}

// --- Nothing calls these yet ---

void AbilityEffect::Active()
{
    AbilityBase::Active();
    if (m_effect.IsTaken() || !Owner)
        return;
    SceneObject* shown = m_effect.Take(EffectTemplate());
    if (!shown)
        return;
    shown->transform->SetParent(Owner->m_meshRoot);
    shown->transform->ResetLocal();
    shown->transform->SetLocalScale({1, -1, 1});
    shown->SetActive(true);
}

void AbilityEffect::Deactive()
{
    AbilityBase::Deactive();
    m_effect.GiveBack();
}
