#pragma once
// What the program does when it has no window. All begin in the intro, and throw nothing: they log where they got
// stuck, and return false after that and after any other error in the log.
#include "peers/MatchTour.h"

#include <string>

namespace peers {
// Plays through the screens as a person would, and prints a line for each place that it reaches.
bool PlayUnattended();

// Plays one match against another client. The first duellist picks the first fighters and the second the last. The
// seed chooses the moves.
bool PlayDuellist(bool isFirst, MatchMode mode, uint32_t seed);

// Saves the title screen as a PNG.
bool SaveTitle(const std::string& file);
} // namespace peers
