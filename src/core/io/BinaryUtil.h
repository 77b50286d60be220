#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Ombrine {
// Bytes as hexadecimal or Base64 text, and MD5 digests: table files and bundles are checked by them.
struct BinaryUtil {
    static std::string HexToByteArray(std::string_view hex); // other characters count as 0, an odd last one is left out
    static std::string ByteArrayToHex(std::string_view bytes); // lower case
    static std::string ToBase64(std::string_view bytes);
    static std::optional<std::string> FromBase64(std::string_view text); // white space is skipped
    static std::string Md5(std::string_view bytes);                      // 16 bytes

    static std::string GetMd5(std::string_view bytes) { return ByteArrayToHex(Md5(bytes)); }

    static std::string GetFileMd5(const std::string& path); // empty when it can't be read
    static int64_t GetFileSize(const std::string& path);    // -1 when there is none

    static bool VerifyMd5Hash(std::string_view bytes, std::string_view hash)
    {
        return HexToByteArray(hash) == Md5(bytes);
    }
};
} // namespace Ombrine
