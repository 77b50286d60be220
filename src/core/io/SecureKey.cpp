#include "core/io/SecureKey.h"

#include "core/io/BinaryUtil.h"
#include "engine/base/Fields.h"

#include <algorithm>
#include <istream>
#include <iterator>
#include <ostream>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

using Ombrine::BinaryUtil;

static std::string EncryptToBase64(const AesCrypto& crypto, std::string_view bytes)
{
    if (bytes.empty())
        return {};
    const std::optional<std::string> encrypted = crypto.Encrypt(bytes);
    if (!encrypted)
        throw std::invalid_argument("a key must have 32, 48 or 64 hexadecimal digits, its IV 32");
    return BinaryUtil::ToBase64(*encrypted);
}

static std::optional<std::string> DecryptFromBase64(const AesCrypto& crypto, std::string_view text)
{
    const std::optional<std::string> bytes = BinaryUtil::FromBase64(text);
    return bytes && !text.empty() ? crypto.Decrypt(*bytes) : bytes;
}

AesCrypto SecureKey::CreateCrypto(std::string_view key, std::string_view iv)
{
    return {AesCrypto::Mode::Cbc, BinaryUtil::HexToByteArray(key), BinaryUtil::HexToByteArray(iv)};
}

std::optional<std::string> SecureKey::DecryptAES(std::string_view bytes) const
{
    return CreateCrypto().Decrypt(bytes);
}

bool SecureKey::DecryptAES(std::istream& input, std::ostream& output) const
{
    const std::optional<std::string> plain = DecryptAES(std::string(std::istreambuf_iterator<char>(input), {}));
    return plain && output << *plain;
}

std::string SecureKey::Encrypt(std::string_view bytes, std::string_view key, std::string_view iv)
{
    return EncryptToBase64(CreateCrypto(key, iv), bytes);
}

bool SecureKey::Decrypt(std::string_view text, std::string_view key, std::string_view iv, std::string& decrypted)
{
    std::optional<std::string> plain = DecryptFromBase64(CreateCrypto(key, iv), text);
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

// --- Nothing calls these yet ---

// Replaces the three characters of Base64 that can't stand in an address by their percent form.
static std::string EscapeBase64(std::string_view text)
{
    std::string escaped;
    for (char c : text) {
        if (c == '+' || c == '/' || c == '=')
            escaped += fmt::format("%{:02X}", static_cast<uint8_t>(c));
        else
            escaped += c;
    }
    return escaped;
}

static std::string UnescapeBase64(std::string_view text)
{
    std::string plain;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] == '%' && at + 2 < text.size()) {
            plain += BinaryUtil::HexToByteArray(text.substr(at + 1, 2));
            at += 2;
        } else {
            plain += text[at];
        }
    }
    return plain;
}

AesCrypto SecureKey::CreateCryptoECB(std::string_view key)
{
    return {AesCrypto::Mode::Ecb, BinaryUtil::HexToByteArray(key), {}};
}

std::string SecureKey::EncryptECB(std::string_view bytes, std::string_view key)
{
    return EncryptToBase64(CreateCryptoECB(key), bytes);
}

std::string SecureKey::EncryptTextECB(std::string_view text, std::string_view key)
{
    return EscapeBase64(EncryptECB(text, key));
}

bool SecureKey::DecryptECB(std::string_view text, std::string_view key, std::string& decrypted)
{
    std::optional<std::string> plain = DecryptFromBase64(CreateCryptoECB(key), UnescapeBase64(text));
    decrypted = plain ? *std::move(plain) : std::string(text);
    return plain.has_value();
}

std::string SecureKey::GetMd5Hash(std::string_view bytes)
{
    return BinaryUtil::GetMd5(bytes);
}
