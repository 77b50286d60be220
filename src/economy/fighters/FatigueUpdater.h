#pragma once
#include "core/time/DateTime.h"

#include <span>

class FatigueData;
struct FighterFatigueInfo;

// Applies the fatigue that the servers report, and asks for new values when a recovery is due. Each change is announced
// with UIRefresh_Fatigue.
class FatigueUpdater {
public:
    // The help page that opens the first time a fighter runs out of points.
    static constexpr int32_t FATIGUE_WEBVIEW_ONESHOT = 103;

    static void UpdateAccountFatigue(int32_t accountFatigue, DateTime updateTime);

    // Skips fighters without a card.
    static void UpdateFighterFatigue(std::span<const FighterFatigueInfo> fighters);

    // Asks the server for new points when the recovery of the account, or of `fighter` if that isn't null, is due. For
    // full points no recovery is ever due. This may be called in every frame.
    static void CheckUpdateTime(const FatigueData* fighter);

private:
    // Is true from asking for a renewal until any fatigue is reported.
    static inline bool m_sendUpdate = false;

    static const bool s_resets;
};
