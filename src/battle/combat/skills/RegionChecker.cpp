#include "battle/combat/skills/RegionChecker.h"

REGISTER(RegionChecker);
