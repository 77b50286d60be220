#include "app/services/GameDefine.h"
#include "data/model/fighters/FatigueData.h"
#include "engine/templates/Template.h"
#include "engine/ui/Text.h"
#include "lobby/fighters/UIUnit_FighterFatigueInfo.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
struct FatigueInfo : testing::Test {
    FatigueInfo()
    {
        StartWithInterface();
        panel = Instantiate(Template::Plain(ClassOf<UIUnit_FighterFatigueInfo>(), "Stamina"));
        countdown = panel->transform->FindBelow("m_txtFatigueRemainTime")->object->Get<Text>();
        fatigue->SetUpdateTime(GameDefine::dtServerTimeNow() + TimeSpan::OfHours(2));
    }

    std::shared_ptr<FatigueData> fatigue = std::make_shared<FatigueData>(100, 0);
    SceneObject* panel = nullptr;
    const Text* countdown = nullptr;
};
} // namespace

TEST_F(FatigueInfo, CountsOnAfterAVisitToAnotherTab)
{
    panel->Get<UIUnit_FighterFatigueInfo>()->SetData(fatigue);
    panel->SetActive(false);
    panel->SetActive(true);

    const std::string before = countdown->text;
    fatigue->SetUpdateTime(GameDefine::dtServerTimeNow() + TimeSpan::OfHours(5));
    for (int32_t frame = 0; frame < 90; ++frame)
        Application::Step();
    EXPECT_NE(countdown->text, before);
}

TEST_F(FatigueInfo, CountsOnlyWhileItIsShown)
{
    const std::string before = countdown->text;
    panel->SetActive(false);
    panel->Get<UIUnit_FighterFatigueInfo>()->SetData(fatigue);
    EXPECT_EQ(countdown->text, before);
    panel->SetActive(true);
    EXPECT_NE(countdown->text, before);
}
