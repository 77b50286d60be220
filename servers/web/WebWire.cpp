#include "servers/web/WebWire.h"

#include <memory>
#include <sstream>

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <zlib.h>

namespace servers {
namespace {
constexpr size_t AesBlock = 16;
constexpr size_t LargestRequest = 1 << 20; // bytes

const unsigned char* BytesOf(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

unsigned char* BufferOf(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}
} // namespace

WebCipher::WebCipher(std::string_view secret, std::string_view gameToken)
{
    HMAC(EVP_sha256(), secret.data(), static_cast<int>(secret.size()), BytesOf(gameToken), gameToken.size(),
         m_digest.data(), nullptr);
}

std::optional<std::string> WebCipher::Run(Direction direction, std::string_view bytes) const
{
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string result(bytes.size() + AesBlock, '\0');
    int length = 0;
    int rest = 0;
    EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, m_digest.data(), m_digest.data() + AesBlock,
                      direction == Direction::Encrypt);
    EVP_CipherUpdate(cipher.get(), BufferOf(result), &length, BytesOf(bytes), static_cast<int>(bytes.size()));
    if (!EVP_CipherFinal_ex(cipher.get(), BufferOf(result) + length, &rest))
        return {};
    result.resize(length + rest);
    return result;
}

std::string WebCipher::Encrypt(std::string_view bytes) const
{
    const std::string encrypted = Run(Direction::Encrypt, bytes).value();
    std::string base64(encrypted.size() * 2, '\0');
    base64.resize(EVP_EncodeBlock(BufferOf(base64), BytesOf(encrypted), static_cast<int>(encrypted.size())));
    return base64;
}

std::optional<std::string> WebCipher::Decrypt(std::string_view base64) const
{
    std::string encrypted(base64.size(), '\0');
    const int length = EVP_DecodeBlock(BufferOf(encrypted), BytesOf(base64), static_cast<int>(base64.size()));
    if (length <= 0)
        return {};

    // The decoder counts the padding of the Base64 as bytes.
    encrypted.resize(length - length % AesBlock);
    return Run(Direction::Decrypt, encrypted);
}

std::optional<std::string> Gunzip(std::string_view bytes)
{
    constexpr int GzipOnly = MAX_WBITS + 16;
    std::string unpacked(LargestRequest, '\0');
    z_stream stream{};
    stream.next_in = const_cast<unsigned char*>(BytesOf(bytes));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = BufferOf(unpacked);
    stream.avail_out = static_cast<uInt>(unpacked.size());
    const bool isWhole = inflateInit2(&stream, GzipOnly) == Z_OK && inflate(&stream, Z_FINISH) == Z_STREAM_END;
    unpacked.resize(stream.total_out);
    inflateEnd(&stream);
    return isWhole ? std::optional(std::move(unpacked)) : std::nullopt;
}

bool IsChecksumOf(const std::string& header, std::string_view body)
{
    size_t length = 0;
    uLong crc = 0;
    std::istringstream numbers(header);
    return numbers >> length >> crc && length == body.size() && crc == crc32_z(0, BytesOf(body), body.size());
}
} // namespace servers
