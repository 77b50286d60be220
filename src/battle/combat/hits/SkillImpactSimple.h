#pragma once
#include "battle/combat/hits/SkillImpactInfo.h"

// A hit volume that keeps its authored layer. Counters and attached projectiles use it as a range.
class SkillImpactSimple : public SkillImpactInfo {
public:
    std::string_view LayerInSkill() const override { return {}; }

    FIELDS_OF(SkillImpactSimple, SkillImpactInfo)
};
