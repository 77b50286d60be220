#pragma once
#include "battle/netcode/commands/NetCommandBase.h"
#include "battle/netcode/loop/InputData.h"
#include "core/ids/netcode.h"

// The command that carries one frame's input between the clients.
class NetCommandInputSync : public NetCommandBase {
public:
    static NetCommandInputSync* instance();

    // Reads and executes the payload of an INPUT_KEY_SYNC message. A block of another size is dropped with a warning.
    static void Receive(std::string_view block);

    // Only the side and the input are sent.
    void Set(bool isLeft, const SyncSimulation::InputData& input, float localTime, int32_t confirmedFrame);

    // The packed input and a byte that tells the side, without a header.
    std::string ToBytes() const override;

    void ReadCommand(ByteReader& reader) override;

    // Receive takes no other size.
    size_t GetBytesNum() const override { return 4; }

    // Hands the received input to the netcode.
    void Excute() override;

    SyncSimulation::InputData sendKeyInputDatas;

    // The frame is the one on the wire, modulo 4096.
    SyncSimulation::InputData receiveKeyInputDatas;

    // The input is that of the left side's fighter.
    bool m_isLeft = false;

private:
    NetCommandInputSync() : NetCommandBase(NetCommandType::InputKeySync) {}
};
