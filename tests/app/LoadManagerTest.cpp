#include "app/scenes/LoadManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UIUnit_Tooltip.h"
#include "assets/AssetBundleManager.h"
#include "builder/content/Zip.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "engine/system/Input.h"
#include "engine/ui/Text.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

TEST(LoadQueue, ACallbackHoldsBackLaterEntriesAndMayAddMore)
{
    StartWithInterface();
    LoadManager& queue = *LoadManager::Instance();
    const Ref<UIManager> ui = UIManager::Instance;
    std::string events;
    const auto note = [&](const char* what) -> std::function<void()> {
        return
            [&, what] { events += what + std::string(ui->IsLoadedUI(eUIType::P_RegionSelector_canvas) ? "+ " : "- "); };
    };
    queue.AddLoadAssetLowPriority(LoadAssetType::None, "", "", {note("low")});
    queue.AddLoadAsset(eUIType::P_RegionSelector_canvas);
    queue.AddLoadAsset(LoadAssetType::None, "", {note("barrier")});
    queue.AddLoadAsset(LoadAssetType::Object, "Nowhere/Thing",
                       {[&] { queue.AddLoadAssetScene("2.LobbyScene", {note("added")}); }});
    queue.loadingEndCallBack = note("end");
    queue.AssetLoadStart();
    EXPECT_EQ(events, "barrier- ");
    EXPECT_TRUE(ui->m_objCollisionPanel->IsActive());

    queue.loadingEndCallBack = note("joined");
    queue.AssetLoadStart();
    for (int32_t frame = 0; frame < 10 && queue.IsLoadingInProgress(); ++frame)
        Application::Step();
    EXPECT_EQ(events, "barrier- low+ added+ end+ joined+ ");
    EXPECT_EQ(World::ActiveScene(), "2.LobbyScene");
    EXPECT_FALSE(ui->m_objCollisionPanel->IsActive());
}

TEST(LoadQueue, GoesOnAfterACallbackThrowsAndStartsAgainOneFrameAfterItsEnd)
{
    LoadManager& queue = *LoadManager::Instance();
    bool hasRunAgain = false;
    queue.AddLoadAsset(LoadAssetType::None, "", {[] { throw std::runtime_error("on purpose"); }});
    queue.loadingEndCallBack = [&] {
        queue.loadingEndCallBack = [&] { hasRunAgain = true; };
        queue.AssetLoadStart();
    };
    queue.AssetLoadStart();
    EXPECT_FALSE(queue.IsLoadingInProgress());
    EXPECT_FALSE(hasRunAgain);
    Application::Step();
    EXPECT_TRUE(hasRunAgain);
}

TEST(LoadQueue, LoadsAStageFromItsBundle)
{
    StartWithContent();
    Files::Write(AssetBundleManager::GetAssetBundleFile("bg_shed"),
                 builder::Zip({{"scenes/Shed.json", "[]"}}, builder::Packing::Stored));
    LoadManager::Instance()->AddLoadAssetScene("Shed");
    LoadManager::Instance()->AssetLoadStart();
    for (int32_t frame = 0; frame < 3; ++frame)
        Application::Step();
    EXPECT_EQ(World::ActiveScene(), "Shed");
    EXPECT_FALSE(LoadManager::Instance()->IsLoadingInProgress());
}

TEST(LoadQueue, TriesADataTableOnceAndALanguageFileEveryTime)
{
    StartWithContent();
    LoadManager& queue = *LoadManager::Instance();
    EXPECT_TRUE(queue.IsTableLoaded("charactertable", /*isLanguageTable=*/false)) << "the start has loaded it";
    EXPECT_FALSE(queue.LoadTableByName("CharacterTable", /*isLanguageTable=*/false));
    EXPECT_TRUE(queue.LoadTableByName("ConfigTable", /*isLanguageTable=*/true));
}

TEST(Tooltip, TwoRequestsDuringItsLoadShowOneThatATapCloses)
{
    StartWithInterface();
    UIUnit_Tooltip::Create(UIManager::Instance->root(), {0, 1}, "earlier");
    UIUnit_Tooltip::Create(UIManager::Instance->root(), {0, 1}, "later");
    Application::Step();
    const std::vector<Ref<UIUnit_Tooltip>> tooltips = World::FindAll<UIUnit_Tooltip>();
    ASSERT_EQ(tooltips.size(), 1u);
    EXPECT_EQ(tooltips[0]->object->FindBelow<Text>()->text, "later");

    for (const bool isDown : {true, false}) {
        Input::PutTouch(0, {300, 300}, isDown);
        Application::Step();
        Application::Step();
    }
    EXPECT_FALSE(tooltips[0]->object->IsActive());
}
