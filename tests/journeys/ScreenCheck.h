#pragma once
#include <string>
#include <vector>

// Names what a player would see to be wrong with the layout of the screen as it is now:
//
// - a text that is drawn smaller than small text is, after all scaling and squeezing;
// - a text with a placeholder such as {0};
// - a text that covers another one;
// - a text or a button that the screen or the box behind it cuts off;
// - a button that lies outside of the box behind it.
//
// Red dots and close buttons may stand on an edge. What a scrolled list holds may be cut off. What moves isn't judged.
std::vector<std::string> LayoutFaults();
