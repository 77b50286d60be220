#pragma once
#include "sdk/bridge/Result.h"
#include "sdk/session/Cipher.h"
#include "sdk/session/SessionRecords.h"

namespace VelquorS {
// The session with the publisher. It is made once per process and keeps no value: every getter asks the platform.
class Session {
public:
    using CreateSessionDelegate = ResultDelegate;
    using SignInDelegate = ResultDelegate;
    using SelectChannelConnectOptionDelegate = ResultDelegate;
    using DisconnectFromChannelDelegate = ResultDelegate;
    using ChannelSignInDelegate = std::function<void(const MaybeResult&, int32_t channelCode)>;
    using ConnectToChannelDelegate =
        std::function<void(const MaybeResult&, const std::optional<std::vector<ChannelConnectOption>>&)>;
    using IssueOTPDelegate = std::function<void(const MaybeResult&, const std::string& otp, const OTPHistoryList&)>;
    using RequestOTPInfoDelegate =
        std::function<void(const MaybeResult&, const std::optional<OTPInfo>&, const std::optional<RestrictOTPInput>&)>;
    using CopyPlayerIdWithOTPDelegate = std::function<void(const MaybeResult&, const std::optional<RestrictOTPInput>&)>;

    // Returns null until the session has been created.
    static Session* Instance();

    static Session* GetInstance() { return Instance(); }

    // Returns false, and does nothing, when the session exists already.
    static bool CreateSession();

    // Asks the platform also when the session exists already. Nothing uses this overload yet.
    static void CreateSession(CreateSessionDelegate callback);

    void SignIn(SignInDelegate callback);

    // The listener hears of every channel that signs in.
    void SetChannelSignInDelegate(ChannelSignInDelegate callback);

    void ConnectToChannel(int32_t channelCode, ConnectToChannelDelegate callback);
    void SelectChannelConnectOption(const std::optional<ChannelConnectOption>& option,
                                    SelectChannelConnectOptionDelegate callback);
    void DisconnectFromChannel(int32_t channelCode, DisconnectFromChannelDelegate callback);

    // Makes the platform forget the player. This object stays.
    void ResetSession();

    std::string GetRegion() const;
    std::string GetPlayerID() const;
    std::string GetGameToken() const;

    // Returns nothing when the platform has no readable cipher. The type is the platform's, not the one asked for.
    std::optional<Cipher> GetCipherData(CipherType cipherType) const;

    // Is empty for a channel that is not linked.
    std::string GetChannelID(int32_t channelCode) const;
    std::string GetCountryCode() const;

    // The country in which the player first signed in.
    std::string GetJoinedCountryCode() const;

    // Nothing calls these yet.

    void IssueOTP(IssueOTPDelegate callback);
    void RequestOTPInfo(const std::string& otp, RequestOTPInfoDelegate callback);
    void CopyPlayerIDWithOTP(const std::string& otp, CopyPlayerIdWithOTPDelegate callback);
    std::string GetIPAddress() const;
    std::string GetConnectedChannelsByAuthServer() const;

    void SetWorld(const std::string& worldId);
    std::string GetWorld() const;
    void RemoveWorld();
};
} // namespace VelquorS
