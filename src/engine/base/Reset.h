#pragma once
#include <functional>

namespace engine {
// Registers how a static goes back to its first value. Write it beside the static:
//
//     static const bool s_resetsOpenPopups = OnReset([] { s_openPopups.clear(); });
//
// `clear` runs when the game restarts and before every test. With `forTestsOnly` the static survives a restart.
// The order of the calls follows the order of linking, so no reset may count on another.
bool OnReset(std::function<void()> clear, bool forTestsOnly = false);

// Runs the resets of a restart: all that are not for tests only.
void ResetStatics();

// Runs every reset. Tests reach it through Application::Reset.
void ResetStaticsForTests();
} // namespace engine
