#include "data/tables/fighters/SkillDataExts.h"

#include "app/scenes/SceneManager.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/texts/StringProvider.h"

Fixed64 SkillDataExts::GetSkillDamage(const ISkillData& skill)
{
    return skill.skillDamageRLv1;
}

Fixed64 SkillDataExts::GetCoolTime(const ISkillData& skill)
{
    return skill.CoolTimeLv1();
}

Fixed64 SkillDataExts::CalcSkillDamage(const ISkillData& skill)
{
    Fixed64 damage = GetSkillDamage(skill);
    if (SceneManager::IsInGameSceneCurrent())
        return damage;

    std::vector<int32_t> counted{skill.skillIndex};
    for (const SkillProto* step = &skill; step->linkedSkillIndex != 0 && step->derivedSkillIndex1 < 1;) {
        step = TableData::SkillTable::Find(step->linkedSkillIndex);
        if (!step || std::ranges::count(counted, step->skillIndex))
            break;
        counted.push_back(step->skillIndex);
        damage += GetSkillDamage(*step);
    }
    return damage;
}

std::string SkillDataExts::GetDescription(const ISkillData& skill, Fixed64 masterStatValue)
{
    StringProvider::Instance().SetSkillData(&skill, masterStatValue);
    return FormatTag(skill.skillDescriptionTag);
}

const std::string& SkillDataExts::GetNameData(int32_t index, std::string_view skillNameTag, std::string& nameData)
{
    if (nameData.empty())
        nameData = FormatTag(skillNameTag);
    if (nameData.empty())
        nameData = core::FormatForPlayer("Skill Name ({0})", index);
    return nameData;
}

// --- Nothing calls these yet ---

std::array<int32_t, 5> SkillDataExts::GetBuffIndexList(const ISkillData& skill)
{
    return {skill.setBuffIndex1, skill.setBuffIndex2, skill.setBuffIndex3, skill.setBuffIndex4, skill.setBuffIndex5};
}
