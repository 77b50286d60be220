#pragma once
#include "core/diagnostics/NotBuilt.h"

// Runs the mailbox.
struct PostBoxController {
    static void OpenPostBox() { return NotBuilt("PostBoxController::OpenPostBox"); }
};
