#include "core/presentation/ShadowDirection.h"

REGISTER(ShadowDirection);
REGISTER(ShadowParams);
