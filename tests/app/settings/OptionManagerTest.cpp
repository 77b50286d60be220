#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/settings/OptionManager.h"
#include "battle/ui/keys/KeyProfiles.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "core/ids/settings.h"
#include "data/model/account/StorageData.h"
#include "engine/system/Input.h"
#include "engine/system/Settings.h"
#include "tests/support/InstalledContent.h"
#include "tests/support/Keyboards.h"

#include <gtest/gtest.h>

namespace {
TEST(Options, ResolutionFollowsTheShapeOfTheScreen)
{
    struct Case {
        const char* what;
        std::pair<int32_t, int32_t> native;
        int32_t lowRes;
        float option;
        std::pair<int32_t, int32_t> size;
    };

    const Case cases[] = {
        {"high stops at 1080 lines", {2560, 1440}, 540, 1, {1920, 1080}},
        {"middle on a phone", {2400, 1080}, 540, 0.5f, {1600, 720}},
        {"low on a phone", {2400, 1080}, 540, 0, {1200, 540}},
        {"high on a tablet", {2048, 1536}, 540, 1, {2048, 1536}},
        {"middle on a tablet", {2048, 1536}, 540, 0.5f, {1280, 960}},
        {"low on a tablet", {2048, 1536}, 540, 0, {960, 720}},
        {"low without a configured height", {2400, 1080}, 0, 0, {2400, 1080}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        Application::SetResolution(c.native.first, c.native.second, true);
        GameDefine::lowRes = c.lowRes;
        OptionManager::Instance()->SetGraphicOption(c.option);
        EXPECT_EQ(std::pair(Application::Machine().width, Application::Machine().height), c.size);
    }
}

TEST(Options, AResizedWindowKeepsTheChosenResolution)
{
    StartWithContent();
    GameDefine::lowRes = 540;
    OptionManager::Instance()->InitOnIntro();
    OptionManager::Instance()->SetValue(SettingType::Resolution, 0);
    Application::SetResolution(2400, 1080, /*fullScreen=*/false);
    Application::windowResized.Raise();
    EXPECT_EQ(Application::Machine().width, 1200);
    OptionManager::Instance()->SetValue(SettingType::Resolution, 1);
    EXPECT_EQ(Application::Machine().width, 2400);
}

TEST(Options, TheServersCopyChangesOnlyWhatItNamesProperly)
{
    StartWithContent();
    OptionManager& options = *OptionManager::Instance();
    options.SetFramerate(OptionManager::Framerate::InGame);
    options.RecvLoadStorageData(
        {.Datas = R"({"Volume": 1, "KeySetup": 0, "BGM": 0, "SE": "loud", "VOICE": 1e99, "Framerate": 0})"});
    options.RecvLoadStorageData({.Datas = "[broken"});
    EXPECT_EQ(Settings::GetFloat("BGM"), 0.00001f);
    EXPECT_EQ(options.GetValue(SettingType::SE), OptionManager::GetDefaultValue(SettingType::SE));
    EXPECT_FALSE(Settings::Has("VOICE"));
    EXPECT_EQ(Application::Machine().frameRate, 30);

    options.RecvLoadStorageData({});
    EXPECT_EQ(options.GetValue(SettingType::BGM), OptionManager::GetDefaultValue(SettingType::BGM));
}

TEST(Options, TheFirstCopyIsPutBackAtTheNextStart)
{
    StartWithContent();
    OptionManager& options = *OptionManager::Instance();
    KeySettingManager& keys = *KeySettingManager::Instance();
    KeyMappingData mapping = *keys.GetKeyMappingData(KeyMappingType::Keyboard);
    mapping.UniqueSet(KeySettingType::Combo, 0, GameData::KeyData::Create(KeyCode::P));
    keys.SaveSetting(KeyMappingType::Keyboard, mapping);
    options.SetValue(SettingType::BGM, 0.3f);

    for (int32_t lesson = 0; lesson < 2; ++lesson) {
        options.KeepSettings();
        options.OptionReset(/*containKeySetting=*/true);
        EXPECT_EQ(keys.GetKeyData(KeySettingType::Combo, 0).keyCode, KeyCode::A);
    }
    options.InitOnIntro();
    EXPECT_FLOAT_EQ(options.GetValue(SettingType::BGM), 0.3f);
    EXPECT_EQ(keys.GetKeyData(KeySettingType::Combo, 0).keyCode, KeyCode::P);

    // From here on the player's changes count again.
    options.SetValue(SettingType::BGM, 0.4f);
    options.InitOnIntro();
    EXPECT_FLOAT_EQ(options.GetValue(SettingType::BGM), 0.4f);
}

TEST(Keys, AModifierChoosesBetweenTwoBindingsOfOneKey)
{
    StartWithContent();
    const auto plain = GameData::KeyData::Create(KeyCode::A);
    const auto shifted = GameData::KeyData::Create(10097);
    Input::PutKey(Key::LeftShift, true);
    Input::PutKey(Key::A, true);
    Input::PutKey(Key::Joystick1Button0, true);
    Application::Step();
    EXPECT_FALSE(plain.GetKeyDown());
    EXPECT_TRUE(shifted.GetKeyDown());
    EXPECT_EQ(shifted.GetName(), "Shift + A");

    Input::PutKey(Key::LeftShift, false);
    Input::PutKey(Key::A, false);
    Application::Step();
    EXPECT_FALSE(shifted.GetKeyUp(false));
    EXPECT_TRUE(shifted.GetKeyUp(true));
    EXPECT_TRUE(GameData::KeyData::Create(KeyCode::JoystickButton0).GetKey());
}

// They stored what a key writes.
TEST(Keys, ThoseOfAnEarlierVersionStayInTheirPlaces)
{
    using Combos = std::vector<std::pair<KeySettingType, Key>>;

    struct Case {
        const char* what;
        const KeyboardLayout& layout;
        Combos stored;
        Combos places;
    };

    const Key free = Key::None;
    const Case cases[] = {
        {"a changed key, and defaults beside it",
         FrenchKeyboard,
         {{KeySettingType::Guard, Key('m')}, {KeySettingType::Combo, Key('a')}, {KeySettingType::SkillA, Key('q')}},
         {{KeySettingType::Guard, Key::Semicolon},
          {KeySettingType::Combo, Key('q')},
          {KeySettingType::SkillA, Key('a')}}},
        {"nothing but defaults",
         FrenchKeyboard,
         {{KeySettingType::Combo, Key('a')}, {KeySettingType::SkillA, Key('q')}},
         {{KeySettingType::Combo, Key('a')}, {KeySettingType::SkillA, Key('q')}}},
        {"a key that this keyboard doesn't write, in a place that is taken",
         GermanKeyboard,
         {{KeySettingType::Roll, Key::Slash}, {KeySettingType::Guard, Key::Minus}},
         {{KeySettingType::Roll, free}, {KeySettingType::Guard, Key::Slash}}},
        {"a key that this keyboard doesn't write, in a free place",
         GermanKeyboard,
         {{KeySettingType::Roll, Key::Slash}},
         {{KeySettingType::Roll, Key::Slash}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        StartWithContent();
        for (const auto& [action, key] : c.stored)
            LocalPrefsManager::SetKeyMappingData(KeyMappingType::Keyboard, action, 0,
                                                 GameData::KeyData::Create(KeyCode(key)));
        KeySettingManager::Instance();

        // The layout is unknown until there is a display, and a player may change it later.
        for (const KeyboardLayout& layout : {c.layout, UsKeyboard, c.layout})
            KeyboardLayout::Put(layout);
        for (const auto& [action, place] : c.places)
            EXPECT_EQ(Key(KeySettingManager::Instance()->GetKeyData(action, 0).keyCode), place) << NameOf(action);
    }
}

TEST(Keys, ThatAnEarlierVersionHasKeptForLaterGetTheirPlacesOnce)
{
    StartWithContent();
    KeyboardLayout::Put(FrenchKeyboard);
    const auto restoredCombo = [] {
        Settings::Set("KeptOptions", "{}");
        OptionManager::Instance()->InitOnIntro();
        return Key(KeySettingManager::Instance()->GetKeyData(KeySettingType::Combo, 0).keyCode);
    };
    Settings::Set("KeptKeys", R"({"KeyMapping.Keyboard.KeyCodeCombo0": 109})");
    EXPECT_EQ(restoredCombo(), Key::Semicolon);
    Settings::Set("KeptKeys", KeySettingManager::Instance()->ToText());
    EXPECT_EQ(restoredCombo(), Key::Semicolon);
}

TEST(Keys, PadsNameTheirButtonsAndKeepSomeForThemselves)
{
    StartWithContent();
    const KeyProfile_XboxOne standard;
    const std::pair<int32_t, const char*> names[] = {
        {615, "RS-Down"}, {715, "RS-Up"}, {357, "Start"}, {618, "Not set"}};
    for (const auto& [packed, name] : names)
        EXPECT_EQ(standard.GetName(GameData::KeyData::Create(packed)), name);
    EXPECT_FALSE(standard.IsSettingAble(KeyCode::Joystick1Button7));
    EXPECT_EQ(KeyProfile_ExRevolution().GetName(GameData::KeyData::Create(714)), "Axis4 Down");
    EXPECT_TRUE(KeyProfile_Ps4().IsInputDevice("Wireless Controller"));
    EXPECT_FALSE(KeyProfile_Ps4().IsInputDevice("Wireless Controller 2"));
}
} // namespace
