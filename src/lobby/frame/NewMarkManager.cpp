#include "lobby/frame/NewMarkManager.h"

#include "core/diagnostics/NotBuilt.h"

void NewMarkManager::Register(NewMarkUIType, bool)
{
    return NotBuilt("NewMarkManager::Register");
}
