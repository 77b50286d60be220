#pragma once
#include "core/ids.h"
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <string>

// One entry of the lobby's mode selection: a mode with its daily time window, or practice.
class BattleModeData {
public:
    // Places the window on the server's current day. With either row null, this is the practice entry.
    BattleModeData(const ModeProto* modeTable, const ModeScheduleProto* scheduleTable);

    // These are 0 and None without their row.
    int32_t ModeIndex() const;
    ::ModeType ModeType() const;

    // The time until the window opens, and until it closes.
    TimeSpan RemainOpenTime() const;
    TimeSpan RemainPlayTime() const;
    std::string RemainOpenTimeString() const;
    std::string RemainPlayTimeString() const;

    // A locked mode is never open, and neither is a window that ends before it starts.
    bool IsOpen() const;

    // Tells whether the player has yet to unlock the mode.
    bool IsLock() const;

    // The short and the long text about how to unlock the mode. Both are empty for a mode without a lock.
    std::string UnlockDesc() const;
    std::string UnlockSystemMessage() const;

    // Moves the window one day ahead.
    void SetNextDay();

    // Returns 0 while ScheduleTable is null. Nothing calls this yet.
    int32_t ModeScheduleIndex() const;

    const ModeProto* ModeTable;
    const ModeScheduleProto* ScheduleTable;
    const ContentsUnlockProto* ContentsUnlockTable = nullptr;
    std::string Thumbnail;
    std::string Name;
    std::string Desc;
    DateTime StartTime;
    DateTime EndTime;
    bool IsOpenAlways = true;
    bool IsPracticeMode;
};
