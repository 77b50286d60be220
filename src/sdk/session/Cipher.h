#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <string>

namespace VelquorS {
using CipherType = ids::VelquorS_CipherType;

// The transport cipher of the signed-in session. Key and vector are hexadecimal texts, and never go into a log.
// Nothing calls its functions yet.
struct Cipher {
    // The platform does the work, with the cipher data of its own session.
    std::string Encrypt(const std::string& cleartext) const;
    std::string Decrypt(const std::string& encrypted) const;

    std::string ToString() const;

    CipherType cipherType{};
    std::string secretKey;
    std::string aesInitialVector;

    const std::string& SecretKey() const { return secretKey; }

    const std::string& AESInitialVector() const { return aesInitialVector; }
};
} // namespace VelquorS
