// What the player sees of a fight: the camera, and the fighters' bodies.
#include "app/services/GameDefine.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/projectiles/Projectile.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/entities/visuals/ShaderList.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/World.h"
#include "tests/battle/support/ScriptedFight.h"

#include <gmock/gmock.h>

namespace {
std::vector<std::string> MaterialNamesOf(const Actor& actor)
{
    std::vector<std::string> names;
    for (const Renderer* renderer : actor.materials.m_renderers)
        for (const Material* material : renderer->materials)
            names.push_back(material->name);
    return names;
}

TEST(Looks, TheCameraKeepsBothFightersInThePicture)
{
    ScriptedFight fight;
    const auto walk = [&](float left, float right) {
        for (int32_t frame = 0; frame < 150; ++frame) {
            fight.Step({{left}, {right}});
            for (const Character* fighter : {&fight.Left(), &fight.Right()}) {
                const float seenAt = GameDefine::gameCamera->WorldToViewport(fighter->position()).x;
                ASSERT_THAT(seenAt, testing::AllOf(testing::Gt(0.05f), testing::Lt(0.95f)))
                    << "frame " << fight.Frame();
            }
        }
    };
    walk(-1, 1);
    EXPECT_NEAR(fight.Left().position().x - fight.Right().position().x, 7, 0.5f) << "the moving walls hold them";
    walk(1, 1);
    EXPECT_LT(fight.Right().position().x, -6);
}

TEST(Looks, ASkillsCameraGivesTheRenderCamerasBack)
{
    ScriptedFight fight;
    const Camera& camera = *GameDefine::gameCamera;
    const Vec3 position = camera.transform->Position();
    const LayerMask layers = camera.layers;
    AnimationCamera* shot = SceneObject::Create("Shot", fight.Left().transform)->Add<AnimationCamera>();
    AnimationCamera* second = SceneObject::Create("Second", fight.Right().transform)->Add<AnimationCamera>();

    shot->Attach();
    second->Detach();
    EXPECT_TRUE(CameraManager::NowAnimationCamera());
    EXPECT_EQ(camera.object->FindAbove<AnimationCamera>(), shot);
    EXPECT_EQ(CameraManager::Instance()->overrideFov, AnimationCamera::animationCameraFov);

    shot->Detach();
    EXPECT_FALSE(CameraManager::NowAnimationCamera());
    EXPECT_LT(Length(camera.transform->Position() - position), 1e-3f);
    EXPECT_EQ(camera.layers, layers);
    EXPECT_EQ(camera.fieldOfView, 30);
}

// The battle steps each pet, so one whose animator runs as well would move twice as fast.
TEST(Looks, APetIsOnlySteppedByTheBattleBeforeTheRoundToo)
{
    std::vector<bool> runsByItself;
    const auto look = [&](Character& fighter) {
        for (const Pet* pet : fighter.m_petList)
            runsByItself.push_back(pet->animationDriver->animator()->IsEnabled());
    };
    const ScriptedFight fight(
        {.left = Fighter::Wren, .beforeSkills = [&](Character& fighter) { fighter.After(0, [&] { look(fighter); }); }});
    EXPECT_THAT(runsByItself, testing::ElementsAre(false));
}

// A shot's volume belongs to no fighter until it is fired.
TEST(Looks, AShotThatHitsZoomsToABoneToo)
{
    ScriptedFight fight({.left = Fighter::Bolt, .beforeSkills = [](Character& fighter) {
                             for (const SkillEffectFireProjectile* gun :
                                  fighter.object->FindAllBelow<SkillEffectFireProjectile>(Which::All))
                                 gun->GetProjectile()->impactInfo()->m_bUseZoomCamera = true;
                         }});
    fight.Left().ResetPosition(fight.Right().position() + Vec3{1.6f, 0, 0});
    fight.Step({.left = {0, AnimationState::Skill01}});
    while (!fight.Right().DamagedSkillImpactInfo() && fight.Frame() < 60)
        fight.Step();
    ASSERT_TRUE(fight.Right().DamagedSkillImpactInfo());
    EXPECT_TRUE(fight.Right().DamagedSkillImpactInfo()->m_zoomTarget);
}

// The shot shows the attacker alone, but the camera stays where the fighters are.
TEST(Looks, BothFightersAreInThePictureAfterTheCloseUpOfAnUltimate)
{
    for (const bool isLeft : {true, false}) {
        SCOPED_TRACE(isLeft ? "from the left" : "from the right");
        ScriptedFight fight({.hasFullRage = true});
        const PadInput ultimate{0, ids::Ombrine_AnimationState::UltimateSkill};
        fight.Step(isLeft ? FrameInputs{.left = ultimate} : FrameInputs{.right = ultimate});
        int32_t shotFrames = 0;
        for (; shotFrames < 120 && (shotFrames < 30 || CameraManager::NowAnimationCamera()); ++shotFrames)
            fight.Step();
        ASSERT_GT(shotFrames, 40);
        for (const Character* fighter : {&fight.Left(), &fight.Right()})
            EXPECT_THAT(GameDefine::gameCamera->WorldToViewport(fighter->position()).x,
                        testing::AllOf(testing::Gt(0.1f), testing::Lt(0.9f)));
    }
}

TEST(Looks, TheSameFighterTwiceWearsTwoColours)
{
    const ScriptedFight fight({Fighter::Ash, Fighter::Ash});
    EXPECT_THAT(MaterialNamesOf(fight.Left()), testing::Contains(testing::EndsWith("Ash_cloth")));
    EXPECT_THAT(MaterialNamesOf(fight.Right()), testing::Contains(testing::EndsWith("AshRival_cloth")));
    EXPECT_EQ(fight.Right().materials.m_renderers.size(), fight.Left().materials.m_renderers.size());
}

// The copies of both hats come from one pool.
TEST(Looks, WhatAFighterHoldsHasTheFightersColourAndGlow)
{
    ScriptedFight fight({Fighter::Moss, Fighter::Moss});
    const Ref<Material> glow = Material::Create("Overlay");
    fight.Left().materials.PushMaterial(glow, "Glow");
    const PadInput takeOffHat{0, AnimationState::Skill02};
    for (const bool isLeft : {true, false}) {
        fight.Step(isLeft ? FrameInputs{.left = takeOffHat} : FrameInputs{.right = takeOffHat});
        for (int32_t frame = 0; frame < 15; ++frame)
            fight.Step();
        const Character& fighter = isLeft ? fight.Left() : fight.Right();
        const Transform* hat = fighter.transform->FindBelow("Bip001 R Hand")->FindBelow("cloth");
        ASSERT_TRUE(hat);
        const std::vector<Ref<Material>>& materials = hat->object->Get<Renderer>()->materials;
        EXPECT_THAT(materials.at(0)->name, testing::EndsWith(isLeft ? "Moss_cloth" : "MossRival_cloth"));
        EXPECT_EQ(std::ranges::count(materials, glow), isLeft ? 1 : 0);
        while (fighter.currentSkill())
            fight.Step();
    }
}

TEST(Looks, APresetWearsTheShaderThatTheBattlesListNames)
{
    const ScriptedFight fight;
    auto* list = AssetBundleManager::Instance()->GetAsset<SceneObject>("Prefabs/ShaderList/ShaderList");
    const Ref<Material> replacement = Material::Create("Replacement");
    for (ShaderList::ShaderData& entry : list->Get<ShaderList>()->shaderList)
        entry.material = replacement;
    InGameManager::Instance()->InitializeShaderList();

    const Renderer& body = *fight.Left().materials.m_renderers.at(0).Get();
    const Ref<Material> cloth = Material::Create(body.materials.at(0)->shader);
    const ModelPreset::MaterialInfo worn{.m_rendererName = body.object->name, .m_mat = cloth};
    ModelPreset::SetMaterial(&fight.Left(), {&worn, 1});
    EXPECT_EQ(body.materials.at(0)->shader, "Replacement");
    EXPECT_NE(cloth->shader, "Replacement") << "others may wear it too";
}

// Any index outside the list asks for the first body, and leaves the current index alone.
TEST(Looks, ARollbackTakesBackTheFirstBody)
{
    ScriptedFight fight;
    Character& fighter = fight.Left();
    fighter.ChangeModelPreset(1);
    fight.Step();
    const SceneObject* body = fighter.m_meshMain;
    fight.Guess({});
    fighter.ChangeModelPreset(-1);
    EXPECT_FALSE(body->IsActive());
    EXPECT_EQ(fighter.GetModelPresetIndex(), 1);
    fight.Restore(1);
    EXPECT_TRUE(body->IsActive());
}

TEST(Looks, APushedMaterialOutlastsASwap)
{
    const ScriptedFight fight;
    Character& fighter = fight.Left();
    const std::vector<std::string> before = MaterialNamesOf(fighter);
    const Ref<Material> ice = Material::Create("Unlit");
    const Ref<Material> stone = Material::Create("Unlit");
    ice->name = "Ice";
    stone->name = "Stone";

    fighter.materials.PushMaterial(ice, "Ice");
    const ActorMaterials::RendererMaterials own = fighter.materials.GetRendererMaterials();
    fighter.materials.ChangeMaterial(std::span(&stone, 1));
    EXPECT_THAT(MaterialNamesOf(fighter), testing::Each(testing::AnyOf("Stone", "Ice")));
    fighter.materials.ChangeMaterial(own);
    EXPECT_EQ(std::ranges::count(MaterialNamesOf(fighter), "Ice"), std::ssize(fighter.materials.m_renderers));
    fighter.materials.RemoveMaterial("Ice");
    EXPECT_EQ(MaterialNamesOf(fighter), before);
}

// The right fighter is knocked down, and a rollback takes back the beginning of his getting up.
TEST(Looks, WhoGetsUpIsSeenThroughForAsLongAsNoBlowMeetsHim)
{
    ScriptedFight fight;
    const Character& fighter = fight.Right();
    const auto isSolid = [&] {
        const Material& body = *fighter.materials.m_renderers.at(0)->materials.at(0).Get();
        return !body.Has("_Opacity") || body.Get("_Opacity").x == 1;
    };
    const auto stepUntil = [&](const auto& isReached) {
        for (int32_t frame = 0; frame < 300 && !isReached(); ++frame) {
            fight.Step({.left = {0, frame % 4 == 0 && frame < 60 ? AnimationState::Combo : AnimationState::None}});
            EXPECT_TRUE(isSolid() || fighter.IsInvincible());
        }
    };
    fight.Left().ResetPosition(fighter.position() + Vec3{1.7f, 0, 0});

    stepUntil([&] { return !isSolid(); });
    EXPECT_FALSE(isSolid());
    fight.Restore(fight.Frame() - 8);
    EXPECT_TRUE(isSolid());

    stepUntil([&] { return !isSolid(); });
    EXPECT_FALSE(isSolid());
    stepUntil([&] { return fighter.IsIdle(); });
    EXPECT_TRUE(fighter.IsIdle());
    EXPECT_TRUE(isSolid());
}

std::string OutlinesOf(const Actor& actor)
{
    std::string text;
    for (const Renderer* renderer : actor.materials.m_renderers)
        for (const Material* material : renderer->materials)
            text += fmt::format("{} {:.3f}\n", material->name, material->Get("_OutlineColor").y);
    return text;
}

// The glow ends while Slate wears stone, and the golden light of max mode lies over all of it.
TEST(Looks, AnUltimateThatIsCutShortLeavesEveryOutlineAsItWas)
{
    ScriptedFight fight({.left = Fighter::Slate, .hasFullRage = true});
    const Character& fighter = fight.Left();
    const Ref<Material> gold = Material::Create("Overlay");
    gold->Set("_OutlineColor", {1, 0.8f, 0.4f, 1});
    fight.Left().materials.PushMaterial(gold, "Gold");
    const std::string before = OutlinesOf(fighter);

    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    Skill* ultimate = fight.Left().currentSkill();
    ASSERT_TRUE(ultimate);
    const auto isStone = [&] { return MaterialNamesOf(fighter).at(0).find("Stone") == 0; };
    for (int32_t frame = 0; frame < 200 && !isStone(); ++frame)
        fight.Step();
    ASSERT_TRUE(isStone());
    for (int32_t frame = 0; frame < 10; ++frame)
        fight.Step();
    EXPECT_NE(OutlinesOf(fighter), before);
    ultimate->CancelSkill(false, false);
    EXPECT_EQ(OutlinesOf(fighter), before);
}

// Pike's spear has no size until he draws it. The rollback lets him draw it twice.
TEST(Looks, ARollbackLeavesNoSpearBehind)
{
    ScriptedFight fight({.left = Fighter::Pike, .hasFullRage = true});
    fight.Step({.left = {0, AnimationState::UltimateSkill}});
    const Skill& ultimate = *fight.Left().currentSkill();
    const Transform* shaft = ultimate.transform->FindBelow("Shaft");
    ASSERT_TRUE(shaft);
    const int32_t cast = fight.Frame();
    const auto stepTo = [&](int32_t frame) {
        while (fight.Frame() < frame)
            fight.Step();
    };
    stepTo(cast + 6);
    EXPECT_GT(shaft->WorldScale().y, 0.1f);
    fight.Restore(cast);
    stepTo(cast + 250);
    EXPECT_FALSE(ultimate.isCasting());
    EXPECT_EQ(shaft->WorldScale().y, 0);
}

TEST(Looks, AFrameThatRunsAgainShowsNoSecondBurstOfThorns)
{
    ScriptedFight fight({.left = Fighter::Moss});
    const auto bursts = [] {
        return std::ranges::count_if(World::FindAll<Animator>(),
                                     [](const Animator* shown) { return shown->object->name == "Briar"; });
    };
    fight.Step({.left = {0, AnimationState::Skill01}});
    for (int32_t frame = 0; frame < 100 && bursts() == 0; ++frame)
        fight.Step();
    EXPECT_EQ(bursts(), 1);
    fight.Restore(fight.Frame() - 4);
    for (int32_t frame = 0; frame < 6; ++frame)
        fight.Step();
    EXPECT_EQ(bursts(), 1);
}

TEST(Looks, ThornsAreSmallInTheirFirstPicture)
{
    ScriptedFight fight({.left = Fighter::Moss});
    fight.Step({.left = {0, AnimationState::Skill03}});
    const SceneObject* thorns = nullptr;
    for (int32_t frame = 0; frame < 60 && !thorns; ++frame) {
        fight.Step();
        thorns = World::FindByName("Thorns");
    }
    ASSERT_TRUE(thorns);
    EXPECT_LT(thorns->transform->LocalScale().y, 0.2f);
}

// Moss puts his hat back on, for example, while an ultimate's close-up hides him.
TEST(Looks, WhatAHiddenFighterPutsAwayIsSeenTheNextTime)
{
    ScriptedFight fight;
    const Ref<Renderer> hat = SceneObject::Create("Hat", fight.Right().m_meshRoot)->Add<Renderer>();
    const int32_t layer = LayerNumber("Effect");
    hat->object->layer = layer;
    InGameManager::Instance()->OtherActorVisible(&fight.Left(), false);
    EXPECT_NE(hat->object->layer, layer);
    hat->transform->SetParent(nullptr);
    InGameManager::Instance()->OtherActorVisible(&fight.Left(), true);
    EXPECT_EQ(hat->object->layer, layer);
}
} // namespace
