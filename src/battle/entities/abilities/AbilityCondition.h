#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "core/math/Fixed64.h"

// Compares a fighter's share of hit points or rage points with a threshold between 0 and 1.
class AbilityCondition {
public:
    AbilityCondition(AbilityConditionType conditionType, float value, AbilityConditionEqualSign equalSign)
        : m_conditionType(conditionType), m_value(value), m_equalSign(equalSign)
    {}

    // None always holds. Action never does: such an ability waits for AbilityManager::Apply.
    bool CheckCondition(const Character* actor) const;

    bool WaitsForApply() const { return m_conditionType == AbilityConditionType::Action; }

    // Tells whether `check` stands to `value` as the sign says, within the tolerance of Fixed64.
    bool CheckValue(Fixed64 check, Fixed64 value) const;

private:
    AbilityConditionType m_conditionType;
    Fixed64 m_value;
    AbilityConditionEqualSign m_equalSign;
};
