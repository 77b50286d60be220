#include "battle/combat/SkillImpactInfo.h"

REGISTER(SkillImpactInfo);
