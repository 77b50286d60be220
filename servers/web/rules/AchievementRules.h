#pragma once
#include "data/messages/CommonRecords.h"

namespace servers {
struct Call;

// Begins the events of achievements and mastery anew, if the last call came in an earlier month. What the player has
// reached in them and not claimed goes to the mail.
void EnterMonth(Call& call);

// Brings the achievements that the server counts up to date with the account, and returns those that have moved.
// Every reply carries them. With `everything`, which the profile asks for, all that have any progress are returned.
std::vector<AchievementInfo> AchievementNews(Call& call, bool everything);

// Tells whether a running mastery event has a phase that the account has reached and not claimed.
bool HasMasteryEventReward(Call& call);
} // namespace servers
