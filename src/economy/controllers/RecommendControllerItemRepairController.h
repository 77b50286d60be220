#pragma once
#include "core/diagnostics/NotBuilt.h"

// Reminds the player after a battle that the equipped controller needs repair.
struct RecommendControllerItemRepairController {
    // Allows the next TryOpen to show the reminder.
    static void ShowRepairPopup(bool) { return NotBuilt("RecommendControllerItemRepairController::ShowRepairPopup"); }

    // Returns whether the reminder has opened.
    static bool TryOpen() { return NotBuilt("RecommendControllerItemRepairController::TryOpen", false); }
};
