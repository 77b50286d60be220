#include "lobby/notices/ServerNotice.h"

#include "core/diagnostics/NotBuilt.h"

void ServerNotice::UpdateServerNotice(const TAV::C2S::Protocol::Response_SN_Notice_List&)
{
    return NotBuilt("ServerNotice::UpdateServerNotice");
}
