#include "battle/netcode/commands/NetCommandInputSync.h"

#include "core/diagnostics/NotBuilt.h"

NetCommandInputSync* NetCommandInputSync::instance()
{
    static NetCommandInputSync command;
    return &command;
}

void NetCommandInputSync::Set(bool, const SyncSimulation::InputData&, float, int32_t)
{
    return NotBuilt("NetCommandInputSync::Set");
}

std::string NetCommandInputSync::ToBytes() const
{
    return NotBuilt("NetCommandInputSync::ToBytes", std::string());
}

void NetCommandInputSync::ReadCommand(std::string_view)
{
    return NotBuilt("NetCommandInputSync::ReadCommand");
}

void NetCommandInputSync::Excute()
{
    return NotBuilt("NetCommandInputSync::Excute");
}
