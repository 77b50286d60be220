#pragma once
#include "core/patterns/CallbackListener.h"
#include "data/model/match/BattleModeData.h"

#include <optional>

// Knows which battle modes the season opens at which hours, and which one the player has chosen.
struct BattleModeScheduleController {
    static void Initialize();
    static void SetActionScheduleChanged(const CallbackListener<>::Callback& callback);
    static std::optional<BattleModeData> GetSelectModeData(ModeType type);

    // Returns the index of the chosen mode, or 0.
    static int32_t ModeIndex();

    static void ClosePopup();
    static void ShowNotEnoughAPMessage();
    static void ShowNotEnoughFatigueMessage();
};
