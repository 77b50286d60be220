#pragma once
#include "app/ui/Then.h"
#include "core/time/DateTime.h"

// Counts down on `label` to a time of the server, in the words of the shop and the exchanges. `over` runs when that has
// come, at once for a time in the past.
void StartShopCountdown(Text* label, DateTime end, Then<> over);
