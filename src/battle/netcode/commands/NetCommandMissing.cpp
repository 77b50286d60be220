#include "battle/netcode/commands/NetCommandMissing.h"

#include "battle/netcode/commands/ByteStream.h"

namespace TCPCommand::Missing {
NetCommandMissingRequest* NetCommandMissingRequest::Instance()
{
    static NetCommandMissingRequest command;
    return &command;
}

void NetCommandMissingRequest::SetData(MissingPacketType missingType, std::string senderAccountID)
{
    m_targetEntityID = 0;
    MissingType = missingType;
    SenderAccountID = std::move(senderAccountID);
}

std::string NetCommandMissingRequest::ToBytes() const
{
    ByteWriter writer;
    BaseToBytes(writer);
    writer.WriteInt32(static_cast<int32_t>(MissingType));
    writer.WriteString(SenderAccountID);
    return writer.bytes;
}

void NetCommandMissingRequest::ReadCommand(ByteReader& reader)
{
    NetCommandBase::ReadCommand(reader);
    MissingType = MissingPacketType(reader.ReadInt32());
    SenderAccountID = reader.ReadString();
}

NetCommandMissingResponse* NetCommandMissingResponse::Instance()
{
    static NetCommandMissingResponse command;
    return &command;
}

void NetCommandMissingResponse::SetData(MissingPacketType missingType, StateSequence sequence,
                                        std::string senderAccountID)
{
    m_targetEntityID = 0;
    MissingType = missingType;
    Sequence = sequence;
    SenderAccountID = std::move(senderAccountID);
}

std::string NetCommandMissingResponse::ToBytes() const
{
    ByteWriter writer;
    BaseToBytes(writer);
    writer.WriteInt32(static_cast<int32_t>(MissingType));
    writer.WriteInt32(static_cast<int32_t>(Sequence));
    writer.WriteString(SenderAccountID);
    return writer.bytes;
}

void NetCommandMissingResponse::ReadCommand(ByteReader& reader)
{
    NetCommandBase::ReadCommand(reader);
    MissingType = MissingPacketType(reader.ReadInt32());
    Sequence = StateSequence(reader.ReadInt32());
    SenderAccountID = reader.ReadString();
}
} // namespace TCPCommand::Missing
