#include "app/settings/OptionManager.h"

#include "app/rendering/EffectVolume.h"
#include "app/services/GameDefine.h"
#include "app/sound/SoundManager.h"
#include "app/ui/UIManager.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/account.h"
#include "core/ids/controls.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/math/FloatCompare.h"
#include "core/scene/NativeScreen.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/model/account/MyInfo.h"
#include "data/model/account/StorageData.h"
#include "data/tables/system/ConfigTable.h"
#include "engine/base/Assert.h"
#include "engine/base/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"
#include "engine/system/Settings.h"
#include "net/NetworkManager.h"
#include "net/web/GameSession.h"
#include "net/web/calls/PlayerCalls.h"
#include "sdk/notifications/LocalNotification.h"
#include "sdk/notifications/PushNotification.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include <nlohmann/json.hpp>

namespace {
using TableData::ConfigType;

// An option that is stored. Its default is the configured value, or else `fallback`, divided by `steps`.
struct StoredOption {
    SettingType type;
    std::optional<ConfigType> config = {};
    float fallback = 0;
    float steps = 1;
};

constexpr StoredOption StoredOptions[] = {
    {SettingType::BGM, ConfigType::OptionSettingDefault_Bgm, 5, 10},
    {SettingType::SE, ConfigType::OptionSettingDefault_SE, 6, 10},
    {SettingType::VOICE, ConfigType::OptionSettingDefault_Voice, 6, 10},
    {SettingType::KeySetup},
    {SettingType::CameraEffect, ConfigType::OptionSettingDefault_CameraEffect, 1},
    {SettingType::Vibrate, ConfigType::OptionSettingDefault_Vibrate, 1},
    {SettingType::AutoGuard, ConfigType::OptionSettingDefault_AutoGuard, 1},
    {SettingType::Resolution, ConfigType::OptionSettingDefault_Resolution, 2, 2},
    {SettingType::Framerate, ConfigType::OptionSettingDefault_Framerate, 1},
    {SettingType::GraphicQuality, ConfigType::OptionSettingDefault_Graphic, 1},
    {SettingType::AntiAliasing, ConfigType::OptionSettingDefault_Antialiasing, 1},
    {SettingType::PostProcessing, ConfigType::OptionSettingDefault_Postprocessing, 2},
    {SettingType::Particle, ConfigType::OptionSettingDefault_Particle, 1},
    {SettingType::NoticePush, ConfigType::OptionSettingDefault_NoticePush},
    {SettingType::GamePush, ConfigType::OptionSettingDefault_GamePush},
    {SettingType::NightPush, ConfigType::OptionSettingDefault_NightPush},
    {SettingType::APRecoverPush, ConfigType::OptionSettingDefault_ApRecoveryPush},
    {SettingType::ControllerEnergyPush, ConfigType::OptionSettingDefault_ControllerEnergyPush},
    {SettingType::ControllerLevelUpPush, ConfigType::OptionSettingDefault_ControllerLevelUpPush},
    {SettingType::ControllerMintingPush, ConfigType::OptionSettingDefault_ControllerMintingPush},
    {SettingType::MysteryBoxOpenPush, ConfigType::OptionSettingDefault_MysteryBoxPush},
    {SettingType::TeamMatchOpenPush, ConfigType::OptionSettingDefault_TeamMatchOpenPush},
};

const StoredOption* FindStored(SettingType type)
{
    const StoredOption* option = std::ranges::find(StoredOptions, type, &StoredOption::type);
    return option != std::end(StoredOptions) ? option : nullptr;
}

// The setting that names the account whose copy on the server is out of date.
constexpr std::string_view UnsentOptionsOf = "UnsentOptionsOf";

// The settings that hold the copies of KeepSettings.
constexpr std::string_view KeptOptions = "KeptOptions";
constexpr std::string_view KeptKeys = "KeptKeys";

const bool s_resetsOptions = OnReset([] { *OptionManager::Instance() = {}; }, /*forTestsOnly=*/true);

// The width and height of the picture for a value of the option Resolution.
std::pair<int32_t, int32_t> ResolutionFor(float value)
{
    const std::pair native(NativeScreen::width(), NativeScreen::height());
    const auto [width, height] = native;
    const int32_t lowHeight = GameDefine::lowRes;
    if (height < lowHeight)
        return native;

    const auto withHeight = [&](int32_t wanted) {
        return std::pair(ToInt32(double(wanted) / native.second * native.first + 0.5), wanted);
    };
    const auto withWidth = [&](int32_t wanted) {
        return std::pair(wanted, ToInt32(double(wanted) / native.first * native.second + 0.5));
    };
    const bool isWide = NativeScreen::aspectRatio() >= 1.6f;
    if (OptionManager::IsSameValue(value, 1))
        return isWide && height > 1080 ? withHeight(1080) : native;
    if (OptionManager::IsSameValue(value, 0.5f)) {
        const auto middle = isWide ? withHeight(720) : withWidth(1280);
        return height < middle.second ? native : middle;
    }
    const auto low = isWide ? withHeight(lowHeight) : withWidth(ToInt32(int64_t{lowHeight} * 1280 / 720));
    return low.first > 0 && low.second > 0 ? low : native;
}

bool IsNightHour(int32_t hour)
{
    const int32_t from = TableData::ConfigTable::GetInt(ConfigType::PushMidnightTime, 0);
    const int32_t until = TableData::ConfigTable::GetInt2(ConfigType::PushMidnightTime, 0);
    return until < from ? hour >= from || hour < until : hour >= from && hour < until;
}

bool IsUnregisteredPushId(const VelquorS::Result& result)
{
    return result.Code == VelquorS::Result::CLIENT_ERROR &&
           (result.DetailCode == -8902004 || result.DetailCode == -8903004);
}

void ShowUnregisteredPushId()
{
    if (!UIManager::IsInstantiated())
        return;
    UIManager::Instance->CloseSystemTimeNotice();
    UIManager::Instance->ShowSystemMsg(StringDefine::SystemWarning08(),
                                       FormatTag("System.P_Setting.UnregisteredPushId.Name"),
                                       SystemMsgType::Type_OkClose, {}, {});
}
} // namespace

OptionManager* OptionManager::Instance()
{
    static OptionManager instance;
    return &instance;
}

void OptionManager::InitOnIntro()
{
    ResetCacheData();
    RestoreSettings();
    SoundManager::Instance()->LoadVolumeFromLocalPrefs();
    SetGraphicOption(GetValue(SettingType::Resolution));
    SetFramerate(GetValue(SettingType::Framerate));
    m_followsWindow = Application::windowResized.Subscribe([this] {
        NativeScreen::Record();
        SetGraphicOption(GetValue(SettingType::Resolution));
    });
}

void OptionManager::ResetCacheData()
{
    m_cacheOptionValue.clear();
    for (const StoredOption& option : StoredOptions)
        m_cacheOptionValue[option.type] = Settings::GetFloat(NameOf(option.type), GetDefaultValue(option.type));
}

// --- Values ---

float OptionManager::GetValue(SettingType type) const
{
    const auto cached = m_cacheOptionValue.find(type);
    return cached != m_cacheOptionValue.end() ? cached->second : GetDefaultValue(type);
}

bool OptionManager::GetBool(SettingType type) const
{
    return !IsSameValue(GetValue(type), 0);
}

float OptionManager::GetDefaultValue(SettingType type)
{
    const StoredOption* option = FindStored(type);
    if (!option || !option->config)
        return 0;
    return TableData::ConfigTable::GetFloat(*option->config, option->fallback) / option->steps;
}

void OptionManager::SetValue(SettingType type, float value)
{
    if (IsIgnoreSave(type))
        return;
    SetValueInternal(type, value);
    NoteUnsentChange();
    Settings::Flush();
}

void OptionManager::SetValueInternal(SettingType type, float value)
{
    constexpr float leastVolume = 0.00001f;
    if (IsIgnoreSave(type) || !std::isfinite(value))
        return;
    ASSERT(FindStored(type), "an option needs a row in StoredOptions, or it is lost with the next start");
    const bool isVolume = type == SettingType::BGM || type == SettingType::SE || type == SettingType::VOICE;
    if (isVolume)
        value = std::max(value, leastVolume);
    ApplyToDevice(type, value);
    Settings::Set(NameOf(type), value);
    m_cacheOptionValue[type] = value;
    if (isVolume)
        SoundManager::Instance()->LoadVolumeFromLocalPrefs();
}

void OptionManager::OptionReset(bool containKeySetting)
{
    if (containKeySetting && KeySettingManager::IsInstantiated())
        KeySettingManager::Instance()->ResetSettingAll();
    for (const StoredOption& option : StoredOptions)
        SetValueInternal(option.type, GetDefaultValue(option.type));

    // No account's next sign-in may send what is there now, unless its own options come back.
    if (!Settings::Has(KeptOptions))
        ForgetUnsentChanges();
    Settings::Flush();
}

void OptionManager::KeepSettings() const
{
    if (Settings::Has(KeptOptions))
        return;
    Settings::Set(KeptOptions, ToText());
    Settings::Set(KeptKeys, KeySettingManager::Instance()->ToText());
    Settings::Flush();
}

void OptionManager::RestoreSettings()
{
    if (!Settings::Has(KeptOptions))
        return;
    SetFromText(Settings::GetText(KeptOptions));
    KeySettingManager::Instance()->SetFromText(Settings::GetText(KeptKeys));
    Settings::Delete(KeptOptions);
    Settings::Delete(KeptKeys);
    Settings::Flush();
}

std::string OptionManager::ToText() const
{
    Json values = Json::object();
    for (const StoredOption& option : StoredOptions)
        values[std::string(NameOf(option.type))] = GetValue(option.type);
    return values.dump();
}

bool OptionManager::SetFromText(const std::string& text)
{
    const Json values = Json::parse(text, nullptr, /*allow_exceptions=*/false);
    if (!values.is_object()) {
        Log::Warning("The stored options can't be read");
        return false;
    }
    for (const auto& [name, value] : values.items())
        if (const std::optional type = FromName<SettingType>(name); type && FindStored(*type) && value.is_number())
            SetValueInternal(*type, value.get<float>());
    return true;
}

bool OptionManager::IsIgnoreSave(SettingType type)
{
    return type == SettingType::NONE || type == SettingType::LanguageSelect;
}

bool OptionManager::IsSameValue(float a, float b)
{
    constexpr float leastTolerance = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(a - b) < std::max(0.000001f * std::max(std::abs(a), std::abs(b)), leastTolerance);
}

std::span<const KeySettingType> OptionManager::GetSettingableKeyTypes()
{
    using enum KeySettingType;
    static constexpr KeySettingType actions[] = {Left,   Right,    Combo,       SkillA, SkillB, SkillC,
                                                 Finish, Ultimate, EscapeSkill, Guard,  Roll,   MaxModeSkill};
    return actions;
}

// --- The device ---

void OptionManager::ApplyToDevice(SettingType type, float value)
{
    switch (type) {
    case SettingType::Resolution: return SetGraphicOption(value);
    case SettingType::Framerate: return SetFramerate(value);
    case SettingType::AntiAliasing: return SetAntiAliasing(IsSameValue(value, 1));
    case SettingType::PostProcessing: return SetPostprocessing(ToInt32(value));
    default: return;
    }
}

void OptionManager::SetGraphicOption(float value)
{
    const Device& screen = Application::Machine();
    const auto size = ResolutionFor(value);
    if (size != std::pair(screen.width, screen.height))
        Application::SetResolution(size.first, size.second, screen.fullScreen);
}

void OptionManager::SetFramerate(Framerate mode)
{
    const int32_t inGameFps = m_overrideInGameFps < 1 ? INGAME_TARGET_HIGH_FPS : m_overrideInGameFps;
    Application::Machine().frameRate = mode == Framerate::InGame ? inGameFps : OUTGAME_TARGET_FPS;
    m_lastFpsMode = mode;
}

void OptionManager::SetFramerate(float optionValue)
{
    constexpr std::pair<float, int32_t> rates[] = {{0, INGAME_TARGET_LOW_FPS}, {1, 45}, {2, INGAME_TARGET_HIGH_FPS}};
    for (const auto& [value, fps] : rates)
        if (IsSameValue(optionValue, value))
            OverrideInGameFramerate(fps);
}

void OptionManager::OverrideInGameFramerate(int32_t fps)
{
    m_overrideInGameFps = fps;
    if (m_lastFpsMode == Framerate::InGame)
        SetFramerate(Framerate::InGame);
}

void OptionManager::SetAntiAliasing(bool on)
{
    Application::Machine().antiAliasing = on ? 8 : 0;
    for (Camera* camera : World::FindAll<Camera>())
        camera->smoothEdges = on;
}

void OptionManager::SetPostprocessing(int32_t level)
{
    const Ref<EffectVolume> volume = World::Find<EffectVolume>();
    if (!volume)
        return;
    if (level == 0)
        volume->SetEnabled(false);
    if (level == 1 || level == 2)
        for (const char* effect : {"Bloom", "DepthOfField"})
            std::erase(volume->effects, effect);
    if (level == 1)
        for (const char* effect : {"Vignette", "ChromaticAberration", "ShadowsMidtonesHighlights", "SplitToning"})
            std::erase(volume->effects, effect);
}

// --- The copy on the server ---

void OptionManager::SendStorageData()
{
    if (!GameSession::IsStartedSession())
        return;
    const auto forgetChanges = [this, sent = m_changeCount] {
        if (sent == m_changeCount)
            ForgetUnsentChanges();
    };
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageSet(PlayerStorageType::OptionSetting, ToText(),
                                                              {NetworkManager::WEB<Component>(), forgetChanges});
}

void OptionManager::NoteUnsentChange()
{
    ++m_changeCount;
    Settings::Set(UnsentOptionsOf, MyInfo::Account()->AccountID);
}

// Loading does this too: the changes of another account, which has used this device before, are overwritten then, and
// its next sign-in must not send the options of this one.
void OptionManager::ForgetUnsentChanges()
{
    Settings::Delete(UnsentOptionsOf);
    Settings::Flush();
}

void OptionManager::SyncStorageData()
{
    const std::string account = Settings::GetText(UnsentOptionsOf);
    if (!account.empty() && account == MyInfo::Account()->AccountID)
        SendStorageData();
    else
        LoadStorageData();
}

void OptionManager::LoadStorageData()
{
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerStorageGet(
        PlayerStorageType::OptionSetting,
        {NetworkManager::WEB<Component>(),
         [this](const GameData::StorageData& stored) { RecvLoadStorageData(stored); }});
}

void OptionManager::RecvLoadStorageData(const GameData::StorageData& stored)
{
    if (stored.Datas.empty())
        return OptionReset(/*containKeySetting=*/false);
    if (SetFromText(stored.Datas))
        ForgetUnsentChanges();
}

// --- Notifications ---

void OptionManager::SetAllowPushNotification(bool notice, bool game, bool night, std::function<void()> onSuccess,
                                             std::function<void()> onFailed)
{
    using Push = VelquorS::PushNotification;
    const auto allow = [](bool on) { return on ? Push::AllowType::On : Push::AllowType::Off; };
    const auto answered = [onSuccess, onFailed](const VelquorS::MaybeResult& result) {
        if (result && IsUnregisteredPushId(*result))
            ShowUnregisteredPushId();
        if (const auto& callback = result && result->IsSuccess() ? onSuccess : onFailed)
            callback();
    };
    Push::SetAllowPushNotification({allow(notice), allow(game), allow(night)}, answered);
}

void OptionManager::SendLocalPush(SettingType settingType, std::string_view localPushIdKey, const std::string& message,
                                  int64_t delaySeconds) const
{
    constexpr int64_t longestDelay = 99'999'999; // seconds
    if (delaySeconds < 1 || delaySeconds > longestDelay || !GetBool(SettingType::GamePush))
        return;
    if (settingType != SettingType::NONE && !GetBool(settingType))
        return;
    const DateTime due = GameDefine::dtServerTimeNow() + TimeSpan::OfSeconds(delaySeconds);
    if (!GetBool(SettingType::NightPush) && IsNightHour(due.Hour()))
        return;

    using Local = VelquorS::LocalNotification;
    const Local::NotificationPayload payload{.Type = Local::NotificationPayloadType::Default,
                                             .Title = "",
                                             .Message = message,
                                             .Extras = Json::object(),
                                             .FileUrl = "",
                                             .ExecuteUrl = ""};
    Settings::Set(localPushIdKey, Local::SetLocalNotification(static_cast<int32_t>(delaySeconds), 0, payload));
}

void OptionManager::RemoveLocalPush(std::string_view localPushIdKey)
{
    if (!Settings::Has(localPushIdKey))
        return;
    VelquorS::LocalNotification::CancelLocalNotification(Settings::GetInt(localPushIdKey));
    Settings::Delete(localPushIdKey);
}

// --- Nothing calls these yet ---

void OptionManager::SetActiveDOF(bool active)
{
    const Ref<EffectVolume> volume = World::Find<EffectVolume>();
    if (!volume)
        return;
    std::erase(volume->effects, "DepthOfField");
    if (active)
        volume->effects.emplace_back("DepthOfField");
}
