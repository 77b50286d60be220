#include "economy/seasons/BattleModeScheduleController.h"

#include "core/diagnostics/NotBuilt.h"

int32_t BattleModeScheduleController::ModeIndex()
{
    return NotBuilt("BattleModeScheduleController::ModeIndex", 0);
}

void BattleModeScheduleController::Initialize()
{
    return NotBuilt("BattleModeScheduleController::Initialize");
}

void BattleModeScheduleController::ClosePopup()
{
    return NotBuilt("BattleModeScheduleController::ClosePopup");
}

void BattleModeScheduleController::ShowNotEnoughAPMessage()
{
    return NotBuilt("BattleModeScheduleController::ShowNotEnoughAPMessage");
}

void BattleModeScheduleController::ShowNotEnoughFatigueMessage()
{
    return NotBuilt("BattleModeScheduleController::ShowNotEnoughFatigueMessage");
}

std::optional<BattleModeData> BattleModeScheduleController::GetSelectModeData(ModeType)
{
    return NotBuilt("BattleModeScheduleController::GetSelectModeData", std::optional<BattleModeData>());
}

void BattleModeScheduleController::SetActionScheduleChanged(const CallbackListener<>::Callback&)
{
    return NotBuilt("BattleModeScheduleController::SetActionScheduleChanged");
}
