// What a fighter's mastery and jewels change in a fight.
#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/BattleStats.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryIngameData.h"
#include "data/model/mastery/JewelIngameData.h"

// Returns the fighter's skill in a slot of its card, or null.
static Skill* SkillInSlot(Character& character, SkillSlotType slot)
{
    const CharacterData::Character* card = character.CharacterData();
    const int32_t skillIndex = card ? card->GetSkillIndex(slot) : 0;
    return skillIndex > 0 ? character.BattleController()->GetSkill(skillIndex) : nullptr;
}

static void AddDamageBonus(Skill* skill, Fixed64 value, Fixed64 ratio)
{
    if (skill)
        skill->AddDamageValue(value, ratio);
}

Fixed64 FighterMasteryApplyStatData::GetApplyRaioValue(const Character& character, Fixed64 ratio) const
{
    if (ApplyType != FighterMasteryStatApplyType::Multiply)
        return Value() * ratio;
    const BattleStats* stats = character.Stats();
    return stats ? stats->Item(BattleStatType) * ApplyValue * ratio : Fixed64::Zero;
}

void FighterMasteryIngameData::SetStat(Character& character, BattleStat statType, Fixed64 value)
{
    if (BattleStats* stats = character.Stats())
        stats->AddValue(statType, value);
}

void FighterMasteryIngameData::ApplyJewelStat(Character& character, const JewelStatData* jewelStatData) const
{
    if (const StatData* bonus = jewelStatData ? GetApplyStatData(jewelStatData->StatType) : nullptr)
        SetStat(character, bonus->BattleStatType, bonus->GetApplyRaioValue(character, jewelStatData->Value()));
}

void FighterMasteryIngameData::ApplyStat(Character& character) const
{
    for (const StatData* bonus : {&m_attackData, &m_defenceData, &m_hpData})
        SetStat(character, bonus->BattleStatType, bonus->ApplyValue);
    ApplyPassiveStat(character);
}

void FighterMasteryIngameData::ApplyPassiveStat(Character& character) const
{
    if (const BattleStat stat = PassiveBattleStat(); stat != BattleStat::None)
        SetStat(character, stat, m_passiveValue);
}

void FighterMasteryIngameData::ApplyProperty(Character& character) const
{
    if (!character.BattleController())
        return;
    const auto add = [](Skill* skill, const StatData& bonus) { AddDamageBonus(skill, bonus.Value(), bonus.Ratio()); };
    add(character.BattleController()->GetComboSkill(), m_comboDamageData);
    add(SkillInSlot(character, SkillSlotType::ActiveSkill_1), m_skill01DamageData);
    add(SkillInSlot(character, SkillSlotType::ActiveSkill_2), m_skill02DamageData);
    add(SkillInSlot(character, SkillSlotType::ActiveSkill_3), m_skill03DamageData);
    ApplyPassiveProperty(character);
}

void FighterMasteryIngameData::ApplyPassiveProperty(Character& character) const
{
    using enum FighterMasteryPassiveType;
    CharacterBattleController* battle = character.BattleController();
    if (!battle)
        return;
    AddDamageBonus(battle->GetComboSkill(), GetPassiveValue(ComboDamage), GetPassiveRatio(ComboDamage));
    for (SkillSlotType slot : {SkillSlotType::FinishSKill, SkillSlotType::UltimateSkill})
        AddDamageBonus(SkillInSlot(character, slot), GetPassiveValue(FinishSkillDamage),
                       GetPassiveRatio(FinishSkillDamage));
    if (Skill* escape = SkillInSlot(character, SkillSlotType::EscapeSkill))
        escape->SetUseRagePointValue(GetPassiveValue(EscapeSkillUsePG), GetPassiveRatio(EscapeSkillUsePG));
    battle->SetGuardPointMaxIncValue(GetPassiveValue(GuardGauge), GetPassiveRatio(GuardGauge));
}
