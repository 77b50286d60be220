#include "core/ids/account.h"
#include "core/ids/controls.h"
#include "core/ids/goods.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/NumericStringPool.h"
#include "core/text/StringDefine.h"
#include "core/text/StringEnum.h"
#include "engine/system/Input.h"
#include "tests/support/Keyboards.h"

#include <gtest/gtest.h>

namespace {
// A string table that answers each tag with itself.
struct StringDefineTest : testing::Test {
    StringDefineTest()
    {
        StringFormatter::ByTag = [](std::string_view tag) { return std::string(tag); };
    }

    ~StringDefineTest() override { StringFormatter::ByTag = m_before; }

    decltype(StringFormatter::ByTag) m_before = StringFormatter::ByTag;
};
} // namespace

TEST_F(StringDefineTest, NamesWhatTheContentHolds)
{
    using Define = StringDefine;

    struct Case {
        std::string name, expected;
    };

    const Case cases[] = {
        {Define::GetDayOfWeekString(0), "System.Corvane.Lobby.Watch.Sunday.Name"},
        {Define::GetDayOfWeekString(6), "System.Corvane.Lobby.Watch.Saturday.Name"},
        {Define::GetDayOfWeekString(7), ""},
        {Define::GetDayOfWeekString(-1), ""},
        {Define::GetKeySettingName(KeySettingType::Left), "System.Corvane.OptionCategory_01_list00_00.Name"},
        {Define::GetKeySettingName(KeySettingType::MaxModeSkill), "System.Corvane.OptionCategory_01_list01_06.Name"},
        {Define::GetKeySettingName(KeySettingType::Pause), ""},
        {Define::GetControllerStatShortName(ControllerItemStatType::Resilience), "controllerStat.4.Short.Name"},
        {Define::GetControllerStatShortName(ControllerItemStatType::Max), ""},
        {Define::GetTierSpriteName(AccountTierGrade::Gold), "Icon_Tier_Gold"},
        {Define::GetTierSpriteName(AccountTierGrade::None), ""},
        {Define::GetTierSpriteName(AccountTierGrade(6)), ""},
        {Define::GetDivisionSpriteName(5), "Tier_Grade_5"},
        {Define::GetDivisionSpriteName(6), ""},
        {Define::GetTierSeasonOverFxSoundPath(AccountTierGrade::None), "Prefabs/SND/UI/UI_Fx_Seasonover_Unranked_01"},
        {Define::GetTierSeasonOverJingleSoundPath(AccountTierGrade::Diamond),
         "Prefabs/SND/UI/Jingle/UI_Jingle_Seasonover_Diamond_01"},
        {Define::GetTierSeasonOverFxSoundPath(AccountTierGrade(6)), ""},
        {Define::GetTierChangeFxSoundPath(AccountTierGrade::Silver), "Prefabs/SND/UI/UI_Fx_Grade_BronzeToSilver_Up_01"},
        {Define::GetTierChangeFxSoundPath(AccountTierGrade::Bronze), ""},
        {Define::ConvertThumbnail_ByPreset("img", 2), "img_3p"},
        {Define::ConvertThumbnail_ByPreset("img", 0), "img"},
        {Define::GetResourcePathByCountry("Voice/{0}/win"), "Voice/global/win"},
        {Define::GetResourcePathByCountry("Banner/{0}/Top{x}"), "Banner/global/Top{x}"},
        {Define::BuiltinStringTablePath("en"), "ResourcesAssets/BuiltinTable/BuildSystemTable_en"},
        {Define::BuiltinAllowedCharactersPath(LanguageManager_eLanguage::ko),
         "ResourcesAssets/BuiltinTable/AllowedCharacters_Kor"},
        {Define::BuiltinAllowedCharactersPath(LanguageManager_eLanguage::ja),
         "ResourcesAssets/BuiltinTable/AllowedCharacters"},
        {StringEnum::GetStringValue(eGameResult::Win, true), "System.TeamEvent.EventEnd_3.Name"},
        {StringEnum::GetStringValue(eGameResult::None, true), ""},
        {StringEnum::GetStringValue(SceneType::Lobby, false), ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.name, c.expected);
}

TEST_F(StringDefineTest, KeysBearWhatStandsOnThem)
{
    struct Case {
        Key key;
        const char* name;
    };

    const Case cases[] = {
        {Key::None, "System.Corvane.Option_Button_KeyNull.Name"},
        {Key('a'), "A"},
        {Key::F1, "F1"},
        {Key::Alpha0, "0"},
        {Key::Keypad9, "9"},
        {Key::KeypadPeriod, "."},
        {Key::KeypadEnter, "Enter"},
        {Key::Backslash, "\\"},
        {Key::LeftArrow, "←"},
        {Key::RightWindows, "Apps"},
        {Key::Space, "Space"},
        {Key::JoystickButton0, "Button0"},
        {Key::Joystick1Button0, "1Button0"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(StringDefine::GetKeyCodeName(c.key), c.name);

    KeyboardLayout::Put(FrenchKeyboard);
    EXPECT_EQ(StringDefine::GetKeyCodeName(Key('q')), "A");
    EXPECT_EQ(StringDefine::GetKeyCodeName(Key('1')), "1");
}

TEST_F(StringDefineTest, MoneyIsWrittenAsTheTextSays)
{
    StringFormatter::ByTag = [](std::string_view) { return std::string("{0:N0}"); };
    EXPECT_EQ(StringDefine::IntToDispalyString(-1234567), "-1,234,567");
    EXPECT_EQ(StringDefine::LongToDispalyString(9'000'000'000), "9,000,000,000");
}

TEST(NumericStringPool, CutsWhatIsLeftOfASecond)
{
    struct Case {
        float seconds;
        const char* text;
    };

    const Case cases[] = {{25.2f, "25"}, {3.7f, "3"}, {1, "1"},  {0.96f, "0.9"}, {0.3f, "0.3"},
                          {0.05f, "0"},  {0, "0"},    {-3, "0"}, {NAN, "0"}};
    for (const Case& c : cases)
        EXPECT_EQ(NumericStringPool::GetCommaNumber(c.seconds), c.text) << c.seconds;
}
