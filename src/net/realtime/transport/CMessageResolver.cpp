#include "net/realtime/transport/CMessageResolver.h"

namespace VoriRid {
// Moves bytes into `part` until it has `size` of them. Returns false when they run out first.
static bool Gather(std::string& part, size_t size, std::string_view& bytes)
{
    const std::string_view taken = bytes.substr(0, size - part.size());
    part += taken;
    bytes.remove_prefix(taken.size());
    return part.size() == size;
}

bool CMessageResolver::on_receive(std::string_view bytes, const OnBody& onBody)
{
    while (Gather(m_header, Defines::PACKET_HEADER_SIZE, bytes)) {
        const auto length = static_cast<int16_t>(uint8_t(m_header[0]) | uint8_t(m_header[1]) << 8);
        if (length < 0)
            return false;
        if (!Gather(m_body, length, bytes))
            break;
        if (!onBody(m_body))
            return false;
        m_header.clear();
        m_body.clear();
    }
    return true;
}

bool CMessageResolver::SendMakePacket(std::string& stream, std::string_view body)
{
    if (body.size() > Defines::PACKET_SIZE - Defines::PACKET_HEADER_SIZE)
        return false;
    stream += {char(body.size()), char(body.size() >> 8), 0, 0};
    stream += body;
    return true;
}
} // namespace VoriRid
