#include "app/popups/Notice.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/account/MyInfo.h"
#include "engine/ui/Text.h"
#include "modes/region/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"
#include "tests/support/Journey.h"

namespace {
struct FirstScene : Journey {
    void OpenRegions()
    {
        RegionSelectorManager::Instance()->OpenRegionSelectorUI();
        WaitFor(eUIType::P_RegionSelector_canvas);
    }

    static std::string MarkedRegion()
    {
        for (const Ref<UIUnit_Region>& region : World::FindAll<UIUnit_Region>())
            if (region->transform->FindBelow("m_objSelected")->object->IsActive())
                return region->transform->FindBelow("m_txtName")->object->Get<Text>()->text;
        return "";
    }
};

// A tap moves the mark, closing leads back to the scene.
TEST_F(FirstScene, ARegionCanBeChosen)
{
    StartInLobby([](servers::Call&) {});
    OpenRegions();
    EXPECT_EQ(MarkedRegion(), "Near") << "the sign-in chooses by the player's country";
    Tap("Far");
    EXPECT_EQ(MarkedRegion(), "Far");
    Tap("P_RegionSelector_canvas/Confirm");
    EXPECT_FALSE(IsOpen(eUIType::P_RegionSelector_canvas));
    WaitUntil("the other region's server", [&] { return backend.Seen("lobby LOGIN").size() == 2; });
    WaitForText("Far"); // on the top bar
    OpenRegions();
    EXPECT_EQ(MarkedRegion(), "Far");

    Tap("Near");
    Back();
    EXPECT_FALSE(IsOpen(eUIType::P_RegionSelector_canvas));
    EXPECT_FALSE(RegionSelectorManager::Instance()->OnCheckSelectForChange(1)) << "a later connection would take it up";
}

TEST_F(FirstScene, ANoticeGoesAwayByItselfOrWithATap)
{
    StartInLobby();
    OpenRegions();
    Notice("Game.Region.Far", 1);
    Frames(59);
    EXPECT_TRUE(IsOpen(eUIType::P_TimeNotice));
    Frames(2);
    EXPECT_FALSE(IsOpen(eUIType::P_TimeNotice));

    UIPopup_TimeNotice::Open("Tap me", 1);
    Tap("Tap me");
    EXPECT_FALSE(IsOpen(eUIType::P_TimeNotice));
    EXPECT_TRUE(UIManager::Instance->IsCurrentUI(eUIType::P_RegionSelector_canvas));
}

TEST_F(FirstScene, NothingCanBeTappedWhileThePlayerWaits)
{
    StartInLobby();
    OpenRegions();
    UIManager& ui = *UIManager::Instance;
    ui.ShowIndicator(true, IndicatorCall::WEB);
    EXPECT_FALSE(PlaceOf("Far"));

    ui.ShowLoadingScreen(true);
    Frames(5);
    Picture("LoadingScreen");
    EXPECT_FALSE(PlaceOf("Far"));
    ui.ShowLoadingScreen(false);
    EXPECT_TRUE(PlaceOf("Far"));
}

TEST_F(FirstScene, TheSupportPopupCloses)
{
    StartInLobby();
    UIManager::OpenPopupUIAsync(eUIType::P_Support_canvas);
    Tap("P_Support_canvas/m_btnClose");
    EXPECT_FALSE(IsOpen(eUIType::P_Support_canvas));
}

TEST_F(FirstScene, AKickLeavesOnlyTheRestart)
{
    StartInLobby();
    OpenRegions();
    const Ref<SceneObject> bridge = SceneObject::Create("Dispatcher");
    World::KeepAcrossLoads(bridge);
    const std::vector<Ref<SceneObject>> session = SceneManager::GetSceneRootObjects();

    SceneManager::KickUser(/*kickImmediately=*/true, /*kickedAllUser=*/true);
    WaitFor(eUIType::P_SystemPopup);
    EXPECT_FALSE(PlaceOf("Far")) << "the message covers all else";
    Tap("P_SystemPopup/m_objOkBtn");
    WaitUntil("the intro", [] { return World::ActiveScene() == "0.IntroScene"; });

    EXPECT_TRUE(bridge);
    EXPECT_TRUE(std::ranges::none_of(session, &Ref<SceneObject>::Get));
    EXPECT_FALSE(MyInfo::IsInstantiated());
}
} // namespace
