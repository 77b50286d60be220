#pragma once
// The commands with which a reconnected client asks the other one where it stands in a step of the match. They travel
// in LOSS_PACKET, where the connection's user state machine reads them; executing them does nothing.
#include "battle/netcode/commands/NetCommandBase.h"
#include "core/ids/net.h"
#include "core/ids/netcode.h"

namespace TCPCommand::Missing {
using MissingPacketType = ids::TCPCommand_Missing_MissingPacketType;
using StateSequence = ids::TCPCommand_Missing_StateSequence;

// What question and answer have in common.
struct IMissing {
    // The step that is asked about.
    MissingPacketType MissingType{};

    // The account of the client that built the command.
    std::string SenderAccountID;
};

// The question.
class NetCommandMissingRequest : public NetCommandBase, public IMissing {
public:
    static NetCommandMissingRequest* Instance();

    void SetData(MissingPacketType missingType, std::string senderAccountID);
    std::string ToBytes() const override;
    void ReadCommand(ByteReader& reader) override;

private:
    NetCommandMissingRequest() : NetCommandBase(NetCommandType::MissingRequest) {}
};

// The answer.
class NetCommandMissingResponse : public NetCommandBase, public IMissing {
public:
    static NetCommandMissingResponse* Instance();

    void SetData(MissingPacketType missingType, StateSequence sequence, std::string senderAccountID);
    std::string ToBytes() const override;
    void ReadCommand(ByteReader& reader) override;

    // Where the answering client stands in the step.
    StateSequence Sequence{};

private:
    NetCommandMissingResponse() : NetCommandBase(NetCommandType::MissingResponse) {}
};
} // namespace TCPCommand::Missing
