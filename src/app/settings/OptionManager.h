#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/base/Event.h"

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>

namespace GameData {
struct StorageData;
}

// The options that the player sets, as one float for each SettingType. They are kept in the local settings, mirrored to
// the server, and survive a restart of the game.
class OptionManager {
public:
    using Framerate = ids::OptionManager_Framerate;

    static constexpr int32_t INGAME_TARGET_HIGH_FPS = 60;
    static constexpr int32_t INGAME_TARGET_LOW_FPS = 30;
    static constexpr int32_t OUTGAME_TARGET_FPS = 60;

    static OptionManager* Instance();

    // Reads the stored options, and the copy of KeepSettings if there is one. Applies the volumes, the resolution and
    // the frame rate of battles.
    void InitOnIntro();

    void ResetCacheData();

    // --- Values ---

    // Answers the default until the stored options have been read.
    float GetValue(SettingType type) const;
    bool GetBool(SettingType type) const;
    static float GetDefaultValue(SettingType type);

    // Applies the value, and saves. A value that is no finite number is ignored.
    void SetValue(SettingType type, float value);

    // Like SetValue, but leaves saving to the caller.
    void SetValueInternal(SettingType type, float value);

    // Returns every option to its default, and saves. The next sign-in brings back the server's copy, unless
    // NoteUnsentChange follows.
    void OptionReset(bool containKeySetting);

    // Keeps a copy of all options and key bindings on the disk, for a time in which others hold. If there is a copy
    // already, that one stays: then the present values are not the player's.
    void KeepSettings() const;

    // Puts the copy back and deletes it. Does nothing without a copy. The next start of the game does this by itself.
    void RestoreSettings();

    // Is true for the types that only name a row of the option screen.
    static bool IsIgnoreSave(SettingType type);

    // Compares two values of an option, allowing for float noise.
    static bool IsSameValue(float a, float b);

    // The actions that the player may bind to other keys.
    static std::span<const KeySettingType> GetSettingableKeyTypes();

    // Nothing calls this yet.
    static std::string GetCheatOptionInfo() { return {}; }

    // --- The device. None of these stores anything. ---

    // Sets the resolution: 0 is low, 0.5 is middle and 1 is high.
    void SetGraphicOption(float value);

    void SetFramerate(Framerate mode);

    // Chooses the frame rate of battles: 0, 1 and 2 are 30, 45 and 60 frames a second. Other values change nothing.
    void SetFramerate(float optionValue);

    void OverrideInGameFramerate(int32_t fps);
    static void SetAntiAliasing(bool on);

    // Switches effects of the scene's volume off, from all at level 0 to none at level 3. Never switches any on again:
    // each battle brings a fresh volume.
    static void SetPostprocessing(int32_t level);

    // Nothing calls this yet.
    static void SetActiveDOF(bool active);

    // --- The copy on the server ---

    // Does nothing without a web session.
    void SendStorageData();

    void LoadStorageData();

    // Loads the copy, or sends the options instead when the player's last changes have not reached the server. Call
    // this at each sign-in.
    void SyncStorageData();

    // Remembers, also over a restart, that the player has changed something that the server doesn't have yet.
    // SetValue does this by itself.
    void NoteUnsentChange();

    // An empty text resets the options. A text that is no JSON object is logged and changes nothing.
    void RecvLoadStorageData(const GameData::StorageData& stored);

    // --- Notifications ---

    static void SetAllowPushNotification(bool notice, bool game, bool night, std::function<void()> onSuccess = {},
                                         std::function<void()> onFailed = {});

    // Schedules a notification, unless the options forbid it, and keeps its id in the setting `localPushIdKey`.
    void SendLocalPush(SettingType settingType, std::string_view localPushIdKey, const std::string& message,
                       int64_t delaySeconds) const;

    static void RemoveLocalPush(std::string_view localPushIdKey);

private:
    void ApplyToDevice(SettingType type, float value);
    void ForgetUnsentChanges();
    std::string ToText() const;

    // Takes over what the text names properly. Returns false for a text that is no JSON object.
    bool SetFromText(const std::string& text);

    std::map<SettingType, float> m_cacheOptionValue;
    std::optional<Framerate> m_lastFpsMode;

    // Counts the player's changes, to tell whether one came while the server was storing those before it.
    int32_t m_changeCount = 0;

    // Is 0 until the option Framerate has been applied.
    int32_t m_overrideInGameFps = 0;

    // Sets the resolution again when the player resizes the window.
    Subscription m_followsWindow;
};
