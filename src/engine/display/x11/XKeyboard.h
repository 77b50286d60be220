#pragma once
#include "engine/system/KeyboardLayout.h"

// What the X server knows of the keyboard and SDL doesn't tell: the accents of dead keys, and that the player has
// switched to another of his layouts.
namespace engine::XKeyboard {
// Opens a connection of its own. None stays open where the server's keyboard can't be read.
void Open();

void Close();
bool IsOpen();

// Whether the layout has changed since the last call, or since Open. Is false while no connection is open.
bool HasChanged();

// Returns the layout in use. If that writes no Latin letters but another layout of the player's does, it returns the
// other, which is printed on his keyboard too. Needs an open connection.
KeyboardLayout Read();
} // namespace engine::XKeyboard
