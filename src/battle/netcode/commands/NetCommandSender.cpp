#include "battle/netcode/commands/NetCommandSender.h"

#include "battle/netcode/commands/NetCommandBase.h"
#include "engine/base/Log.h"
#include "engine/system/Clock.h"
#include "net/realtime/CNetworkManager.h"

REGISTER(NetCommandSender);

void NetCommandSender::SendClientBytePackets()
{
    for (ByteBuffer& buffer : m_bufferList) {
        CNetworkManager::Instance()->SendStatePacket(buffer);
        m_pool.Push(std::move(buffer));
    }
    m_bufferList.clear();
}

void NetCommandSender::SendAttackPoint(float elapsedSeconds)
{
    m_attackPointSendTime += elapsedSeconds;
    if (m_attackPointSendTime < m_attackPointSendInterval)
        return;
    m_attackPointSendTime = 0;
    if (m_attackPoint >= 1)
        CNetworkManager::Instance()->SendAttackPoint(std::exchange(m_attackPoint, 0));
}

void NetCommandSender::OnFrame()
{
    SendAttackPoint(Clock::UnscaledDelta());
    SendClientBytePackets();
}

// --- Nothing calls these yet ---

NetCommandSender::ByteBuffer NetCommandSender::ByteArrayPool::Pop()
{
    ByteBuffer buffer;
    if (!m_bytesStack.empty()) {
        buffer = std::move(m_bytesStack.back());
        m_bytesStack.pop_back();
    }
    buffer.reserve(MaxBytesNum);
    buffer.assign(HeaderOffset, '\0');
    return buffer;
}

void NetCommandSender::AddCommand(const NetCommandBase& command)
{
    const std::string bytes = command.ToBytes();
    if (HeaderOffset + bytes.size() > MaxBytesNum)
        return Log::Error("A net command of {} bytes fits into no state packet", bytes.size());
    if (m_bufferList.empty() || m_bufferList.back().size() + bytes.size() > MaxBytesNum)
        m_bufferList.push_back(m_pool.Pop());
    m_bufferList.back() += bytes;
}

void NetCommandSender::Release()
{
    m_bufferList.clear();
    m_pool.Release();
}
