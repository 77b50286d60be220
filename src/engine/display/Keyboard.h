#pragma once
#include "engine/system/Input.h"

#include <SDL_keyboard.h>

namespace engine {
// Whether the player's keyboard layout writes Latin letters.
bool WritesLatin();

// Returns the key that was pressed, or Key::None for one that has no name. A key goes by what it writes. Where that is
// none of our keys, it goes by its place, and so do all letters of a layout without Latin ones: Greek and Hebrew
// layouts have signs such as ";" among their letters.
Key KeyOf(const SDL_Keysym& pressed, bool writesLatin);
} // namespace engine
