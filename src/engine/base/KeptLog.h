#pragma once

namespace engine {
// From now on the log shows only errors, each with the latest lines before it. Those are shown, too, when a signal ends
// the program. With SHOW_LOG in the environment this call does nothing, and the log shows every line.
void KeepLogForFailures();
} // namespace engine
