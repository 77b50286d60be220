#pragma once
#include "core/patterns/ComponentSingleton.h"

class NetCommandBase;

// Packs commands into state packets and sends them with the next frame or fixed step. Attack points are added up and
// sent once a second. Only functions of CNetworkManager that nothing calls yet use it: a duel's inputs go out through
// CNetworkManager::SendInputKey.
class NetCommandSender : public ComponentSingleton<NetCommandSender> {
public:
    // A packet begins with this many zeros, which read as the type of a command list.
    static constexpr size_t HeaderOffset = 4;
    static constexpr size_t MaxBytesNum = 32768 - HeaderOffset;

    // A packet's bytes.
    using ByteBuffer = std::string;

    // Without a connection to the game server the packets are dropped.
    void SendClientBytePackets();

    void SendAttackPoint(float elapsedSeconds);

    void OnFrame() override;

    void OnFixedStep() override { SendClientBytePackets(); }

    // Nothing calls these yet.

    // A command that fits into no packet is refused with an error in the log.
    void AddCommand(const NetCommandBase& command);

    void AddAttackPoint(int64_t points) { m_attackPoint += points; }

    // Drops the waiting packets and frees the spare buffers.
    void Release();

    const std::vector<ByteBuffer>& WaitingPackets() const { return m_bufferList; }

    FIELDS_OF(NetCommandSender, Component)

private:
    // Keeps the buffers of sent packets, with their room, for later ones.
    class ByteArrayPool {
    public:
        // Returns a packet that holds only its header. Only AddCommand needs one, which nothing calls yet.
        ByteBuffer Pop();

        void Push(ByteBuffer buffer) { m_bytesStack.push_back(std::move(buffer)); }

        void Release() { m_bytesStack.clear(); }

    private:
        std::vector<ByteBuffer> m_bytesStack;
    };

    static constexpr float m_attackPointSendInterval = 1; // seconds

    std::vector<ByteBuffer> m_bufferList;
    ByteArrayPool m_pool;
    float m_attackPointSendTime = 0;
    int64_t m_attackPoint = 0;
};
