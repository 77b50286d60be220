#pragma once
#include "battle/combat/skills/Skill.h"

// A volume that hits those whom it touches while it is on.
class SkillImpactInfo : public Component {
public:
    Ref<Skill> m_skill;      // that it belongs to
    bool IsHitDirty = false; // it has hit something since it was switched on
    FIELDS_OF(SkillImpactInfo, Component)
};
