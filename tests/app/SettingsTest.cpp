#include "app/services/GameDefine.h"
#include "app/settings/KeyData.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/controls.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "engine/scene/World.h"
#include "engine/system/Application.h"

#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <time.h>
#include <unistd.h>

static time_t s_secondsAsleep = 0;

// While the computer sleeps, only one of the clocks goes on.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept
{
    const long result = syscall(SYS_clock_gettime, clock, time);
    if (clock == CLOCK_BOOTTIME)
        time->tv_sec += s_secondsAsleep;
    return static_cast<int>(result);
}

TEST(Language, FollowsTheDeviceUntilAnOfferedOneIsStored)
{
    using eLanguage = LanguageManager::eLanguage;
    Application::Machine().language = 40; // simplified Chinese
    EXPECT_EQ(LocalPrefsManager::GameLanguage(), eLanguage::tc);
    EXPECT_EQ(LanguageManager::LanguageType(), eLanguage::tc);
    EXPECT_EQ(LanguageManager::GetLanguageName(), "en");
    EXPECT_EQ(LanguageManager::GetLanguageCode(eLanguage::tc), "zh_tw-Unknown");

    LocalPrefsManager::SetGameLanguage(eLanguage::ar);
    EXPECT_EQ(LocalPrefsManager::GameLanguage(), eLanguage::en);
    EXPECT_EQ(LanguageManager::GetTypeByIndex(4), eLanguage::th);
    EXPECT_EQ(LanguageManager::GetTypeByIndex(12), eLanguage::en);
}

TEST(Language, ArabicIsShapedForOtherLanguagesOnly)
{
    const auto byTag = std::exchange(StringFormatter::ByTag, [](std::string_view) { return "\u0628\u062A"; });
    EXPECT_EQ(LanguageManager::GetCommonlyName(LanguageManager::eLanguage::ar), "\uFE96\uFE91");
    LanguageManager::SetLanguageType(LanguageManager::eLanguage::ar);
    EXPECT_EQ(LanguageManager::GetCommonlyName(), "\u0628\u062A");
    StringFormatter::ByTag = byTag;
}

TEST(LocalPrefs, ChangeOfAccountKeepsWhatBelongsToTheDevice)
{
    LocalPrefsManager::SetNeedGuestConnect(false);
    LocalPrefsManager::SetAssetbundleVersion(7);
    LocalPrefsManager::SetAgreedTermsOfService(true);
    LocalPrefsManager::SetIsMysteryBoxNoti(false);
    LocalPrefsManager::SetSendFunnelLog(VelquorFunnelType(27));
    ASSERT_TRUE(LocalPrefsManager::ContainSendFunnelLog(VelquorFunnelType(27)));

    LocalPrefsManager::RemoveAll(/*keepAssetBundleData=*/true);
    EXPECT_FALSE(LocalPrefsManager::NeedGuestConnect());
    EXPECT_EQ(LocalPrefsManager::AssetbundleVersion(), 7);
    EXPECT_FALSE(LocalPrefsManager::AgreedTermsOfService());
    EXPECT_TRUE(LocalPrefsManager::IsMysteryBoxNoti());
    EXPECT_FALSE(LocalPrefsManager::ContainSendFunnelLog(VelquorFunnelType(27)));
    EXPECT_EQ(LocalPrefsManager::GetAchievementGroupPinData(), -1);
}

TEST(LocalPrefs, RankingHelpShowsAgainOnTheNextDay)
{
    constexpr int64_t TenSecondsToMidnight = 20'000 * 86'400'000LL - 10'000;
    GameDefine::SetServerTime(TenSecondsToMidnight, 0);
    LocalPrefsManager::SaveLoginDayIfDateChanged();
    LocalPrefsManager::SetRankingWebviewOneshot(true);
    for (const bool isSameDay : {true, false}) {
        Application::Step(6);
        LocalPrefsManager::SaveLoginDayIfDateChanged();
        EXPECT_EQ(LocalPrefsManager::RankingWebviewOneshot(), isSameDay);
    }
    EXPECT_EQ(DateTimeExts::ServerTimeNow().Second(), 2);
}

TEST(LocalPrefs, KeyBindingsAreStoredPacked)
{
    const GameData::KeyData axis{
        .isTrigger1 = true, .keyAxisType = KeyAxisType::Axis10, .keyAxisSignType = KeyAxisSignType::Negative};
    LocalPrefsManager::SetKeyMappingData(KeyMappingType::Keyboard, KeySettingType::Up, 1, axis);
    EXPECT_EQ(LocalPrefsManager::GetKeyMappingData(KeyMappingType::Keyboard, KeySettingType::Up, 1, {}).ToInt(),
              100720);
    EXPECT_EQ(LocalPrefsManager::GetKeyMappingData(KeyMappingType::Keyboard, KeySettingType::Up, 0, {}).ToInt(), 0);
}

TEST(GameDefine, RunningTimeLeavesOutTheBackground)
{
    Application::Step(10.9);
    EXPECT_EQ(GameDefine::AppRunningTime(), 10);
    GameDefine::OnAppBackground();
    Application::Step(5);
    GameDefine::OnAppForeground();
    Application::Step(5.6);
    GameDefine::OnAppForeground();
    EXPECT_EQ(GameDefine::AppRunningTime(), 5);
}

TEST(GameDefine, TheServersTimeGoesOnWhileTheComputerSleeps)
{
    Application::Start({.headless = true});
    World::Post([] {
        const DateTime before = GameDefine::dtServerTimeNow();
        s_secondsAsleep = 3600;
        EXPECT_GE(GameDefine::dtServerTimeNow() - before, TimeSpan::OfHours(1));
        Application::Quit();
    });
    Application::Run();
}
