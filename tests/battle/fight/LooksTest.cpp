// What the player sees of a fight: the camera, and the fighters' bodies.
#include "app/services/GameDefine.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/visuals/ShaderList.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "engine/graphics/Renderer.h"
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
} // namespace
