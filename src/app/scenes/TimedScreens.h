#pragma once
#include "engine/scene/Routine.h"

#include <functional>

// Tells whether time runs that the player can't stop: that of a fight, or of a countdown in a match lobby. Meanwhile no
// web request covers the screen, neither with the busy indicator nor with the question about a retry.
bool IsTimeRunning();

// Leaves a screen that can't open, because the server has refused what it needs. Waits until the change of scene that
// led here has ended and the player has read the error.
Routine LeaveAfterError(std::function<void()> leave);
