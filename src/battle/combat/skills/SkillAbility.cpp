#include "battle/combat/skills/SkillAbility.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/abilities/Abilities.h"
#include "battle/entities/abilities/AbilityManager.h"
#include "battle/entities/fighter/Character.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/battle.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "data/tables/battle/GameInfoModeTable.h"

namespace {
const AbilityCondition WhenApplied(AbilityConditionType::Action, 0, AbilityConditionEqualSign::None);
const AbilityCondition WhenRageIsGone(AbilityConditionType::RagePoint, 0, AbilityConditionEqualSign::LessThenOrEuqalTo);

// The setting names groups of slots: 1 the active skills, 2 the escape, 3 the finish and 4 the ultimate.
std::vector<SkillSlotType> SlotsOfGroups(const std::vector<int32_t>& groups)
{
    constexpr std::pair<int32_t, SkillSlotType> slotGroups[] = {
        {1, SkillSlotType::ActiveSkill_1}, {1, SkillSlotType::ActiveSkill_2}, {1, SkillSlotType::ActiveSkill_3},
        {2, SkillSlotType::EscapeSkill},   {3, SkillSlotType::FinishSKill},   {4, SkillSlotType::UltimateSkill},
    };
    std::vector<SkillSlotType> slots;
    for (const auto& [group, slot] : slotGroups)
        if (std::ranges::count(groups, group))
            slots.push_back(slot);
    return slots;
}
} // namespace

void SkillAbility::Initialize(Skill* skill)
{
    using Settings = TableData::GameInfoModeTable;
    m_owner = skill ? dynamic_cast<Character*>(skill->Owner()) : nullptr;
    abilityIdList.clear();
    if (!m_owner || !m_owner->AbilityManager || skill->activeSkillType() != ActiveSkillType::MaxModeSkill)
        return;

    CreateAbilityDot(Settings::GetFloat(GameInfoModeType::MaxModeDecRagePointTime),
                     Settings::GetFloat(GameInfoModeType::MaxModeDecRagePointValue));
    CreateAbilityStat(BattleStat::SkillCooltimeDecreaseR, Settings::GetFloat(GameInfoModeType::MaxModeAbilityCoolTime));
    CreateAbilityCondition(ActorConditions::MaxMode);
    CreateAbilityCooltime();
    CreateAbilityBattleEffect(StringDefine::FX_MaxModeLoop);
}

void SkillAbility::Apply()
{
    if (m_owner && m_owner->AbilityManager)
        m_owner->AbilityManager->Apply(abilityIdList);
}

void SkillAbility::Release()
{
    m_owner = nullptr;
    abilityIdList.clear();
}

void SkillAbility::Add(std::unique_ptr<AbilityBase> ability)
{
    abilityIdList.push_back(ability->ID);
    m_owner->AbilityManager->Add(std::move(ability));
}

void SkillAbility::CreateAbilityDot(float time, float value)
{
    auto ability = std::make_unique<AbilityDot>();
    ability->Initialize(m_owner, AbilityDotType::RagePoint, time, value, WhenApplied, WhenRageIsGone);
    Add(std::move(ability));
}

void SkillAbility::CreateAbilityStat(BattleStat stat, float value)
{
    auto ability = std::make_unique<AbilityStat>();
    ability->Initialize(m_owner, stat, value, WhenApplied, WhenRageIsGone);
    Add(std::move(ability));
}

void SkillAbility::CreateAbilityCondition(ActorConditions condition)
{
    auto ability = std::make_unique<AbilityActorCondition>();
    ability->Initialize(m_owner, condition, WhenApplied, WhenRageIsGone);

    // The skills' costs change with the condition, so the pad checks its buttons again.
    ability->SetDeactiveCallback([owner = m_owner] {
        if (owner && owner->inputController && owner->inputController->Controller())
            owner->inputController->Controller()->AllCheckRagePoint();
    });
    Add(std::move(ability));
}

void SkillAbility::CreateAbilityCooltime()
{
    const std::vector<int32_t> groups = StringExts::SplitToIntList(
        TableData::GameInfoModeTable::GetString(GameInfoModeType::MaxModeCooltimeResetTargetSkill, "1"), ",");
    if (groups.empty())
        return;
    auto ability = std::make_unique<AbilityCooltime>();
    ability->Initialize(m_owner, WhenApplied, std::nullopt, SlotsOfGroups(groups));
    Add(std::move(ability));
}

void SkillAbility::CreateAbilityBattleEffect(std::string_view path)
{
    if (TableData::GameInfoModeTable::GetInt(GameInfoModeType::MaxModeLoopEffectEnable) != 1)
        return;
    auto ability = std::make_unique<AbilityBattleEffect>();
    ability->Initialize(m_owner, WhenApplied, WhenRageIsGone, path);
    Add(std::move(ability));
}

// --- Nothing calls these yet ---

void SkillAbility::CreateAbilityEffect(std::string_view path)
{
    auto ability = std::make_unique<AbilityEffect>();
    ability->Initialize(m_owner, WhenApplied, WhenRageIsGone, path);
    Add(std::move(ability));
}
