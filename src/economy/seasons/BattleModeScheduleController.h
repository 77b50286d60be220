#pragma once
#include "core/patterns/CallbackListener.h"
#include "data/model/match/BattleModeData.h"

#include <optional>
#include <vector>

struct Season;

// Knows which battle modes the season opens at which hours, and which one the player has chosen.
struct BattleModeScheduleController {
    static constexpr int32_t BATTLEMODE_HELPINDEX = 10013;

    // Leaves only practice in the list, until a season is set.
    static void Initialize();

    // Builds the list, unless it was built for this season's number.
    static void SetSeasonData(const Season& season);

    // The callback hears of a new season's list, but not of a new day's. If a season is set, all callbacks run at once.
    static void SetActionScheduleChanged(const CallbackListener<>::Callback& callback);

    // Returns practice, and then for each mode its open or next window of today, or else its first of tomorrow.
    static std::vector<BattleModeData> GetSelectList();

    static std::optional<BattleModeData> GetSelectModeData(ModeType type);

    // The mode that the player is entering, or null.
    static const BattleModeData* SelectData();

    // Makes the mode of a match that has come about the chosen one, whatever the player has tapped since the search.
    static void SelectMode(int32_t modeIndex);

    // Returns the index of the chosen mode, or 0.
    static int32_t ModeIndex();

    // The mode selection doesn't open during a search.
    static void OpenPopup();
    static void ClosePopup();

    // Leads to practice, or starts the search for a match if CheckEnterMode allows.
    static void EnterMode(BattleModeData mode);

    // Each check tells the player why it fails.
    static bool CheckEnterMode(const BattleModeData& mode);
    static bool CheckAP(int32_t needAp);
    static bool CheckFatigue(int32_t cost, int32_t count);

    static void ShowModeCloseMessage();
    static void ShowNotEnoughAPMessage();
    static void ShowNotEnoughFatigueMessage();

    // Nothing calls these yet.

    // Falls back on the mode table when the schedule has no mode of the type, and then on 0.
    static int32_t GetModeIndex(ModeType type);

    static void ShowMatchingFailModeCloseMessage();
};
