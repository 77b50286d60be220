#include "net/web/ControllerCalls.h"

#include "core/diagnostics/NotBuilt.h"

void ControllerCalls::SendControllerLevelUpEnd(int64_t, Then<>)
{
    return NotBuilt("ControllerCalls::SendControllerLevelUpEnd");
}
