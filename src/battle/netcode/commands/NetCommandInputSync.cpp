#include "battle/netcode/commands/NetCommandInputSync.h"

#include "battle/netcode/commands/ByteStream.h"
#include "battle/netcode/loop/NetCodeManager.h"
#include "engine/base/Log.h"

// Of all frames with these low twelve bits, returns the one that lies nearest to the expected frame.
static int32_t UnwrapFrame(int32_t wireFrame, int32_t expectedFrame)
{
    constexpr int32_t period = 4096;
    return expectedFrame + ((wireFrame - expectedFrame + period / 2) & (period - 1)) - period / 2;
}

NetCommandInputSync* NetCommandInputSync::instance()
{
    static NetCommandInputSync command;
    return &command;
}

void NetCommandInputSync::Receive(std::string_view block)
{
    NetCommandInputSync* command = instance();
    if (block.size() != command->GetBytesNum())
        return Log::Warning("An input was dropped: it has {} bytes", block.size());
    ByteReader reader(block);
    command->ReadCommand(reader);
    command->Excute();
}

void NetCommandInputSync::Set(bool isLeft, const SyncSimulation::InputData& input, float, int32_t)
{
    m_isLeft = isLeft;
    sendKeyInputDatas = input;
}

std::string NetCommandInputSync::ToBytes() const
{
    ByteWriter writer;
    writer.WriteInputData(sendKeyInputDatas);
    writer.WriteBool(m_isLeft);
    return writer.bytes;
}

void NetCommandInputSync::ReadCommand(ByteReader& reader)
{
    receiveKeyInputDatas = reader.ReadInputData();
    m_isLeft = reader.ReadBool();
}

void NetCommandInputSync::Excute()
{
    SyncSimulation::InputData input = receiveKeyInputDatas;
    NetCodeBase& service = *NetCodeManager::GetService();
    const bool isMySide = service.IsMyPosLeft == m_isLeft;
    const int32_t lastFrame = isMySide ? service.MyInputs().LastFrame() : service.ConfirmFrame;
    input.syncFrame = UnwrapFrame(input.syncFrame, lastFrame + 1);
    if (isMySide)
        service.ReceiveLeftInputData({&input, 1});
    else
        service.ReceiveInputData({&input, 1});
}
