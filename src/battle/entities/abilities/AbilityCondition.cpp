#include "battle/entities/abilities/AbilityCondition.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/entities/fighter/Character.h"
#include "core/ids/battle.h"

bool AbilityCondition::CheckCondition(const Character* actor) const
{
    switch (m_conditionType) {
    case AbilityConditionType::None: return true;
    case AbilityConditionType::Hp: return actor && CheckValue(actor->normalizedHp(), m_value);
    case AbilityConditionType::RagePoint: {
        const CharacterBattleController* controller = actor ? actor->BattleController() : nullptr;
        return controller && CheckValue(controller->RagePointNormalize(), m_value);
    }
    default: return false;
    }
}

bool AbilityCondition::CheckValue(Fixed64 check, Fixed64 value) const
{
    switch (m_equalSign) {
    case AbilityConditionEqualSign::EuqalTo: return check == value;
    case AbilityConditionEqualSign::NotEqualTo: return check != value;
    case AbilityConditionEqualSign::GreatThen: return check > value;
    case AbilityConditionEqualSign::LessThan: return check < value;
    case AbilityConditionEqualSign::GreatThenOrEuqalTo: return check >= value;
    case AbilityConditionEqualSign::LessThenOrEuqalTo: return check <= value;
    default: return false;
    }
}
