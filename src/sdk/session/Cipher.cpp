#include "sdk/session/Cipher.h"

#include "sdk/bridge/Kit.h"

namespace VelquorS {
static constexpr Kit CipherKit{.name = "Cipher", .word = "cipher"};

// --- Nothing calls these yet ---

std::string Cipher::Encrypt(const std::string& cleartext) const
{
    CipherKit.Trace("Encrypt");
    return CipherKit.Get<std::string>("encrypt", {cleartext, int32_t(cipherType)});
}

std::string Cipher::Decrypt(const std::string& encrypted) const
{
    CipherKit.Trace("Decrypt");
    return CipherKit.Get<std::string>("decrypt", {encrypted, int32_t(cipherType)});
}

std::string Cipher::ToString() const
{
    return fmt::format("[Cipher] CipherType({})", NameOf(cipherType));
}
} // namespace VelquorS
