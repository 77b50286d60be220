#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <optional>
#include <string>
#include <vector>

namespace VelquorS {
using ChannelConnectOptionType = ids::VelquorS_ChannelConnectOptionType;

// One choice that is offered when linking a channel meets an existing account.
struct ChannelConnectOption {
    ChannelConnectOptionType Type{};
    std::string PlayerID;
    int32_t ChannelCode = 0;
    std::string ChannelID;
    std::string Region;

    // Nothing calls this yet.
    std::string ToString() const;
};

// Only functions of Session that nothing calls yet use these, down to the end of the file.

// One earlier use of a one-time password.
struct OTPAuthenticationHistory {
    std::string GameCode;
    std::string PlayerID;
    std::string CreationData;

    std::string ToString() const;
};

using OTPHistoryList = std::optional<std::vector<OTPAuthenticationHistory>>;

// The player whom a one-time password names.
struct OTPInfo {
    std::string OTP;
    std::string PlayerID;
    std::string Region;
    OTPHistoryList OTPAuthenticationHistoryList;

    std::string ToString() const;
};

// How often a wrong one-time password was given, and when the next may be.
struct RestrictOTPInput {
    int32_t FailCount = 0;
    std::string RetryDateTime;

    std::string ToString() const;
};
} // namespace VelquorS
