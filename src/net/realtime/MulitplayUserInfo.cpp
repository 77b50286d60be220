#include "net/realtime/MulitplayUserInfo.h"

#include "core/diagnostics/NotBuilt.h"

void TCPData::MulitplayUserInfo::SetLatecny(int32_t, int64_t)
{
    return NotBuilt("MulitplayUserInfo::SetLatecny");
}
