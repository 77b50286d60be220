#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"

// Keeps one local notification scheduled for each of the game's timers.
class LocalPushManager : public Singleton<LocalPushManager> {
public:
    // Schedules the notification that belongs to this option anew.
    void RefreshLocalPush(SettingType type);
};
