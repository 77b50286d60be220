#include "assets/AssetBundleManager.h"
#include "battle/combat/hits/HitDamageRecorder.h"
#include "battle/ui/hud/CharacterMarker.h"
#include "battle/ui/hud/readouts/UIUnit_ActorFollowDisplay.h"
#include "battle/ui/hud/readouts/UIUnit_ActorStatDisplay.h"
#include "battle/ui/hud/readouts/UIUnit_HitDamageDisplay.h"
#include "battle/ui/results/UIPage_NextZone.h"
#include "battle/ui/results/UISystem_SkipPanel.h"
#include "core/text/StringDefine.h"
#include "engine/ui/Button.h"
#include "tests/battle/ui/FightWithHud.h"

namespace {
struct Overlays : FightWithHud {
    template <class Overlay>
    static Ref<Overlay> Make(const std::string& path, Transform* parent)
    {
        AssetBundleManager* assets = AssetBundleManager::Instance();
        RunToEnd(assets->ResourceLoad(path));
        return Instantiate(assets->GetAsset(path), parent)->Get<Overlay>();
    }

    template <class Overlay>
    static Ref<Overlay> MakeUnit(const std::string& name)
    {
        return Make<Overlay>("Prefabs/UI_Data/Canvas_Unit/" + name, UIManager::Instance->root());
    }
};

TEST_F(Overlays, TheNextZonePageStaysAfterItsStartAndLeavesAfterItsEnd)
{
    const auto page = MakeUnit<UIPage_NextZone>("ingame/UIPage_NextZone");
    page->Initialize();
    page->FadeOutAnimator();
    EXPECT_GT(page->AnimatorLength(), 0);
    Play(60);
    Picture("UIPage_NextZone");
    EXPECT_TRUE(IsShown("NEXT ZONE"));

    page->FadeInAnimator();
    Play(5);
    EXPECT_TRUE(page->isActive());
    Play(55);
    EXPECT_FALSE(page->isActive());
}

TEST_F(Overlays, TheSkipPanelSkipsOnce)
{
    const auto panel = MakeUnit<UISystem_SkipPanel>("ingame/UISystem_SkipPanel");
    int32_t skips = 0;
    panel->skipFunction = {panel.Get(), [&] { ++skips; }};
    for (int32_t click = 0; click < 2; ++click) {
        panel->SetActive(true);
        panel->object->FindBelow<Button>()->Press();
        EXPECT_FALSE(panel->isActive());
    }
    EXPECT_EQ(skips, 1);
}

TEST_F(Overlays, TheGroundMarkerFollowsItsFighterAndPointsAtTheRival)
{
    const auto marker = Make<CharacterMarker>("Prefabs/Effect/Common/CharacterMarker", nullptr);
    marker->SetActor(&fight.Left());
    Play(2);
    Picture("CharacterMarker");
    const float place = fight.Left().position().x;
    EXPECT_NEAR(marker->transform->Position().x, place, 0.01f);
    ASSERT_TRUE(marker->m_navigator->IsActiveInHierarchy());
    EXPECT_GT((marker->m_navigator->transform->Position().x - place) * (fight.Right().position().x - place), 0);
}

TEST_F(Overlays, TheReadoutsDescribeAFighterAndItsHits)
{
    const auto follow = MakeUnit<UIUnit_ActorFollowDisplay>("readouts/UIUnit_ActorFollowDisplay");
    UIUnit_ActorFollowDisplay::ApplyParameter("HP");
    follow->UpdateText(&fight.Left(), follow->m_txtMine);
    EXPECT_THAT(follow->m_txtMine->text, testing::EndsWith("(100.00%)\n"));

    const auto stats = MakeUnit<UIUnit_ActorStatDisplay>("readouts/UIUnit_ActorStatDisplay");
    stats->SetStatText(fight.Left());
    stats->SetSkillRatioText(fight.Left());
    EXPECT_EQ(std::ranges::count(stats->m_txtStat->text, '\n'), 7);
    EXPECT_EQ(std::ranges::count(stats->m_txtSkillStat->text, '%'), 6);

    const auto hits = MakeUnit<UIUnit_HitDamageDisplay>("readouts/UIUnit_HitDamageDisplay");
    HitDamageRecorder::Instance()->hitDamageInfos = {{.frame = 12, .damage = 300, .isHit = true, .decreaseRatio = {}}};
    hits->m_objDetailOpenBtn->Get<Button>()->Press();
    hits->OnHitInfoChanged();
    Play(2);
    Picture("UIUnit_HitDamageDisplay");
    EXPECT_TRUE(IsShown("1. Damage"));
}

TEST_F(Overlays, TheTouchMarkerShipsWithTheProgramAndFadesWithoutTakingTaps)
{
    AssetBundleManager* assets = AssetBundleManager::Instance();
    const std::string path(StringDefine::FX_UI_Touch_ResourcePath);
    RunToEnd(assets->LoadFromResources(path));
    ASSERT_TRUE(assets->GetAsset(path));

    const Ref<SceneObject> marker = Instantiate(assets->GetAsset(path), UIManager::Instance->root());
    Play(10);
    Picture("TouchMarker");
    EXPECT_FALSE(marker->FindBelow<Image>()->receivesTaps);
    Play(20);
    EXPECT_EQ(marker->Get<CanvasGroup>()->alpha, 0);
}
} // namespace
