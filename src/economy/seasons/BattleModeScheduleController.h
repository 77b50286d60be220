#pragma once
#include <cstdint>

// Knows which battle modes the season opens at which hours, and which one the player has chosen.
struct BattleModeScheduleController {
    static void Initialize();

    // Returns the index of the chosen mode, or 0.
    static int32_t ModeIndex();

    static void ClosePopup();
    static void ShowNotEnoughAPMessage();
    static void ShowNotEnoughFatigueMessage();
};
