#pragma once
#include "engine/system/Input.h"

#include <SDL_keyboard.h>

namespace engine {
// Returns the key that was pressed, or Key::None for one that has no name. Keys of letters, digits and signs go by
// their place, and all others by what they do: a player may have made his Caps Lock a second Escape.
Key KeyOf(const SDL_Keysym& pressed);

// Keeps KeyboardLayout::Current() up to date. Call this once a frame, before the events are read.
void FollowKeyboardLayout();

// Does so at once. Call this when SDL tells of another layout.
void ReadKeyboardLayout();
} // namespace engine
