#include "data/tables/fighters/SkillSetInfo.h"

#include "core/ids/fighters.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"

namespace TableData {
SkillSetInfo SkillSetInfo::TryParse(const CharacterSkillSetProto& row, std::string_view prefix, SkillSlotType slot)
{
    const std::pair<std::string_view, int32_t> columns[] = {
        {"activeSkill1", row.activeSkill1Index}, {"activeSkill2", row.activeSkill2Index},
        {"activeSkill3", row.activeSkill3Index}, {"activeSkill4", row.activeSkill4Index},
        {"activeSkill5", row.activeSkill5Index}, {"activeSkill6", row.activeSkill6Index},
        {"activeSkill7", row.activeSkill7Index}, {"activeSkill8", row.activeSkill8Index},
        {"activeSkill9", row.activeSkill9Index}, {"activeSkill10", row.activeSkill10Index},
        {"finishSKill", row.specialSkill1Index}, {"maxModeSkill", row.maxModeSkillIndex},
    };
    for (const auto& [name, skillIndex] : columns)
        if (name == prefix)
            return {skillIndex, slot};
    if (prefix == "ultimateSkill")
        return {row.UltimateSkill1Index(), slot};
    if (prefix == "awakenSkill")
        return {row.awakenSkill1Index, slot, row.awakenSkillHPCondition};
    return {};
}

// --- Nothing calls these yet ---

bool SkillSetInfo::IsFamily(SkillSlotType x, SkillSlotType y)
{
    const auto areWithin = [&](SkillSlotType first, SkillSlotType last) {
        return std::min(x, y) >= first && std::max(x, y) <= last;
    };
    return areWithin(SkillSlotType::ActiveSkill_1, SkillSlotType::ActiveSkill_3) ||
           areWithin(SkillSlotType::FinishSKill, SkillSlotType::UltimateSkill);
}
} // namespace TableData
