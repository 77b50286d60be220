#pragma once
#include <cstdint>

// The program's one window. What happens to it becomes Input, and each frame's picture is shown in it.
// Closing it calls Application::Quit. Its size and Application::Machine follow each other.
namespace engine {
class Painter;

// Hands the window's events to Input. Does nothing without a window.
void ReadWindow();

// Null without a window, and while the window is minimised.
Painter* WindowPainter();

// The frames a second that the window's display shows; 0 whenever WindowPainter is null.
int32_t WindowRate();

namespace internal {
// Where no display can be opened, this logs one line and the program goes on without a window.
void OpenWindow();

void CloseWindow();
bool HasWindow();
} // namespace internal
} // namespace engine
