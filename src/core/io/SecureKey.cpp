#include "core/io/SecureKey.h"

#include "core/io/BinaryUtil.h"
#include "core/text/Global.h"
#include "engine/base/Fields.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

#include <nlohmann/json.hpp>
#include <openssl/evp.h>

using Ombrine::BinaryUtil;

// Encrypts or decrypts; none when the key doesn't fit or the padding is wrong.
static std::optional<std::string> Crypt(std::string_view bytes, std::string_view keyHex, std::string_view ivHex,
                                        bool isEncrypting)
{
    const std::string key = BinaryUtil::HexToByteArray(keyHex), iv = BinaryUtil::HexToByteArray(ivHex);
    const EVP_CIPHER* cipher = key.size() == 16   ? EVP_aes_128_cbc()
                               : key.size() == 24 ? EVP_aes_192_cbc()
                               : key.size() == 32 ? EVP_aes_256_cbc()
                                                  : nullptr;
    constexpr size_t blockSize = 16, limit = size_t{1} << 30;
    if (!cipher || iv.size() != blockSize || bytes.size() > limit)
        return {};

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    const auto data = [](auto& text) { return reinterpret_cast<uint8_t*>(const_cast<char*>(text.data())); };
    std::string result(bytes.size() + blockSize, '\0');
    int32_t length = 0, lastLength = 0;
    if (!context || !EVP_CipherInit_ex(context.get(), cipher, nullptr, data(key), data(iv), isEncrypting) ||
        !EVP_CipherUpdate(context.get(), data(result), &length, data(bytes), static_cast<int32_t>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), data(result) + length, &lastLength))
        return {};
    result.resize(length + lastLength);
    return result;
}

std::optional<std::string> SecureKey::DecryptAES(std::string_view bytes) const
{
    return Crypt(bytes, encryptionKey, iv, false);
}

std::string SecureKey::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv)
{
    if (bytes.empty())
        return {};
    const std::optional<std::string> encrypted = Crypt(bytes, key, iv, true);
    if (!encrypted)
        throw std::invalid_argument("a key must have 32, 48 or 64 hexadecimal digits, its start value 32");
    return BinaryUtil::ToBase64(*encrypted);
}

bool SecureKey::Decrypt(std::string_view text, std::string_view key, std::string_view iv, std::string& decrypted)
{
    std::optional<std::string> plain = BinaryUtil::FromBase64(text);
    if (plain && !text.empty())
        plain = Crypt(*plain, key, iv, false);
    decrypted = plain ? *std::move(plain) : std::string(text);
    return plain.has_value();
}

std::string SecureKey::GetKeyHexString(std::string_view text)
{
    return BinaryUtil::ByteArrayToHex(text);
}

std::string SecureKey::CalculateMD5(std::string_view text)
{
    std::string hash = BinaryUtil::GetMd5(text);
    for (char& digit : hash)
        if (digit >= 'a')
            digit -= 32;
    return hash;
}

std::optional<std::string> SecureKey::GetMessage(std::string_view text, std::string_view languageName)
{
    const std::optional<std::string> json = BinaryUtil::FromBase64(text);
    if (!json)
        return {};
    engine::Json texts;
    try {
        texts = engine::ParseJson(*json);
    } catch (const std::runtime_error&) {
        return {};
    }
    if (!texts.is_object())
        return {};
    const auto message = texts.find(std::string(languageName));
    return message != texts.end() && message->is_string() ? message->get<std::string>() : "";
}

PlayToken::operator int64_t() const
{
    int64_t number = 0;
    Ombrine::Global::TryParseLong(playToken, number);
    return number;
}
