#pragma once
#include <SDL_events.h>

// The keyboard of the window. SDL's events become keys of Input and typed text.
namespace engine {
// Call these when the window has been opened and when it is closed.
void OpenKeyboard();
void CloseKeyboard();

// Keeps KeyboardLayout::Current() up to date. Call this once a frame, before the events are read.
void FollowKeyboardLayout();

// Does so at once. Call this when SDL tells of another layout.
void ReadKeyboardLayout();

// While the player writes, a held key is pressed again and again, but no faster than frames can take it: the presses
// that were left over would go on after the key was let go.
void TakeKey(const SDL_KeyboardEvent& event, bool isTyping);

// A Korean syllable ends with the next key that doesn't belong to it. With `isInOrder`, SDL tells of the syllable
// first. Otherwise it tells of that key and its text first.
void TakeTypedText(const char* text, bool isInOrder);
} // namespace engine
