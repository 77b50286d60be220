#pragma once
#include "servers/web/WebRule.h"

namespace servers {
// Gives the call's account the name, the number, the looks and the record of the made-up rival whose rating is nearest
// to this one. Rivals with the user numbers `others` are left out.
void BecomeRival(Call& call, int32_t rating, const std::vector<int64_t>& others);
} // namespace servers
