#pragma once
#include "core/ids.h"
#include "core/patterns/Singleton.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyManager.h"

// Keeps one local notification scheduled for each of the game's timers. Whenever a timer changes, its notification is
// cancelled and scheduled anew.
class LocalPushManager : public Singleton<LocalPushManager> {
public:
    // These begin to follow one timer each, until the game restarts. Calling one again does no harm.
    void RegistApRecoveryPush();
    void RegistEnergyPush();
    void RegistControllerLevelUpPush();
    void RegistControllerMintingCooltimePush();
    void RegistMysteryBoxOpenPush();
    void RegistTeamMatchOpenPush();

    // Schedules the notification that belongs to this option anew.
    void RefreshLocalPush(SettingType type);

    // The local setting that holds the id of the pending notification.
    static std::string GetPushKey(LocalPushType kind);

    // Returns the notification's text, or nothing when the table has switched the kind off.
    static std::optional<std::string> CheckPushTable(LocalPushType kind);

private:
    void OnActionPoints(CurrencyManager::ActionPoint);
    void OnEnergy(CurrencyManager::ActionPoint);
    void OnLevelUp(bool isRunning, ControllerItemManager::Item item);
    void OnControllers(const ControllerItemManager::ItemList& items);
    void OnMysteryBoxes(const ControllerItemManager::MysteryBoxList& boxes);
    void OnSchedule();
};
