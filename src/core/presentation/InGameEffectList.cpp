#include "core/presentation/InGameEffectList.h"

REGISTER(InGameEffectList);
