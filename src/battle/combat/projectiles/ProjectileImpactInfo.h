#pragma once
#include "battle/combat/hits/SkillImpactInfo.h"

// The hit volume of a projectile.
class ProjectileImpactInfo : public SkillImpactInfo {
public:
    // Pools this volume's projectile and the one above `other`, and shows the hit effect. Nothing calls this yet.
    void DestroyProjectiles(Transform* other);

    FIELDS_OF(ProjectileImpactInfo, SkillImpactInfo)
};
