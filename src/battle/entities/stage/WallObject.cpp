#include "battle/entities/stage/WallObject.h"

REGISTER(WallObject);
