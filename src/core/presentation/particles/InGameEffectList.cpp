#include "core/presentation/particles/InGameEffectList.h"

REGISTER(InGameEffectList);
