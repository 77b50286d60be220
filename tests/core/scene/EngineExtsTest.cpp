#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "core/scene/NativeScreen.h"
#include "core/scene/RoutineUtils.h"
#include "core/text/FontManager.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/system/Application.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

TEST(EngineExts, VectorsInTables)
{
    struct Case {
        const char* text;
        Vec3 vector;
    };

    const Case cases[] = {
        {"1,2,3", {1, 2, 3}},
        {"-0.5, 1e2,.25", {-0.5f, 100, 0.25f}},
        {"1,2", {}},
        {"1,x,3", {}},
        {"1,2,3,4", {}},
        {"1,2,", {}},
        {"", {}},
    };
    for (const Case& c : cases)
        EXPECT_EQ(EngineExts::Parse(c.text), c.vector) << c.text;
}

TEST(EngineExts, WhatIsGoneIsPassedOver)
{
    const Ref<SceneObject> first = SceneObject::Create("first"), gone = SceneObject::Create("gone");
    const Ref<SceneObject> last = SceneObject::Create("last");
    DestroyNow(gone);
    EngineExts::SafeSetActive(std::vector<Ref<SceneObject>>{first, nullptr, gone, last}, false);
    EXPECT_FALSE(first->IsActive());
    EXPECT_FALSE(last->IsActive());
    EngineExts::SafeSetActive(last->transform, true);
    EXPECT_TRUE(last->IsActive());
}

TEST(CanvasExts, TheLastRequestDecidesTheSprite)
{
    std::map<std::string, std::function<void(SpriteAtlas*)>> loaded;
    const Subscription loader =
        SpriteAtlas::requested.Subscribe([&](std::string name, auto answer) { loaded[name] = answer; });
    const Ref<Image> icon = SceneObject::Create("icon")->Add<Image>();
    Sprite shown;
    SpriteAtlas atlas; // without sprites: what comes out of it is none
    icon->sprite = &shown;

    std::string told;
    CanvasExts::SafeSetSprite(icon, "Large", "coin", false, [&] { told += "coin "; });
    CanvasExts::SafeSetSprite(icon, "Small", "gem", false, [&] { told += "gem "; });
    loaded["Small"](&atlas);
    EXPECT_FALSE(icon->sprite);
    EXPECT_FALSE(icon->object->IsActive()) << "it would be a white box";
    icon->sprite = &shown;
    loaded["Large"](&atlas);
    EXPECT_TRUE(icon->sprite);
    EXPECT_EQ(told, "gem coin ");
}

TEST(EngineExts, DrawsACopyOverAll)
{
    Material shared;
    shared.Set("_ZTestType", 4);
    const Ref<Renderer> spark = SceneObject::Create("spark")->Add<Renderer>();
    spark->materials = {&shared};
    EngineExts::SetZTest(spark->object, 8);
    EXPECT_EQ(spark->materials[0]->Get("_ZTestType").x, 8);
    EXPECT_FALSE(spark->materials[0]->Has("_Ztest"));
    EXPECT_EQ(shared.Get("_ZTestType").x, 4);
    DestroyNow(spark->object);
}

TEST(NativeScreen, IsTurnedWhenItStandsUpright)
{
    Application::Machine().width = 1080;
    Application::Machine().height = 1920;
    EXPECT_EQ(NativeScreen::width(), 1080);
    NativeScreen::CheckScreenOrientation();
    EXPECT_EQ(NativeScreen::width(), 1920);
    EXPECT_EQ(NativeScreen::height(), 1080);
    EXPECT_EQ(Application::Machine().width, 1920);

    Application::SetResolution(960, 540, true); // the options save power
    NativeScreen::CheckScreenOrientation();
    EXPECT_EQ(NativeScreen::width(), 1920);
}

static Routine Unpack(int32_t files, bool fails)
{
    for (; files > 0; --files)
        co_await NextFrame();
    if (fails)
        throw std::runtime_error("the disk is full");
}

TEST(RoutineUtils, TellsWhatEndedARoutine)
{
    struct Host : Component {};

    for (const bool fails : {false, true}) {
        SCOPED_TRACE(fails);
        Application::Reset();
        std::string told;
        const auto tell = [&](std::exception_ptr error) {
            try {
                if (error)
                    std::rethrow_exception(error);
                told = "done";
            } catch (const std::exception& thrown) {
                told = thrown.what();
            }
        };
        const Ref<Host> host = SceneObject::Create("")->Add<Host>();
        const RoutineHandle unpacking = RoutineUtils::StartThrowingRoutine(host, Unpack(2, fails), tell);
        Application::Step();
        EXPECT_EQ(told, "");
        Application::Step();
        EXPECT_EQ(told, fails ? "the disk is full" : "done");
        EXPECT_FALSE(unpacking.IsRunning());
    }
}

TEST(FontManager, EachLanguageHasItsFont)
{
    struct OwnFont : Font {};

    Font *latin, *korean;

    struct Case {
        const char* what;
        const char* language;
        bool updates;
        Font** font;
        Font** label;
    };

    const Case cases[] = {
        {"a font of its own", "ko", true, &korean, &korean},
        {"none of its own", "fr", true, &latin, &latin},
        {"the default language's", "", true, &korean, &korean},
        {"texts that wait", "ko", false, &korean, nullptr},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Application::Reset();
        latin = new OwnFont;
        korean = new OwnFont;
        const Ref<Text> label = SceneObject::Create("label")->Add<Text>();
        label->object->SetActive(false);
        VYRFont::FontManager loaded;
        loaded.updateFontWhenSetCurrentLanguage = c.updates;
        loaded.defaultLanguage = "ko";
        loaded.m_FallbackFont = latin;
        loaded.m_FontInfo = {{"ko", korean}, {"ko", latin}};

        VYRFont::FontManager& fonts = *VYRFont::FontManager::Instance();
        fonts.Initialize(&loaded);
        fonts.SetCurrentLanguage(c.language);
        EXPECT_EQ(fonts.CurrentFont(), *c.font);
        EXPECT_EQ(label->font, c.label ? *c.label : nullptr);
    }
}

TEST(EngineExts, ARangeEndsWithItsList)
{
    struct Case {
        int32_t start, length;
        const char* switchedOff;
    };

    for (const Case& c : {Case{1, 2, "bc"}, {2, INT32_MAX, "cd"}, {-1, 2, "a"}, {4, 1, ""}, {1, -1, ""}}) {
        std::vector<Ref<SceneObject>> objects;
        for (const char* name : {"a", "b", "c", "d"})
            objects.push_back(SceneObject::Create(name));
        EngineExts::SafeSetActive(objects, c.start, c.length, false);
        std::string switchedOff;
        for (const Ref<SceneObject>& object : objects)
            if (!object->IsActive())
                switchedOff += object->name;
        EXPECT_EQ(switchedOff, c.switchedOff);
    }
}

TEST(EngineExts, FindsComponentsByName)
{
    Transform* model = SceneObject::Create("model")->transform;
    const Ref<Renderer> hidden = SceneObject::Create("sword", model)->Add<Renderer>();
    const Ref<Renderer> shown = SceneObject::Create("sword trail", model)->Add<Renderer>();
    hidden->object->SetActive(false);
    EXPECT_FALSE(EngineExts::FindByName<Renderer>(model, "sword"));
    EXPECT_EQ(EngineExts::FindByName<Renderer>(model, "sword", Which::All), hidden);
    EXPECT_EQ(EngineExts::ContainByName<Renderer>(model, "sword"), shown);
    EXPECT_FALSE(EngineExts::ContainByName<Renderer>(model, ""));
    EXPECT_EQ(EngineExts::GetActiveChildList(model).size(), 1u);
}

TEST(EngineExts, ColoursAndLayersAsTexts)
{
    EXPECT_EQ(EngineExts::ToHex({1, 0.5f, 0, 1}), "FF8000");
    EXPECT_EQ(EngineExts::ToHex({2, -1, NAN, 0}), "FF0000");
    DefineLayers({{5, "UI"}, {31, "Last"}}, {});
    EXPECT_EQ(EngineExts::ToLayerString(0), "Nothing");
    EXPECT_EQ(EngineExts::ToLayerString(1 << 31), "Last");
    EXPECT_EQ(EngineExts::ToLayerString(1 << 5 | 1), "Mixed...");
    EXPECT_EQ(EngineExts::ToMultipleLayerString(1 << 5 | 1 << 31, ", "), "UI, Last");
}

TEST(EngineExts, ADictionaryIsStoredAsTwoLists)
{
    using Dictionary = EngineExts::SerializableDictionary<std::string, int32_t>;
    Dictionary written{{"a", 1}, {"b", 2}};
    written.OnBeforeSerialize();
    Dictionary read;
    ASSERT_TRUE(ReadJson(read, WriteJson(written)));
    read.OnAfterDeserialize();
    EXPECT_EQ(read, written);
    read.keys = {"c", "c"};
    EXPECT_THROW(read.OnAfterDeserialize(), std::invalid_argument);
    EXPECT_EQ(read, written);
}
