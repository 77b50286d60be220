#pragma once
#include "battle/combat/hits/SkillImpactInfo.h"

// A hit volume that is periodic whatever its flag says.
class SkillEffectPeriodicImpact : public SkillImpactInfo {
public:
    bool IsPeriodicImpact() const override { return true; }

    FIELDS_OF(SkillEffectPeriodicImpact, SkillImpactInfo)
};
