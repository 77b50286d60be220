#include "core/io/BinaryUtil.h"

#include "engine/base/Files.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <memory>
#include <stdexcept>

#include <openssl/evp.h>

namespace Ombrine {
namespace {
uint8_t ValueOf(char digit)
{
    if (digit >= '0' && digit <= '9')
        return static_cast<uint8_t>(digit - '0');
    const char lower = digit | 32;
    return lower >= 'a' && lower <= 'f' ? static_cast<uint8_t>(lower - 'a' + 10) : 0;
}

const uint8_t* Bytes(const char* text)
{
    return reinterpret_cast<const uint8_t*>(text);
}

struct Md5Digest {
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context{EVP_MD_CTX_new(), EVP_MD_CTX_free};

    Md5Digest() { Check(context && EVP_DigestInit_ex(context.get(), EVP_md5(), nullptr)); }

    void Add(std::string_view bytes) { Check(EVP_DigestUpdate(context.get(), bytes.data(), bytes.size())); }

    std::string End()
    {
        std::string digest(16, '\0');
        Check(EVP_DigestFinal_ex(context.get(), reinterpret_cast<uint8_t*>(digest.data()), nullptr));
        return digest;
    }

    static void Check(bool isDone)
    {
        if (!isDone)
            throw std::runtime_error("MD5 is not available");
    }
};
} // namespace

std::string BinaryUtil::HexToByteArray(std::string_view hex)
{
    std::string bytes(hex.size() / 2, '\0');
    for (size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<char>(ValueOf(hex[i * 2]) << 4 | ValueOf(hex[i * 2 + 1]));
    return bytes;
}

std::string BinaryUtil::ByteArrayToHex(std::string_view bytes)
{
    constexpr std::string_view digits = "0123456789abcdef";
    std::string hex;
    hex.reserve(bytes.size() * 2);
    for (char byte : bytes) {
        hex += digits[static_cast<uint8_t>(byte) >> 4];
        hex += digits[byte & 15];
    }
    return hex;
}

std::string BinaryUtil::ToBase64(std::string_view bytes)
{
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // the library ends it with a 0
    const int32_t length = EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), Bytes(bytes.data()),
                                           static_cast<int32_t>(bytes.size()));
    text.resize(length);
    return text;
}

std::optional<std::string> BinaryUtil::FromBase64(std::string_view text)
{
    std::string dense(text);
    std::erase_if(dense, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const size_t padding = dense.ends_with("==") ? 2 : dense.ends_with('=');
    if (dense.size() % 4 != 0 || dense.find('=') < dense.size() - padding)
        return {};
    std::string bytes(dense.size() / 4 * 3, '\0');
    const int32_t length = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()), Bytes(dense.data()),
                                           static_cast<int32_t>(dense.size()));
    if (length < 0 || static_cast<size_t>(length) != bytes.size())
        return {}; // it skips dashes at the end
    bytes.erase(bytes.size() - padding);
    return bytes;
}

std::string BinaryUtil::Md5(std::string_view bytes)
{
    Md5Digest digest;
    digest.Add(bytes);
    return digest.End();
}

// Piece by piece: bundles are large.
std::string BinaryUtil::GetFileMd5(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    Md5Digest digest;
    std::array<char, 65536> piece;
    while (file.read(piece.data(), piece.size()) || file.gcount() > 0)
        digest.Add({piece.data(), static_cast<size_t>(file.gcount())});
    return file.eof() ? ByteArrayToHex(digest.End()) : "";
}

// --- Nothing calls these yet ---

int64_t BinaryUtil::GetFileSize(const std::string& path)
{
    return Files::Size(path);
}
} // namespace Ombrine
