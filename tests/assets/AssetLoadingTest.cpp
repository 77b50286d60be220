#include "assets/AssetBundleManager.h"
#include "assets/ResourcesAssetsLoader.h"
#include "assets/SpriteAtlasController.h"
#include "builder/content/Zip.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Text.h"
#include "net/Controller_NetworkError.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
// An application with a few bundles of its own, in which "fx" needs "paint".
struct AssetLoading : testing::Test {
    AssetLoading()
    {
        Application::Start({.content = folder.path + "/app", .data = folder.path + "/data", .headless = true});
        Application::Machine().version = "1.0.0";
        Ship("android", {{"AssetBundleManifest.json", R"({"fx": ["paint"], "paint": []})"}});
        Ship("resourcesassets_font", {{"ResourcesAssets/Font/Note.txt", "first"}});
        Store("paint", {{"Paint/Red.json", R"({"shader": "Plain"})"}});
        Store("fx", {{"Fx/Spark.json", R"({"components": [{"type": "Renderer", "materials": ["@Paint/Red"]}]})"},
                     {"Fx/Smoke.json", "{}"}});
        Start();
    }

    void Start()
    {
        AssetBundleManager::PurgeManager();
        RunToEnd(ResourcesAssetsLoader::Init());
        assets = AssetBundleManager::Instance();
    }

    void Ship(const std::string& bundle, const builder::FileMap& files)
    {
        Files::Write(folder.path + "/app/assetbundles/" + bundle, builder::Zip(files, builder::Packing::Stored));
    }

    static void Store(std::string_view bundle, const builder::FileMap& files)
    {
        Files::Write(AssetBundleManager::GetAssetBundleFile(bundle), builder::Zip(files, builder::Packing::Stored));
    }

    std::string BuiltInNote()
    {
        RunToEnd(assets->ResourceLoad<TextAsset>("ResourcesAssets/Font/Note"));
        const TextAsset* note = assets->GetAsset<TextAsset>("ResourcesAssets/Font/Note");
        return note ? note->bytes : "";
    }

    TestFolder folder;
    Ref<AssetBundleManager> assets;
};

TEST_F(AssetLoading, TheLastReferenceUnloadsTheBundleAndWhatItNeeds)
{
    RunToEnd(assets->ResourceLoad("Fx/Spark"));
    RunToEnd(assets->ResourceLoad("Fx/Smoke"));
    const Ref<SceneObject> spark = assets->GetAsset("fx/SPARK");
    ASSERT_TRUE(spark);
    EXPECT_EQ(assets->GetLoadedAssetBundle("paint")->m_ReferencedCount, 1);

    EXPECT_TRUE(assets->DeleteObject("Fx/Spark"));
    EXPECT_FALSE(spark);
    EXPECT_FALSE(assets->GetLoadedAssetBundle("fx"));
    EXPECT_FALSE(assets->GetLoadedAssetBundle("paint"));
    EXPECT_FALSE(assets->DeleteObject("Fx/Spark"));

    bool hasSmoke = false;
    assets->ResourceLoadWithCallback<SceneObject>("Fx/Smoke", [&](SceneObject* smoke) { hasSmoke = smoke; });
    Application::Step();
    EXPECT_TRUE(hasSmoke) << "it went with its bundle, and must be loaded again";
}

TEST_F(AssetLoading, EachOfSeveralReferencesHoldsAndReleasesWhatTheBundleNeeds)
{
    RunToEnd(assets->ResourceLoad("Fx/Spark"));
    assets->GetAsset("Fx/Spark");
    assets->GetAsset("Fx/Spark");
    assets->DeleteObject("Fx/Spark");
    assets->GetAsset("Fx/Spark");
    EXPECT_EQ(assets->GetLoadedAssetBundle("paint")->m_ReferencedCount, 2);

    assets->DeleteObject("Fx/Spark");
    EXPECT_TRUE(assets->GetLoadedAssetBundle("paint"));
    assets->DeleteObject("Fx/Spark");
    EXPECT_FALSE(assets->GetLoadedAssetBundle("paint"));
}

TEST_F(AssetLoading, ALoadOutlivesTheRoutineThatBeganItAndASweep)
{
    RoutineHandle first = assets->StartRoutine(assets->ResourceLoad("Fx/Smoke"));
    std::vector<SceneObject*> delivered;
    const auto take = [&](SceneObject* asset) { delivered.push_back(asset); };
    assets->ResourceLoadWithCallback<SceneObject>("Fx/Smoke", take);
    first.Stop();
    Application::Step();
    assets->ResourceLoadWithCallback<SceneObject>("Fx/Smoke", take);
    ASSERT_EQ(delivered.size(), 2u);
    EXPECT_TRUE(delivered[0] && delivered[0] == delivered[1]);
    EXPECT_EQ(assets->GetLoadedObjectInfo("Fx/Smoke").m_ReferCount, 1) << "an asset that was there is not counted";

    assets->ResourceLoadWithCallback<SceneObject>("Fx/Spark", take);
    AssetBundleManager::UnloadUnusedAssetBundles(/*force=*/true);
    Application::Step();
    Application::Step();
    ASSERT_EQ(delivered.size(), 3u);
    EXPECT_TRUE(delivered[2]);
}

TEST_F(AssetLoading, ASweepSparesWhatIsCountedKeptOrBuiltIn)
{
    RunToEnd(assets->ResourceLoad<Material>("Paint/Red", {.dontRemove = true}));
    RunToEnd(assets->ResourceLoad<SceneObject>("Fx/Smoke", {}, [](SceneObject*) {}));
    BuiltInNote();
    AssetBundleManager::UnloadUnusedAssetBundles(/*force=*/false);
    EXPECT_TRUE(assets->GetLoadedAssetBundle("fx"));

    AssetBundleManager::UnloadUnusedAssetBundles(/*force=*/true);
    EXPECT_FALSE(assets->GetLoadedAssetBundle("fx"));
    EXPECT_TRUE(assets->GetAsset<Material>("Paint/Red"));
    for (const char* spared : {"paint", "android", "resourcesassets_font"})
        EXPECT_TRUE(assets->GetLoadedAssetBundle(spared)) << spared;
}

TEST_F(AssetLoading, OnlyATemplateMissingFromItsBundleWaitsForARetry)
{
    RunToEnd(assets->ResourceLoad("Nowhere/Thing"));
    RunToEnd(assets->ResourceLoad<Texture>("Fx/NoPicture"));
    EXPECT_TRUE(assets->IsLoadedObject("Fx/NoPicture"));
    EXPECT_FALSE(assets->GetAsset<Texture>("Fx/NoPicture"));
    EXPECT_THROW(RunToEnd(assets->ResourceLoad("Fx/NoTemplate")), std::runtime_error);
}

TEST_F(AssetLoading, BuiltInBundlesAreCopiedAgainWhenDamagedOrForANewVersion)
{
    Ship("resourcesassets_font", {{"ResourcesAssets/Font/Note.txt", "second"}});
    Application::Machine().version = "1.0.0.7";
    Start();
    EXPECT_EQ(BuiltInNote(), "first");

    Application::Machine().version = "1.0.1";
    Start();
    EXPECT_EQ(BuiltInNote(), "second");

    Files::Write(AssetBundleManager::GetAssetBundleFile("resourcesassets_font"), "damaged");
    Start();
    EXPECT_EQ(BuiltInNote(), "second");
}

// A full disk leaves the storage without the built-in bundles, and a damaged installation has no manifest.
TEST(StartWithoutManifest, ShowsTheErrorPopupFromTheApplicationsOwnBundles)
{
    const TestFolder folder;
    for (const auto& [path, bytes] : TestContent().application)
        if (path != "assetbundles/android")
            Files::Write(folder.path + "/app/" + path, bytes);
    Application::Start({.content = folder.path + "/app", .data = folder.path + "/data", .headless = true});
    Application::Machine().version = "1.0.0";
    AssetBundleManager::Initialize();
    for (int32_t frame = 0; frame < 100 && !Controller_NetworkError::IsOpenUI(); ++frame)
        Application::Step();

    const UIPopup_NetworkError_canvas* popup = Controller_NetworkError::GetUI();
    ASSERT_TRUE(popup);
    const auto labels = popup->object->FindAllBelow<Text>();
    EXPECT_TRUE(
        std::ranges::any_of(labels, [](const auto& label) { return label->text.starts_with("The download failed"); }));
}

TEST_F(AssetLoading, AnAtlasThatFailedIsTriedAgainAndReachesAllWhoWait)
{
    int32_t deliveries = 0;
    const auto count = [&](SpriteAtlas* atlas) { deliveries += atlas != nullptr; };
    SpriteAtlasController::GetAtlas("Icons", count);
    Application::Step();

    Store("prefabs_ui_data_ugui_atlas", {{"Prefabs/UI_Data/UGUI_Atlas/Icons.json", R"({"sprites": {}})"}});
    SpriteAtlasController::GetAtlas("Icons", count);
    SpriteAtlas::requested.Raise("Icons", count);
    Application::Step();
    EXPECT_EQ(deliveries, 2);
    EXPECT_TRUE(SpriteAtlasController::ExistSpriteAtlas("Icons"));
}
} // namespace
