#include "modes/matching/MatchingController.h"

#include "app/popups/Notice.h"
#include "core/diagnostics/NotBuilt.h"

bool MatchingController::Matching()
{
    return NotBuilt("MatchingController::Matching", false);
}

void MatchingController::ShowUnableMenuOnMatching()
{
    Notice("System.Corvane.Matching.TimeNotice.NotUsableMenu.01.Name");
}

void MatchingController::Release()
{
    return NotBuilt("MatchingController::Release");
}
