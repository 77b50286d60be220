#include "app/settings/LocalPrefsManager.h"

#include "app/services/GameDefine.h"
#include "app/settings/KeyData.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/OptionManager.h"
#include "core/ids/goods.h"
#include "core/ids/net.h"
#include "core/text/ToolsTexts.h"
#include "core/time/DateTimeExts.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "engine/system/Application.h"
#include "engine/system/Settings.h"
#include "lobby/achievements/AchievementManager.h"
#include "platform/RegionSelectorManager.h"

#include <fmt/format.h>

namespace {
// The names under which the settings are stored. Devices hold them, so the odd spellings stay. lobby/Screens.cpp
// repeats those of FighterListHelp, RankingHelp and ControllerHelp.
namespace PrefsKey {
constexpr std::string_view SelectedServer = "SelectedServer";
constexpr std::string_view AgreedTerms = "AgreedTermsOfService";
constexpr std::string_view BundleSizePopup = "ShowBundleSizePopup";
constexpr std::string_view BundleVersion = "AssetbundleVersion";
constexpr std::string_view Review = "ShowReview";
constexpr std::string_view Language = "LanguageValue";
constexpr std::string_view HasConnected = "IsFirstConnect";
constexpr std::string_view LastFunnel = "LastFunnelLogType";
constexpr std::string_view LoginDay = "LastLoginDay";
constexpr std::string_view Version = "LastGameVersion";
constexpr std::string_view VersionCode = "LastGameVersionCode";
constexpr std::string_view PCOnly = "MatchingPCOnlyKey";
constexpr std::string_view BoxNoticeOff = "MysterBoxNoti";
constexpr std::string_view FighterListHelp = "FighterListWebViewOneShot";
constexpr std::string_view MasteryHelp = "FighterMasteryWebviewOneshot";
constexpr std::string_view ControllerHelp = "ControllerWebviewOneshot";
constexpr std::string_view RankingHelp = "RankingWebviewOneshot";
constexpr std::string_view FatigueHelp = "FatigueWebviewOneshot";
constexpr std::string_view JewelMaterial = "AccountJewelMaterial";
constexpr std::string_view TopMenuCurrency = "TopMenuCurrencyType";
constexpr std::string_view DayOfYear = "LoginDayOfYear";
constexpr std::string_view PracticeLeft = "PracticeLeftSelected";
constexpr std::string_view PracticeRight = "PracticeRightSelected";
constexpr std::string_view PracticeMap = "PracticeMapSelected";
constexpr std::string_view PlayerId = "PidOverride";
constexpr std::string_view Shortcut = "ShortcutItem";
constexpr std::string_view PinnedGroup = "AchievementGroupPinData";
constexpr std::string_view RewardTooltipTime = "InGameResultShowRewardToolTipCoolTime";

// What a change of account deletes.
constexpr std::string_view OfAccount[] = {
    LoginDay,        AgreedTerms,  Review,         PlayerId,    LastFunnel,       Version,       BoxNoticeOff,
    FighterListHelp, MasteryHelp,  ControllerHelp, RankingHelp, FatigueHelp,      JewelMaterial, TopMenuCurrency,
    DayOfYear,       PracticeLeft, PracticeRight,  PracticeMap, RewardTooltipTime};

std::string Funnel(VelquorFunnelType step)
{
    return fmt::format("SendFunnel{0}", static_cast<int32_t>(step));
}

std::string GroupUnlock(int32_t groupIndex)
{
    return fmt::format("AchievementGroupUnlockFlag_{0}", groupIndex);
}

std::string AchievementUnlock(int32_t achievementIndex)
{
    return fmt::format("AchievementUnlockFlag_{0}", achievementIndex);
}
} // namespace PrefsKey

bool GetFlag(std::string_view key, bool otherwise = false)
{
    return Settings::GetInt(key, otherwise) == 1;
}

void SetFlag(std::string_view key, bool on)
{
    Settings::Set(key, on ? 1 : 0);
}

const bool s_resetsServerLabel = OnReset([] { LocalPrefsManager::DisplayServerLabel.clear(); }, /*forTestsOnly=*/true);
} // namespace

void LocalPrefsManager::Save()
{
    Settings::Flush();
}

void LocalPrefsManager::RemoveAll(bool keepAssetBundleData)
{
    if (!keepAssetBundleData)
        RemoveAssetbundleValues();
    for (const std::string_view key : PrefsKey::OfAccount)
        Settings::Delete(key);
    for (int32_t step = 0; step < static_cast<int32_t>(VelquorFunnelType::FunnelMax); ++step)
        Settings::Delete(PrefsKey::Funnel(static_cast<VelquorFunnelType>(step)));
    OptionManager::Instance()->OptionReset(/*containKeySetting=*/true);
    RegionSelectorManager::DeleteSavedRegion();
    DeleteAchievementData();
    Save();
}

// --- Start-up ---

std::string LocalPrefsManager::SelectedServerName()
{
    return Settings::GetText(PrefsKey::SelectedServer);
}

void LocalPrefsManager::SetSelectedServerName(std::string name)
{
    Settings::Set(PrefsKey::SelectedServer, std::move(name));
}

bool LocalPrefsManager::AgreedTermsOfService()
{
    return GetFlag(PrefsKey::AgreedTerms);
}

void LocalPrefsManager::SetAgreedTermsOfService(bool agreed)
{
    SetFlag(PrefsKey::AgreedTerms, agreed);
    Save();
}

LanguageManager::eLanguage LocalPrefsManager::GameLanguage()
{
    const int32_t stored =
        Settings::GetInt(PrefsKey::Language, static_cast<int32_t>(LanguageManager::DefaultLanguage()));
    const auto language = static_cast<LanguageManager::eLanguage>(stored);
    return LanguageManager::IsActivedLanguage(language) ? language : LanguageManager::eLanguage::en;
}

void LocalPrefsManager::SetGameLanguage(LanguageManager::eLanguage language)
{
    Settings::Set(PrefsKey::Language, static_cast<int32_t>(language));
    Save();
}

bool LocalPrefsManager::NeedGuestConnect()
{
    return Settings::GetInt(PrefsKey::HasConnected) == 0;
}

void LocalPrefsManager::SetNeedGuestConnect(bool needed)
{
    SetFlag(PrefsKey::HasConnected, !needed);
}

bool LocalPrefsManager::HasShortcutItemData()
{
    return !GetShortCutItemData().empty();
}

std::string LocalPrefsManager::GetShortCutItemData()
{
    return Settings::GetText(PrefsKey::Shortcut);
}

void LocalPrefsManager::SetShortCutItemData(std::string item)
{
    Settings::Set(PrefsKey::Shortcut, std::move(item));
}

// --- Versions ---

void LocalPrefsManager::SetShowBundleSizePopup(bool show)
{
    SetFlag(PrefsKey::BundleSizePopup, show);
}

int32_t LocalPrefsManager::AssetbundleVersion()
{
    return Settings::GetInt(PrefsKey::BundleVersion);
}

void LocalPrefsManager::SetAssetbundleVersion(int32_t version)
{
    Settings::Set(PrefsKey::BundleVersion, version);
}

void LocalPrefsManager::RemoveAssetbundleValues()
{
    Settings::Delete(PrefsKey::BundleSizePopup);
    Settings::Delete(PrefsKey::BundleVersion);
}

// --- Days ---

void LocalPrefsManager::SaveLoginDayIfDateChanged()
{
    const int32_t today = DateTimeExts::ToUnixEpoch(GameDefine::dtServerTimeNow()).Days();
    if (today == Settings::GetInt(PrefsKey::LoginDay))
        return;
    ClearRankingWebviewCount();
    Settings::Set(PrefsKey::LoginDay, today);
    Save();
}

int32_t LocalPrefsManager::GetLoginDayOfYear()
{
    return Settings::GetInt(PrefsKey::DayOfYear);
}

void LocalPrefsManager::SaveLoginDayOfYear()
{
    Settings::Set(PrefsKey::DayOfYear, GameDefine::dtServerTimeNow().DayOfYear());
    Save();
}

// --- What is shown only once ---

bool LocalPrefsManager::ShowReview()
{
    return GetFlag(PrefsKey::Review);
}

void LocalPrefsManager::SetShowReview(bool shown)
{
    SetFlag(PrefsKey::Review, shown);
}

bool LocalPrefsManager::FighterMasteryWebviewOneshot()
{
    return GetFlag(PrefsKey::MasteryHelp);
}

void LocalPrefsManager::SetFighterMasteryWebviewOneshot(bool shown)
{
    SetFlag(PrefsKey::MasteryHelp, shown);
}

void LocalPrefsManager::ClearRankingWebviewCount()
{
    Settings::Delete(PrefsKey::RankingHelp);
}

bool LocalPrefsManager::FatigueWebviewOneshot()
{
    return GetFlag(PrefsKey::FatigueHelp);
}

void LocalPrefsManager::SetFatigueWebviewOneshot(bool shown)
{
    SetFlag(PrefsKey::FatigueHelp, shown);
}

bool LocalPrefsManager::IsMysteryBoxNoti()
{
    return Settings::GetInt(PrefsKey::BoxNoticeOff) == 0;
}

void LocalPrefsManager::SetIsMysteryBoxNoti(bool mayShow)
{
    SetFlag(PrefsKey::BoxNoticeOff, !mayShow);
    Save();
}

std::string LocalPrefsManager::GetInGameResultShowRewardToolTipCoolTime()
{
    return Settings::GetText(PrefsKey::RewardTooltipTime);
}

void LocalPrefsManager::SetInGameResultShowRewardToolTipCoolTime(std::string time)
{
    Settings::Set(PrefsKey::RewardTooltipTime, std::move(time));
}

bool LocalPrefsManager::ContainSendFunnelLog(VelquorFunnelType step)
{
    return Settings::Has(PrefsKey::Funnel(step));
}

void LocalPrefsManager::SetSendFunnelLog(VelquorFunnelType step)
{
    Settings::Set(PrefsKey::Funnel(step), 0);
}

// --- Choices that screens remember ---

void LocalPrefsManager::SetMatchingPCOnly(bool pcOnly)
{
    SetFlag(PrefsKey::PCOnly, pcOnly);
}

int32_t LocalPrefsManager::GetAccountJewelMaterial()
{
    return Settings::GetInt(PrefsKey::JewelMaterial);
}

void LocalPrefsManager::SetAccountJewelMaterial(int32_t slot)
{
    Settings::Set(PrefsKey::JewelMaterial, slot);
}

CurrencyType LocalPrefsManager::GetTopMenuCurrencyType()
{
    return static_cast<CurrencyType>(
        Settings::GetInt(PrefsKey::TopMenuCurrency, static_cast<int32_t>(CurrencyType::FM)));
}

void LocalPrefsManager::SetTopMenuCurrencyType(CurrencyType currency)
{
    Settings::Set(PrefsKey::TopMenuCurrency, static_cast<int32_t>(currency));
}

int32_t LocalPrefsManager::PracticeLeftSelected()
{
    return Settings::GetInt(PrefsKey::PracticeLeft);
}

void LocalPrefsManager::SetPracticeLeftSelected(int32_t fighterIndex)
{
    Settings::Set(PrefsKey::PracticeLeft, fighterIndex);
}

int32_t LocalPrefsManager::PracticeRightSelected()
{
    return Settings::GetInt(PrefsKey::PracticeRight);
}

void LocalPrefsManager::SetPracticeRightSelected(int32_t fighterIndex)
{
    Settings::Set(PrefsKey::PracticeRight, fighterIndex);
}

int32_t LocalPrefsManager::PracticeMapSelected()
{
    return Settings::GetInt(PrefsKey::PracticeMap);
}

void LocalPrefsManager::SetPracticeMapSelected(int32_t stageIndex)
{
    Settings::Set(PrefsKey::PracticeMap, stageIndex);
}

// --- Achievements ---

int32_t LocalPrefsManager::GetAchievementGroupPinData()
{
    return Settings::GetInt(PrefsKey::PinnedGroup);
}

void LocalPrefsManager::SetAchievementGroupPinData(int32_t groupIndex)
{
    Settings::Set(PrefsKey::PinnedGroup, groupIndex);
}

bool LocalPrefsManager::GetAchievementGroupUnlockFlag(int32_t groupIndex)
{
    return GetFlag(PrefsKey::GroupUnlock(groupIndex));
}

void LocalPrefsManager::SetAchievementGroupUnlockFlag(int32_t groupIndex, bool played)
{
    SetFlag(PrefsKey::GroupUnlock(groupIndex), played);
}

bool LocalPrefsManager::GetAchievementUnlockFlag(int32_t achievementIndex)
{
    return GetFlag(PrefsKey::AchievementUnlock(achievementIndex));
}

void LocalPrefsManager::SetAchievementUnlockFlag(int32_t achievementIndex, bool played)
{
    SetFlag(PrefsKey::AchievementUnlock(achievementIndex), played);
}

void LocalPrefsManager::DeleteAchievementData()
{
    SetAchievementGroupPinData(-1);
    if (!AchievementManager::IsInstantiated())
        return;

    for (const auto& category : AchievementManager::Instance()->CategoryDataList) {
        for (const auto& group : category->GroupDataList) {
            SetAchievementGroupUnlockFlag(group->Index(), false);
            for (const auto& achievement : group->DataList)
                SetAchievementUnlockFlag(achievement->Index(), false);
        }
    }
}

// --- Key bindings ---

std::string LocalPrefsManager::GetKeyMappingDataKey(KeyMappingType mapping, KeySettingType action, int32_t slot)
{
    return fmt::format("KeyMapping.{0}.KeyCode{1}{2}", NameOf(mapping), NameOf(action), slot);
}

GameData::KeyData LocalPrefsManager::GetKeyMappingData(KeyMappingType mapping, KeySettingType action, int32_t slot,
                                                       const GameData::KeyData& defaultKey)
{
    const std::string key = GetKeyMappingDataKey(mapping, action, slot);
    return Settings::Has(key) ? GameData::KeyData::Create(Settings::GetInt(key)) : defaultKey;
}

void LocalPrefsManager::SetKeyMappingData(KeyMappingType mapping, KeySettingType action, int32_t slot,
                                          const GameData::KeyData& key)
{
    Settings::Set(GetKeyMappingDataKey(mapping, action, slot), key.ToInt());
}

// --- Nothing calls these yet ---

std::string LocalPrefsManager::PidOverride()
{
    return Settings::GetText(PrefsKey::PlayerId);
}

void LocalPrefsManager::SetPidOverride(std::string playerId)
{
    if (playerId.empty())
        Settings::Delete(PrefsKey::PlayerId);
    else
        Settings::Set(PrefsKey::PlayerId, std::move(playerId));
}

bool LocalPrefsManager::ShowBundleSizePopup()
{
    return GetFlag(PrefsKey::BundleSizePopup, true);
}

std::string LocalPrefsManager::LastGameVersion()
{
    return Settings::GetText(PrefsKey::Version, "0.0.0");
}

void LocalPrefsManager::SetLastGameVersion(std::string version)
{
    Settings::Set(PrefsKey::Version, std::move(version));
}

std::string LocalPrefsManager::LastGameVersionCode()
{
    return Settings::GetText(PrefsKey::VersionCode, "0");
}

void LocalPrefsManager::SetLastGameVersionCode(std::string code)
{
    Settings::Set(PrefsKey::VersionCode, std::move(code));
}

bool LocalPrefsManager::IsNewGameVersion()
{
    return Ombrine::Tools::CompareVersion(Application::Machine().version, LastGameVersion()) < 0;
}

void LocalPrefsManager::ResetVersionData()
{
    SetLastGameVersion(Application::Machine().version);
}

bool LocalPrefsManager::FighterListWebviewOneshot()
{
    return GetFlag(PrefsKey::FighterListHelp);
}

void LocalPrefsManager::SetFighterListWebviewOneshot(bool shown)
{
    SetFlag(PrefsKey::FighterListHelp, shown);
}

bool LocalPrefsManager::ControllerWebviewOneshot()
{
    return GetFlag(PrefsKey::ControllerHelp);
}

void LocalPrefsManager::SetControllerWebviewOneshot(bool shown)
{
    SetFlag(PrefsKey::ControllerHelp, shown);
}

bool LocalPrefsManager::RankingWebviewOneshot()
{
    return GetFlag(PrefsKey::RankingHelp);
}

void LocalPrefsManager::SetRankingWebviewOneshot(bool shown)
{
    SetFlag(PrefsKey::RankingHelp, shown);
}

int32_t LocalPrefsManager::GetLastFunnelLogType()
{
    return Settings::GetInt(PrefsKey::LastFunnel);
}

void LocalPrefsManager::SetLastFunnelLogType(int32_t type)
{
    Settings::Set(PrefsKey::LastFunnel, type);
}

bool LocalPrefsManager::MatchingPCOnly()
{
    return GetFlag(PrefsKey::PCOnly);
}
