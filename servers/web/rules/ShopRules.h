#pragma once
#include "data/messages/MessageFwd.h"

namespace servers {
struct Account;

// Returns the age band that the player has stated to the shop, for the profile.
api::AgeInfo StatedAge(const Account& account);
} // namespace servers
