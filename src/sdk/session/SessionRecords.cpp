#include "sdk/session/SessionRecords.h"

#include <fmt/format.h>

namespace VelquorS {
// --- Nothing calls these yet ---

std::string ChannelConnectOption::ToString() const
{
    return fmt::format("[ChannelConnectOption] Type({}), PlayerId({}), ChannelCode({}), ChannelId({}), Region({})",
                       NameOf(Type), PlayerID, ChannelCode, ChannelID, Region);
}

std::string OTPAuthenticationHistory::ToString() const
{
    return fmt::format("[OTPAuthenticationHistory] GameCode({}), PlayerId({}), CreationDate({})", GameCode, PlayerID,
                       CreationData);
}

std::string OTPInfo::ToString() const
{
    return fmt::format("[OTPInfo] PlayerId({}), Region({}), otpAuthenticationHistoryList({})", PlayerID, Region,
                       OTPAuthenticationHistoryList ? "list" : "");
}

std::string RestrictOTPInput::ToString() const
{
    return fmt::format("[RestrictOTPInput] FailCount({}), RetryDateTime({})", FailCount, RetryDateTime);
}
} // namespace VelquorS
