#pragma once
#include "core/ids.h"
#include "data/tables/Fwd.h"

#include <string_view>

namespace TableData {
// The place of one skill in a fighter's skill set.
struct SkillSetInfo {
    int32_t index = 0;
    SkillSlotType slotType{};

    // The skill can be cast only at or below this percentage of the fighter's hit points. 0 sets no condition; no
    // skill set has one at present.
    int32_t castingHpCondition = 0;

    bool operator==(const SkillSetInfo&) const = default;

    bool IsAssigned() const { return *this != SkillSetInfo(); }

    // Reads the group of columns that `prefix` names, such as "activeSkill2". An unknown prefix gives the empty entry.
    static SkillSetInfo TryParse(const CharacterSkillSetProto& row, std::string_view prefix, SkillSlotType slot);

    // Whether both are active slots, or both are among the finish and ultimate slots. Nothing calls this yet.
    static bool IsFamily(SkillSlotType x, SkillSlotType y);
};
} // namespace TableData
