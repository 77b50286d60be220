#include "net/web/RenewCalls.h"

#include "core/diagnostics/NotBuilt.h"

void RenewCalls::InternalLobbyRenew()
{
    return NotBuilt("RenewCalls::InternalLobbyRenew");
}

bool RenewCalls::IsLobbyRenewPending()
{
    return NotBuilt("RenewCalls::IsLobbyRenewPending", false);
}

void RenewCalls::CancelLobbyRenewInterval()
{
    return NotBuilt("RenewCalls::CancelLobbyRenewInterval");
}
