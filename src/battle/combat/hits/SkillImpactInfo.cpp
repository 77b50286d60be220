#include "battle/combat/hits/SkillImpactInfo.h"

REGISTER(SkillImpactInfo);
