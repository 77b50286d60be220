#pragma once
#include "core/ids.h"
#include "core/ids/netcode.h"

#include <string>

class ByteReader;
class ByteWriter;

// A small binary record that one client of a duel sends to the others through the game server. Each type has one
// instance, which every read overwrites: use a command before the next one of its type is read.
class NetCommandBase {
public:
    virtual ~NetCommandBase() = default;

    // Returns null, with a warning in the log, for a type that has no reader and for bytes that end too early. Bytes
    // after the last field are ignored.
    static NetCommandBase* ToCommand(std::string_view bytes, std::string_view senderAccountID = {});

    // Reads a type and the command that follows. Returns null for a type without a reader, and throws MalformedBytes.
    static NetCommandBase* GetCommand(ByteReader& reader, std::string_view senderAccountID);

    // Acts on a command that was received.
    virtual void Excute() {}

    virtual std::string ToBytes() const { return DefaultToBytes(); }

    // Reads the fields after the type. Throws MalformedBytes.
    virtual void ReadCommand(ByteReader& reader);

    // The room that writing starts with.
    virtual size_t GetBytesNum() const { return 12; }

    const NetCommandType Type;

    // The account of the message that carried the command.
    std::string m_senderAccountID;

    int64_t m_targetEntityID = 0;

protected:
    explicit NetCommandBase(NetCommandType type) : Type(type) {}

    // Reads the command of a type that has been read already.
    static NetCommandBase* ReadAs(NetCommandType type, ByteReader& reader, std::string_view senderAccountID);

    // These write the header: the type and the target.
    void BaseToBytes(ByteWriter& writer) const;
    std::string DefaultToBytes() const;
};

// Commands back to back, as in a state packet. Reading the list fills their instances; none of them is executed.
class NetCommandList : public NetCommandBase {
public:
    static NetCommandList* Instance();

    std::string ToBytes() const override { return {}; }

    void ReadCommand(ByteReader& reader) override;

private:
    NetCommandList() : NetCommandBase(NetCommandType::CommandList) {}
};
