#pragma once

namespace Ombrine::Tools {
// Asks the player whether to quit the game. Quits at once when there is no user interface yet.
void ShowGameQuit();
} // namespace Ombrine::Tools
