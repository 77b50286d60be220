#pragma once
#include "core/math/Fixed64.h"
#include "engine/Fields.h"

class Skill;
class SkillImpactInfo;

// What a fight changes, and so what a rollback brings back.
struct DamagedComboMgrMemento {
    Ref<Skill> lastSkill;
    int32_t comboCount = 0;
    FIELDS(DamagedComboMgrMemento, lastSkill, comboCount)
};

// Counts the different moves that hit a fighter in a row: long chains lose strength until the victim acts again.
class DamagedComboManager {
public:
    void Initialize(float value, float maxValue, int32_t minComboCount);
    void AddCombo(const SkillImpactInfo& impact);

    void ResetCombo() { m_state = {}; }

    void ResetLastSkill() { m_state.lastSkill = nullptr; } // the attacker begins a new move: it counts again

    Fixed64 GetDamageRatio() const;

    DamagedComboMgrMemento m_state;

private:
    bool CheckSkillCondition(const SkillImpactInfo& impact);

    Fixed64 m_value, m_maxValue; // fixed before the fight begins
    int32_t m_minComboCount = 1;
};
