#pragma once
#include "core/diagnostics/NotBuilt.h"

#include <memory>
#include <string>

class FighterMasteryData;

// Tells how a fighter's mastery is opened.
struct UIPopup_FighterMasteryOpenNoti {
    static void Open(std::shared_ptr<FighterMasteryData>, std::string)
    {
        return NotBuilt("UIPopup_FighterMasteryOpenNoti::Open");
    }
};
