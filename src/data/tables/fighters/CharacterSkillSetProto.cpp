#include "data/tables/fighters/CharacterSkillSetProto.h"

#include "core/ids/fighters.h"
#include "data/tables/fighters/SkillTable.h"

namespace TAV::Table::Protocol {
const SkillProto* CharacterSkillSetProto::UltimateSkill1Table() const
{
    return TableData::SkillTable::FindByString(ultimateSkill1IndexString);
}

int32_t CharacterSkillSetProto::UltimateSkill1Index() const
{
    const SkillProto* skill = UltimateSkill1Table();
    return skill ? skill->skillIndex : -1;
}

int32_t CharacterSkillSetProto::GetSkillIndex(SkillSlotType type) const
{
    switch (type) {
    case SkillSlotType::ActiveSkill_1: return activeSkill1Index;
    case SkillSlotType::ActiveSkill_2: return activeSkill2Index;
    case SkillSlotType::ActiveSkill_3: return activeSkill3Index;
    case SkillSlotType::FinishSKill: return specialSkill1Index;
    case SkillSlotType::UltimateSkill: return UltimateSkill1Index();
    case SkillSlotType::EscapeSkill: return awakenSkill1Index;
    case SkillSlotType::MaxModeSkill: return maxModeSkillIndex;
    default: return 0;
    }
}

// No columns bear the prefix "escapeSkill", so that entry stays empty and the escape has no condition on hit points.
// All clients of a duel must agree on this.
std::array<TableData::SkillSetInfo, 13> CharacterSkillSetProto::skillSets() const
{
    const auto entry = [this](std::string_view prefix, SkillSlotType slot) {
        return TableData::SkillSetInfo::TryParse(*this, prefix, slot);
    };
    return {
        entry("activeSkill1", SkillSlotType::ActiveSkill_1),  entry("activeSkill2", SkillSlotType::ActiveSkill_2),
        entry("activeSkill3", SkillSlotType::ActiveSkill_3),  entry("activeSkill4", SkillSlotType::ActiveSkill_1),
        entry("activeSkill5", SkillSlotType::ActiveSkill_2),  entry("activeSkill6", SkillSlotType::ActiveSkill_3),
        entry("activeSkill7", SkillSlotType::ActiveSkill_1),  entry("activeSkill8", SkillSlotType::ActiveSkill_2),
        entry("activeSkill9", SkillSlotType::ActiveSkill_3),  entry("finishSKill", SkillSlotType::FinishSKill),
        entry("ultimateSkill", SkillSlotType::UltimateSkill), entry("escapeSkill", SkillSlotType::EscapeSkill),
        entry("maxModeSkill", SkillSlotType::MaxModeSkill),
    };
}

TableData::SkillSetInfo CharacterSkillSetProto::Item(int32_t skillIndex) const
{
    for (const TableData::SkillSetInfo& entry : skillSets())
        if (entry.index == skillIndex)
            return entry;
    return {};
}
} // namespace TAV::Table::Protocol
