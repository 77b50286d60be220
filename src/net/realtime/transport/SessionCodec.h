#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <string>

namespace VoriRid {
// Turns the messages of one connection into scrambled bodies and back. It starts with the built-in key. A login request
// carries a new client key and its reply the server's; from then on both sides use the two keys combined.
class SessionCodec {
public:
    explicit SessionCodec(std::string builtInKey) : m_builtInKey(builtInKey), m_key(std::move(builtInKey)) {}

    // Appends the request's frame to `stream`. Fails for a login without its part, and for a body that is too long.
    bool Write(const c2s::Request& request, std::string& stream);

    // Unscrambles `body` in place. Returns false when it is no response.
    bool Read(std::string& body, c2s::Response& response);

private:
    bool WriteLogin(c2s::Request request, std::string& stream);
    bool WriteWithKey(const c2s::Request& request, std::string_view key, std::string& stream);
    void MakeClientEncryptedKey();
    void SetDecryptedKey(std::string_view serverKey);

    const std::string m_builtInKey;
    std::string m_key;
    std::string m_ClientMakeKey;

    // Is kept between requests for its capacity.
    std::string m_body;
};
} // namespace VoriRid
