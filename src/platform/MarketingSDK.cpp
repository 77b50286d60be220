#include "platform/MarketingSDK.h"

#include "core/diagnostics/NotBuilt.h"

void MarketingSDK::SendAppEvent(Event)
{
    return NotBuilt("MarketingSDK::SendAppEvent");
}
