#pragma once
// An account's level, and the points that matches take and time brings back: action points, energy, and the stamina of
// the account and of each fighter. All of them recover at the full five minutes of the server's clock.
#include "servers/web/WebRule.h"

namespace servers {
// Experience beyond the last level changes nothing.
int32_t LevelOf(ServerTables& tables, int32_t exp);

// Returns the experience that the client is told. It would show what exceeds the last level as "1260 / 1200".
int32_t ReportedExp(ServerTables& tables, int32_t exp);

// Returns how many action points an account of this level can hold.
int32_t MaxActionPoints(ServerTables& tables, int32_t level);

// Counts the full five minutes since the last call, and brings every maximum up to date. Points above the maximum, from
// a drink, stay. An account that has never recovered, such as one of an earlier version, has full points afterwards.
void RecoverPoints(Call& call);

// Gives a new account what it starts with: full points, but fighters without a reserve.
void SetUpPoints(Call& call);

// Gives an account points for a thousand matches. A script plays on with the same account in every run.
void GivePlentyOfPoints(Call& call);

// Takes a match's cost from each of the fighters. An upgraded pass lets the account pay what they lack.
void TireFighters(Call& call, const std::vector<int32_t>& fighters, int32_t cost);

// Returns what a reply reports as "CharacterFatigueList".
std::vector<FighterFatigueInfo> ReportStamina(const Call& call);
} // namespace servers
