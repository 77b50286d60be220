#pragma once
// What the program does when it has no window. All begin in the intro, and throw nothing: they log where they got
// stuck, and return false after that and after any other error in the log.
#include "bots/MatchTour.h"

#include <array>
#include <functional>
#include <optional>
#include <string>

namespace bots {
// Plays through the screens as a person would, and prints a line for each place that it reaches.
bool PlayUnattended();

// The names of clients that play each other.
inline constexpr std::array Duellists = {"one", "two", "three", "four", "five", "six"};

// Plays one match as the duellist of that name. No two of them pick the same fighter. With a seed, which chooses the
// moves, the line is slow; without one, the fight is played faster than in real time.
bool PlayDuellist(std::string_view name, MatchMode mode, std::optional<uint32_t> lagSeed);

// Runs a script of a player's steps, and returns whether it got through without an error in the log.
bool PlayScript(const std::function<void(Player&)>& script);

// Saves the title screen as a PNG.
bool SaveTitle(const std::string& file);
} // namespace bots
