/*
 * Checks how the locale variables of the environment decide the culture and language of
 * Application: LC_ALL goes before LANG, and LANGUAGE before both once they name a real locale.
 */
#include "engine/system/Application.h"

#include <cstdlib>

#include <gtest/gtest.h>

TEST(SystemLanguage, IsThatOfTheSystemsPrograms)
{
    struct Case {
        const char* all;
        const char* lang;
        const char* favourites;
        const char* culture;
    };

    // An empty variable counts as one that is not set. From fr:en the first is taken, and fr
    // becomes fr-FR.
    const Case cases[] = {
        {"", "de_AT.UTF-8", "", "de-AT"},
        {"ja_JP.UTF-8", "de_DE.UTF-8", "", "ja-JP"},
        {"", "en_US.UTF-8", "fr:en", "fr-FR"},
        {"", "sr_RS@latin", "", "sr-RS"},

        // Without a locale, or in one that the game knows nothing of, it stays English.
        {"", "", "fr", "en-US"},
        {"C.UTF-8", "de_DE.UTF-8", "fr", "en-US"},
        {"", "tlh_XX", "", "en-US"},
    };
    // LC_MESSAGES also ranks before LANG, so a value from the tester's own environment would spoil
    // the cases.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG", "LANGUAGE"})
        unsetenv(name);
    for (const Case& each : cases) {
        Application::Reset();
        setenv("LC_ALL", each.all, 1);
        setenv("LANG", each.lang, 1);
        setenv("LANGUAGE", each.favourites, 1);
        Application::FollowSystemLanguage();
        EXPECT_EQ(Application::Machine().culture, each.culture) << each.all << each.lang << each.favourites;
        const int32_t language = Application::Machine().language;
        EXPECT_EQ(engine::SystemCultures[language].substr(0, 2), std::string_view(each.culture).substr(0, 2));
    }
}
