#include "net/realtime/servers/MissingCommand.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

namespace TCPCommand::Missing {
std::optional<MissingCommand> MissingCommand::ReadCommand(std::string_view bytes)
{
    google::protobuf::io::CodedInputStream in(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    uint32_t type = 0;
    uint64_t targetEntity = 0;
    uint32_t missingType = 0;
    if (!in.ReadLittleEndian32(&type) || !in.ReadLittleEndian64(&targetEntity) || !in.ReadLittleEndian32(&missingType))
        return std::nullopt;

    MissingCommand command;
    command.MissingType = static_cast<MissingPacketType>(missingType);
    uint32_t sequence = 0;
    if (NetCommandType(type) == NetCommandType::MissingResponse && in.ReadLittleEndian32(&sequence))
        command.Sequence = static_cast<StateSequence>(sequence);
    else if (NetCommandType(type) != NetCommandType::MissingRequest)
        return std::nullopt;

    uint32_t length = 0;
    if (!in.ReadVarint32(&length) || length > bytes.size() || !in.ReadString(&command.SenderAccountID, length))
        return std::nullopt;
    return command;
}

std::string MissingCommand::ToBytes() const
{
    std::string bytes;
    {
        google::protobuf::io::StringOutputStream stream(&bytes);
        google::protobuf::io::CodedOutputStream out(&stream);
        out.WriteLittleEndian32(uint32_t(Sequence ? NetCommandType::MissingResponse : NetCommandType::MissingRequest));
        out.WriteLittleEndian64(0); // the target entity
        out.WriteLittleEndian32(uint32_t(MissingType));
        if (Sequence)
            out.WriteLittleEndian32(uint32_t(*Sequence));
        out.WriteVarint32(SenderAccountID.size());
        out.WriteString(SenderAccountID);
    }
    return bytes;
}
} // namespace TCPCommand::Missing
