#pragma once
#include "battle/Fwd.h"

// Flags that take the place of a hit volume's authored ones. Each counts only with its Override switch.
struct SkillImpactOverrideData {
    // A column below 0 overrides nothing, 1 switches the flag on, and any other value switches it off.
    static SkillImpactOverrideData FromTable(const ISkillData& row);

    // Null is ignored.
    void Apply(SkillImpactInfo* impact) const;

    bool OverrideEmergenyRoll = false;
    bool EmergenyRoll = false; // true means that the victim can't roll
    bool OverrideGuardCrash = false;
    bool GuardCrash = false;
    bool OverrideProjectileCollision = false;
    bool ProjectileCollision = false;
};
