#pragma once
#include "core/math/Fixed64.h"
#include "data/tables/Fwd.h"

#include <array>
#include <string>
#include <string_view>

// What the fight, the skill lists and the texts work out from the row of a skill.
struct SkillDataExts {
    // The damage ratio at level 1.
    static Fixed64 GetSkillDamage(const ISkillData& skill);

    // The cool time at level 1, in seconds.
    static Fixed64 GetCoolTime(const ISkillData& skill);

    // In a battle every skill counts alone. Elsewhere the ratios of the skills that are linked after it are added, up
    // to the first one that has a derived skill.
    static Fixed64 CalcSkillDamage(const ISkillData& skill);

    // Formats the skill's description. Its placeholders keep this skill's values until another is described.
    static std::string GetDescription(const ISkillData& skill, Fixed64 masterStatValue);

    // Returns `nameData`, which the caller keeps as a cache; an empty one is filled first.
    static const std::string& GetNameData(int32_t index, std::string_view skillNameTag, std::string& nameData);

    // Nothing calls this yet.
    static std::array<int32_t, 5> GetBuffIndexList(const ISkillData& skill);
};
