#pragma once
#include "core/ids.h"

#include <string>

namespace GameData {
struct KeyData;
}

// The settings that this device keeps between runs. A change reaches the disk with the next Save, or at once where a
// setter says that it saves.
struct LocalPrefsManager {
    static void Save();

    // Deletes what belongs to the account and resets the options, keeps what belongs to the device, and saves.
    static void RemoveAll(bool keepAssetBundleData);

    // --- Start-up ---

    static std::string SelectedServerName();
    static void SetSelectedServerName(std::string name);

    // The application's version, the market and the server, as the title screen shows them. This is never stored.
    static inline std::string DisplayServerLabel;

    static bool AgreedTermsOfService();
    static void SetAgreedTermsOfService(bool agreed); // saves

    // A stored language that is not offered reads as English.
    static LanguageManager_eLanguage GameLanguage();
    static void SetGameLanguage(LanguageManager_eLanguage language); // saves

    // Whether the title screen must still confirm a start as a guest.
    static bool NeedGuestConnect();
    static void SetNeedGuestConnect(bool needed);

    // The launcher's shortcut that started the application.
    static bool HasShortcutItemData();
    static std::string GetShortCutItemData();
    static void SetShortCutItemData(std::string item);

    // --- Versions ---

    static void SetShowBundleSizePopup(bool show);
    static int32_t AssetbundleVersion();
    static void SetAssetbundleVersion(int32_t version);
    static void RemoveAssetbundleValues();

    // --- Days, by the server's clock ---

    // On a new day, lets the ranking's help page show again, and saves.
    static void SaveLoginDayIfDateChanged();

    static int32_t GetLoginDayOfYear();
    static void SaveLoginDayOfYear();

    // --- What is shown only once ---

    static bool ShowReview();
    static void SetShowReview(bool shown);
    static bool FighterMasteryWebviewOneshot();
    static void SetFighterMasteryWebviewOneshot(bool shown);
    static void ClearRankingWebviewCount();
    static bool FatigueWebviewOneshot();
    static void SetFatigueWebviewOneshot(bool shown);

    static bool IsMysteryBoxNoti();
    static void SetIsMysteryBoxNoti(bool mayShow); // saves

    // The earliest time at which the result screen shows its reward tooltip again, as text.
    static std::string GetInGameResultShowRewardToolTipCoolTime();
    static void SetInGameResultShowRewardToolTipCoolTime(std::string time);

    // Each step of the funnel log is sent only once, until RemoveAll.
    static bool ContainSendFunnelLog(VelquorFunnelType step);
    static void SetSendFunnelLog(VelquorFunnelType step);

    // --- Choices that screens remember ---

    static void SetMatchingPCOnly(bool pcOnly);
    static int32_t GetAccountJewelMaterial();
    static void SetAccountJewelMaterial(int32_t slot);
    static CurrencyType GetTopMenuCurrencyType();
    static void SetTopMenuCurrencyType(CurrencyType currency);
    static int32_t PracticeLeftSelected();
    static void SetPracticeLeftSelected(int32_t fighterIndex);
    static int32_t PracticeRightSelected();
    static void SetPracticeRightSelected(int32_t fighterIndex);
    static int32_t PracticeMapSelected();
    static void SetPracticeMapSelected(int32_t stageIndex);

    // --- Achievements ---

    static int32_t GetAchievementGroupPinData();
    static void SetAchievementGroupPinData(int32_t groupIndex);

    // These flags tell that the unlock effect has been played.
    static bool GetAchievementGroupUnlockFlag(int32_t groupIndex);
    static void SetAchievementGroupUnlockFlag(int32_t groupIndex, bool played);
    static bool GetAchievementUnlockFlag(int32_t achievementIndex);
    static void SetAchievementUnlockFlag(int32_t achievementIndex, bool played);

    // Unpins the group, and clears the flags of all groups and achievements that are loaded.
    static void DeleteAchievementData();

    // --- Key bindings ---

    static std::string GetKeyMappingDataKey(KeyMappingType mapping, KeySettingType action, int32_t slot);
    static GameData::KeyData GetKeyMappingData(KeyMappingType mapping, KeySettingType action, int32_t slot,
                                               const GameData::KeyData& defaultKey);
    static void SetKeyMappingData(KeyMappingType mapping, KeySettingType action, int32_t slot,
                                  const GameData::KeyData& key);

    // --- Nothing calls these yet ---

    // The player id that a developer has entered.
    static std::string PidOverride();

    // An empty player id deletes the stored one.
    static void SetPidOverride(std::string playerId);

    static std::string LastGameVersion();
    static void SetLastGameVersion(std::string version);
    static bool ShowBundleSizePopup();
    static std::string LastGameVersionCode();
    static void SetLastGameVersionCode(std::string code);

    // Whether Ombrine::Tools::CompareVersion of the running and the stored version is negative.
    static bool IsNewGameVersion();

    // Stores the running version as the last one.
    static void ResetVersionData();

    static bool FighterListWebviewOneshot();
    static void SetFighterListWebviewOneshot(bool shown);
    static bool ControllerWebviewOneshot();
    static void SetControllerWebviewOneshot(bool shown);
    static bool RankingWebviewOneshot();
    static void SetRankingWebviewOneshot(bool shown);
    static int32_t GetLastFunnelLogType();
    static void SetLastFunnelLogType(int32_t type);
    static bool MatchingPCOnly();
};
