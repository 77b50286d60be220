#include "core/diagnostics/DevelopmentComponents.h"

REGISTER(InfoBoxSample);
REGISTER(UnitTest);
