#pragma once
#include "servers/web/WebRule.h"

namespace servers {
// Fills the call's empty account with what a new player starts with. `number` counts the accounts from 1.
void SetUpNewAccount(Call& call, const std::string& playerId, int32_t number);

// The account with this number has this usn.
constexpr int64_t UsnOf(int32_t number)
{
    return 1000 + number;
}
} // namespace servers
