#pragma once
// The mailbox of an account. Purchases, gifts and rewards come through it.
#include "core/ids.h"
#include "data/messages/PostMessages.h"

namespace servers {
struct Call;

// The client knows this date, and shows none.
constexpr int64_t NeverExpires = 2524575600000;

// Some goods can't be collected from a mail.
bool CanBeMailed(GoodsType type);

// Puts a post on top of the caller's mailbox, and gives it its number and its date. Without an expiry, money and items
// are kept for 30 days, whatever SystemPostTable says, and other goods for good. What can't be mailed is given at once.
// A purchase names what the player gets if its goods leave the game: a currency in postStringIndex3, and the amount in
// postStringIndex4.
void SendPost(Call& call, PostRead post);

// Draws from a reward group, and sends a copy of the post with each of the goods. Returns the records that report them.
std::vector<api::RewardContents> SendRewards(Call& call, int32_t rewardGroup, PostRead post);

// Whether a post waits to be collected.
bool HasNewPost(Call& call);
} // namespace servers
