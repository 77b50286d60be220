#include "platform/SNSManager.h"

#include "core/diagnostics/NotBuilt.h"

void SNSManager::OnClickSignIn(Channel)
{
    return NotBuilt("SNSManager::OnClickSignIn");
}
