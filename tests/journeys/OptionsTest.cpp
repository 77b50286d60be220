#include "app/rendering/EffectVolume.h"
#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "app/ui/PopupBase.h"
#include "app/ui/UIManager.h"
#include "battle/ui/keys/KeyProfiles.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "battle/ui/layout/UIView_ControlSetting.h"
#include "battle/ui/options/OptionSettingController.h"
#include "battle/ui/options/UIPopup_OptionSetting.h"
#include "bots/PracticeTour.h"
#include "bots/opponents/FighterPlan.h"
#include "core/ids/controls.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/tables.h"
#include "core/ids/views.h"
#include "data/model/controls/ControlSettingStorage.h"
#include "economy/currency/CurrencyManager.h"
#include "engine/graphics/Camera.h"
#include "engine/system/KeyboardLayout.h"
#include "engine/system/Settings.h"
#include "engine/ui/Text.h"
#include "lobby/fighters/Controller_SkillPreview.h"
#include "platform/LocalPushManager.h"
#include "tests/support/Journey.h"

#include <nlohmann/json.hpp>

namespace {
struct Options : Journey {
    void Open()
    {
        OptionSettingController::OpenOptionPopup();
        WaitFor(eUIType::P_OptionSetting_canvas);
    }

    static UIPopup_OptionSetting* Popup() { return World::Find<UIPopup_OptionSetting>(); }

    void TapInRow(SettingType type, std::string_view part, KeySettingType action = KeySettingType::None)
    {
        Tap(Popup()->FindItem(type, action)->transform->FindBelow(part)->object);
    }

    // What the next start of the program would read.
    static Json OnDisk(const std::string& key)
    {
        std::string file;
        Files::Read(Application::DataFolder() + "/settings.json", file);
        return Json::parse(file).value(key, Json());
    }
};

TEST_F(Options, AreStoredAtOnceAndShownAgain)
{
    StartInLobby();
    Open();
    const size_t rows = Popup()->OptionSettingItems().size();
    const OptionManager& options = *OptionManager::Instance();

    TapInRow(SettingType::GraphicQuality, "m_toggleRadio2");
    EXPECT_EQ(options.GetValue(SettingType::PostProcessing), 3);
    EXPECT_EQ(options.GetValue(SettingType::GraphicQuality), 2);
    TapInRow(SettingType::Resolution, "m_toggleRadio1");
    EXPECT_EQ(options.GetValue(SettingType::Resolution), 0.5f);
    EXPECT_EQ(options.GetValue(SettingType::GraphicQuality), OptionSettingController::GraphicQualityCustomIndex);
    TapInRow(SettingType::BGM, "More");
    TapInRow(SettingType::AutoGuard, "m_toggleOff");
    Picture("Options_GameEnd");
    EXPECT_FLOAT_EQ(OnDisk("BGM").get<float>(), 0.6f);

    Tap("Notifications");
    Picture("Options_Notifications");
    TapInRow(SettingType::GamePush, "m_toggleOff");
    EXPECT_FALSE(options.GetBool(SettingType::MysteryBoxOpenPush));
    EXPECT_FALSE(Popup()->FindItem(SettingType::MysteryBoxOpenPush)->isActive());
    WaitUntilClosed(eUIType::P_TimeNotice);
    Tap("Profile");
    Picture("Options_Profile");
    Back();
    WaitUntilClosed(eUIType::P_OptionSetting_canvas);

    OptionManager::Instance()->ResetCacheData();
    Open();
    EXPECT_EQ(Popup()->OptionSettingItems().size(), rows);
    EXPECT_EQ(Popup()->FindItem(SettingType::BGM)->object->FindBelow<Slider>()->Current(), 6);
    EXPECT_FALSE(options.GetBool(SettingType::AutoGuard));

    Tap("System");
    Picture("Options_System");
    Tap("Reset all");
    EXPECT_TRUE(options.GetBool(SettingType::AutoGuard));
    EXPECT_TRUE(Popup()->FindItem(SettingType::MysteryBoxOpenPush)->isActive());
}

TEST_F(Options, OfTheGraphicsHoldForTheCamerasOfLaterScenes)
{
    StartInLobby();
    OptionManager::Instance()->SetValue(SettingType::AntiAliasing, 0);
    OptionManager::Instance()->SetValue(SettingType::PostProcessing, 0);
    const auto isPlain = [] { return !Camera::Main()->smoothEdges && !World::Find<EffectVolume>()->IsEnabled(); };
    SceneManager::ChangeCurrentScene(
        SceneType::Lobby_SkillPreview, /*loadingImage=*/false, LoadingTipType::None,
        std::make_shared<SceneParamSkillPreview>(static_cast<int32_t>(bots::Fighter::Moss)));
    WaitFor(eUIType::V_SkillPreview_canvas);
    EXPECT_TRUE(isPlain());

    SceneManager::GotoLobby();
    WaitFor(SceneType::Lobby);
    bots::OpenPractice(*this);
    Tap("START");
    bots::WaitForFight(*this);
    EXPECT_TRUE(isPlain());
}

TEST_F(Options, PendingNotificationsFollowTheirSwitches)
{
    StartInLobby();
    for (const SettingType option : {SettingType::GamePush, SettingType::NightPush, SettingType::APRecoverPush})
        OptionManager::Instance()->SetValue(option, 1);

    // The notification is due between 23 and 24 o'clock, which counts as night.
    const int32_t hoursUntilNight = (46 - GameDefine::dtServerTimeNow().Hour()) % 24 + 1;
    CurrencyManager::Instance()->SetActionPoint(99, 100, backend.Now() + hoursUntilNight * 3'600'000LL);
    LocalPushManager::Instance()->RefreshLocalPush(SettingType::APRecoverPush);
    const auto isPending = [] { return Settings::Has("PushKey_APRecoverPush"); };
    EXPECT_TRUE(isPending());

    Open();
    Tap("Notifications");
    for (const SettingType option : {SettingType::NightPush, SettingType::GamePush}) {
        TapInRow(option, "m_toggleOff");
        EXPECT_FALSE(isPending()) << NameOf(option);
        WaitUntilClosed(eUIType::P_TimeNotice);
        TapInRow(option, "m_toggleOn");
        EXPECT_TRUE(isPending()) << NameOf(option);
        WaitUntilClosed(eUIType::P_TimeNotice);
    }

    TapInRow(SettingType::APRecoverPush, "m_toggleOff");
    EXPECT_FALSE(isPending());
    Tap("System");
    Tap("Reset all");
    EXPECT_TRUE(isPending());
}

TEST_F(Options, ThatTheServerHasNotSeenSurviveTheEndOfTheProgram)
{
    StartInLobby();
    OptionManager& options = *OptionManager::Instance();
    options.SetValue(SettingType::BGM, 0.3f);
    options.SetValue(SettingType::Resolution, 0);
    Relaunch();
    ReturnToLobby();
    EXPECT_FLOAT_EQ(options.GetValue(SettingType::BGM), 0.3f);
    EXPECT_EQ(Application::Machine().height, 540);

    // From here on the server's copy counts again, also where this device has an older one.
    Settings::Set("BGM", 0.9f);
    Relaunch();
    ReturnToLobby();
    EXPECT_FLOAT_EQ(options.GetValue(SettingType::BGM), 0.3f);
}

TEST_F(Options, AreNeverSentToAnotherAccount)
{
    StartInLobby();
    OptionManager& options = *OptionManager::Instance();
    options.SetValue(SettingType::BGM, 0.3f);

    // Somebody else signs in on this device, and then the first player again.
    const std::string first = std::exchange(MyInfo::Account()->AccountID, "someone else");
    options.SyncStorageData();
    Settle();
    MyInfo::Account()->AccountID = first;
    options.SyncStorageData();
    Settle();
    EXPECT_TRUE(backend.Seen("web player/storageSet").empty());

    // A player who signs out gets the options of his last visit back, not those of whoever came between.
    options.SetValue(SettingType::BGM, 0.4f);
    LocalPrefsManager::RemoveAll(/*keepAssetBundleData=*/true);
    options.SyncStorageData();
    Settle();
    EXPECT_TRUE(backend.Seen("web player/storageSet").empty());
}

TEST_F(Options, AKeyChangesWhenItIsSaved)
{
    StartInLobby();
    Open();
    const auto saved = [](KeySettingType action, int32_t slot = 0) {
        return KeySettingManager::Instance()->GetKeyData(action, slot).keyCode;
    };
    Tap("Keys");
    TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::Combo);
    Press(Key('q'));
    WaitForText("Not set");
    TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::SkillB);
    Picture("Options_Keys");
    Press(Key(KeyCode::Keypad5));
    EXPECT_EQ(saved(KeySettingType::Combo), KeyCode::A);

    Tap("Save");
    EXPECT_EQ(saved(KeySettingType::Combo), KeyCode::Q);
    EXPECT_EQ(saved(KeySettingType::SkillA), KeyCode::None);
    EXPECT_EQ(saved(KeySettingType::SkillB), KeyCode::Alpha5);
    EXPECT_EQ(saved(KeySettingType::SkillB, 1), KeyCode::Keypad5);
    EXPECT_EQ(OnDisk("KeyMapping.Keyboard.KeyCodeCombo0"), 113);

    Tap("Reset");
    Tap("P_SystemPopup/OK");
    EXPECT_EQ(saved(KeySettingType::Combo), KeyCode::A);
    Tap("Show keys");
    WaitFor(eUIType::P_KeySettingDisplay_canvas);
    EXPECT_TRUE(Sees("Escape skill"));

    // The first skill's key writes another letter from now on.
    KeyboardLayout::Put({{{Key('s'), U's'}, {Key('q'), U'ä'}}});
    Frames(1);
    const auto isNewLetter = [](const Text* label) { return label->text == "Ä"; };
    EXPECT_EQ(std::ranges::count_if(World::FindAll<Text>(), isNewLetter), 3)
        << "in the options' row, on the drawn keyboard and below it";
}

TEST_F(Options, WhoLeavesWithKeysThatAreNotSavedIsAsked)
{
    StartInLobby();
    const auto change = [this](Key key) {
        Open();
        Tap("Keys");
        TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::Combo);
        Press(key);
    };
    const auto saved = [] { return Key(KeySettingManager::Instance()->GetKeyData(KeySettingType::Combo, 0).keyCode); };
    change(Key('j'));
    Back();
    Tap("P_SystemPopup/m_objOkBtn");
    EXPECT_EQ(saved(), Key('j'));
    change(Key('k'));
    Tap("Game");
    Tap("P_SystemPopup/m_objCancelBtn");
    EXPECT_EQ(saved(), Key('j'));

    // Nothing is left to ask about, also when the saved keys go.
    Tap("System");
    Tap("Reset all");
    WaitUntilClosed(eUIType::P_TimeNotice);
    Back();
    WaitUntilClosed(eUIType::P_OptionSetting_canvas);
    EXPECT_FALSE(IsOpen(eUIType::P_SystemPopup));
}

TEST_F(Options, TheBackKeyFirstEndsAWaitForAKey)
{
    StartInLobby();
    Open();
    Tap("Keys");
    TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::Combo);
    Back();
    ASSERT_TRUE(IsOpen(eUIType::P_OptionSetting_canvas));

    // A row waits no longer when its page is left.
    TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::Combo);
    Tap("Game");
    Back();
    WaitUntilClosed(eUIType::P_OptionSetting_canvas);
}

TEST_F(Options, UnpluggingThePadReturnsToTheKeyboard)
{
    StartInLobby();
    KeySettingManager* keys = KeySettingManager::Instance();
    keys->AddProfile(std::make_shared<KeyProfile_XboxOne>());
    Input::PutJoysticks({"", "XBOX pad"});
    Open();
    Tap("Keys");
    Tap("Keyboard");
    Tap("Standard gamepad");
    TapInRow(SettingType::KeySetup, "m_objKeySetupArea", KeySettingType::Combo);
    Input::PutAxis("Axis5", -1);
    WaitForText("RS-Up");

    Input::PutJoysticks({});
    Frames(2);
    EXPECT_EQ(keys->KeyMappingType(), KeyMappingType::Keyboard);
}

struct LayoutEditor : Journey {
    // Moves in small steps, as a finger does.
    void Slide(Vec2 from, Vec2 to)
    {
        for (int32_t step = 0; step <= 10; ++step) {
            Input::PutTouch(0, from + (to - from) * (step / 10.0f), true);
            Frames(1);
        }
        Picture("LayoutEditor_Drag");
        Input::PutTouch(0, to, false);
        Frames(2);
    }
};

TEST_F(LayoutEditor, KeepsOnlyPlacesThatAreFree)
{
    StartInLobby();
    UIManager::OpenUIAsync(eUIType::V_ControlSetting_canvas);
    WaitFor(eUIType::V_ControlSetting_canvas);
    UIView_ControlSetting* view = World::Find<UIView_ControlSetting>();
    int32_t changes = 0;
    view->StartEditing([&] { ++changes; });
    const auto placeOf = [&](ControlSettingType type) {
        const Vec3 place = view->FindButton(type)->transform->Position();
        return Vec2{place.x, place.y};
    };
    const auto roll = [&] { return view->CurrentLayout().Find(ControlSettingType::Roll); };
    const Vec2 start = placeOf(ControlSettingType::Roll);
    const Vec2 free{500, 400};

    Slide(start, free); // The button is not selected yet.
    TapAt(start);
    for (const Vec2 refused : {placeOf(ControlSettingType::Combo), Vec2{640, 650}, Vec2{start.x, 2}})
        Slide(start, refused);
    EXPECT_EQ(changes, 0);
    EXPECT_NEAR(placeOf(ControlSettingType::Roll).x, start.x, 0.1f);

    // A second finger takes the selection away while the first one drags.
    const Vec2 taken = placeOf(ControlSettingType::Combo);
    Input::PutTouch(0, start, true);
    Frames(1);
    Input::PutTouch(0, taken, true);
    Frames(1);
    Input::PutTouch(1, placeOf(ControlSettingType::Guard), true);
    Frames(1);
    Input::PutTouch(1, placeOf(ControlSettingType::Guard), false);
    Frames(1);
    Input::PutTouch(0, taken, false);
    Frames(2);
    EXPECT_NEAR(placeOf(ControlSettingType::Roll).x, start.x, 0.1f);
    EXPECT_EQ(changes, 0);
    TapAt(start);

    Slide(start, free);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(roll().anchorType, AnchorType::BottomLeft);
    EXPECT_NEAR(placeOf(ControlSettingType::Roll).y, free.y, 12);

    Tap("m_btnPlusScale");
    EXPECT_EQ(roll().scalePercent, 1);
    Picture("LayoutEditor_Selected");
    const Vec3 corner = view->FindButton(ControlSettingType::Roll)->TouchAreaRectTransform()->WorldCorners()[2];
    Slide({corner.x - 3, corner.y - 3}, {corner.x + 90, corner.y});
    EXPECT_TRUE(Sees("MAX"));
    Tap("m_btnPlusScale");
    EXPECT_EQ(roll().scalePercent, 50);
    EXPECT_EQ(changes, 3);

    // This place was right of the middle of a wider window.
    view->SetButtonPosition(ControlSettingType::Guard,
                            {.anchorType = AnchorType::BottomRight, .anchorPosition = {-1100, 300}});
    EXPECT_EQ(view->CurrentLayout().Find(ControlSettingType::Guard).anchorType, AnchorType::BottomRight);
}
} // namespace
