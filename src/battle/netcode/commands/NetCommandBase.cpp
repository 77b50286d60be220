#include "battle/netcode/commands/NetCommandBase.h"

#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/commands/NetCommandInputSync.h"
#include "battle/netcode/commands/NetCommandMissing.h"
#include "core/ids/netcode.h"
#include "engine/base/Log.h"

static NetCommandBase* CommandOfType(NetCommandType type)
{
    switch (type) {
    case NetCommandType::CommandList: return NetCommandList::Instance();
    case NetCommandType::InputKeySync: return NetCommandInputSync::instance();
    case NetCommandType::MissingRequest: return TCPCommand::Missing::NetCommandMissingRequest::Instance();
    case NetCommandType::MissingResponse: return TCPCommand::Missing::NetCommandMissingResponse::Instance();
    default: return nullptr;
    }
}

NetCommandBase* NetCommandBase::ToCommand(std::string_view bytes, std::string_view senderAccountID)
{
    try {
        ByteReader reader(bytes);
        if (NetCommandBase* command = GetCommand(reader, senderAccountID))
            return command;
        Log::Warning("A net command was dropped: its type is unknown");
    } catch (const MalformedBytes& error) {
        Log::Warning("A net command was dropped: {}", error.what());
    }
    return nullptr;
}

NetCommandBase* NetCommandBase::GetCommand(ByteReader& reader, std::string_view senderAccountID)
{
    const auto type = NetCommandType(reader.ReadInt32());
    return ReadAs(type, reader, senderAccountID);
}

NetCommandBase* NetCommandBase::ReadAs(NetCommandType type, ByteReader& reader, std::string_view senderAccountID)
{
    NetCommandBase* command = CommandOfType(type);
    if (command) {
        command->m_senderAccountID = senderAccountID;
        command->ReadCommand(reader);
    }
    return command;
}

void NetCommandBase::ReadCommand(ByteReader& reader)
{
    m_targetEntityID = reader.ReadInt64();
}

void NetCommandBase::BaseToBytes(ByteWriter& writer) const
{
    writer.bytes.reserve(GetBytesNum());
    writer.WriteInt32(static_cast<int32_t>(Type));
    writer.WriteInt64(m_targetEntityID);
}

std::string NetCommandBase::DefaultToBytes() const
{
    ByteWriter writer;
    BaseToBytes(writer);
    return writer.bytes;
}

NetCommandList* NetCommandList::Instance()
{
    static NetCommandList list;
    return &list;
}

// A list inside a list just continues it, so a payload of zeros doesn't nest.
void NetCommandList::ReadCommand(ByteReader& reader)
{
    while (!reader.IsAtEnd()) {
        const auto type = NetCommandType(reader.ReadInt32());
        if (type != NetCommandType::CommandList)
            ReadAs(type, reader, m_senderAccountID);
    }
}
