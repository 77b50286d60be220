#pragma once
#include "core/ids.h"
#include "core/ids/fighters.h"
#include "core/math/Fixed64.h"

class Character;
struct JewelStatData;

// What one mastery stat gives a fighter in battle.
struct FighterMasteryApplyStatData {
    // The bonus is either a flat value or a ratio. The other one is 0.
    Fixed64 Value() const { return ApplyType == FighterMasteryStatApplyType::Addition ? ApplyValue : Fixed64::Zero; }

    Fixed64 Ratio() const { return ApplyType == FighterMasteryStatApplyType::Multiply ? ApplyValue : Fixed64::Zero; }

    // Returns a share of the bonus. That of a ratio grows with the fighter's R stat, so right after a reset it is 0.
    Fixed64 GetApplyRaioValue(const Character& character, Fixed64 ratio) const;

    FighterMasteryStatSlotType StatType{};
    FighterMasteryStatApplyType ApplyType{};

    // None for the damage stats.
    BattleStat BattleStatType{};

    Fixed64 ApplyValue;
};

// The mastery bonuses of one fighter, fixed for a whole battle.
class FighterMasteryIngameData {
public:
    using StatData = FighterMasteryApplyStatData;

    FighterMasteryIngameData(AccountTierGrade applyGrade, const StatData& attack, const StatData& defence,
                             const StatData& hp, const StatData& comboDamage, const StatData& skill01Damage,
                             const StatData& skill02Damage, const StatData& skill03Damage);

    AccountTierGrade ApplyTierGrade() const { return m_applyTierGrade; }

    void SetPassive(FighterMasteryPassiveType type, FighterMasteryStatApplyType applyType, Fixed64 value);

    // Returns null for None.
    const StatData* GetApplyStatData(FighterMasteryStatSlotType type) const;

    // These add to the fighter's stats, so call them again after each reset of the stats: the jewels first, then
    // ApplyStat, which includes the passive.
    void ApplyJewelStat(Character& character, const JewelStatData* jewelStatData) const;
    void ApplyStat(Character& character) const;
    void ApplyPassiveStat(Character& character) const;

    // These add to the fighter's skills and guard gauge, so call ApplyProperty only once. It includes the passive.
    void ApplyProperty(Character& character) const;
    void ApplyPassiveProperty(Character& character) const;

    static void SetStat(Character& character, BattleStat statType, Fixed64 value);

    // The battle stat that the passive raises, or None when it acts on a skill or on the guard gauge.
    BattleStat PassiveBattleStat() const;

    // These give 0 unless the equipped passive has this type and acts on a skill or on the guard gauge.
    Fixed64 GetPassiveValue(FighterMasteryPassiveType type) const;
    Fixed64 GetPassiveRatio(FighterMasteryPassiveType type) const;

private:
    Fixed64 PassiveProperty(FighterMasteryPassiveType type, FighterMasteryStatApplyType applyType) const;

    StatData m_attackData;
    StatData m_defenceData;
    StatData m_hpData;
    StatData m_comboDamageData;
    StatData m_skill01DamageData;
    StatData m_skill02DamageData;
    StatData m_skill03DamageData;
    AccountTierGrade m_applyTierGrade{};
    FighterMasteryPassiveType m_passiveType{};
    FighterMasteryStatApplyType m_passiveApplyType{};
    Fixed64 m_passiveValue;
};
