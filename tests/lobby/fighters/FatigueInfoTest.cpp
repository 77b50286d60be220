#include "app/services/GameDefine.h"
#include "data/model/fighters/FatigueData.h"
#include "engine/templates/Template.h"
#include "engine/ui/Text.h"
#include "lobby/fighters/UIUnit_FighterFatigueInfo.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

TEST(FatigueInfo, CountsOnAfterAVisitToAnotherTab)
{
    StartWithInterface();
    SceneObject* panel = Instantiate(Template::Plain(ClassOf<UIUnit_FighterFatigueInfo>(), "Stamina"));
    const auto fatigue = std::make_shared<FatigueData>(100, 0);
    fatigue->SetUpdateTime(GameDefine::dtServerTimeNow() + TimeSpan::OfHours(2));
    panel->Get<UIUnit_FighterFatigueInfo>()->SetData(fatigue);
    panel->SetActive(false);
    panel->SetActive(true);

    const Text* countdown = panel->transform->FindBelow("m_txtFatigueRemainTime")->object->Get<Text>();
    const std::string before = countdown->text;
    fatigue->SetUpdateTime(GameDefine::dtServerTimeNow() + TimeSpan::OfHours(5));
    for (int32_t frame = 0; frame < 90; ++frame)
        Application::Step();
    EXPECT_NE(countdown->text, before);
}
