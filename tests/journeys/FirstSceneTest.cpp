#include "app/popups/Notice.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/ui/UIManager.h"
#include "modes/region/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"
#include "tests/journeys/Player.h"

#include <gtest/gtest.h>

namespace {
std::string MarkedRegion()
{
    for (const Ref<UIUnit_Region>& region : World::FindAll<UIUnit_Region>())
        if (region->transform->FindBelow("m_objSelected")->object->IsActive())
            return region->transform->FindBelow("m_txtName")->object->Get<Text>()->text;
    return "";
}

// A tap moves the mark, closing leads back to the scene.
TEST(FirstScene, ARegionCanBeChosen)
{
    OpenProgram();
    EXPECT_EQ(World::ActiveScene(), "2.LobbyScene");
    ASSERT_TRUE(Tap("Region"));
    ASSERT_TRUE(UIManager::Instance->IsOpenUI(eUIType::P_RegionSelector_canvas));

    ASSERT_TRUE(Tap("Far"));
    EXPECT_EQ(MarkedRegion(), "Far");
    ASSERT_TRUE(Tap("Confirm"));
    EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_RegionSelector_canvas));
    ASSERT_TRUE(Tap("Region"));
    EXPECT_TRUE(UIManager::Instance->IsOpenUI(eUIType::P_RegionSelector_canvas));
    EXPECT_EQ(MarkedRegion(), "");

    ASSERT_TRUE(Tap("Near"));
    EXPECT_TRUE(UIManager::Instance->SendEscapeKeyEvent());
    EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_RegionSelector_canvas));
    EXPECT_FALSE(RegionSelectorManager::Instance()->OnCheckSelectForChange(1)) << "a later connection would take it up";
}

TEST(FirstScene, ANoticeGoesAwayByItselfOrWithATap)
{
    OpenProgram();
    ASSERT_TRUE(Tap("Region"));
    Notice("Game.Region.Far", 1);
    Frames(59);
    EXPECT_TRUE(UIManager::Instance->IsOpenUI(eUIType::P_TimeNotice));
    Frames(2);
    EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_TimeNotice));

    UIPopup_TimeNotice::Open("Tap me", 1);
    ASSERT_TRUE(Tap("Tap me"));
    EXPECT_FALSE(UIManager::Instance->IsOpenUI(eUIType::P_TimeNotice));
    EXPECT_TRUE(UIManager::Instance->IsCurrentUI(eUIType::P_RegionSelector_canvas));
}
} // namespace
