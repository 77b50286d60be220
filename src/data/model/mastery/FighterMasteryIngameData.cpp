#include "data/model/mastery/FighterMasteryIngameData.h"

#include "core/ids/fighters.h"

FighterMasteryIngameData::FighterMasteryIngameData(AccountTierGrade applyGrade, const StatData& attack,
                                                   const StatData& defence, const StatData& hp,
                                                   const StatData& comboDamage, const StatData& skill01Damage,
                                                   const StatData& skill02Damage, const StatData& skill03Damage)
    : m_attackData(attack), m_defenceData(defence), m_hpData(hp), m_comboDamageData(comboDamage),
      m_skill01DamageData(skill01Damage), m_skill02DamageData(skill02Damage), m_skill03DamageData(skill03Damage),
      m_applyTierGrade(applyGrade)
{}

void FighterMasteryIngameData::SetPassive(FighterMasteryPassiveType type, FighterMasteryStatApplyType applyType,
                                          Fixed64 value)
{
    m_passiveType = type;
    m_passiveApplyType = applyType;
    m_passiveValue = value;
}

const FighterMasteryApplyStatData* FighterMasteryIngameData::GetApplyStatData(FighterMasteryStatSlotType type) const
{
    switch (type) {
    case FighterMasteryStatSlotType::Attack: return &m_attackData;
    case FighterMasteryStatSlotType::Defense: return &m_defenceData;
    case FighterMasteryStatSlotType::Hp: return &m_hpData;
    case FighterMasteryStatSlotType::Damage_Combo: return &m_comboDamageData;
    case FighterMasteryStatSlotType::Damage_Skill01: return &m_skill01DamageData;
    case FighterMasteryStatSlotType::Damage_Skill02: return &m_skill02DamageData;
    case FighterMasteryStatSlotType::Damage_Skill03: return &m_skill03DamageData;
    default: return nullptr;
    }
}

BattleStat FighterMasteryIngameData::PassiveBattleStat() const
{
    const bool isFlat = m_passiveApplyType == FighterMasteryStatApplyType::Addition;
    switch (m_passiveType) {
    case FighterMasteryPassiveType::Attack: return isFlat ? BattleStat::AttackV : BattleStat::AttackR;
    case FighterMasteryPassiveType::Defence: return isFlat ? BattleStat::DefenceV : BattleStat::DefenceR;
    case FighterMasteryPassiveType::MaxHP: return isFlat ? BattleStat::MaxHPV : BattleStat::MaxHPR;
    case FighterMasteryPassiveType::CriRate: return isFlat ? BattleStat::CriRateV : BattleStat::CriRateR;
    case FighterMasteryPassiveType::CriDmgRate: return isFlat ? BattleStat::CriDmgRateV : BattleStat::CriDmgRateR;
    default: return BattleStat::None;
    }
}

Fixed64 FighterMasteryIngameData::GetPassiveValue(FighterMasteryPassiveType type) const
{
    return PassiveProperty(type, FighterMasteryStatApplyType::Addition);
}

Fixed64 FighterMasteryIngameData::GetPassiveRatio(FighterMasteryPassiveType type) const
{
    return PassiveProperty(type, FighterMasteryStatApplyType::Multiply);
}

Fixed64 FighterMasteryIngameData::PassiveProperty(FighterMasteryPassiveType type,
                                                  FighterMasteryStatApplyType applyType) const
{
    const bool isStat = PassiveBattleStat() != BattleStat::None;
    return !isStat && type == m_passiveType && applyType == m_passiveApplyType ? m_passiveValue : Fixed64::Zero;
}
