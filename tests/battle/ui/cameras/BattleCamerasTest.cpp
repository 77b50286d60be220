#include "app/rendering/EffectVolume.h"
#include "app/services/GameDefine.h"
#include "app/services/ObjectName.h"
#include "app/settings/OptionManager.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "battle/netcode/loop/SimulationFrameAssistant.h"
#include "battle/skillfx/camera/CameraMoves.h"
#include "battle/skillfx/object/SkillEffectActiveObject.h"
#include "battle/skillfx/render/SkillEffectVisual.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "engine/display/Display.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Texture.h"
#include "engine/system/Application.h"
#include "tests/battle/support/ScriptedFight.h"

#include <set>

#include <gtest/gtest.h>

static SkillEffectVisual* AddShot(Character& fighter, std::string name)
{
    SceneObject* effect = SceneObject::Create("Effect", fighter.transform);
    SceneObject* shot = SceneObject::Create(std::move(name), effect->transform);
    shot->SetActive(false);
    shot->Add<AnimationCamera>();
    return effect->Add<SkillEffectVisual>();
}

TEST(BattleCameras, KeepBothFightersInThePictureAsTheyPart)
{
    for (const int32_t width : {1680, 1280, 1152, 960}) { // 21:9, 16:9, 16:10 and 4:3
        SCOPED_TRACE(width);
        Application::Reset();
        ScriptedFight fight;
        Application::SetResolution(width, 720, /*fullScreen=*/false);
        for (int32_t frame = 0; frame < 240; ++frame) {
            fight.Step({.left = {.stick = -1}});
            for (const Character* fighter : {&fight.Left(), &fight.Right()}) {
                const Vec3 middle = fighter->transform->Position() + Vec3{0, 1, 0};
                const Vec3 seen = GameDefine::gameCamera->WorldToViewport(middle);
                ASSERT_TRUE(seen.x > 0.1f && seen.x < 0.9f && seen.y > 0 && seen.y < 1 && seen.z > 0)
                    << "in frame " << frame;
            }
        }
    }
}

TEST(BattleCameras, ASecondShotNeitherTakesNorEndsTheFirst)
{
    ScriptedFight fight;
    const Camera* camera = GameDefine::gameCamera;
    const Transform* home = camera->transform->Parent();
    const LayerMask layers = camera->layers;
    SkillEffectVisual* first = AddShot(fight.Left(), "Camera_WIN");
    SkillEffectVisual* second = AddShot(fight.Right(), "Camera");

    first->Run();
    first->StartEffect();
    second->StartEffect();
    second->EndEffect();
    EXPECT_TRUE(CameraManager::NowAnimationCamera());
    EXPECT_EQ(camera->object->FindAbove<SkillEffectVisual>().Get(), first);
    EXPECT_EQ(camera->layers, LayersOf({"Event"}));

    // A rollback takes the cast back.
    first->EndEffectEmpty();
    EXPECT_FALSE(CameraManager::NowAnimationCamera());
    EXPECT_EQ(camera->transform->Parent(), home);
    EXPECT_EQ(camera->transform->LocalPosition(), InGameCamera::defalutCameraPosition);
    EXPECT_EQ(camera->layers, layers);
    EXPECT_EQ(fight.errors, std::vector<std::string>{});
}

TEST(BattleCameras, TheWayBackFromAShotMayBeBlended)
{
    ScriptedFight fight;
    GameCameraBase* rig = CameraManager::Instance()->Current();
    rig->useBlending = true;
    rig->blendingCurve.keys = {{.time = 0}, {.time = 0.5f}};
    CameraManager::Instance()->object->SetActive(false); // as the lobby has left it
    SkillEffectVisual* shot = AddShot(fight.Left(), "Camera");
    shot->Run();
    shot->StartEffect();
    fight.Step();
    const Transform* camera = GameDefine::gameCamera->transform;
    const Vec3 start = camera->Position();

    shot->EndEffect();
    EXPECT_LT(Length(camera->Position() - start), 0.01f);
    for (int32_t frame = 0; frame < 40; ++frame)
        fight.Step();
    EXPECT_FALSE(CameraManager::Instance()->IsCurrentCameraBlending());
    EXPECT_EQ(camera->LocalPosition(), InGameCamera::defalutCameraPosition);
}

TEST(BattleCameras, AShotsClipBeginsWithItsEffect)
{
    ScriptedFight fight;
    SkillEffectVisual* effect = AddShot(fight.Left(), "Camera");
    AnimationCamera* shot = effect->object->FindBelow<AnimationCamera>(Which::All);
    const AnimationClip* idle = fight.Left().animationDriver->GetCurrentClipInfo();
    shot->m_animation = shot->m_animationMirror = const_cast<AnimationClip*>(idle);
    effect->m_fStartFrame = 6;
    effect->Run();
    effect->StartEffect();
    for (int32_t frame = 0; frame < 20; ++frame)
        fight.Step();

    const float leading = fight.Left().animationDriver->GetCurrentNormalizedTime(0);
    EXPECT_NEAR(shot->animator()->now.layers[0].time, leading - 6 / (idle->length * idle->frameRate), 0.01f);
}

TEST(BattleCameras, AShotOfOneFighterAloneShowsTheirDecorationsToo)
{
    ScriptedFight fight;
    Character& fighter = fight.Left();
    const SceneObject* aura = SceneObject::Create("Aura", fighter.transform);
    SceneObject* list = SceneObject::Create("Decorations", fighter.transform);
    SceneObject* decoration = SceneObject::Create("Decoration", list->transform);
    decoration->Add<ObjectName>()->FindObjectName = aura->name;
    SkillEffectActiveObject* effect = decoration->Add<SkillEffectActiveObject>();
    effect->m_targetNodeName = {aura->name};
    effect->m_isActive = true;
    fighter.m_nodeEffectInstance = list->Add<ActorNodeEffect>();
    fighter.m_nodeEffectInstance->m_nodeEffectList = {list->Add<ActorNodeEffectList>()};
    fighter.m_nodeEffectInstance->Initialize(0);

    SkillEffectVisual* shot = AddShot(fighter, "Camera_WIN");
    shot->object->FindBelow<AnimationCamera>(Which::All)->camearaParentObjectOnly = true;
    const int32_t layer = aura->layer;
    shot->Run();
    shot->StartEffect();
    EXPECT_EQ(aura->layer, LayerNumber("Event"));
    shot->EndEffect();
    EXPECT_EQ(aura->layer, layer);
}

TEST(BattleCameras, EachLevelOfPostProcessingShowsAnotherPicture)
{
    ScriptedFight fight;
    std::set<std::vector<uint32_t>> pictures;
    for (const int32_t level : {3, 2, 1}) {
        OptionManager::SetPostprocessing(level);
        const Ref<Texture> picture = Display::Capture();
        pictures.insert(internal::PixelsOf(*picture).pixels);
        Destroy(picture);
    }
    EXPECT_EQ(pictures.size(), 3u);
    EXPECT_EQ(World::FindByName(SyncSimulation::SimulationFrameAssistant::VolumeObjectName),
              World::Find<EffectVolume>()->object);
}

TEST(BattleCameras, AResetInTheMiddleOfAShotFreesThePicture)
{
    CameraManager::SetNowAnimationCamera(true);
    Application::Reset();
    EXPECT_FALSE(CameraManager::NowAnimationCamera());
}

TEST(BattleCameras, AMoveIsMirroredForTheFighterAtTheLargerX)
{
    ScriptedFight fight;
    SceneObject* object = SceneObject::Create("Effect", fight.Left().transform);
    SkillEffectCameraMovement* move = object->Add<SkillEffectCameraMovement>();
    move->offsetPosition = {2, 1, 0};
    move->offsetRotation = {0, 30, 0};
    move->moveTime = 0;
    move->StartEffect();
    move->UpdateEffect();
    move->EndEffect();
    const Vec3 goal = fight.Left().transform->Position() + Vec3{-2, 1, 0};

    fight.Step();
    const Transform* rig = CameraManager::Instance()->Current()->transform;
    EXPECT_LT(Length(rig->Position() - goal), 1e-4f);
    EXPECT_NEAR(rig->Rotation().Euler().y, 330, 0.01f);
}
