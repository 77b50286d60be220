#pragma once
#include "servers/web/Account.h"
#include "servers/web/Trade.h"

// Gives a new account enough to buy what a player saves for. Fixtures hand it to BackendOptions::setUpAccount.
inline void MakeRich(servers::Call& call)
{
    call.account.money.fm = 1'000'000;
    call.account.money.redDia = 100;
    call.account.zrt = 500;
    for (int32_t points = 7101; points <= 7106; ++points)
        servers::Give(call, GoodsType::Item, points, 100 - call.account.ItemCount(points));
}
