#pragma once
#include <functional>

// Tells the player that nothing more can be stored on this device, and offers a restart.
void ShowFullDisk();

// The same for the time before the interface is up. The popup then has a second button.
void ShowFullDiskEarly(std::function<void()> secondButton);
