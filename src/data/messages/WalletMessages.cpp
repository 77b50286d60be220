#include "data/messages/WalletMessages.h"

#include "core/text/StringExts.h"

const VYRQuilvex::BalanceInfos* VYRQuilvex::QuilvexBalanceResponse::GetBalance(std::string_view tokenCode) const
{
    if (!responseInfo)
        return nullptr;
    for (const BalanceInfos& balance : *responseInfo)
        if (StringExts::EqualsIgnoreCase(balance.tokenCode, tokenCode))
            return &balance;
    return nullptr;
}
