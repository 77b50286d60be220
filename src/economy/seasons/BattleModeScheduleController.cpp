#include "economy/seasons/BattleModeScheduleController.h"

#include "core/diagnostics/NotBuilt.h"

int32_t BattleModeScheduleController::ModeIndex()
{
    return NotBuilt("BattleModeScheduleController::ModeIndex", 0);
}
