#pragma once
#include "data/messages/LobbyMessages.h"

namespace servers {
class ServerTables;
struct Call;

// The season of ranked matches in which the call comes. The first begins in the week of the servers' first account, and
// the last one of the table has no end.
api::CorvaneSeason CurrentSeason(Call& call);

// Takes the caller into the current season, if the last visit was in an earlier one. If the player has fought in that
// one, the rating falls, and the tier that was reached brings a reward by mail.
void EnterSeason(Call& call);

// Returns the tier to which a rating leads. None is below the first.
int32_t TierOfRating(ServerTables& tables, int32_t rating);
} // namespace servers
