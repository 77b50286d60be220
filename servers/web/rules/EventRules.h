#pragma once

namespace servers {
struct Call;

// Tells whether an upgraded pass lets the account's stamina pay for tired fighters.
bool HasPassBenefit(Call& call);
} // namespace servers
