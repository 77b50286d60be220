#include "platform/PlayerWithdraw.h"

#include "core/diagnostics/NotBuilt.h"

void PlayerWithdraw::OpenAccountDeletePopup()
{
    return NotBuilt("PlayerWithdraw::OpenAccountDeletePopup");
}
