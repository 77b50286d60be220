#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace servers {
// The cipher of one game token: AES-128-CBC, written as Base64. Like the rest of this file it shares no code with the
// client, so that a mistake there can't cancel itself out.
class WebCipher {
public:
    WebCipher(std::string_view secret, std::string_view gameToken);

    std::string Encrypt(std::string_view bytes) const;

    // Returns nothing for a text that is no Base64, or whose padding is wrong.
    std::optional<std::string> Decrypt(std::string_view base64) const;

private:
    enum class Direction { Decrypt, Encrypt };

    std::optional<std::string> Run(Direction direction, std::string_view bytes) const;

    // The key, followed by the IV.
    std::array<unsigned char, 32> m_digest{};
};

// Returns nothing for a damaged stream, and for one that unpacks to more than a request can be.
std::optional<std::string> Gunzip(std::string_view bytes);

// Tells whether the "crc" header gives the body's length and CRC-32.
bool IsChecksumOf(const std::string& header, std::string_view body);
} // namespace servers
