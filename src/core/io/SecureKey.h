#pragma once
#include "core/io/AesCrypto.h"

#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

// Encrypts and decrypts with AES, in CBC mode with PKCS7 padding. The key and the initialisation vector (IV) are
// hexadecimal text. A key has 32, 48 or 64 digits, and an IV has 32.
struct SecureKey {
    std::string encryptionKey;
    std::string iv;

    // Decrypts raw bytes, not Base64. Returns nullopt when the key or IV is invalid, or the padding is wrong.
    std::optional<std::string> DecryptAES(std::string_view bytes) const;

    // Returns the ciphertext as Base64. An empty input stays empty. Throws std::invalid_argument for an invalid key or
    // IV.
    static std::string Encrypt(std::string_view bytes, std::string_view key, std::string_view iv);

    // Decrypts Base64 text. Returns false, and copies the input to `decrypted`, when the text is not Base64, the key or
    // IV is invalid, or the padding is wrong. A wrong key usually fails this way, but may yield garbage instead.
    static bool Decrypt(std::string_view text, std::string_view key, std::string_view iv, std::string& decrypted);

    // Encrypts with the `secretKey` and `aesInitialVector` of the session's cipher. Returns the input unencrypted when
    // `cipher` is null.
    template <class Cipher>
    static std::string Encrypt(std::string_view bytes, const Cipher* cipher)
    {
        return cipher ? Encrypt(bytes, cipher->secretKey, cipher->aesInitialVector) : std::string(bytes);
    }

    // Decrypts with the session's cipher, and returns nullopt on failure. Returns the input unchanged when `cipher` is
    // null.
    template <class Cipher>
    static std::optional<std::string> Decrypt(std::string_view text, const Cipher* cipher)
    {
        std::string decrypted(text);
        if (cipher && !Decrypt(text, cipher->secretKey, cipher->aesInitialVector, decrypted))
            return {};
        return decrypted;
    }

    // Returns the bytes of the text as lower-case hexadecimal digits.
    static std::string GetKeyHexString(std::string_view text);

    // Returns the digest as upper-case hexadecimal text.
    static std::string CalculateMD5(std::string_view text);

    // Reads a server notice, which is the Base64 of a JSON object with one text per language. Returns an empty string
    // when the notice lacks the language, and nullopt when the notice is malformed.
    static std::optional<std::string> GetMessage(std::string_view text, std::string_view languageName);

    // Decrypts all that is left of `input`. Answers false, and writes nothing, when that can't be decrypted.
    bool DecryptAES(std::istream& input, std::ostream& output) const;

    AesCrypto CreateCrypto() const { return CreateCrypto(encryptionKey, iv); }

    static AesCrypto CreateCrypto(std::string_view key, std::string_view iv);

    // Nothing calls these yet.

    static AesCrypto CreateCryptoECB(std::string_view key);

    // These are Encrypt and Decrypt in ECB mode, which has no IV.
    static std::string EncryptECB(std::string_view bytes, std::string_view key);
    static bool DecryptECB(std::string_view text, std::string_view key, std::string& decrypted);

    // Like EncryptECB, but escaped so that it can stand in an address. DecryptECB reads both forms.
    static std::string EncryptTextECB(std::string_view text, std::string_view key);

    // The MD5 digest in lower-case hexadecimal digits.
    static std::string GetMd5Hash(std::string_view bytes);
};
