#include "core/io/AesCrypto.h"

#include <cstdint>
#include <memory>

#include <openssl/evp.h>

namespace {
constexpr size_t AesBlockSize = 16;
constexpr size_t LargestAesInput = size_t{1} << 30;

// The numbers are those of the library.
enum class AesDirection { Decrypt = 0, Encrypt = 1 };

const EVP_CIPHER* FindAesCipher(const AesCrypto& crypto)
{
    const bool isCbc = crypto.mode == AesCrypto::Mode::Cbc;
    if (isCbc && crypto.iv.size() != AesBlockSize)
        return nullptr;
    switch (crypto.key.size()) {
    case 16: return isCbc ? EVP_aes_128_cbc() : EVP_aes_128_ecb();
    case 24: return isCbc ? EVP_aes_192_cbc() : EVP_aes_192_ecb();
    case 32: return isCbc ? EVP_aes_256_cbc() : EVP_aes_256_ecb();
    default: return nullptr;
    }
}

std::optional<std::string> RunAes(const AesCrypto& crypto, std::string_view bytes, AesDirection direction)
{
    const EVP_CIPHER* cipher = FindAesCipher(crypto);
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    if (!cipher || !context || bytes.size() > LargestAesInput)
        return {};

    const auto in = [](std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); };
    std::string result(bytes.size() + AesBlockSize, '\0');
    auto* out = reinterpret_cast<uint8_t*>(result.data());
    int32_t length = 0;
    int32_t lastLength = 0;
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, in(crypto.key), in(crypto.iv),
                           static_cast<int>(direction)) ||
        !EVP_CipherUpdate(context.get(), out, &length, in(bytes), static_cast<int32_t>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + length, &lastLength))
        return {};
    result.resize(length + lastLength);
    return result;
}
} // namespace

std::optional<std::string> AesCrypto::Encrypt(std::string_view bytes) const
{
    return RunAes(*this, bytes, AesDirection::Encrypt);
}

std::optional<std::string> AesCrypto::Decrypt(std::string_view bytes) const
{
    return RunAes(*this, bytes, AesDirection::Decrypt);
}
