#pragma once
#include <cstddef>
#include <functional>
#include <string>
#include <string_view>

namespace VoriRid {
struct Defines {
    static constexpr size_t PACKET_BODY_LENGTH_HEADER_SIZE = 2;
    static constexpr size_t PACKET_CHECK_SUM_HEADER_SIZE = 2;
    static constexpr size_t PACKET_HEADER_SIZE = PACKET_BODY_LENGTH_HEADER_SIZE + PACKET_CHECK_SUM_HEADER_SIZE;
    static constexpr size_t PACKET_SIZE = 32768;
};

// Cuts a stream of bytes into frames. A frame is a signed 16-bit length (little-endian), two unused bytes and the body.
class CMessageResolver {
public:
    // May change the body. Returns false to reject it.
    using OnBody = std::function<bool(std::string& body)>;

    // Calls `onBody` for each frame that these bytes complete. Returns false for a negative length or a rejected body;
    // the stream is of no use after that.
    bool on_receive(std::string_view bytes, const OnBody& onBody);

    // Appends the frame of `body` to `stream`. Returns false, and appends nothing, when the body is too long.
    static bool SendMakePacket(std::string& stream, std::string_view body);

private:
    std::string m_header;
    std::string m_body;
};
} // namespace VoriRid
