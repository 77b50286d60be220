#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

struct SecureKey;

// The body of a web request as it travels: compressed with gzip when it is long, then encrypted and written as Base64.
struct WebBody {
    // A reply that unpacks to more bytes than this is refused.
    static constexpr size_t MaxUnpackedSize = 64 << 20;

    std::string data;

    // Whether the request must carry the compression header.
    bool isCompressed = false;

    // Compresses from GameDefine::WEB_CompressionSize bytes on. Without a cipher nothing is encrypted. Throws
    // std::invalid_argument when the cipher's key or IV is invalid.
    static WebBody FromJson(std::string_view text, const SecureKey* cipher);

    // The value of the "crc" header: the length and the CRC-32 of the data, with a space around each.
    std::string Checksum() const;

    // Unpacks a gzip stream. Returns nullopt when the stream is damaged, cut short or longer than `limit` unpacked.
    static std::optional<std::string> DeCompressBytes(std::string_view bytes, size_t limit = MaxUnpackedSize);
};
