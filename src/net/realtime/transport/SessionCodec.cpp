#include "net/realtime/transport/SessionCodec.h"

#include "core/io/SecureRandom.h"
#include "net/realtime/requests.pb.h"
#include "net/realtime/responses.pb.h"
#include "net/realtime/transport/CMessageResolver.h"

namespace VoriRid {
static constexpr size_t KeyLength = 16;

static void Scramble(std::string& bytes, std::string_view key)
{
    if (key.empty())
        return;
    for (size_t start = 0; start < bytes.size(); start += key.size())
        for (size_t i = 0; i < key.size() && start + i < bytes.size(); ++i)
            bytes[start + i] ^= key[i];
}

bool SessionCodec::Write(const c2s::Request& request, std::string& stream)
{
    if (request.type() == c2s::LOGIN || request.type() == c2s::CLIENT_CONNECT_INFO)
        return WriteLogin(request, stream);
    return WriteWithKey(request, m_key, stream);
}

bool SessionCodec::WriteLogin(c2s::Request request, std::string& stream)
{
    const bool isLobby = request.type() == c2s::LOGIN;
    if (!(isLobby ? request.has_cq_login() : request.has_cq_client_connect_info()))
        return false;
    MakeClientEncryptedKey();
    if (isLobby)
        request.mutable_cq_login()->set_encrypted_key(m_ClientMakeKey);
    else
        request.mutable_cq_client_connect_info()->set_encrypted_key(m_ClientMakeKey);
    return WriteWithKey(request, m_builtInKey, stream);
}

bool SessionCodec::WriteWithKey(const c2s::Request& request, std::string_view key, std::string& stream)
{
    if (!request.SerializeToString(&m_body))
        return false;
    Scramble(m_body, key);
    return CMessageResolver::SendMakePacket(stream, m_body);
}

bool SessionCodec::Read(std::string& body, c2s::Response& response)
{
    Scramble(body, m_key);
    if (!response.ParseFromString(body))
        return false;
    if (response.type() == c2s::LOGIN)
        SetDecryptedKey(response.sa_login().encrypted_key());
    else if (response.type() == c2s::CLIENT_CONNECT_INFO)
        SetDecryptedKey(response.sa_client_connect_info().encrypted_key());
    return true;
}

void SessionCodec::MakeClientEncryptedKey()
{
    m_ClientMakeKey = SecureRandom::Text(KeyLength, "0123456789012345");
}

void SessionCodec::SetDecryptedKey(std::string_view serverKey)
{
    if (serverKey.empty() || m_ClientMakeKey.empty())
        return Log::Warning("A login reply completes no key exchange. The connection keeps its key.");
    m_key = m_ClientMakeKey;
    Scramble(m_key, serverKey);
}
} // namespace VoriRid
