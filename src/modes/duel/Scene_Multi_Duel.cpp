#include "modes/duel/Scene_Multi_Duel.h"

#include "core/diagnostics/NotBuilt.h"

void Scene_Multi_Duel::LocalLateUpdate()
{
    return NotBuilt("Scene_Multi_Duel::LocalLateUpdate");
}
