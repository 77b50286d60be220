#include "core/presentation/materials/ShadowDirection.h"

REGISTER(ShadowDirection);
REGISTER(ShadowParams);
