// The rule by which a player has the account deleted, or thinks better of it.
#include "data/messages/SessionMessages.h"
#include "servers/web/WebRule.h"

namespace servers::withdrawal_rules {
constexpr int64_t GracePeriod = 7 * 86'400'000; // milliseconds
constexpr int32_t Register = 1;
constexpr int32_t NothingToCancel = 291902;

PlayerWithdrawResponse Withdraw(Call& call, const PlayerWithdrawRequest& request)
{
    Account& account = call.account;
    if (request.playerId != account.playerId)
        throw Refusal{Refusal::BadRequest, "This is another player's account."};
    if (request.type == Register)
        account.withdrawal = {account.usn, call.now, call.now + GracePeriod};
    else if (!std::exchange(account.withdrawal, std::nullopt))
        throw Refusal{NothingToCancel};
    return {};
}

const bool s_registered = AddWebRules({{"player/withdraw", Withdraw}});
} // namespace servers::withdrawal_rules
