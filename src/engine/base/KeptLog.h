#pragma once

namespace engine {
// From now on the log keeps its Info lines in memory. The latest of them are shown when an error follows or a signal
// ends the program. With SHOW_LOG in the environment this call does nothing.
void KeepInfoForFailures();
} // namespace engine
