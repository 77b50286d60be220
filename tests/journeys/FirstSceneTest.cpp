#include "app/FirstScene.h"
#include "app/Notice.h"
#include "app/UIManager.h"
#include "app/UIPopup_TimeNotice.h"
#include "engine/Application.h"
#include "engine/Input.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/Transform.h"
#include "modes/UIUnit_Region.h"
#include "platform/RegionSelectorManager.h"

#include <gtest/gtest.h>

namespace {
void Frames(int32_t count)
{
    for (; count > 0; --count) Application::Step();
}
// Where a label with this text can be tapped.
std::optional<Vec2> PlaceOf(std::string_view text)
{
    for (const Ref<Text>& label : World::FindAll<Text>()) {
        if (label->text != text) continue;
        const std::array<Vec3, 4> corners = label->object->Get<RectTransform>()->WorldCorners();
        return Vec2{(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
    }
    return {};
}
bool Tap(std::string_view text)
{
    const std::optional<Vec2> place = PlaceOf(text);
    if (!place) return false;
    Input::PutTouch(0, *place, true);
    Frames(2);
    Input::PutTouch(0, *place, false);
    Frames(2);
    return true;
}

std::string MarkedRegion()
{
    for (const Ref<UIUnit_Region>& region : World::FindAll<UIUnit_Region>())
        if (region->transform->FindBelow("m_objSelected")->object->IsActive())
            return region->transform->FindBelow("m_txtName")->object->Get<Text>()->text;
    return "";
}

void Open()
{
    Application::Start({.content = APPLICATION_FILES, .headless = true});
    OpenFirstScene();
    Frames(5);
}

// The program as it ships: it opens the region choice, a tap moves the mark, closing leads back to the scene.
TEST(FirstScene, ARegionCanBeChosen)
{
    Open();
    EXPECT_EQ(World::ActiveScene(), "2.LobbyScene");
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
    Open();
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
}
