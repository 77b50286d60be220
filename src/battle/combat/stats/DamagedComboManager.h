#pragma once
#include "core/math/Fixed64.h"
#include "engine/base/Fields.h"

class Skill;
class SkillImpactInfo;

// The state that a fight changes, and that a rollback therefore restores.
struct DamagedComboMgrMemento {
    Ref<Skill> lastSkill;
    int32_t comboCount = 0;
    FIELDS(DamagedComboMgrMemento, lastSkill, comboCount)
};

// Scales combo damage. It counts the moves that hit one fighter in a row, and long chains lose strength until the
// victim acts again.
class DamagedComboManager {
public:
    // Sets the scaling and resets the combo. From the move number `minComboCount` on (at least 1), each move takes
    // another `value` off the damage ratio, up to `maxValue` in all.
    void Initialize(float value, float maxValue, int32_t minComboCount);

    // Counts the move that `impact` belongs to. Further hits of the move that was counted last are ignored.
    void AddCombo(const SkillImpactInfo& impact);

    void ResetCombo() { m_state = {}; }

    // Lets the last move count again. Call it when the attacker starts a new move.
    void ResetLastSkill() { m_state.lastSkill = nullptr; }

    // Returns the factor for damage at the present combo count; 1 is full damage. Without a bound it can fall below 0.
    Fixed64 GetDamageRatio() const;

    void CreateMemento(DamagedComboMgrMemento& memento) const { memento = m_state; }

    void SetMemento(const DamagedComboMgrMemento& memento) { m_state = memento; }

    // Nothing calls this yet.
    int32_t ComboCount() const { return m_state.comboCount; }

private:
    bool CheckSkillCondition(const SkillImpactInfo& impact);

    DamagedComboMgrMemento m_state;

    // These are set before the fight begins and never change in it.
    Fixed64 m_value;
    Fixed64 m_maxValue;
    int32_t m_minComboCount = 1;
};
