#pragma once
// How the rules take prices from an account and give it goods. Both throw a Refusal for what can't be done. When the
// Refusal leaves the rule, the account stays as it was. A rule that catches it must restore the account by itself,
// because a part may have been taken or given already. Give doesn't ask whether the tables have the goods: see
// HasGoods.
#include "core/ids.h"
#include "servers/web/WebRule.h"

namespace servers {
// Whether the tables have these goods. The client can't show others, so nobody may pay for them.
bool HasGoods(const Call& call, GoodsType type, int32_t index);

// Dia and black dia are taken from the free part first, unless the currency names a part. A price of nothing needs no
// currency.
void Pay(Call& call, CurrencyType currency, core::Decimal amount);
void PayItem(Call& call, int32_t itemIndex, int32_t count);

// Takes a price as the tables write it: a currency or an item, with its index.
void Pay(Call& call, GoodsType type, int32_t index, core::Decimal amount);

// Dia and black dia go to the free part, unless the currency names the paid one.
void Give(Call& call, CurrencyType currency, core::Decimal amount);

// Returns the record by which a reply reports the reward. The index of a controller is its grade, and `level` counts
// for jewels only.
api::RewardContents Give(Call& call, GoodsType type, int32_t index, int32_t count, int32_t level = 1);

// Returns the goods that a reward group brings this time. Those of its rows that have the randomRewardType 1 share one
// draw, and their probabilities are the shares. Every other row is won by its own chance.
std::vector<api::RewardContents> DrawGroup(const Call& call, int32_t rewardGroup);

// Draws from a reward group, and gives the goods that the tables have. Refuses when they lack all that was drawn.
std::vector<api::RewardContents> GiveGroup(Call& call, int32_t rewardGroup);

// Fills the lists that the replies of tickets, reward boxes and the post box share. The money is left to the rule.
template <class Reply>
void ReportGoods(const Call& call, Reply& reply)
{
    reply.itemList = call.changedItems;
    reply.lobbyFighterInfoList = call.account.lobbyCosmetics;
    reply.profileIconList = call.account.icons;
    reply.profileIconFrameList = call.account.frames;
    reply.accountTitleList = call.account.titles;
    reply.accountTitleBGList = call.account.titleBackgrounds;
}
} // namespace servers
