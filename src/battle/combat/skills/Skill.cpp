#include "battle/combat/skills/Skill.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(Skill);

Skill* Skill::RootSkill()
{
    return NotBuilt("Skill::RootSkill", this);
}

bool Skill::ExistImpactOrProjectile() const
{
    return NotBuilt("Skill::ExistImpactOrProjectile", true);
}
