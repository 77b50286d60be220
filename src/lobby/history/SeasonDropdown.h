#pragma once
#include "engine/scene/Component.h"

#include <string_view>

namespace engine {
struct Dropdown;
}

// Fills the list with the seasons from the current one down to the first. `separator` stands between the current
// season's name and the words that call it so.
void ListSeasons(Dropdown& list, int32_t currentSeason, std::string_view separator = {});

// Shows a season in such a list without raising its event. A season that isn't listed shows nothing.
void SelectSeason(Dropdown& list, int32_t currentSeason, int32_t season);
