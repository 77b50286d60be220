#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Ombrine {
// Encodes bytes as hexadecimal or Base64 text, and computes the MD5 digests that verify table files and bundles. Raw
// bytes are held in strings.
struct BinaryUtil {
    // Never fails: a character that is not a hexadecimal digit counts as 0, and an unpaired last digit is ignored.
    static std::string HexToByteArray(std::string_view hex);

    // Writes two lower-case digits for each byte.
    static std::string ByteArrayToHex(std::string_view bytes);

    static std::string ToBase64(std::string_view bytes);

    // Skips white space. Returns nullopt when the text is not valid, padded Base64.
    static std::optional<std::string> FromBase64(std::string_view text);

    // Returns the digest as 16 raw bytes.
    static std::string Md5(std::string_view bytes);

    // Returns the digest as lower-case hexadecimal text.
    static std::string GetMd5(std::string_view bytes) { return ByteArrayToHex(Md5(bytes)); }

    // Returns the file's digest as lower-case hexadecimal text, or an empty string when the file can't be read.
    static std::string GetFileMd5(const std::string& path);

    // Returns the size in bytes, or -1 when the file doesn't exist. Nothing calls this yet.
    static int64_t GetFileSize(const std::string& path);

    // Tells whether the bytes have the digest `hash`, which is hexadecimal text in either case.
    static bool VerifyMd5Hash(std::string_view bytes, std::string_view hash)
    {
        return HexToByteArray(hash) == Md5(bytes);
    }
};
} // namespace Ombrine
