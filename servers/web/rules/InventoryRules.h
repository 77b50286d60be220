#pragma once
#include "servers/web/WebRule.h"

namespace servers {
// Returns the mystery boxes without those whose kind the tables have lost. The account keeps such a box, in case its
// kind comes back. But nobody can open it until then, so it is not shown and takes no place.
std::vector<MysteryBox> KnownMysteryBoxes(Call& call);
} // namespace servers

namespace servers::inventory_rules {
// Keeps the two controllers that a box was minted from, as they are now, until the box is opened.
void RememberParents(Call& call, int64_t boxId, ControllerItem first, ControllerItem second);
} // namespace servers::inventory_rules
