#include "app/ui/UIBase.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UIFlowText.h"
#include "app/widgets/UITextureLoader.h"
#include "app/widgets/UIUnit_TypingLabel.h"
#include "core/ids/views.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
TEST(TypingLabel, HidesWhatIsStillToComeAndKeepsItsTags)
{
    struct Case {
        const char* text;
        int32_t count;
        const char* typed;
    };

    const Case cases[] = {
        {"Hi <color=#f00>red</color>!", 3, "Hi <color=#f00><color=ink/0>red</color></color><color=ink/0>!</color>"},
        {"Hi <color=#f00>red</color>!", 4, "Hi <color=#f00>r<color=ink/0>ed</color></color><color=ink/0>!</color>"},
        {"Hi <color=#f00>red</color>!", 7, "Hi <color=#f00>red</color>!"},
        {"<b><size=9>ab</size></b>", 1, "<b><size=9>a<color=ink/0>b</color></size></b>"},
        {"1 < 2", 3, "1 <<color=ink/0> 2</color>"},
        {"été", 1, "é<color=ink/0>té</color>"},
        {"a<b>", 2, "a<b>"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(UIUnit_TypingLabel::TypedText(c.text, c.count), c.typed) << c.text;
}

TEST(FlowText, OnlyAWideTextScrolls)
{
    SceneObject* area = SceneObject::Create("Area");
    const Ref<UIFlowText> flow = area->Add<UIFlowText>();
    flow->m_rectParent = area->Add<RectTransform>();
    flow->m_targetText = SceneObject::Create("Label", area->transform)->Add<Text>();
    flow->m_targetText->size = 10;
    flow->m_moveSpeed = 100;
    int32_t passes = 0;
    flow->SetCallback([&] { ++passes; });

    flow->SetText("short");
    Application::Step(5);
    EXPECT_EQ(passes, 0);

    // It is 120 wide, and has to cross an area of 100.
    flow->SetText(std::string(20, 'x'));
    Application::Step(2.1);
    EXPECT_EQ(passes, 0);
    Application::Step(0.2);
    EXPECT_EQ(passes, 1);
}

// Makes a picture for every name but "missing", a frame after it was asked for.
struct SlowPictures : UITextureLoader::TextureAssetLoader {
    Routine LoadTexture(std::string, std::string) override
    {
        ++loads;
        co_await NextFrame();
    }

    Texture* GetTexture(std::string_view name, std::string_view path) const override
    {
        if (name == "missing")
            return nullptr;
        Texture* picture = Texture::Create(1, 1);
        picture->name = std::string(path) + "/" + std::string(name);
        return picture;
    }

    int32_t loads = 0;
};

struct TextureLoaderTest : testing::Test {
    TextureLoaderTest() { StartWithInterface(); }

    static Ref<RawImage> NewImage() { return SceneObject::Create("Image")->Add<RawImage>(); }

    void Load(RawImage* image, const std::string& name)
    {
        const auto note = [this, name](RawImage*, bool succeeded) { told += name + (succeeded ? " " : "? "); };
        UITextureLoader::StartLoad(image, name, note, source);
    }

    static void Finish()
    {
        for (int32_t frame = 0; frame < 100 && UIManager::TextureLoader()->IsActive(); ++frame)
            Application::Step();
    }

    std::shared_ptr<SlowPictures> source = std::make_shared<SlowPictures>();
    std::string told;
};

TEST_F(TextureLoaderTest, TheLastRequestForAnImageWins)
{
    const Ref<RawImage> image = NewImage();
    Load(image, "a/face");
    Application::Step();
    Load(image, "b/face");
    Finish();
    EXPECT_EQ(told, "b/face ");
    EXPECT_EQ(image->texture->name, "b/face") << "the folder is a part of the name";

    Load(image, "A/Face");
    EXPECT_EQ(image->texture->name, "a/face") << "the replaced load has reached the cache";
    Load(image, "a/missing");
    Finish();
    EXPECT_EQ(told, "b/face A/Face a/missing? ");
    EXPECT_FALSE(image->IsEnabled());
}

TEST_F(TextureLoaderTest, LoadsEighteenAtATime)
{
    for (int32_t number = 0; number < 40; ++number)
        Load(NewImage(), "a/" + std::to_string(number));
    Application::Step();
    EXPECT_EQ(source->loads, 18);
    Finish();
    EXPECT_EQ(source->loads, 40);
}

TEST_F(TextureLoaderTest, APictureOnTheDeviceIsThereAtOnceAndToldOnce)
{
    source = nullptr;
    const Ref<RawImage> image = NewImage();
    Load(image, "Prefabs/UI_Data/UI_Texture/Thumbnail/WrenFace");
    EXPECT_TRUE(image->texture);
    Finish();
    EXPECT_TRUE(image->texture && image->IsEnabled());
    EXPECT_EQ(told, "Prefabs/UI_Data/UI_Texture/Thumbnail/WrenFace ");
}

TEST(UnusedElements, AreDestroyedButNeverTheSystemPopup)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    for (const eUIType type : {eUIType::P_SystemPopup, eUIType::P_Support_canvas, eUIType::P_RegionSelector_canvas})
        RunToEnd(ui.LoadUI(type));
    ui.OpenPopupUI(eUIType::P_Support_canvas)->SetActive(false);
    ui.KillUnusedUI();
    EXPECT_FALSE(ui.IsLoadedUI(eUIType::P_RegionSelector_canvas));
    EXPECT_TRUE(ui.IsLoadedUI(eUIType::P_Support_canvas)) << "it is on the stack";
    EXPECT_TRUE(ui.IsLoadedUI(eUIType::P_TimeNotice)) << "it is a part of the root";
    EXPECT_TRUE(ui.IsLoadedUI(eUIType::P_SystemPopup));
}

struct Entrance : Component {
    void Start(int32_t number) { shown += std::to_string(number); }

    std::string shown;
    FIELDS_OF(Entrance, Component)
    METHODS(Entrance, Start)
};

REGISTER(Entrance);

TEST(Appearances, PlayOneAfterAnother)
{
    StartWithInterface();
    UIManager& ui = *UIManager::Instance;
    const Ref<Entrance> entrance = SceneObject::Create("Entrance")->Add<Entrance>();
    SceneObject* gone = SceneObject::Create("Gone");
    ui.SetAppearanceObject(entrance->object, "Start", 1);
    ui.SetAppearanceObject(gone, "Start", 2);
    ui.SetAppearanceObject(entrance->object, "Start", 3);
    DestroyNow(gone);
    EXPECT_EQ(entrance->shown, "1");
    ui.OpenRemainAppearanceObject();
    EXPECT_EQ(entrance->shown, "13");
    ui.OpenRemainAppearanceObject();
    ui.SetAppearanceObject(entrance->object, "Start", 4);
    EXPECT_EQ(entrance->shown, "134");
}
} // namespace
