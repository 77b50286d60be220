#include "lobby/events/EventPageController.h"

#include "core/diagnostics/NotBuilt.h"

void EventPageController::Open(Then<>, EventPageType, int32_t)
{
    return NotBuilt("EventPageController::Open");
}
