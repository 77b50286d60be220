#pragma once
#include "core/ids.h"

#include <optional>
#include <string>

namespace TCPCommand::Missing {
using MissingPacketType = ids::TCPCommand_Missing_MissingPacketType;
using StateSequence = ids::TCPCommand_Missing_StateSequence;

// The net command with which a reconnected client asks the other one where it stands in a step of the match, or the
// answer to that. It travels in LOSS_PACKET.
struct MissingCommand {
    // Returns nothing for another command or a truncated one. Bytes after the last field are ignored.
    static std::optional<MissingCommand> ReadCommand(std::string_view bytes);

    std::string ToBytes() const;

    MissingPacketType MissingType{};

    // Only an answer has a sequence.
    std::optional<StateSequence> Sequence;

    std::string SenderAccountID;
};
} // namespace TCPCommand::Missing
