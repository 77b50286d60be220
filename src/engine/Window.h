#pragma once
// The program's one window: what happens to it becomes Input, and the picture of a frame is shown in it.
#include <cstdint>

namespace engine {
class Painter;
void ReadWindow();        // hands its events on, through Input's `Put…`; nothing without one
Painter* WindowPainter(); // null without one, and while it is minimised
int32_t WindowRate();     // frames a second that its display shows; 0 where the painter is null
} // namespace engine
