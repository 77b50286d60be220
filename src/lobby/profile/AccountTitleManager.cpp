#include "lobby/profile/AccountTitleManager.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(AccountTitleManager);

bool AccountTitleManager::IsFirstAcquireAccountTitle(int32_t) const
{
    return NotBuilt("AccountTitleManager::IsFirstAcquireAccountTitle", true);
}

bool AccountTitleManager::IsFirstAcquireAccountTitleFrame(int32_t) const
{
    return NotBuilt("AccountTitleManager::IsFirstAcquireAccountTitleFrame", true);
}

Color AccountTitleManager::GetColor(int32_t) const
{
    return NotBuilt("AccountTitleManager::GetColor", Color());
}
