#pragma once
#include <optional>
#include <string>
#include <string_view>

// AES with PKCS7 padding over raw bytes. The key's length, 16, 24 or 32 bytes, decides the strength.
struct AesCrypto {
    // ECB encrypts equal blocks equally. Use it only where a peer demands it.
    enum class Mode { Cbc, Ecb };

    Mode mode = Mode::Cbc;
    std::string key;

    // Has 16 bytes in CBC mode; ECB mode has none.
    std::string iv;

    // Both give none for an unusable key or IV. Decrypt also gives none when the padding is wrong.
    std::optional<std::string> Encrypt(std::string_view bytes) const;
    std::optional<std::string> Decrypt(std::string_view bytes) const;
};
