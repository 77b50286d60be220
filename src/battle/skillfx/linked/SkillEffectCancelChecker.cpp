#include "battle/skillfx/linked/SkillEffectCancelChecker.h"

REGISTER(SkillEffectCancelChecker);
