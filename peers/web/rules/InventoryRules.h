#pragma once
#include "peers/web/WebRule.h"

namespace peers::inventory_rules {
// Keeps the two controllers that a box was minted from, as they are now, until the box is opened.
void RememberParents(Call& call, int64_t boxId, ControllerItem first, ControllerItem second);
} // namespace peers::inventory_rules
