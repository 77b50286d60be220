#include "net/web/messages/MessageBase.h"

#include "core/diagnostics/NotBuilt.h"

CommonParam CommonParam::Now()
{
    return NotBuilt("CommonParam::Now", CommonParam());
}
