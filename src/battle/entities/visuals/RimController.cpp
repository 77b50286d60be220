#include "battle/entities/visuals/RimController.h"

REGISTER(RimController);
