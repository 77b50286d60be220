#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// AES in CBC mode with PKCS7 padding. Key and start value are hexadecimal text, two digits per byte; the key's length
// decides between 128, 192 and 256 bits. Encrypted texts travel as Base64.
struct SecureKey {
    std::string encryptionKey;
    std::string iv;

    std::optional<std::string> DecryptAES(std::string_view bytes) const; // raw bytes, no Base64

    // An empty input stays empty. Throws for an unusable key.
    static std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);
    // False, with the input itself in `decrypted`, for what is no Base64 or wasn't encrypted with this key.
    static bool Decrypt(std::string_view text, std::string_view key, std::string_view iv, std::string& decrypted);

    // With the session's cipher, which names its key `secretKey` and its start value `aesInitialVector`; without one
    // the input stays as it is.
    template <class Cipher>
    static std::string Encrypt(std::string_view bytes, const Cipher* cipher)
    {
        return cipher ? Encrypt(bytes, cipher->secretKey, cipher->aesInitialVector) : std::string(bytes);
    }

    template <class Cipher>
    static std::optional<std::string> Decrypt(std::string_view text, const Cipher* cipher)
    {
        std::string decrypted(text);
        if (cipher && !Decrypt(text, cipher->secretKey, cipher->aesInitialVector, decrypted))
            return {};
        return decrypted;
    }

    static std::string GetKeyHexString(std::string_view text); // of its bytes, lower case
    static std::string CalculateMD5(std::string_view text);    // upper case
    // A notice: Base64 of a JSON object with one text per language. Empty when it lacks the language, none when
    // unreadable.
    static std::optional<std::string> GetMessage(std::string_view text, std::string_view languageName);
};

// A sign-in token for one visit.
struct PlayToken {
    std::string playToken;

    PlayToken() = default;

    explicit PlayToken(std::string text) : playToken(std::move(text)) {}

    explicit PlayToken(int64_t number) : playToken(std::to_string(number)) {}

    explicit operator int64_t() const; // 0 when it is no number
};
