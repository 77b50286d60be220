#pragma once
#include "app/ui/Then.h"
#include "core/diagnostics/NotBuilt.h"

#include <memory>

namespace GameData {
class MysteryBoxData;
}

// Unlocks and opens a mystery box.
struct MysteryBoxController {
    static void Open(Then<> /*changed*/, std::shared_ptr<GameData::MysteryBoxData>, bool /*isOtherBoxOpening*/)
    {
        return NotBuilt("MysteryBoxController::Open");
    }
};
