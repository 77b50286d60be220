#include "battle/netcode/replay/NetCodeModel.h"

#include "core/diagnostics/NotBuilt.h"

void NetCodeModel::Release()
{
    return NotBuilt("NetCodeModel::Release");
}
