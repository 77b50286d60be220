#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/base/Object.h"

#include <memory>
#include <vector>

// The records of a check whether a deck meets the conditions of a bonus.
struct TargetConditionCheck {
    using ResultType = ids::TargetConditionCheck_ResultType;

    struct Info {
        ResultType result = ResultType::Failed;
        std::vector<std::shared_ptr<CharacterData::Character>> failedCharacterList;
    };

    struct BuffInfo {
        int32_t index = 0;
        int32_t power = 0;
    };

    // What a condition that can only be checked in battle looks at.
    struct InGameConditionData {
        Ref<Actor> target;
        Ref<Skill> skill;
        TargetConditionType_Damage damageType = TargetConditionType_Damage::None;
    };

    std::shared_ptr<CharacterData::TeamDeck> m_teamDeck;
};
