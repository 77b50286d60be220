// The SDK's kits that know who the player is: the sign-in, the linked accounts and the cipher of a session.
#include "core/io/AesCrypto.h"
#include "core/io/BinaryUtil.h"
#include "core/io/SecureRandom.h"
#include "engine/services/JavaHost.h"
#include "phone/HostState.h"

#include <openssl/hmac.h>

namespace phone {
static AesCrypto SessionCipher(const HostState& host)
{
    const std::string& secret = host.options.cipherSecret;
    unsigned char digest[32] = {};
    HMAC(EVP_sha256(), secret.data(), static_cast<int>(secret.size()),
         reinterpret_cast<const unsigned char*>(host.gameToken.data()), host.gameToken.size(), digest, nullptr);
    return {.key = std::string(digest, digest + 16), .iv = std::string(digest + 16, digest + 32)};
}

static void LinkChannel(HostState& host, int32_t channel)
{
    host.saved["channels"][std::to_string(channel)] = SecureRandom::Hex(8);
}

static void BecomePlayer(HostState& host, std::string playerId)
{
    host.saved["playerId"] =
        playerId.empty() ? std::to_string(std::stoull(SecureRandom::Hex(6), nullptr, 16)) : playerId;
    host.saved["channels"].clear();
    host.Raise("setCommonLogUpdateEventDelegate", HostState::Json::object());
}

static void AnnounceChannel(HostState& host, int32_t channel)
{
    host.Raise("setChannelSignIn", HostState::Success({{"channelCode", channel}}));
}

static HostState::Json SignInPlayer(HostState& host)
{
    if (host.saved["playerId"] == "") {
        BecomePlayer(host, {});
        if (host.options.linkedChannel != 0)
            LinkChannel(host, host.options.linkedChannel);
    }
    host.gameToken = SecureRandom::Hex(24);
    for (const auto& channel : host.saved["channels"].items())
        AnnounceChannel(host, std::atoi(channel.key().c_str()));
    return HostState::Success();
}

static void DefineIdentity(HostState& host, const HostState::Kit& session)
{
    using Request = HostState::Request;
    session.Returns("createSession", "s", [](const Request& request) {
        JavaHost::SetReceiver(request.Text(0), "Callback");
        return true;
    });
    session.Answers("createSession", "si", [](const Request& request) {
        JavaHost::SetReceiver(request.Text(0), "Callback");
        return HostState::Success();
    });
    session.Answers("signIn", "i", [&host](const Request&) { return SignInPlayer(host); });
    session.Does("resetSession", "", [&host](const Request&) {
        host.saved["playerId"] = "";
        host.saved["channels"].clear();
        host.gameToken.clear();
    });
    session.Returns("getPlayerId", "", [&host](const Request&) { return host.saved["playerId"].get<std::string>(); });
    session.Returns("getGameToken", "", [&host](const Request&) { return host.gameToken; });
    session.Returns("getCipherData", "i", [&host](const Request&) {
        const AesCrypto cipher = SessionCipher(host);
        const HostState::Json data = {{"cipherTypeNum", 1},
                                      {"secretKey", Ombrine::BinaryUtil::ByteArrayToHex(cipher.key)},
                                      {"aesInitialVector", Ombrine::BinaryUtil::ByteArrayToHex(cipher.iv)}};
        return data.dump();
    });
    session.Constant("getRegion", "", host.options.region);
    session.Constant("getCountryCode", "", host.options.country);
    session.Constant("getJoinedCountryCode", "", host.options.country);
    session.Constant("getIPAddress", "", std::string("127.0.0.1"));
    session.Constant("getConnectedChannelsByAuthServer", "", std::string());
    session.Stores("getWorld", "setWorld", std::string());
    session.Does("removeWorld", "", [type = session.type](const Request&) {
        java::CallStatic(type, "vqg_session_setWorld", {std::string()});
    });
    session.AlwaysAnswers("issueOTP", "i", HostState::NotSupported());
    session.AlwaysAnswers("requestOTPInfo", "si", HostState::NotSupported());
    session.AlwaysAnswers("copyPlayerIdWithOTP", "si", HostState::NotSupported());
}

static void DefineChannels(HostState& host, const HostState::Kit& session)
{
    using Request = HostState::Request;
    session.Listens("setChannelSignIn");
    session.Returns("getChannelId", "i", [&host](const Request& request) {
        return host.saved["channels"].value(std::to_string(request.Int(0)), std::string());
    });
    session.Answers("connectToChannel", "ii", [&host](const Request& request) {
        LinkChannel(host, request.Int(0));
        AnnounceChannel(host, request.Int(0));
        return HostState::Success({{"channelConnectOptionList", HostState::Json::array()}});
    });
    session.Answers("selectChannelConnectOption", "iisssi", [&host](const Request& request) {
        enum { Cancel, Update, Load, Create };
        const int32_t type = request.Int(0);
        if (type == Load || type == Create)
            BecomePlayer(host, type == Load ? request.Text(2) : std::string());
        if (type != Cancel)
            LinkChannel(host, request.Int(1));
        return HostState::Success();
    });
    session.Answers("disconnectFromChannel", "ii", [&host](const Request& request) {
        host.saved["channels"].erase(std::to_string(request.Int(0)));
        return HostState::Success();
    });

    host.Open("VQGGoogleSignInEngine", "googleSignIn").AlwaysAnswers("authenticate", "i", HostState::Success());
    const HostState::Kit apple = host.Open("VQGSignInWithAppleEngine", "signinwithapple");
    apple.AlwaysAnswers("authenticate", "i", HostState::Success());
    apple.Constant("getUserID", "", std::string());

    const HostState::Kit email = host.Open("VQGEmailAuthEngine", "emailauth");
    const HostState::Json account = {{"accessToken", SecureRandom::Hex(16)}, {"userKey", SecureRandom::Hex(16)}};
    email.AlwaysAnswers("execute", "isi",
                        {{"response", {{"resultCode", 0}, {"resultMessage", ""}, {"resultData", account}}}}, 0);
    email.Constant("getValues", "s", std::string("{}"));
    email.Constant("getToken", "", std::string(R"({"accessToken":"","userKey":"","expiresIn":0})"));
}

static void DefineAuthAndCipher(HostState& host)
{
    using Request = HostState::Request;
    const HostState::Kit auth = host.Open("VQGAuthEngine", "auth");
    for (const char* operation : {"fetchLinkedStateWithCredential", "linkWithCredential", "loadWithCredential"})
        auth.AlwaysAnswers(operation, "isssi", HostState::NotSupported());
    auth.Returns("getCurrentPlayer", "", [&host](const Request&) {
        const HostState::Json player = {{"PlayerID", host.saved["playerId"]},
                                        {"GameToken", host.gameToken},
                                        {"Region", host.options.region},
                                        {"JoinedCountryCode", host.options.country},
                                        {"ConnectedChannelsByAuthServer", host.saved["channels"]}};
        return player.dump();
    });

    // Only AES, which is type 1, is known.
    const HostState::Kit cipher = host.Open("VQGCipherEngine", "cipher");
    cipher.Returns("encrypt", "si", [&host](const Request& request) {
        const auto bytes = SessionCipher(host).Encrypt(request.Text(0));
        return bytes && request.Int(1) == 1 ? java::Value(Ombrine::BinaryUtil::ToBase64(*bytes)) : java::Value();
    });
    cipher.Returns("decrypt", "si", [&host](const Request& request) {
        const auto text = SessionCipher(host).Decrypt(Ombrine::BinaryUtil::FromBase64(request.Text(0)).value_or(""));
        return text && request.Int(1) == 1 ? java::Value(*text) : java::Value();
    });
}

void DefineAccountKits(HostState& host)
{
    const HostState::Kit session = host.Open("VQGSessionEngine", "session");
    DefineIdentity(host, session);
    DefineChannels(host, session);
    DefineAuthAndCipher(host);
}
} // namespace phone
