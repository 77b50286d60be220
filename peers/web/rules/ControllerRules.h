#pragma once

namespace peers {
struct Call;

namespace controller_rules {
// Grants the levels whose time has run out. A client reports only the ends that it sees while it runs.
void SettleLevelUps(Call& call);
} // namespace controller_rules
} // namespace peers
