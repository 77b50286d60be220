#pragma once
#include "engine/scene/Component.h"

namespace engine {
struct Dropdown;
}

// Fills the list with the seasons from the current one down to the first.
void ListSeasons(Dropdown& list, int32_t currentSeason);

// Shows a season in such a list without raising its event. A season that isn't listed shows nothing.
void SelectSeason(Dropdown& list, int32_t currentSeason, int32_t season);
